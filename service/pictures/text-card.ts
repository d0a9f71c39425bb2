/*
 * Turns a text into cards of 900 by 1200 in one of several styles. `textCardPages` cuts the text
 * into pages, and `textCardSeed` packs a page's words, its row and its number into one seed. The
 * function that `card` returns unpacks that seed, breaks the words into lines again at the same
 * width and draws them over the style's paper.
 */
import { backdrop, box, circle, line, many, svg } from '../../drawings/svg';
import { Random } from '../random';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { linesOf, seedOfText, textOfSeed, words } from './written';

export const textCardSize = { width: 900, height: 1200 };
const { width, height } = textCardSize;
/** As many as on the cards that the text is written on. */
const LETTERS_IN_A_LINE = 15;
const LINES = 12;
/**
 * Fifteen wide letters take 15 × 47 = 705, so a full line that starts at x 92 ends at 797 of 900.
 */
const SIZE = 47;
const STEP = SIZE * 1.625;

/** No two pages have the same address, even with the same text on them; those of one row have the same colours. */
export const textCardSeed = (text: string, row: string, page: number): string =>
  `${seedOfText(text)}~${row}~${page}`;

/** One card of somebody's words. */
function card(
  paper: (random: Random, colours: Palette, baseline: number) => string,
  ink: (colours: Palette) => string,
  serif = false,
) {
  return (_: Random, seed: string) => {
    // Base64url has no `~`, so the text cannot break the split. The page number goes unread: it
    // just keeps addresses apart.
    const [text = '', row = ''] = seed.split('~');
    // Seeded by the row instead of the whole seed, so that its pages share palette and scattered
    // dots.
    const random = new Random(row);
    const colours = pickPalette(random);
    const lines = linesOf(textOfSeed(text), LETTERS_IN_A_LINE);
    // Centres the block; a third of the size is added because y is a baseline. Twelve lines start
    // at about 196 and end at 1036, a single one stands at 616.
    const top = (height - (lines.length - 1) * STEP) / 2 + SIZE / 3;
    return svg(
      width,
      height,
      paper(random, colours, top),
      ...lines.map((text, at) =>
        words(text, {
          x: 92,
          y: Math.round(top + at * STEP),
          size: SIZE,
          colour: ink(colours),
          weight: 500,
          serif,
        }),
      ),
    );
  };
}

/** The pages that a text fills. */
export function textCardPages(text: string): string[] {
  // 25 lines give pages of 12, 12 and 1; an empty text still gives one empty page.
  const lines = linesOf(text, LETTERS_IN_A_LINE);
  return Array.from({ length: Math.ceil(lines.length / LINES) }, (_, at) =>
    lines.slice(at * LINES, (at + 1) * LINES).join('\n'),
  );
}

export const textCard = picture('text-card', {
  paper: card(
    (_, __, baseline) =>
      box(0, 0, width, height, '#fffaf0') +
      many(Math.ceil(height / STEP), (at) =>
        line(`M0 ${((baseline + 18) % STEP) + at * STEP}H${width}`, '#eadfc8', 3),
      ) +
      line(`M62 0V${height}`, '#f2b8ae', 3),
    () => '#4b3a2a',
    true,
  ),
  dusk: card(
    () => backdrop(width, height, '#2f2a5a', '#7c3f78', '#c25668') + circle(700, 210, 96, '#fff', 0.16),
    () => '#ffffff',
  ),
  night: card(
    (random) =>
      backdrop(width, height, '#17153b', '#433d8b') +
      many(70, () => circle(random.int(0, width), random.int(0, height), random.int(1, 4), '#fff', 0.7)),
    () => '#f4eeff',
  ),
  letter: card(
    (_, { accent }) =>
      box(0, 0, width, height, '#f3f0ea') +
      box(44, 44, width - 88, height - 88, '#fff', 18) +
      box(44, 44, width - 88, 14, accent, 7),
    () => '#333333',
    true,
  ),
  bubble: card(
    (random, { pale, soft, accent }) =>
      box(0, 0, width, height, pale) +
      many(9, (at) =>
        circle(
          random.int(0, width),
          random.int(0, height),
          random.int(40, 130),
          at % 2 ? soft : accent,
          0.35,
        ),
      ),
    ({ deep }) => deep,
  ),
  plain: card(
    (_, { deep }) => box(0, 0, width, height, deep) + line('M92 120H220', '#fff', 10),
    () => '#ffffff',
  ),
});
