// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { StackView } from '@/router/stack-view';
import { typedRoute } from '@/router/typed-route';
import { systemBars, useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { MvDrawerInteractiveController } from './mv-drawer-interactive-controller';
import { MvDrawerInteractiveHost } from './mv-drawer-interactive-host';

const clock = testClock();
/**
 * Shared by all tests: unmounting detaches the host, which puts the controller back to closed at
 * 0.
 */
const drawer = new MvDrawerInteractiveController();
let stack: PageStack;
let root: Root;
let bars: string;

/**
 * Asks for the opposite of what the open drawer asks for, so `bars` shows whose wish holds.
 */
function Dark() {
  useSystemBarStyle('lightContent');
  return <button type="button">open</button>;
}

function Home() {
  return (
    <MvDrawerInteractiveHost
      controller={drawer}
      placement="right"
      presentationMode="push"
      width={200}
      page={<Dark />}
      drawer={<button type="button">row</button>}
    />
  );
}

/**
 * Time passes inside `act`, so that the renders and effects it sets off are done before anything
 * is checked.
 */
const settle = () => act(() => clock.pass(1000));

beforeEach(async () => {
  // React warns about `act` in an environment that doesn't declare itself with this flag.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const page = (path: string, View: () => React.ReactNode) =>
    pageRoute(typedRoute(path), async () => View, { alone: true });
  const routes = [page('/home', Home), page('/settings', () => null)];
  const container = new Container();
  stack = new PageStack({ container, start: '/home', routes });
  const nothing = () => null;
  const parts = { shell: nothing, cover: nothing, notFound: nothing, broken: nothing };
  root = createRoot(document.body.appendChild(document.createElement('div')));
  systemBars.connect((style) => {
    bars = style;
  });
  act(() =>
    root.render(
      <ContainerScope container={container}>
        <StackView stack={stack} parts={parts} />
      </ContainerScope>,
    ),
  );
  await settle();
});
afterEach(() => {
  act(() => root.unmount());
  document.body.replaceChildren();
});

// The first way back leaves the settings, and the drawer is still open beneath. The second is
// caught by the drawer's guard, which closes it and keeps the home page; with the drawer gone, the
// page's own style holds again.
it('leaves the clock readable, also after a page that it led to', async () => {
  void drawer.open();
  await settle();
  expect(bars).toBe('darkContent');
  void stack.push('/settings');
  await settle();
  await stack.back();
  await settle();
  expect([drawer.state, bars]).toEqual(['open', 'darkContent']);
  await stack.back();
  await settle();
  expect([drawer.state, bars]).toEqual(['closed', 'lightContent']);
});

// A press and release without a move between them, 80 ms into the opening, must not leave the
// panel standing halfway.
it('comes in all the way when somebody taps twice, or already taps a row', async () => {
  void drawer.open();
  await act(() => clock.pass(80));
  const row = [...document.querySelectorAll('button')].at(-1);
  for (const type of ['pointerdown', 'pointerup'])
    row?.dispatchEvent(new PointerEvent(type, { isPrimary: true, pointerId: 1, bubbles: true }));
  await settle();
  expect(drawer.state).toBe('open');
});

// The opener needs the focus first, because the host moves it only if it was in the page.
// Afterwards the focused element is the panel itself, not the button in it; `row` is the text that
// it contains. Escape must bubble, as the host listens on the document.
it('takes a keyboard in, and gives it back with Escape', async () => {
  const opener = document.querySelector('button');
  opener?.focus();
  void drawer.open();
  await settle();
  expect(document.activeElement?.textContent).toBe('row');
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await settle();
  expect(drawer.state).toBe('closed');
  expect(document.activeElement).toBe(opener);
});
