// @vitest-environment happy-dom

import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Container } from '@/core/state/container';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { StackView } from '@/router/stack-view';
import { typedRoute } from '@/router/typed-route';
import { MvModal, type MvModalConfirmOptions } from './mv-modal';

const Nothing = () => null;
/**
 * The stack view asks for these parts, but the test looks only at the dialogs, so each of them
 * draws nothing.
 */
const parts = { shell: Nothing, cover: Nothing, notFound: Nothing, broken: Nothing };

let clock: ReturnType<typeof FakeClock.install>;
let stack: PageStack;
let root: Root;

beforeEach(async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  // Installed before the stack is built and the view mounted, so that their waits run on this
  // clock and `pass` can move them on.
  clock = FakeClock.install();
  const start = pageRoute(typedRoute('/splash'), async () => Nothing, { alone: true });
  stack = new PageStack({ container: new Container(), start: '/splash', routes: [start] });
  root = createRoot(document.body.appendChild(document.createElement('div')));
  await act(async () => {
    root.render(<StackView stack={stack} parts={parts} />);
    await clock.pass(500);
  });
});
// The tree is unmounted while the fake clock still runs, and only then does the real one come
// back.
afterEach(() => {
  act(() => root.unmount());
  document.body.replaceChildren();
  clock.restore();
});

/** Opens the question and answers it with a press on what bears the name, or on back. */
async function answer(name: string, options: MvModalConfirmOptions): Promise<unknown> {
  // Tells a question that nobody has answered from one that was dismissed, which ends with
  // undefined.
  let result: unknown = 'open';
  await act(async () => {
    const texts = { cancelText: 'no', confirmText: 'yes' };
    // Not awaited: the promise settles only after the press further down, so waiting here would
    // never end.
    void MvModal.showConfirm(stack.screen, 'Really?', { ...texts, ...options }).then((end) => {
      result = end;
    });
    await clock.pass(500);
  });
  // The last match is taken because an earlier question may still be open beneath this one. Where
  // nothing bears the name, nothing is pressed and the result stays 'open', as for 'no' with a
  // single action.
  const named = [...document.querySelectorAll<HTMLElement>('[role="button"], button')].findLast(
    (button) => button.textContent === name || button.getAttribute('aria-label') === name,
  );
  await act(async () => {
    if (name === 'back') await stack.back();
    else named?.click();
    await clock.pass(500);
  });
  return result;
}

// Each row gives a preset or variant and what 'yes' and 'no' must end with. A cancel gives false
// in the panels that close with it themselves, and undefined in the dialog's variants.
describe('showConfirm', () => {
  it.each<[string, MvModalConfirmOptions, { yes: unknown; no: unknown }]>([
    ['standard', {}, { yes: true, no: false }],
    ['single action', { preset: 'singleAction' }, { yes: true, no: 'open' }],
    ['split action', { preset: 'splitAction' }, { yes: true, no: false }],
    ['a variant of the dialog', { useDialogVariant: true }, { yes: true, no: undefined }],
    ['its own message', { messageBuilder: () => 'Well?' }, { yes: true, no: undefined }],
    ['a hint', { useDialogVariant: true, dialogVariant: 'hint' }, { yes: true, no: 'open' }],
  ])('%s', async (_, options, { yes, no }) => {
    expect(await answer('yes', options)).toBe(yes);
    expect(await answer('back', options)).toBe(undefined);
    expect(await answer('Close', options)).toBe(undefined);
    // With the barrier fixed this question stays open, so the one after it is asked and answered
    // on top of it.
    expect(await answer('Close', { ...options, barrierDismissible: false })).toBe('open');
    expect(await answer('no', options)).toBe(no);
  });
});
