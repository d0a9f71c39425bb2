/** The start of the app, in order. What goes wrong before the first screen is told in plain words. */
import { createRoot } from 'react-dom/client';
import { App } from './app/app';
import { addressOfLocation, locationOfAddress } from './app/start/addresses';
import { fetchRestOfApp, firstPageIsSeen } from './app/start/after-first-page';
import { AppErrorHooks } from './app/start/app-error-hooks';
import { connectHost } from './app/start/connect-host';
import { createContainer } from './app/start/container';
import { showStartFailure } from './app/start/start-failure';
import { nextFrame } from './core/async/after-frame';
import { Env } from './core/config/env';
import { isChinese } from './core/l10n/pick';
import { inForegroundProvider } from './core/lifecycle/in-foreground-provider';
import { Log } from './core/log/log';
import { splashPageRoute } from './features/home/splash-page-route';
import { CrashReportingService } from './host/crash-reporting-service';
import { openHost } from './host/open-host';
import { goRouterProvider } from './router/go-router-provider';
import { mirrorHistory } from './router/history-mirror';
import { configureMvUIKit } from './uikit/foundation/config/mv-uikit-config';

/**
 * Both are made before the start runs, because a failure at its first step already needs the
 * hooks. The service gets its bridge later, through `init`.
 */
const crashReporting = new CrashReportingService();
const hooks = new AppErrorHooks(crashReporting);

async function start() {
  Log.i(`[Start] environment=${Env.instance.environment}`);
  document.documentElement.lang = isChinese() ? 'zh' : 'en';
  configureMvUIKit({ imageBaseUrl: Env.instance.assetCdnPrefix });
  // On its way while the host is opened.
  void splashPageRoute.load().catch(() => {});
  // Reading the preferences holds this up for three seconds at most; if they can't be read, the
  // start goes on without them.
  const host = await openHost();
  // Not awaited, so the first screen doesn't wait for crash reporting.
  void crashReporting.init(host.bridge);
  const container = createContainer(host, hooks.onUncaught);
  connectHost(host.bridge, container);
  const stack = container.read(goRouterProvider);
  // The query and the wished location are read before the mirror starts: its first pass runs at
  // once and may replace the browser's address with the stack's.
  const { search } = location;
  const wished = locationOfAddress(location);
  // The root counts as no wish, and a stack that is already at the wished place isn't sent there
  // again.
  if (wished !== '/' && stack.location.text !== wished) void stack.openLink(wished);
  mirrorHistory(stack, { of: (page) => addressOfLocation(page, search) }, () =>
    container.read(inForegroundProvider),
  );
  // The first picture stays until there is a page to take its place.
  if (stack.view.top?.route) await stack.load(stack.view.top.route).catch(() => {});
  createRoot(document.getElementById('app') as HTMLElement, hooks.whileDrawing).render(<App stack={stack} />);
  // The first page gets a frame before the rest of the app is fetched.
  await nextFrame();
  firstPageIsSeen();
  const { keepRedirecting, runServices } = await fetchRestOfApp();
  keepRedirecting(stack);
  runServices(stack);
}

// Has to come before `start()`, which runs synchronously up to its first await.
hooks.install(window);
// Takes whatever an awaited step throws, reports it and then shows it. Promises started with
// `void` don't end up here.
start().catch((error) => {
  hooks.onUncaught(error);
  showStartFailure(error);
});
