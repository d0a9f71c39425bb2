/** The start of the app, in order. What goes wrong before the first screen is told in plain words. */
import { createRoot } from 'react-dom/client';
import { addressOfLocation, locationOfAddress } from './app/addresses';
import { App } from './app/app';
import { connectHost } from './app/connect-host';
import { createContainer } from './app/container';
import { keepRedirecting } from './app/redirects';
import { showStartFailure } from './app/start-failure';
import { Env } from './core/config/env';
import { isChinese } from './core/l10n/pick';
import { Log } from './core/log/log';
import { openHost } from './host/open-host';
import { goRouterProvider } from './router/go-router-provider';
import { mirrorHistory } from './router/history-mirror';

async function start() {
  Log.i(`[Start] environment=${Env.instance.environment}`);
  document.documentElement.lang = isChinese() ? 'zh' : 'en';
  const wished = locationOfAddress(location);
  const { search } = location;
  const host = await openHost();
  const container = createContainer(host, (error) => Log.e('[Container] Uncaught error', error));
  connectHost(host.bridge, container);
  const stack = container.read(goRouterProvider);
  keepRedirecting(stack);
  if (wished !== '/' && stack.location.text !== wished) stack.openLink(wished);
  mirrorHistory(stack, { of: (page) => addressOfLocation(page, search) });
  createRoot(document.getElementById('app') as HTMLElement).render(
    <App container={container} stack={stack} />,
  );
}

start().catch(showStartFailure);
