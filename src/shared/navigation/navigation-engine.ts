/**
 * The one way for every link, wherever it comes from: a banner, a message, another application. A request goes to the
 * first handler that takes its address; when that one can't help, or its command fails in a way that another might
 * not, the next one gets it.
 */
import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { goRouterProvider } from '@/router/go-router-provider';
import { externalUrlLauncherProvider } from '../device/external-url-launcher';
import { routeResolverRegistrarsProvider } from '../ports/app';
import type { NavigationRequest } from './models/navigation-request';
import type { CommandOutcome, NavigationResult, NavigationStatus } from './models/navigation-result';
import { type NavigationHandler, navigationHandlers } from './navigation-handlers';
import { type NavigationInterceptor, navigationInterceptors } from './navigation-interceptors';
import { RouteRegistry } from './protocol/route-registry';
import { RouterCommandExecutor } from './router-command-executor';

const recoverable: readonly NavigationStatus[] = ['appNotInstalled', 'networkError', 'timeout'];

export class NavigationEngine {
  private count = 0;

  constructor(
    private readonly interceptors: readonly NavigationInterceptor[],
    private readonly handlers: readonly NavigationHandler[],
    private readonly executor: RouterCommandExecutor,
  ) {}

  /** Ends as soon as the link has been opened. What can't be opened is a result, never a failure. */
  readonly navigate = async (request: NavigationRequest): Promise<NavigationResult> => {
    const { uri, source } = request;
    const startedAt = clock.now();
    // Microseconds, the last three of them counted: no two navigations have the same.
    const traceId = `nav-${startedAt * 1000 + (this.count++ % 1000)}`;
    const trace = (what: string) => `[Navigation] ${what} traceId=${traceId}`;
    const end = (outcome: CommandOutcome, handlerName?: string): NavigationResult => ({
      ...outcome,
      traceId,
      ...(handlerName && { handlerName }),
      duration: clock.now() - startedAt,
    });

    Log.d(`${trace('导航开始')} uri=${uri.text} source=${source}`);
    for (const interceptor of this.interceptors) interceptor.intercept();

    let last = end({ status: 'unsupported' });
    for (const handler of this.handlers) {
      if (!handler.supports(uri)) continue;
      const { name } = handler;
      Log.d(`${trace('匹配Handler')} handler=${name}`);
      try {
        const command = await handler.handle(request);
        if (command.kind === 'unknown')
          Log.w(`${trace('未知命令')} handler=${name} reason=${command.reason}`);
        else Log.d(`${trace('执行命令')} cmdType=${command.kind}`);
        const outcome = await this.executor.execute(command);
        Log.d(`${trace('命令结果')} status=${outcome.status} route=${outcome.resolvedRoute ?? ''}`);
        last = end(outcome, name);
        if (command.kind === 'unknown') continue;
      } catch (error) {
        Log.e(`${trace('Handler异常')} handler=${name}`, error);
        return end({ status: 'unsupported', error }, name);
      }
      if (!recoverable.includes(last.status)) return last;
      Log.w(`${trace('可恢复失败重新分发')} handler=${name}`);
    }
    Log.w(`${trace('无匹配Handler')} scheme=${uri.scheme}`);
    return last;
  };
}

/** Every feature's resolvers. */
export const routeRegistryProvider = provide(
  'routeRegistryProvider',
  async ({ container }) => {
    const registry = new RouteRegistry();
    for (const register of await container.read(routeResolverRegistrarsProvider)()) register(registry);
    return registry;
  },
  { keep: 'app' },
);

export const navigationEngineProvider = provide(
  'navigationEngineProvider',
  (ref) =>
    new NavigationEngine(
      navigationInterceptors,
      navigationHandlers(() => ref.container.read(routeRegistryProvider)),
      new RouterCommandExecutor(ref.handle(goRouterProvider), ref.handle(externalUrlLauncherProvider)),
    ),
  { keep: 'app' },
);
