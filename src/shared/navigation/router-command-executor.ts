/*
 * Turns a navigation command into a page on the stack or a call to the launcher, and reports how
 * it went. Pages are pushed without waiting, as a push ends only when the page is closed.
 */
import { parseLocation, withQuery } from '@/router/location';
import type { PageStack } from '@/router/page-stack';
import type { ExternalUrlLauncher } from '../device/external-url-launcher';
import { WebViewRoute } from '../routes/web-view-routes';
import type { NavigationCommand, RouteInfo } from './models/navigation-command';
import type { CommandOutcome } from './models/navigation-result';

/** Carries commands out: opens the page, or the application outside. */
export class RouterCommandExecutor {
  constructor(
    private readonly router: PageStack,
    private readonly launcher: ExternalUrlLauncher,
  ) {}

  async execute(command: NavigationCommand): Promise<CommandOutcome> {
    try {
      // Awaited here so that a rejection lands in the catch below and becomes an outcome instead
      // of reaching the caller.
      return await this.carryOut(command);
    } catch (error) {
      return { status: command.kind === 'externalApp' ? 'appNotInstalled' : 'unsupported', error };
    }
  }

  /** Who opens a page doesn't wait until it is closed again. */
  private async carryOut(command: NavigationCommand): Promise<CommandOutcome> {
    switch (command.kind) {
      case 'route': {
        const location = locationOf(command.routeInfo);
        const destination = { location, extra: command.extra };
        // Replacing is waited for, so its failure is reported as an outcome.
        if (command.replace) await this.router.openLink(destination);
        else void this.router.screen.push(destination);
        return { status: 'success', resolvedRoute: location };
      }
      case 'web':
        // Leaves the switch for the launcher below, which also serves the kinds that have no case
        // here.
        if (command.mode === 'externalBrowser') break;
        void this.router.screen.push(WebViewRoute.to({ url: command.url }, command.extra));
        return { status: 'success', resolvedRoute: WebViewRoute.pattern };
      case 'unknown':
        return { status: 'unsupported', error: new Error(command.reason) };
    }
    await this.launcher.open(command.url);
    return { status: 'success' };
  }
}

/**
 * Merges the parameters into the route's own query, where they win over the same name: '/a?x=1'
 * with x set to 2 gives x=2. Without parameters, or when the route can't be parsed, it is returned
 * untouched.
 */
function locationOf({ route, params }: RouteInfo): string {
  const own = parseLocation(route);
  if (!params?.size || !own) return route;
  return withQuery(own.path, Object.fromEntries([...own.query, ...params]));
}
