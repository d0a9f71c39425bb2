import type { NavigationPayload } from './navigation-payload';

/** Where a link into the app leads. */
export interface RouteInfo {
  /** A location, which may have a query of its own. */
  readonly route: string;
  /** More of its query; these go before the route's own. */
  readonly params?: ReadonlyMap<string, string>;
}

export interface RouteCommand {
  readonly kind: 'route';
  readonly routeInfo: RouteInfo;
  /** The page takes the place of all that is open. */
  readonly replace: boolean;
  readonly extra: NavigationPayload | undefined;
}

export interface WebCommand {
  readonly kind: 'web';
  readonly url: string;
  readonly mode: WebOpenMode;
  readonly extra: NavigationPayload | undefined;
}

export type WebOpenMode = 'inApp' | 'externalBrowser';

export interface ExternalAppCommand {
  readonly kind: 'externalApp';
  readonly url: string;
}

export interface SystemCommand {
  readonly kind: 'system';
  readonly url: string;
}

export interface UnknownCommand {
  readonly kind: 'unknown';
  readonly reason: string;
}

/** What a handler makes of a request. */
export type NavigationCommand =
  RouteCommand | WebCommand | ExternalAppCommand | SystemCommand | UnknownCommand;
