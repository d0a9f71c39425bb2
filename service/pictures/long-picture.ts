/*
 * Draws tall pictures, 375 units wide, from a seed of three parts joined by "~": product, layout
 * name and packed texts. The seed is unpacked first; the chosen layout then gets the texts, a
 * palette and a function that sets product photos into frames, and returns SVG text. The way back,
 * from texts to an address, builds the same three parts, so both ends must change together.
 */
import { fade, painted, within } from '../../drawings/paint';
import { backdrop, box, circle, line, svg } from '../../drawings/svg';
import { Random } from '../random';
import { type Palette, pickPalette } from './palette';
import { type Picture, picture } from './picture';
import { productPicture } from './product-picture';
import { linesOf, seedOfText, textOfSeed, words } from './written';

const WIDTH = 375;
/** Bitmaps are twice as sharp as their drawing. */
const SHARPNESS = 2;

/** The product photographed in one of its ways, in a frame that may have round corners. */
type Shot = (way: number, frame: Frame, corner?: number) => string;
type Frame = readonly [x: number, y: number, width: number, height: number];

interface Layout {
  readonly height: number;
  readonly draw: (shot: Shot, texts: readonly string[], colours: Palette) => string;
}

/**
 * Starts after the top left corner and goes clockwise, so the lower and left sides use negated
 * lengths. The radius must not exceed half the shorter side. At exactly half, as with 200 by 200
 * and a radius of 100, the straight parts shrink to 0 and a circle is left.
 */
const roundedPath = ([x, y, width, height]: Frame, r: number) =>
  `M${x + r} ${y}h${width - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${height - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}h${2 * r - width}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - height}a${r} ${r} 0 0 1 ${r} ${-r}Z`;

const centred = (text: string, y: number, size: number, colour: string, weight = 400) =>
  words(text, { x: WIDTH / 2, y, size, colour, weight, anchor: 'middle' });

/**
 * The order matters: the panel covers the lowest 180 units of the photo, and the white text lies
 * on the panel. Only the first line of up to 17 is shown.
 */
const overPhoto =
  (way: number): Layout['draw'] =>
  (shot, [text = ''], { deep }) =>
    shot(way, [0, 0, WIDTH, 520]) +
    painted(
      fade([
        [deep, 0, 0],
        [deep, 1, 0.85],
      ]),
      (fill) => box(0, 340, WIDTH, 180, fill),
    ) +
    centred(linesOf(text, 17)[0] ?? '', 478, 20, '#fff', 500);

/** The kinds of long pictures that shops put under each other to tell of what they sell. */
const layouts = {
  title: {
    height: 600,
    draw: (shot, [name = '', brief = ''], { pale, soft, deep, accent }) =>
      backdrop(WIDTH, 600, pale, soft) +
      shot(0, [0, 225, WIDTH, WIDTH]) +
      centred(linesOf(name, 10)[0] ?? '', 104, 36, deep, 700) +
      box(WIDTH / 2 - 18, 128, 36, 4, accent, 2) +
      centred(brief, 172, 16, deep),
  },
  reasons: {
    height: 780,
    draw: (shot, [heading = '', ...reasons], { pale, deep, accent }) =>
      box(0, 0, WIDTH, 780, '#fff') +
      centred(heading, 64, 24, deep, 700) +
      line(`M${WIDTH / 2 - 90} 84H${WIDTH / 2 + 90}`, accent, 1.5, 0.4) +
      reasons
        .slice(0, 3)
        .map((reason, at) => {
          // A card of 196 and a gap of 20 make 216. The three cards start at 116, 332 and 548, and
          // the last ends at 744, inside the height of 780.
          const y = 116 + at * 216;
          const isLeft = at % 2 === 0;
          return (
            box(20, y, WIDTH - 40, 196, pale, 18) +
            shot(at + 1, [isLeft ? 30 : WIDTH - 176, y + 10, 146, 176], 12) +
            words(`0${at + 1}`, { x: isLeft ? 196 : 40, y: y + 62, size: 34, colour: accent, weight: 700 }) +
            linesOf(reason, 8)
              .slice(0, 3)
              .map((text, row) =>
                words(text, {
                  x: isLeft ? 196 : 40,
                  y: y + 100 + row * 26,
                  size: 18,
                  colour: deep,
                  weight: 500,
                }),
              )
              .join('')
          );
        })
        .join(''),
  },
  close: { height: 520, draw: overPhoto(1) },
  pair: { height: 520, draw: overPhoto(2) },
  facts: {
    height: 560,
    draw: (shot, [heading = '', ...facts], { pale, deep, accent }) =>
      box(0, 0, WIDTH, 560, pale) +
      centred(heading, 60, 24, deep, 700) +
      shot(3, [88, 92, 200, 200], 100) +
      facts
        .slice(0, 5)
        .map((fact, at) => {
          // The fifth fact sits at 506 and its rule at 520, so a sixth would run to the very edge
          // of the 560.
          const y = 338 + at * 42;
          return (
            circle(40, y - 5, 4, accent) +
            words(linesOf(fact, 17)[0] ?? '', { x: 56, y, size: 16, colour: deep }) +
            line(`M36 ${y + 14}H${WIDTH - 36}`, deep, 1, 0.1)
          );
        })
        .join(''),
  },
} as const satisfies Record<string, Layout>;

type LayoutName = keyof typeof layouts;

const drawn = (theme: string) => (_: Random, seed: string) => {
  const [product = '', name = '', text = ''] = seed.split('~');
  const { height, draw }: Layout = layouts[name as LayoutName] ?? layouts.title;
  const shot: Shot = (way, [x, y, width, high], corner = 0) => {
    // The nested photo is placed by rewriting its first width and height, which must be whole
    // numbers side by side in this order. Without a match it would keep its own size and get no
    // position.
    const photo = (productPicture as Picture)
      .draw(theme, `${product}-${way}`)
      .replace(/ width="\d+" height="\d+"/, ` x="${x}" y="${y}" width="${width}" height="${high}"`);
    return corner === 0 ? photo : within(roundedPath([x, y, width, high], corner), photo);
  };
  // All that one product is told with has the same colours.
  const colours = pickPalette(new Random(product));
  return svg(WIDTH, height, draw(shot, textOfSeed(text).split('\n'), colours));
};

export const longPicture = picture(
  'long',
  Object.fromEntries(productPicture.themes.map((theme) => [theme, drawn(theme)])) as Record<
    (typeof productPicture.themes)[number],
    ReturnType<typeof drawn>
  >,
);

/** A long picture's address and size, as a description names them. */
export function longPictureOf(
  theme: (typeof productPicture.themes)[number],
  productId: string,
  layout: LayoutName,
  texts: readonly string[],
) {
  // The size is in bitmap pixels, not drawing units: a title of 375 by 600 is named as 750 by
  // 1200.
  return {
    path: longPicture.path(theme, `${productId}~${layout}~${seedOfText(texts.join('\n'))}`),
    width: WIDTH * SHARPNESS,
    height: layouts[layout].height * SHARPNESS,
  };
}
