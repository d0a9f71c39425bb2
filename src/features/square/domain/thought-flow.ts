/**
 * A text over several cards, each with a text of its own. What no longer fits on a card flows on into the next; it never
 * flows back. No screen is needed for that: `split` says how much of a text a card takes.
 */
import { graphemesOf, LONGEST_THOUGHT } from './community-text-image-input';

export const MOST_CARDS = 18;

/** Where the caret is: on which card, and after how much of its text. */
export interface Place {
  readonly card: number;
  readonly caret: number;
}

export interface Edit {
  readonly texts: readonly string[];
  /** The card that was edited, with the caret that the edit left. */
  readonly place: Place;
  readonly written: string;
  /** The caret stays on the card that was pasted into. */
  readonly isPaste: boolean;
}

/** What the text lost: its end was beyond the limit of characters, or beyond the last card. */
export type Loss = 'length' | 'cards';

export interface Flowed {
  readonly texts: readonly string[];
  readonly place: Place;
  readonly losses: ReadonlySet<Loss>;
}

export type Split = (text: string) => readonly [head: string, rest: string];

/** The one text that the service gets. Blank cards are left out. */
export function joinedText(texts: readonly string[]): string {
  return texts.filter((text) => text.trim() !== '').join('\n');
}

const excessOf = (texts: readonly string[]) => graphemesOf(joinedText(texts)).length - LONGEST_THOUGHT;

export function flow({ texts: before, place, written, isPaste }: Edit, split: Split): Flowed {
  const losses = new Set<Loss>();
  const texts = [...before];
  const text = clamp(texts, place.card, written);
  if (text !== written) losses.add('length');
  const caret = Math.min(place.caret, text.length);
  let [head, rest] = split(text);
  texts[place.card] = head;
  if (!rest) return { texts, place: { card: place.card, caret }, losses };

  let at: Place = { card: place.card, caret: Math.min(caret, head.length) };
  /** How far the caret still has to go with the text that moves on. */
  let ahead = !isPaste && caret > head.length ? caret - head.length : null;
  for (let card = place.card + 1; rest; card++) {
    if (card === MOST_CARDS) {
      losses.add('cards');
      break;
    }
    [head, rest] = split(rest + (texts[card] ?? ''));
    texts[card] = head;
    if (ahead === null) continue;
    if (head.length < ahead) ahead -= head.length;
    else {
      at = { card, caret: ahead };
      ahead = null;
    }
  }
  // Another card is another line break, which counts.
  if (trim(texts)) losses.add('length');
  return { texts, place: { card: at.card, caret: Math.min(at.caret, texts[at.card]?.length ?? 0) }, losses };
}

/** Keeps as much of a card's beginning as the limit leaves it. */
function clamp(texts: readonly string[], card: number, text: string): string {
  if (excessOf(texts.with(card, text)) <= 0) return text;
  const characters = graphemesOf(text);
  const first = (count: number) => characters.slice(0, count).join('');
  return first(mostThat((count) => excessOf(texts.with(card, first(count))) <= 0, characters.length));
}

/** Takes what is too much from the end. Answers whether there was anything. */
function trim(texts: string[]): boolean {
  let hasCut = false;
  for (let excess = excessOf(texts); excess > 0; excess = excessOf(texts)) {
    const last = texts.findLastIndex((text) => text.trim() !== '');
    texts[last] = graphemesOf(texts[last] ?? '')
      .slice(0, -excess)
      .join('');
    hasCut = true;
  }
  return hasCut;
}

/** The largest number up to `high` that fits, where whatever is smaller than one that fits does too; 0 if none does. */
export function mostThat(fits: (count: number) => boolean, high: number, low = 0): number {
  let [least, most] = [low, high];
  while (least < most) {
    const middle = Math.ceil((least + most) / 2);
    if (fits(middle)) least = middle;
    else most = middle - 1;
  }
  return least;
}
