/** How long the texts of a post may be, counted as `length` does. */
import { wholeCharacters } from '@/core/format/truncate';
import type { InputFormatter } from '@/uikit/form/input/input-formatters';
import { withCaret } from '@/uikit/form/input/text-editing-controller';

export const LONGEST_TITLE = 20;
export const LONGEST_DESCRIPTION = 1000;

/** A title that is too long loses its end; one that is full stays as it is. */
export function limitTitle(onExceeded: () => void): InputFormatter {
  return (before, after) => {
    if (after.text.length <= LONGEST_TITLE) return after;
    onExceeded();
    if (before.text.length >= LONGEST_TITLE) return before;
    const kept = wholeCharacters(after.text, LONGEST_TITLE);
    return withCaret(kept, kept.length);
  };
}

/** A description may be too long while somebody works on it; it is told once, when it becomes so. */
export function noticeLongDescription(onExceeded: () => void): InputFormatter {
  return (before, after) => {
    if (before.text.length <= LONGEST_DESCRIPTION && after.text.length > LONGEST_DESCRIPTION) onExceeded();
    return after;
  };
}

/** The one text that a post has. */
export function postContentOf(title: string, description: string): string {
  return [title.trim(), description.trim()].filter(Boolean).join('\n\n');
}
