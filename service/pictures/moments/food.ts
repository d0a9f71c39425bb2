/*
 * Draws meals seen from above as SVG strings. Every scene starts with a cloth from table, then
 * sets down bowls, plates or a steamer and finally some extras such as chopsticks or highlights.
 * Ingredients are small helpers that return markup around a given point, and vessels take finished
 * markup as their contents and paint it last. Nothing cuts those contents off at the rim, so an
 * ingredient's coordinates have to suit the vessel: the soup in a bowl has a radius of 86, before
 * scaling.
 */
import { fade, glow, painted } from '../../../drawings/paint';
import { box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import type { Random } from '../../random';
import { shineOf } from '../scenery';
import { type Moment, width } from './moment';

/**
 * Light and dark ends of the diagonal gradient that table paints under its pattern.
 */
const cloths = [
  ['#f6e3c8', '#e3bf92'],
  ['#cfe3e8', '#9fc3cf'],
  ['#f9d7d3', '#eba9a5'],
  ['#8a5f4b', '#6b4536'],
  ['#e7dff4', '#c5b4e2'],
] as const;

/**
 * Builds stripes, lines and a check but returns one of them on top of the cloth. The check is two
 * sets of see-through bands, so it is brighter where they cross. Its rows end at y 622, and a
 * taller picture would show the upright bands alone below that.
 */
const table = (random: Random, height: number) => {
  const [light, dark] = random.pick(cloths);
  return (
    painted(fade([light, dark], [0, 0, 1, 1]), (fill) => box(0, 0, width, height, fill)) +
    random.pick([
      many(9, (at) => box(at * 60, 0, 24, height, '#fff', 0, 0.13)),
      many(8, (at) => line(`M0 ${at * 84 + 20}H480`, '#000', 2, 0.08)),
      many(9, (at) => box(at * 60, 0, 22, height, '#fff', 0, 0.1)) +
        many(11, (at) => box(0, at * 60, width, 22, '#fff', 0, 0.1)),
    ])
  );
};

/** A bowl seen from above, 200 wide, with what is in it. */
const bowl = (ware: string, soup: readonly [string, string], inside: string) =>
  circle(10, 16, 104, '#3f2420', 0.2) +
  painted(glow(['#ffffff', ware, [ware, 0.72], '#a98f9f'], [0.38, 0.32, 0.8]), (fill) =>
    circle(0, 0, 104, fill),
  ) +
  circle(0, 0, 88, '#000', 0.08) +
  painted(glow([...soup], [0.4, 0.35, 0.75]), (fill) => circle(0, 2, 86, fill)) +
  inside;

const egg = (x: number, y: number, size = 1) =>
  placed(
    x,
    y,
    size,
    oval(0, 0, 52, 42, '#fffdf6') +
      painted(glow(['#ffd35c', '#f09a2c']), (fill) => circle(0, 1, 14, fill)) +
      circle(-5, -4, 3.5, '#fff', 0.7),
  );
/**
 * Scatters nine flecks whose centres lie up to 24 beside and 18 above or below the point. One call
 * makes 36 random draws, so adding or removing one shifts whatever is drawn afterwards.
 */
const greens = (random: Random, x: number, y: number) =>
  many(9, () =>
    circle(
      x + random.int(-24, 24),
      y + random.int(-18, 18),
      random.int(4, 7),
      random.pick(['#6cbb6e', '#8fd27e', '#4c9a5c']),
    ),
  );
/**
 * The tail fin starts at 24 2, where the thick body stroke ends, so the two must be moved
 * together.
 */
const shrimp = (x: number, y: number, turn: number) =>
  placed(
    x,
    y,
    1,
    line('M-20 10C-22-18 18-24 24 2', '#ff9a73', 15) +
      line('M-18 0L-8-4M-8-12L-2-4M8-14L8-5M20-6L12-1', '#fff', 3, 0.8) +
      shape('M24 2L38 4 30 16Z', '#ff7f5c'),
    turn,
  );
/**
 * Three cuts of nearly equal length cross in the middle: one is 22 long, the others span 11 by 19,
 * which is also about 22, and lie at about 60 degrees to it.
 */
const mushroom = (x: number, y: number) =>
  circle(x, y, 19, '#a9714b') +
  line(`M${x - 11} ${y}h22M${x - 5.5} ${y - 9.5}l11 19M${x + 5.5} ${y - 9.5}l-11 19`, '#f5dcc0', 4);
const chilli = (x: number, y: number, turn: number) =>
  placed(
    x,
    y,
    1,
    shape('M-16-4C-4-12 14-8 20 6 8 4-8 8-16 4Z', '#e23d3d') + line('M-16 0L-23-4', '#5aa05a', 4),
    turn,
  );

const noodles: Moment = (random, height) => {
  // Strands start 12 apart, at one of three heights, while their first control points are 14
  // apart, so the bundle widens in the bend. The random parts bend the curves without moving
  // either end.
  const strands = many(11, (at) =>
    line(
      `M${-66 + at * 12} ${-34 + (at % 3) * 6}C${-86 + at * 14} ${random.int(-6, 20)} ${-40 + at * 12} ${random.int(24, 52)} ${-58 + at * 12} 66`,
      at % 2 ? '#ffe2a0' : '#f7cc7c',
      8,
    ),
  );
  const soup = random.pick([
    ['#f7a35c', '#d9692f'],
    ['#fff0cf', '#edc98c'],
    ['#e8674c', '#b93a2f'],
  ] as const);
  // The noodles have to come first, since the toppings lie on them.
  const inside =
    strands +
    egg(-36, -28, 1.15) +
    greens(random, 34, 36) +
    shrimp(38, -30, random.int(-30, 40)) +
    mushroom(-42, 36) +
    chilli(4, -58, 20);
  // The large bowl, the chopsticks and the highlight are placed from this value, so they shift as
  // one. At 1.7 times the size the bowl has a radius of about 177, so even at 215 or 265 it stays
  // inside the picture.
  const x = random.int(215, 265);
  return [
    table(random, height),
    placed(
      random.int(60, 110),
      height * 0.1,
      0.62,
      bowl('#fff', ['#ffd8a0', '#e6a45a'], greens(random, 0, 0) + chilli(20, 20, 40)),
    ),
    placed(
      x,
      height * 0.54,
      1.7,
      bowl(random.pick(['#ffffff', '#bcd0f0', '#f3c7b3', '#3f4a73']), soup, inside),
    ),
    line(
      `M${x + 120} ${height * 0.18}L${x + 200} ${height * 0.9}M${x + 142} ${height * 0.16}L${x + 220} ${height * 0.87}`,
      '#7a4a35',
      9,
    ),
    shineOf(x - 50, height * 0.34, 130, '#fff', 0.35),
  ].join('');
};

/** Nobody talks before the first round is in. */
const hotpot: Moment = (random, height) => {
  // The contents are scaled with the plate, by 0.78, and are therefore drawn for a radius of 80.
  const plate = (x: number, y: number, ware: string, inside: string) =>
    placed(
      x,
      y,
      0.78,
      circle(8, 12, 80, '#3f2420', 0.18) +
        painted(glow(['#fff', ware], [0.4, 0.3, 0.9]), (fill) => circle(0, 0, 80, fill)) +
        circle(0, 0, 62, '#000', 0.05) +
        inside,
    );
  // Three slices in the upper row and two in the lower: the fifth has index 4, so it lies at (0,
  // 16), turned by 92 degrees.
  const meat = many(5, (at) =>
    placed(
      -26 + (at % 3) * 26,
      -18 + Math.floor(at / 3) * 34,
      1,
      shape('M-20 8C-22-14 20-18 22 6 14 18-12 18-20 8Z', '#e9707a') + line('M-12 2Q0-8 14 2', '#ffd9d6', 5),
      at * 23,
    ),
  );
  const cabbage = many(6, (at) =>
    placed(
      0,
      0,
      1,
      shape('M0 0C-20-12-22-44 0-54 22-44 20-12 0 0Z', at % 2 ? '#9fd584' : '#6fb566') +
        line('M0-6V-44', '#f3ffe9', 4),
      at * 60,
    ),
  );
  // Two columns fill up row by row, so the fifth piece lies alone at (-22, 24). The second box is
  // a crust along the lowest 8 of each piece.
  const tofu = many(5, (at) =>
    placed(
      -22 + (at % 2) * 34,
      -30 + Math.floor(at / 2) * 27,
      1,
      box(-14, -11, 28, 22, '#fff6dc', 5) + box(-14, 3, 28, 8, '#e8c98f', 4),
      at * 13 - 20,
    ),
  );
  // Both broths share one S-shaped border. The red half follows it downwards, the pale half
  // upwards with the control points in reverse order, and the divider traces it again; changing
  // one path without the others would open a gap. The border strays about 17 from the middle, so
  // the bubbles, centred at -40 or further left, stay in the red half.
  const pot =
    circle(10, 16, 126, '#3f2420', 0.24) +
    line('M-142-18V18M142-18V18', '#4c4258', 16) +
    painted(fade(['#d8d2e0', '#8b8199']), (fill) => circle(0, 0, 128, fill)) +
    painted(fade(['#f0603f', '#c02f2f']), (fill) =>
      shape('M-112 0A112 112 0 0 1 0-112C60-60-60 50 0 112A112 112 0 0 1-112 0Z', fill),
    ) +
    painted(fade(['#fff3d3', '#f0d29a']), (fill) =>
      shape('M0-112A112 112 0 0 1 0 112C-60 50 60-60 0-112Z', fill),
    ) +
    line('M0-112C60-60-60 50 0 112', '#b9afc6', 9) +
    chilli(-66, -30, 30) +
    chilli(-44, 50, -50) +
    chilli(-88, 20, 80) +
    many(8, () => circle(random.int(-96, -40), random.int(-50, 60), random.int(3, 7), '#ffb04d', 0.8)) +
    egg(62, -20) +
    mushroom(70, 38) +
    greens(random, 40, 64) +
    shrimp(46, 4, 30);
  // Four dishes for four plates: shuffling moves them around without repeating or dropping one.
  const dishes = random.shuffled([meat, cabbage, tofu, shrimp(-14, -14, 0) + shrimp(16, 22, 160)]);
  // The upper plates are painted before the pot and the lower ones after it, so where they touch,
  // the pot covers the former and is covered by the latter.
  return [
    table(random, height),
    plate(80, height * 0.13, '#ffffff', dishes[0] as string),
    plate(398, height * 0.12, '#cfdcf5', dishes[1] as string),
    placed(240, height * 0.52, 1.25, pot),
    plate(70, height * 0.9, '#f6d7c0', dishes[2] as string),
    plate(410, height * 0.9, '#ffffff', dishes[3] as string),
    many(4, () =>
      shineOf(
        random.int(140, 340),
        random.int(Math.round(height * 0.3), Math.round(height * 0.6)),
        70,
        '#fff',
        0.3,
      ),
    ),
  ].join('');
};

const dumplings: Moment = (random, height) => {
  // Seven folds at steps of 0.9 make almost exactly one full turn. A fold runs from radius 5 to
  // 22, and its bend comes from a control point turned further than its end: the first one becomes
  // M5 0Q14 8 21 7. More folds would need a smaller step.
  const dumpling = (x: number, y: number) =>
    placed(
      x,
      y,
      1,
      painted(glow(['#ffffff', '#fbeedd', '#dcc0a4'], [0.4, 0.25, 0.85]), (fill) => circle(0, 0, 29, fill)) +
        many(7, (at) =>
          line(
            `M${Math.round(5 * Math.cos(at * 0.9))} ${Math.round(5 * Math.sin(at * 0.9))}Q${Math.round(16 * Math.cos(at * 0.9 + 0.5))} ${Math.round(16 * Math.sin(at * 0.9 + 0.5))} ${Math.round(22 * Math.cos(at * 0.9 + 0.3))} ${Math.round(22 * Math.sin(at * 0.9 + 0.3))}`,
            '#cfae90',
            2.4,
            0.8,
          ),
        ),
    );
  // A slat's half length follows from the circle equation: 104 in the middle and 40 at 96 to
  // either side, which keeps it inside the base of radius 108. Math.max matters once slats are
  // added: at 120 the difference is negative, and its root would write NaN into the path.
  const steamer = (inside: string) =>
    circle(10, 16, 128, '#3f2420', 0.22) +
    painted(fade(['#e9bf83', '#b98248']), (fill) => circle(0, 0, 128, fill)) +
    circle(0, 0, 112, '#8f6236', 0.6) +
    circle(0, 2, 108, '#f3dcb0') +
    many(9, (at) =>
      line(
        `M${-96 + at * 24} ${-Math.round(Math.sqrt(Math.max(0, 10800 - (-96 + at * 24) ** 2)))}V${Math.round(Math.sqrt(Math.max(0, 10800 - (-96 + at * 24) ** 2)))}`,
        '#d8b077',
        3,
        0.6,
      ),
    ) +
    inside;
  // Six dumplings stand 66 from the middle one and so also about 66 from their neighbours. With a
  // radius of 29 that leaves gaps of 8, and the ring ends at 95, within the steamer.
  const seven =
    dumpling(0, 0) + many(6, (at) => dumpling(66 * Math.cos(at * 1.047), 66 * Math.sin(at * 1.047)));
  // Halved here and enlarged by 1.2 when placed, so the dish ends up at 0.6 of a bowl, a radius of
  // about 62.
  const sauce = placed(
    0,
    0,
    0.5,
    bowl('#fff', ['#7a4030', '#3f1e1a'], chilli(-10, 10, 20) + greens(random, 20, -16)),
  );
  // Swaps the whole arrangement: the steamer takes one side, and the sauce and the chopsticks the
  // other. The lower bowl is painted after the steamer and overlaps it where they meet.
  const isLeft = random.chance(0.5);
  return [
    table(random, height),
    placed(isLeft ? 190 : 290, height * 0.42, 1.35, steamer(seven), random.int(0, 40)),
    placed(isLeft ? 400 : 84, height * 0.82, 1.2, sauce),
    placed(
      isLeft ? 120 : 340,
      height * 0.92,
      0.8,
      bowl('#c5d6f2', ['#fff3cf', '#f0cf8f'], egg(0, 0, 1.2) + greens(random, 30, 40)),
    ),
    line(
      `M${isLeft ? 400 : 80} ${height * 0.08}l${isLeft ? 30 : -30} ${height * 0.5}M${isLeft ? 420 : 60} ${height * 0.08}l${isLeft ? 30 : -30} ${height * 0.5}`,
      '#8f5a3f',
      9,
    ),
  ].join('');
};

export const food = [noodles, hotpot, dumplings];
