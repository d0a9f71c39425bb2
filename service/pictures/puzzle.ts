import { randomInt, randomUUID } from 'node:crypto';
import sharp from 'sharp';
import { backdrop, circle, line, many, shape, svg } from '../../drawings/svg';
import { Random } from '../random';
import { pickPalette } from './palette';

export const PUZZLE = { width: 310, height: 155, pieceWidth: 47 } as const;

/** Pixels for each unit of length. */
const SHARPNESS = 2;

/** The outline of the piece in a box of 47 × 47, with a knob above and one to the right. */
const PIECE =
  'M3 12H13.5C11 9 12 2 18.5 2S26 9 23.5 12H35V22.5C38 20 45 21 45 27.5S38 35 35 32.5V44H3V32C7 34 11 32 11 28S7 22 3 24Z';

/**
 * A scene with a gap at `x`, and the piece that is missing there in a strip as high as the scene. Bitmaps, since a
 * drawing would tell in words where the gap is; and by chance that nobody can repeat.
 */
export async function drawPuzzle(x: number): Promise<{ scene: Buffer; piece: Buffer }> {
  const { width, height, pieceWidth } = PUZZLE;
  const y = randomInt(8, height - pieceWidth - 8);
  const scenery = drawScenery(new Random(randomUUID()));
  const placed = `<g transform="translate(${x} ${y})">`;
  const gap = `${placed}${shape(PIECE, '#2b1535', 0.5)}${line(PIECE, '#fff', 1.5, 0.7)}</g>`;
  const clip = `<clipPath id="piece"><path transform="translate(${x} ${y})" d="${PIECE}"/></clipPath>`;
  const cut = `${clip}<g clip-path="url(#piece)">${scenery}</g>${placed}${line(PIECE, '#fff', 2)}</g>`;
  const drawn = (shapes: string) =>
    sharp(Buffer.from(svg(width, height, shapes)), { density: 72 * SHARPNESS });
  const [scene, piece] = await Promise.all([
    drawn(scenery + gap)
      .png()
      .toBuffer(),
    drawn(cut)
      .extract({
        left: x * SHARPNESS,
        top: 0,
        width: pieceWidth * SHARPNESS,
        height: height * SHARPNESS,
      })
      .png()
      .toBuffer(),
  ]);
  return { scene, piece };
}

/** Hills under a sky, busy enough that the gap doesn't stand alone. */
function drawScenery(random: Random): string {
  const { width, height } = PUZZLE;
  const colours = pickPalette(random);
  const hill = (top: number, fill: string) => {
    const [first, second] = [random.int(-30, 30), random.int(-30, 30)];
    return shape(
      `M0 ${top + first}C80 ${top - 50} 130 ${top + 50 + second} 190 ${top}S280 ${top - 40} 310 ${top + first}V155H0Z`,
      fill,
    );
  };
  const dot = (fill: string) => () =>
    circle(random.int(0, width), random.int(0, height), random.int(3, 16), fill, 0.5);
  return [
    backdrop(width, height, colours.soft, colours.pale),
    circle(random.int(40, 270), random.int(20, 60), random.int(16, 30), colours.accent),
    many(8, dot(colours.pale)),
    hill(80, colours.main),
    hill(104, colours.strong),
    hill(130, colours.deep),
    many(8, dot(colours.accent)),
  ].join('');
}
