import { expect, it } from 'vitest';
import { withCaret } from '@/uikit/form/input/text-editing-controller';
import { keepMentionsWhole, keepToLength } from './chat-edits';

/** "|" is the caret, or the two ends of what is selected. */
function field(text: string) {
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
