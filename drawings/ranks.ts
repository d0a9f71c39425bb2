/** First, second and third: their colours, and what is made of them. */
import { crown, sparkle } from './objects';
import { fade, INK, painted } from './paint';
import { box, circle, line, placed, shape } from './svg';

export const RANKS = [
  { light: '#fff4bd', main: '#ffd36e', dark: '#f59f3d' },
  { light: '#ffffff', main: '#cfd6ea', dark: '#8f9cc4' },
  { light: '#ffe6d3', main: '#f0a982', dark: '#c06f52' },
] as const;
export type Rank = 0 | 1 | 2;

const DIGITS = [
  'M-3-5L1-8V8',
  'M-5-4C-5-10 5-10 5-4 5 0-5 4-5 8H6',
  'M-5-7C-1-10 5-8 5-4 5-1 2 0-1 0 2 0 6 1 6 4.500 6 9-1 10-5 7',
];

export const digit = (rank: Rank, colour = '#fff', width = 3) => line(DIGITS[rank] as string, colour, width);

/** A ring for a portrait, its hole about the origin with this radius, a crown on top and a ribbon below. */
export function portraitRing(rank: Rank, radius: number): string {
  const { light, main, dark } = RANKS[rank];
  const ring = radius + 2.5;
  return [
    painted(
      fade([light, main, dark], [0, 0, 1, 1]),
      (fill) => `<circle r="${ring}" fill="none" stroke="${fill}" stroke-width="5"/>`,
    ),
    `<circle r="${radius + 0.5}" fill="none" stroke="#fff" stroke-width="1.500" opacity=".8"/>`,
    // Its points stay inside the picture, which is 80 high.
    placed(0, -Math.min(radius + 3, 27), 0.26, crown([light, main, dark])),
    painted(fade([main, dark]), (fill) =>
      shape(
        `M-18 ${radius}L-25 ${radius + 5} -18 ${radius + 11}H-10V${radius}ZM18 ${radius}L25 ${radius + 5} 18 ${radius + 11}H10V${radius}Z`,
        fill,
      ),
    ),
    painted(fade([light, main], [0, 0, 0, 1.4]), (fill) => box(-13, radius - 3, 26, 13, fill, 6.5)),
    placed(0, radius + 3.5, 0.52, digit(rank, INK, 4)),
    placed(radius * 0.82, -radius * 0.82, 0.08, sparkle('#fff')),
  ].join('');
}

/** A medal about 24 wide around the origin. */
export function medal(rank: Rank): string {
  const { light, main, dark } = RANKS[rank];
  return (
    shape('M-8-3L-11 12-4 9 0 13V-3ZM8-3L11 12 4 9 0 13V-3Z', dark) +
    painted(fade([light, main, dark], [0.2, 0, 0.8, 1]), (fill) => circle(0, -2, 9.5, fill)) +
    circle(0, -2, 6.8, main) +
    placed(0, -2, 0.52, digit(rank, '#fff', 4))
  );
}
