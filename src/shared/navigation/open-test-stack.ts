import { Container, type Override } from '@/core/state/container';
import { type PageRoute, pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import type { ScreenContext } from '@/router/screen-context';
import type { TypedRoute } from '@/router/typed-route';

const tabs = ['/', '/mall', '/message', '/mine'];

const routes = Object.values(
  import.meta.glob<Record<string, TypedRoute<unknown>>>('../routes/*-routes.ts', { eager: true }),
)
  .flatMap((file) => Object.values(file))
  .filter((exported) => exported.pattern !== undefined)
  .map((route) => {
    const tab = tabs.indexOf(route.pattern);
    return pageRoute(route, async () => () => null, tab < 0 ? {} : { tab: tab as PageRoute['tab'] });
  });

/** For tests: a stack that knows every location of the app and no page, and the screen that is open in it. */
export function openTestStack(
  location: string,
  overrides: readonly Override[] = [],
): { stack: PageStack; screen: ScreenContext } {
  const stack = new PageStack({ container: new Container({ overrides }), routes, start: '/splash' });
  stack.go(location);
  return { stack, screen: stack.view.top?.screen ?? stack.screen };
}
