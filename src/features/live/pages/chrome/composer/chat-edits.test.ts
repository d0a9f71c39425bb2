/*
 * Tests the input's edits as changes from one field value to the next, and sending with a promise
 * that the test answers itself, so that it can write in between.
 */
import { expect, it } from 'vitest';
import { TextEditingController, withCaret } from '@/uikit/form/input/text-editing-controller';
import { insertWhole, keepMentionsWhole, keepToLength, sendDraft } from './chat-edits';

/** "|" is the caret, or the two ends of what is selected. */
function field(text: string) {
  // A second bar, even at the very end, gives a third part, if only an empty string, and so a
  // selection; one bar gives a caret.
  const [before = '', selected = '', after] = text.split('|');
  if (after === undefined) return withCaret(before + selected, before.length);
  return {
    text: before + selected + after,
    selection: { start: before.length, end: before.length + selected.length },
  };
}
const anna = '@Anna Lee\u200b ';

it.each([
  ['a backspace after a mention', `hi ${anna}|`, `hi ${anna.slice(0, -1)}|`, 'hi |'],
  ['the delete key before one', `hi |${anna}!`, `hi |${anna.slice(1)}!`, 'hi |!'],
  ['part of a name that was selected', `hi @An|na| Lee\u200b !`, `hi @An| Lee\u200b !`, 'hi |!'],
  ['a letter elsewhere', `hi| ${anna}`, `h| ${anna}`, `h| ${anna}`],
  ['a selection that is written over', `@An|na|`, `@Anx|`, `@Anx|`],
])('%s', (_, before, after, left) => {
  expect(keepMentionsWhole(field(before), field(after))).toEqual(field(left));
});

it('an emoji counts for two, and what is too long is said', () => {
  let told = 0;
  const limit = keepToLength(() => told++);
  const full = '😀'.repeat(25);
  expect(limit(field('|'), field(`${full}|`)).text).toBe(full);
  expect(limit(field(`${full}|`), field(`${full}a|`))).toEqual(field(`${full}|`));
  expect(told).toBe(1);
});

it('what doesn’t fit as a whole isn’t put in', () => {
  const draft = new TextEditingController('😀'.repeat(23));
  // 46 units and the 6 of the mention make 52, over the limit of 50; the field goes back to 46,
  // where an emoji of 2 still fits.
  expect([insertWhole(draft, '@Ben\u200b '), draft.text.length]).toEqual([false, 46]);
  expect(insertWhole(draft, '😀')).toBe(true);
});

// Together with hello and a space, 45 letters make 51, so the refused text can't go in front and
// the field stays as written.
it.each([
  ['sent', true, '', '', true],
  ['refused', false, '', ' hello ', false],
  ['sent while somebody writes on', true, 'and', 'and', false],
  ['refused while somebody writes on', false, 'and', 'hello and', false],
  ['refused while somebody writes much', false, 'a'.repeat(45), 'a'.repeat(45), false],
])('a text that is %s', async (_, isSent, writtenMeanwhile, left, isDone) => {
  const draft = new TextEditingController(' hello ');
  let answer = (_: boolean) => {};
  const sent: string[] = [];
  const sending = sendDraft(draft, (text) => {
    sent.push(text);
    return new Promise((resolve) => {
      answer = resolve;
    });
  });
  expect([sent, draft.text]).toEqual([['hello'], '']);
  if (writtenMeanwhile) draft.text = writtenMeanwhile;
  answer(isSent);
  expect([await sending, draft.text]).toEqual([isDone, left]);
});

it('a text that was refused comes back after a long one that was written meanwhile', async () => {
  const draft = new TextEditingController('hello');
  const long = 'a'.repeat(50);
  await sendDraft(draft, async () => {
    draft.text = long;
    return false;
  });
  expect(draft.text).toBe(long);
  // Emptying the field for this send brings hello back at once, so it answers false although the
  // long text went out.
  expect([await sendDraft(draft, async () => true), draft.text]).toEqual([false, 'hello']);
  expect([await sendDraft(draft, async () => true), draft.text]).toEqual([true, '']);
});
