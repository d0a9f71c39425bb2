import { firstCharacters } from './first-characters';

/** Long names and numbers in narrow places, whatever the font. */
export function truncateMiddle(text: string): string {
  return text.length <= 12 ? text : `${text.slice(0, 6)}...${text.slice(-6)}`;
}

export function truncateEnd(text: string): string {
  const start = firstCharacters(text, 10);
  return start === text ? text : `${start}...`;
}

/** For words that are passed on, of which others can't show more. */
export function shortened(text: string, longest: number): string {
  return text.length <= longest ? text : `${wholeCharacters(text, longest)}…`;
}

const characters = new Intl.Segmenter();

/**
 * As many from the start as fit into `room`, counted as `length` does. No character is cut, not even an emoji that is
 * joined of several.
 */
export function wholeCharacters(text: string, room: number): string {
  let end = 0;
  for (const { segment } of characters.segment(text)) {
    if (end + segment.length > room) break;
    end += segment.length;
  }
  return text.slice(0, end);
}
