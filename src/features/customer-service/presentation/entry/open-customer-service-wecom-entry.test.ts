// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { override } from '@/core/state/container';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { openCustomerServiceWecomEntry } from './open-customer-service-wecom-entry';

/** What is opened, and what lies on the clipboard, on a phone that knows some schemes. */
async function enter(answer: boolean, known: readonly string[]) {
  const opened: string[] = [];
  const copied: string[] = [];
  vi.stubGlobal('navigator', { clipboard: { writeText: async (text: string) => copied.push(text) } });
  const open = async (url: string) => {
    const { protocol } = new URL(url);
    // A refusal has to throw, since that is what sends isOpened from the weixin: address on to the
    // https: page, and from there to copying the link.
    if (!known.includes(protocol)) throw new Error('not_found');
    opened.push(protocol);
  };
  const { screen } = openTestStack('/', [override(externalUrlLauncherProvider, () => ({ open }) as never)]);
  // The call stops at its confirm question, so awaiting it here would hang: it goes on only once
  // close(answer) has answered the dialog on top of the stack.
  const entering = openCustomerServiceWecomEntry(screen);
  screen.navigator.view.top?.screen.close(answer);
  await entering;
  return { opened, copied: copied.length };
}

// Where only https: is known, the first open throws and the second succeeds, so nothing is copied.
// A refusal in the dialog leaves both lists empty even where both schemes would open.
test.each([
  [true, ['weixin:', 'https:'], { opened: ['weixin:'], copied: 0 }],
  [true, ['https:'], { opened: ['https:'], copied: 0 }],
  [true, [], { opened: [], copied: 1 }],
  [false, ['weixin:', 'https:'], { opened: [], copied: 0 }],
])('whoever answers %s, on a phone that opens %j', async (answer, known, expected) => {
  expect(await enter(answer, known)).toEqual(expected);
});
