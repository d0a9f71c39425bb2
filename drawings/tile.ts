import type { Drawing } from './drawing';
import { fade, glow, painted } from './paint';
import { oval, placed, shape } from './svg';

/** The tints of things that stand in a row and must be told apart at a glance. */
export const TINTS = {
  pink: ['#ffb0e6', '#fb68c6'],
  violet: ['#d0acff', '#9b66ef'],
  sky: ['#a5cdff', '#5f92f5'],
  mint: ['#9be8d2', '#3fbfa4'],
  butter: ['#ffdf8a', '#ffab45'],
  peach: ['#ffc2a6', '#fb7c74'],
} as const;

const ROUND = 'M24 1C41 1 47 7 47 24S41 47 24 47 1 41 1 24 7 1 24 1Z';

/** A soft tile of 48 with a white sign, drawn about the middle as large as the icons' grid of 24. */
export function tile(tint: keyof typeof TINTS, sign: string, size = 48): Drawing {
  return {
    width: size,
    height: size,
    shapes: placed(
      0,
      0,
      size / 48,
      painted(fade(TINTS[tint], [0.2, 0, 0.8, 1]), (fill) => shape(ROUND, fill)) +
        painted(
          glow(
            [
              ['#fff', 0, 0.55],
              ['#fff', 1, 0],
            ],
            [0.5, 0.5, 0.5],
          ),
          (fill) => oval(16, 10, 26, 16, fill),
        ) +
        placed(24, 24, 1, sign),
    ),
  };
}
