/*
 * Runs links through the real registrars on a test stack and checks where they end. Links from
 * outside go in through the deep link ingress and are judged by the location alone, since a
 * refused one leaves the page as it was. Links followed inside the app go through the navigation
 * engine, which also answers with a status and the handler's name. Each case calls `openApp` for a
 * stack, a container and a list of launched URLs of its own, so nothing carries over.
 */
import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { goRouterProvider } from '@/router/go-router-provider';
import type { PageStack } from '@/router/page-stack';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { deepLinkIngressProvider } from '@/shared/navigation/deep-link-ingress';
import type { NavigationRequest } from '@/shared/navigation/models/navigation-request';
import { navigationEngineProvider } from '@/shared/navigation/navigation-engine';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { parseUri } from '@/shared/navigation/protocol/uri';
import { routeResolverRegistrarsProvider } from '@/shared/ports/app';
import { registrars } from './route-resolvers';

function openApp(at: string, installed = '') {
  const opened: string[] = [];
  // The overrides name `stack` before it is assigned. That holds only while nothing reads
  // `goRouterProvider` inside `openTestStack`: an earlier read would throw a ReferenceError.
  const stack: PageStack = openTestStack(at, [
    override(goRouterProvider, () => stack),
    override(routeResolverRegistrarsProvider, () => async () => registrars),
    override(
      externalUrlLauncherProvider,
      () =>
        ({
          open: async (url: string) => {
            // Throwing plays the phone that has no application for the link; only URLs that begin
            // with `installed` are noted in `opened`.
            if (!url.startsWith(installed)) throw new Error('not installed');
            opened.push(url);
          },
        }) as never,
    ),
  ]).stack;
  const { container } = stack;
  return {
    stack,
    opened,
    fromOutside: (link: string) => container.read(deepLinkIngressProvider).open(link),
    // `more` is spread last, so a case can add a payload or options and could even replace the
    // source.
    follow: (link: string, more: Partial<NavigationRequest> = {}) =>
      container
        .read(navigationEngineProvider)
        .navigate({ uri: parseUri(link) as never, source: 'banner', ...more }),
  };
}

// An escaped slash must stay escaped: `a%2Fb` is one segment of the path, and decoding it would
// make two. Queries differ by route: `from=share` and `a=1` are kept, `x=1` is dropped.
it.each([
  ['mv://v2/preview/live/room/a%2Fb', '/live/room/a%2Fb'],
  ['https://share.morvane.example/share/live/room/8?from=share', '/live/room/8?from=share'],
  ['https://share.pre.morvane.example/wechat/share/live/8?x=1', '/live/room/8'],
  ['https://localhost/wechat/share/post/5', '/community/share/post/5'],
  ['https://localhost/product/88?a=1', '/mall_shop/product/88?a=1'],

  // What these would lead to isn't opened.
  ['mv:///live/123', '/message'],
  ['mv://live/123#top', '/message'],
  ['mv://me@live/123', '/message'],
  ['mv://nothing/1', '/message'],
  ['mv://live/%E0%A4%A', '/message'],
  ['https://localhost/live/\ud800', '/message'],
  ['https://localhost/live', '/message'],
  ['https://localhost/other/1', '/message'],
  ['https://localhost:8443/share/live/1', '/message'],
  ['https://localhost@evil.example/share/live/1', '/message'],
  ['http://localhost/share/live/1', '/message'],
  ['https://evil.example/share/live/1', '/message'],
  ['javascript:alert(1)', '/message'],
  ['/mine/settings', '/message'],
  ['', '/message'],
])('a link from outside, %s, leads to %s', async (link, location) => {
  const { stack, fromOutside } = openApp('/message');
  // A refused link must end quietly, too: a rejection here would fail the case before the location
  // is looked at.
  await fromOutside(link);
  expect(stack.location.text).toBe(location);
});

it('holds a link until the app has started, whatever the user reads meanwhile', async () => {
  const { stack, fromOutside } = openApp('/splash');
  await fromOutside('mv://live/1');
  await fromOutside('mv://live/2');
  void stack.push('/sys/rich-text?title=a&config-key=b');
  await fromOutside('mv://live/3');
  expect(stack.location.path).toBe('/sys/rich-text');
  // Leaving the splash page releases what was held. Of the links 1, 2 and 3 only the last opens;
  // the page pushed in between released none.
  stack.go('/');
  expect(stack.location.text).toBe('/live/room/3');
});

// Each row gives the link, additions to the request, then the status, handler and location
// expected. The web page's address is escaped as a whole, so that its own `?c=d` stays inside the
// `url` parameter.
it.each([
  ['mv://live/9', {}, 'success', 'AppRouteHandler', '/live/room/9'],
  [
    'https://a.example/b?c=d',
    {},
    'success',
    'WebHandler',
    '/webview?url=https%3A%2F%2Fa.example%2Fb%3Fc%3Dd',
  ],
  ['about:blank', { payload: { html: 'x' } }, 'success', 'WebHandler', '/webview?url=about%3Ablank'],
  ['about:config', {}, 'unsupported', 'UnknownHandler', '/message'],
  ['mv://none', {}, 'unsupported', 'UnknownHandler', '/message'],
  ['javascript:alert(1)', {}, 'unsupported', 'UnknownHandler', '/message'],
  ['weixin://dl/scan', {}, 'unsupported', 'UnknownHandler', '/message'],
])('a banner’s link, %s, ends where it should', async (link, more, status, handlerName, location) => {
  const { stack, follow } = openApp('/message', 'no application');
  expect(await follow(link, more)).toMatchObject({ status, handlerName });
  expect(stack.location.text).toBe(location);
});

it.each([
  ['tel:10086', {}],
  ['weixin://dl/scan', {}],
  ['https://a.example/', { options: { preferExternalBrowser: true } }],
])('%s leads out of the app', async (link, more) => {
  const { opened, stack, follow } = openApp('/message');
  expect((await follow(link, more)).status).toBe('success');
  expect([opened, stack.location.text]).toEqual([[link], '/message']);
});

it.each(['mv://live/9', 'https://a.example/'])('%s opens once for two impatient taps', async (link) => {
  const { stack, follow } = openApp('/message');
  // Both calls start before either has ended, which a second call after an `await` would not test.
  // Two pages are then the first one and a single new one.
  await Promise.all([follow(link), follow(link)]);
  expect(stack.pages).toHaveLength(2);
});
