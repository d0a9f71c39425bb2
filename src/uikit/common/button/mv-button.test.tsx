// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Container } from '@/core/state/container';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { StackView } from '@/router/stack-view';
import { typedRoute } from '@/router/typed-route';
import { MvButton } from './mv-button';

const Nothing = () => null;
/**
 * What `StackView` needs besides the stack; empty, so that the button is all the test has to find.
 */
const parts = { shell: Nothing, cover: Nothing, notFound: Nothing, broken: Nothing };

it('a busy button doesn’t turn behind what it has opened, and takes no tap when that has closed', async () => {
  // React's `act` warns unless this flag is set.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const clock = FakeClock.install();
  const pay = vi.fn();
  const page = pageRoute(
    typedRoute('/pay'),
    async () => () => <MvButton label="pay" loading onPressed={pay} />,
    {
      alone: true,
    },
  );
  const stack = new PageStack({ container: new Container(), start: '/pay', routes: [page] });
  const root = createRoot(document.body);
  // Runs one step, then lets 500 ms of the fake clock pass inside `act`, so that the async page
  // and React's updates have settled before the next check.
  const then = (step: () => unknown) =>
    act(async () => {
      step();
      await clock.pass(500);
    });
  const button = () => document.querySelector('[role="button"]') as HTMLElement;
  // The button has no `icon`, so an `svg` inside it can only be the spinner's.
  const turns = () => button().querySelector('svg') !== null;

  await then(() => root.render(<StackView stack={stack} parts={parts} />));
  expect(turns()).toBe(true);
  // Covers the page without closing it: the button stays mounted and loading, and just its arc
  // must go.
  await then(() => stack.openOverlay({ draw: Nothing, enterMs: 0, exitMs: 0 }, null));
  expect(turns()).toBe(false);
  // Clicked once under the overlay and once more after the pop; `pay` must hear neither, as
  // `loading` stays true throughout.
  await then(() => button().click());
  await then(() => stack.pop());
  expect(turns()).toBe(true);
  await then(() => button().click());
  expect(pay).not.toHaveBeenCalled();
  act(() => root.unmount());
  // Restored after the unmount, so that the clean-up still runs on the fake clock.
  clock.restore();
});
