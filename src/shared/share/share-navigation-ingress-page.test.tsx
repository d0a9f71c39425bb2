// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { goRouterProvider } from '@/router/go-router-provider';
import type { PageStack } from '@/router/page-stack';
import { StackView } from '@/router/stack-view';
import { openTestStack } from '../navigation/open-test-stack';
import { routeResolverRegistrarsProvider } from '../ports/app';
import { routes } from './routes';

const clock = testClock();
/**
 * Stands in for the parts of the view that this test doesn't look at.
 */
const Nothing = () => null;
const parts = { shell: Nothing, cover: Nothing, notFound: Nothing, broken: Nothing };

it.each([
  ['stays with a draft', false, '/mall/post/compose'],
  ['gives a draft up', true, '/live/room/7'],
])('whoever %s for what was shared isn’t left with the page that opens it', async (_, mayGo, location) => {
  // Tells React that updates here are wrapped in `act`; without it React warns about them.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  // The router override names `stack` before it has a value, so its factory mustn't run until
  // `openTestStack` has returned. The one registered resolver sends any link to `/live/room/7`.
  const stack: PageStack = openTestStack(
    '/',
    [
      override(goRouterProvider, () => stack),
      override(routeResolverRegistrarsProvider, () => async () => [
        (registry) =>
          registry.register(
            { name: 'live', supports: () => true, resolve: () => ({ route: '/live/room/7' }) },
            1,
          ),
      ]),
    ],
    routes,
  ).stack;
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  await act(async () =>
    root.render(
      <ContainerScope container={stack.container}>
        <StackView stack={stack} parts={parts} />
      </ContainerScope>,
    ),
  );
  void stack.push('/mall/post/compose');
  // The guard's answer decides the case: `false` keeps the page with the draft, `true` lets it go.
  stack.view.top?.screen.guardBack(async () => mayGo, true);
  // Loads the routes' pages beforehand, so the push below doesn't have to wait for their imports.
  await Promise.all(routes.map((route) => stack.load(route)));
  await act(async () => void stack.push('/share/live/7'));
  // The page starts opening only after a frame, so the clock has to move before the location is
  // read.
  await act(() => clock.pass(1000));
  expect(stack.location.text).toBe(location);
  act(() => root.unmount());
});
