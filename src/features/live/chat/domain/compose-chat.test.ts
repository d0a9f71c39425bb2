/*
 * Tests how chat lines, gifts and the tip are merged into one list, how muted users are left out
 * of it, and how many text lines an anchor's chat shows.
 */
import { expect, test } from 'vitest';
import { chatMessage } from './chat-message';
import { composeChat } from './compose-chat';
import { visibleTextLines } from './visible-text-lines';

const line = (id: string, createdAt: number, more: object = {}) =>
  chatMessage({ id, createdAt, text: id, ...more });
const tip = line('tip', 5);

test('gifts and the tip stand among the lines by their time, what was said before above all', () => {
  const old = { isOlderEnterHistory: true };
  const shown = composeChat({
    lines: [line('c', 9), line('b', 7), line('a', 3), line('old', 99, old), line('older', 98, old)],
    gifts: [line('rose', 9), line('star', 4)],
    muted: new Set(),
    tip,
  });
  // At the equal time 9 the chat line comes before the gift. The tip at 5 falls between 7 and 4,
  // and the older lines stay last in spite of their times of 99 and 98.
  expect(shown.map(({ id }) => id)).toEqual(['c', 'rose', 'b', 'tip', 'star', 'a', 'old', 'older']);
});

test('nothing is heard of who is muted', () => {
  // The sender's id is trimmed before the comparison, and the last line, having no sender, is
  // muted by its own id.
  const lines = [line('a', 9, { senderId: ' eve ' }), line('b', 8, { senderId: 'ann' }), line('eve', 7)];
  const gifts = [line('rose', 9, { senderId: 'eve' })];
  const shown = composeChat({ lines, gifts, muted: new Set(['eve']), tip });
  expect(shown.map(({ id }) => id)).toEqual(['b', 'tip']);
});

test('an anchor’s chat grows with what is said', () => {
  const said = (count: number, length: number) =>
    Array.from({ length: count }, (_, at) => line(`${at}`, 0, { text: 'x'.repeat(length) }));
  expect([said(2, 5), said(12, 5), said(12, 100)].map(visibleTextLines)).toEqual([12, 18, 24]);
});
