/*
 * Checks when `GlobalNotices` shows what it is given, on a fake clock whose time is recorded with
 * each notice. A flush comes 3000 + 450 ms after the last notice.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { setLanguage } from '@/core/l10n/pick';
import { GlobalNotices } from './global-notices';

let clock: ReturnType<typeof FakeClock.install>;
let shown: string[];
let notices: GlobalNotices;
beforeEach(() => {
  setLanguage('zh');
  clock = FakeClock.install(0);
  shown = [];
  notices = new GlobalNotices((message) => shown.push(`${clock.now()} ${message}`));
});
afterEach(() => clock.restore());

it('shows one of a burst at once, and one for all the others when the window has closed', async () => {
  // 'a' shows at 0 and ' a ' is dropped as its repeat. 'b' and 'c' wait, and the flush at 3450
  // shows 'b' for both.
  for (const message of ['a', ' a ', 'b', 'c']) notices.add(message);
  await clock.pass(3450);
  notices.add('b');
  await clock.pass(3000);
  notices.add('b');
  expect(shown).toEqual(['0 a', '3450 b', '6450 b']);
});

it('forgets nothing that waits when another comes right after the window', async () => {
  notices.add('a');
  notices.add('b');
  notices.add('c');
  await clock.pass(3100);
  // The window ended at 3000, so 'c' shows at once and leaves the queue. 'b' stays and follows at
  // 3100 + 3450 = 6550.
  notices.add('c');
  await clock.pass(10_000);
  expect(shown).toEqual(['0 a', '3100 c', '6550 b']);
});

it('keeps nothing back for longer after the clock has been set back', async () => {
  notices.add('a');
  notices.add('b');
  // The wait still lasts 3450 ms; only the reading differs: 3450 - 3600000 = -3596550.
  clock.setBack(3_600_000);
  notices.add('c');
  await clock.pass(3450);
  await clock.pass(3000);
  notices.add('d');
  expect(shown).toEqual(['0 a', '-3596550 b', '-3593550 d']);
});

it('says something even when it is told nothing', async () => {
  notices.add(' ');
  // A blank message is never taken for a repeat, so it waits, but the flush passes over it for
  // 'd'.
  notices.add('');
  notices.add(' d ');
  await clock.pass(4000);
  expect(shown).toEqual(['0 操作失败，请稍后重试', '3450 d']);
});
