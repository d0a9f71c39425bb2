import { wholeCharacters } from '@/core/format/truncate';
import { type TextEditingValue, withCaret } from './text-editing-controller';

/**
 * Decides what an edit of the user's leaves in a field, from what it held before and what it would hold now. An edit
 * by an input method comes here once, when it is finished.
 */
export type InputFormatter = (before: TextEditingValue, after: TextEditingValue) => TextEditingValue;

/** Lets only characters in that match, as `/[0-9.]/`. */
export function allowCharacters(allowed: RegExp): InputFormatter {
  const keep = (text: string) => [...text].filter((character) => allowed.test(character)).join('');
  return (_, { text, selection }) => ({
    text: keep(text),
    selection: {
      start: keep(text.slice(0, selection.start)).length,
      end: keep(text.slice(0, selection.end)).length,
    },
  });
}

/**
 * Cuts what was just written where it no longer fits; what stood there before stays whole. Counts as `length` does and
 * never cuts a character, not even an emoji that is joined of several.
 */
export function limitLength(max: number): InputFormatter {
  return (before, after) => {
    const { text, selection } = after;
    if (text.length <= max || text.length <= before.text.length) return after;
    const start = Math.min(before.selection.start, selection.end, sharedStart(before.text, text));
    const head = text.slice(0, start);
    const tail = text.slice(selection.end);
    const written = text.slice(start, selection.end);
    const kept = head + wholeCharacters(written, max - head.length - tail.length);
    return withCaret(kept + tail, kept.length);
  };
}

/** The same, but counted as a reader does: a family of emojis is one. */
export function limitCharacters(max: number): InputFormatter {
  return (before, after) => {
    const count = characterCount(after.text);
    if (count <= max || count <= characterCount(before.text)) return after;
    const written = [...characters.segment(after.text.slice(0, after.selection.end))];
    const kept = written.slice(0, max - count).map(({ segment }) => segment);
    return withCaret(kept.join('') + after.text.slice(after.selection.end), kept.join('').length);
  };
}

const characters = new Intl.Segmenter();
export const characterCount = (text: string) => [...characters.segment(text)].length;

function sharedStart(a: string, b: string): number {
  let at = 0;
  while (at < a.length && a[at] === b[at]) at++;
  return at;
}
