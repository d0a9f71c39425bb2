/*
 * Turns a link into a command without opening anything: the engine asks `supports` by address,
 * then has `handle` build the command that its executor carries out. Order matters, because the
 * last entry takes every address and would hide whatever came after it. An "unknown" command makes
 * the engine go on to the next handler that supports the address, while an exception ends the
 * navigation.
 */
import type { NavigationCommand } from './models/navigation-command';
import type { NavigationRequest } from './models/navigation-request';
import type { RouteRegistry } from './protocol/route-registry';
import type { Uri } from './protocol/uri';
import { UriParser } from './protocol/uri-parser';

/** Turns requests for one kind of address into commands. */
export interface NavigationHandler {
  readonly name: string;
  supports(uri: Uri): boolean;
  handle(request: NavigationRequest): NavigationCommand | Promise<NavigationCommand>;
}

/** All of them, in the order in which a request is offered to them. The last one takes whatever is left. */
export function navigationHandlers(registry: () => Promise<RouteRegistry>): readonly NavigationHandler[] {
  return [
    {
      name: 'AppRouteHandler',
      supports: ofSchemes('mv'),
      async handle({ uri, options, payload }) {
        const link = UriParser.parse(uri.text);
        if (!link) return { kind: 'unknown', reason: '无法解析 mv:// URI' };
        // The registry is asked for only once a link has been parsed, so other kinds of address
        // never cause it to be built.
        const resolver = (await registry()).match(link);
        if (!resolver)
          return { kind: 'unknown', reason: `未找到匹配的 RouteResolver: resource=${link.resource}` };
        const routeInfo = resolver.resolve(link);
        return { kind: 'route', routeInfo, replace: options?.replace ?? false, extra: payload };
      },
    },
    {
      name: 'WebHandler',
      // The whole text must be about:blank, in any case; "about:blank#top" doesn't count.
      supports: (uri) => isWeb(uri) || /^about:blank$/i.test(uri.text),
      handle: ({ uri, options, payload }) => ({
        kind: 'web',
        url: uri.text,
        mode: options?.preferExternalBrowser ? 'externalBrowser' : 'inApp',
        extra: payload,
      }),
    },
    {
      name: 'ExternalAppHandler',
      supports: ofSchemes('weixin', 'alipays', 'qq', 'taobao', 'douyin'),
      handle: ({ uri }) => ({ kind: 'externalApp', url: uri.text }),
    },
    {
      name: 'SystemHandler',
      supports: ofSchemes('tel', 'mailto', 'sms', 'market'),
      handle: ({ uri }) => ({ kind: 'system', url: uri.text }),
    },
    {
      name: 'UnknownHandler',
      supports: () => true,
      handle: ({ uri }) => ({
        kind: 'unknown',
        reason: `无法处理的导航: scheme=${uri.scheme}, uri=${uri.text}`,
      }),
    },
  ];
}

const isWeb = ofSchemes('http', 'https');

/**
 * Schemes are compared exactly, so "HTTP" would not match "http".
 */
function ofSchemes(...schemes: readonly string[]) {
  return ({ scheme }: Uri) => schemes.includes(scheme);
}
