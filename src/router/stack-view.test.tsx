// @vitest-environment happy-dom

import { act, type ReactNode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '../core/async/fake-clock';
import { Container } from '../core/state/container';
import { type PageRouteOptions, pageRoute } from './page-route';
import { PageStack } from './page-stack';
import { StackView } from './stack-view';
import { typedRoute } from './typed-route';

/**
 * Shell, notFound and broken draw nothing, so a `p` found in a test comes from the cover, a page
 * or an overlay.
 */
const Nothing = () => null;
const parts = { shell: Nothing, cover: () => <p>cover</p>, notFound: Nothing, broken: Nothing };

let clock: ReturnType<typeof FakeClock.install>;
let stack: PageStack;
let root: Root;

/**
 * Sets `stack` and `root`, so a test awaits it before it touches either. `options` go to `/room`
 * alone.
 */
async function open(options: PageRouteOptions = {}): Promise<void> {
  // A name gives a loader, and the loader a component whose text is that name; the tests find
  // pages by it.
  const page = (name: string) => async () => () => <p>{name}</p>;
  const routes = [
    pageRoute(typedRoute('/splash'), page('splash'), { alone: true }),
    pageRoute(typedRoute('/room'), page('room'), options),
  ];
  stack = new PageStack({ container: new Container(), start: '/splash', routes });
  root = createRoot(document.body.appendChild(document.createElement('div')));
  await act(async () => {
    root.render(<StackView stack={stack} parts={parts} />);
    await clock.pass(500);
  });
}

beforeEach(() => {
  // React's `act` warns without this flag.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  clock = FakeClock.install();
});
afterEach(() => {
  // Unmounting comes first, so that the effects clean up while the fake clock still stands.
  act(() => root.unmount());
  document.body.replaceChildren();
  clock.restore();
});

it('keeps the taps of an impatient finger from what it has just opened, closed or uncovered', async () => {
  // The order of the taps below matters, as what one may do depends on those before it.
  await open();
  /** Whether a tap on this text, or the second half of a double tap, reaches it. */
  const isHeard = (text: string, half: 1 | 2) => {
    // The listener sits on the element itself, so a click that is stopped on its way there counts
    // as unheard. A text that isn't drawn gives false too.
    const hear = vi.fn();
    const target = [...document.querySelectorAll('p')].find((element) => element.textContent === text);
    target?.addEventListener('click', hear);
    // `detail` is the browser's count of clicks in a row: 1 for a single tap, 2 for the second
    // half of a double one.
    target?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: half }));
    target?.removeEventListener('click', hear);
    return hear.mock.calls.length === 1;
  };
  expect(isHeard('splash', 1)).toBe(true);
  await act(async () => {
    // Not awaited: the promise ends when the dialog closes, so waiting here would hang.
    void stack.openOverlay({ draw: () => <p>dialog</p>, enterMs: 0, exitMs: 50 }, null);
    await clock.pass(100);
  });
  // The first half fell on the splash page, so this second half doesn't count. Once the dialog has
  // had a first half of its own, its second is heard.
  expect(isHeard('dialog', 2)).toBe(false);
  expect(isHeard('dialog', 1)).toBe(true);
  expect(isHeard('dialog', 2)).toBe(true);
  // A button that goes with its tap leaves its place to something else.
  const dialog = [...document.querySelectorAll('p')].find(({ textContent }) => textContent === 'dialog');
  const button = dialog?.parentElement?.appendChild(document.createElement('button'));
  button?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  button?.remove();
  expect(isHeard('dialog', 2)).toBe(false);
  // So does one that moves away, but who taps two things in turn means both.
  const click = (on: Element | null | undefined, half: 1 | 2, clientX: number) => {
    // An unheard click leaves its listener behind, but each call has its own `hear`, so the next
    // count stays right.
    const hear = vi.fn();
    on?.addEventListener('click', hear, { once: true });
    on?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: half, clientX }));
    return hear.mock.calls.length === 1;
  };
  const [one, other] = [0, 1].map(() => {
    const tab = document.createElement('div');
    tab.tabIndex = 0;
    return dialog?.parentElement?.appendChild(tab);
  });
  // Runs from left to right. At 20 `one` hears both halves; a second half on `other` at 20 is
  // dropped, but at 60, which is 40 pixels away, it is heard.
  expect([click(one, 1, 20), click(one, 2, 20), click(other, 2, 20), click(other, 2, 60)]).toEqual([
    true,
    true,
    false,
    true,
  ]);
  // The clock stands still until the next tap, so the dialog's 50 ms way out isn't over.
  stack.pop();
  expect(isHeard('dialog', 1)).toBe(false);
  await act(() => clock.pass(100));
  expect(isHeard('splash', 2)).toBe(false);
});

it('a finger that stays while its screen goes taps nothing beneath when it lifts', async () => {
  await open();
  const hear = vi.fn();
  // Looks the element up at each call, since the dialog comes and goes; a text that isn't there
  // makes the test throw.
  const named = (text: string) =>
    [...document.querySelectorAll('p')].find((element) => element.textContent === text) as HTMLElement;
  const press = (text: string) =>
    named(text).dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true }));
  const lift = () => named('splash').dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  named('splash').addEventListener('click', hear);
  await act(async () => {
    // With an `exitMs` of 0 the dialog is gone before the finger lifts.
    void stack.openOverlay({ draw: () => <p>dialog</p>, enterMs: 0, exitMs: 0 }, null);
    await clock.pass(100);
  });
  press('dialog');
  await act(async () => {
    stack.pop();
    await clock.pass(100);
  });
  lift();
  expect(hear).not.toHaveBeenCalled();
  // A new press on the page itself ends the silence. `hear` counts both lifts, so one call means
  // that the first was dropped.
  press('splash');
  lift();
  expect(hear).toHaveBeenCalledOnce();
});

it('a finger taps what it has pressed, whatever has moved under it since', async () => {
  await open();
  const text = document.querySelector('p') as HTMLElement;
  const button = text.parentElement?.appendChild(document.createElement('button')) as HTMLElement;
  const label = button.appendChild(document.createElement('span'));
  const hear = vi.fn();
  button.addEventListener('click', hear);
  // Presses `from`, clicks `to` and answers how many clicks reached the button.
  const taps = (from: Element, to: Element, pointerType = 'touch') => {
    hear.mockClear();
    from.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true, pointerType }));
    to.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 30 }));
    // Sliders ask where it was, and the combo button whether it was a finger.
    for (const [click] of hear.mock.calls) expect(click).toMatchObject({ detail: 1, clientX: 30 });
    return hear.mock.calls.length;
  };
  // A press on the label counts for the button even when the click lands on the text beside it,
  // but not with a mouse. A press on the text gives the button nothing.
  expect([taps(label, button), taps(text, button), taps(label, text), taps(label, text, 'mouse')]).toEqual([
    1, 0, 1, 0,
  ]);
});

/**
 * `Page` hands over null until the content is loaded, which `??` turns into the frame's own text.
 */
const Frame = ({ children }: { children: ReactNode }) => <section>{children ?? 'own cover'}</section>;

it('draws a page’s own frame from the first frame on, and the page in it when it is there', async () => {
  await open({ frame: Frame, ground: 'clear' });
  // The clock doesn't move here, so the content is still waiting for its frames.
  await act(async () => void stack.push('/room'));
  const frame = document.querySelector('section');
  expect(frame?.textContent).toBe('own cover');
  await act(() => clock.pass(500));
  // The same element, not just an equal one: the frame is filled without being mounted again, and
  // so keeps its state.
  expect(document.querySelector('section')).toBe(frame);
  expect(frame?.textContent).toBe('room');
});
