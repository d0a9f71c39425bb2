/*
 * Draws flowers as SVG strings: a meadow, a bunch in a vase and a close-up. A flower is made of
 * two independent choices, a colour triple and a function that turns such a triple into a blossom,
 * so any colours go with any shape. Blossoms are about 100 wide around their origin, and the
 * scenes rely on that when they scale them, from tiny dots in the meadow to more than 300 across.
 * Stems are painted before the flowers they carry, so the blossoms hide their ends.
 */
import { fade, glow, painted } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import { clouds, pickHour, ridge, shineOf } from '../scenery';
import { type Moment, sizeIn, width, windowLight } from './moment';

const blooms: readonly (readonly [petal: string, shade: string, heart: string])[] = [
  ['#ffd3e2', '#f58cb3', '#ffe08a'],
  ['#fff8f0', '#f2d9d0', '#f7b94d'],
  ['#ffe39a', '#f7b23f', '#a4563a'],
  ['#e3d2ff', '#a982ea', '#ffe9a8'],
  ['#ffb9a6', '#ec6f63', '#5c3040'],
  ['#cfe0ff', '#7fa2ec', '#fff3c4'],
];
/**
 * Derived from the list, so a change to the triple's type reaches each drawing function that takes
 * one.
 */
type Bloom = (typeof blooms)[number];

/**
 * Spreads copies of one petal evenly round the origin: a count of 4 with a turn of 10 gives 10,
 * 100, 190 and 280 degrees. The path must start near 0 0, the point it turns about. The peony
 * calls this for four rings of 7, 6, 5 and 4 petals, each smaller and painted over the last.
 */
const petalsOf = (count: number, path: string, fill: string, turn = 0) =>
  many(count, (at) => placed(0, 0, 1, shape(path, fill), turn + (at * 360) / count));

/** Blossoms about 100 wide around their middle. */
const blossoms: readonly ((bloom: Bloom) => string)[] = [
  // A daisy.
  ([petal, shade, heart]) =>
    painted(fade([petal, shade], [0, 1, 0, 0]), (fill) =>
      petalsOf(13, 'M0 0C-11-16-9-44 0-50 9-44 11-16 0 0Z', fill),
    ) + painted(glow([heart, [heart, 0.5], '#c9762f']), (fill) => circle(0, 0, 15, fill)),
  // A peony: shells within shells.
  ([petal, shade]) =>
    painted(fade([petal, shade]), (fill) =>
      many(4, (ring) =>
        petalsOf(
          7 - ring,
          `M0 4C${-26 + ring * 5}-4 ${-26 + ring * 5} ${-46 + ring * 10} 0 ${-50 + ring * 11} ${26 - ring * 5} ${-46 + ring * 10} ${26 - ring * 5}-4 0 4Z`,
          fill,
          ring * 27,
        ),
      ),
    ) + circle(0, 0, 6, shade),
  // A tulip.
  ([petal, shade]) =>
    painted(fade([petal, shade]), (fill) =>
      shape(
        'M-30-26C-24-34-14-34-8-24 0-46 0-46 8-24 14-34 24-34 30-26 38 18 20 40 0 40S-38 18-30-26Z',
        fill,
      ),
    ) + line('M-8-24C-16 0-12 20 0 38M8-24C16 0 12 20 0 38', shade, 3, 0.7),
  // A hydrangea.
  ([petal, shade, heart]) =>
    circle(0, 0, 46, shade) +
    many(24, (at) => {
      // The first nine florets form the inner ring and the other fifteen the outer one. The steps
      // are about a ninth and a fifteenth of a full turn in radians, so both rings close; another
      // number of florets needs new steps.
      const [reach, angle] = [at < 9 ? 18 : 39, at * (at < 9 ? 0.698 : 0.419)];
      return placed(
        reach * Math.cos(angle),
        reach * Math.sin(angle),
        0.24,
        petalsOf(4, 'M0 4C-26-4-26-44 0-44 26-44 26-4 0 4Z', at % 3 ? petal : '#fff', at * 31) +
          circle(0, 0, 9, heart),
      );
    }),
];

/**
 * The base is at the origin and the tip points right, so a turn swings the leaf about the place
 * where it joins the stem.
 */
const leaf = (fill: string) => shape('M0 0C18-22 52-26 74-14 60 12 26 18 0 0Z', fill);

const field: Moment = (random, height) => {
  const hour = pickHour(random, 'noon', 'morning', 'golden', 'rosy');
  // Leaves out the last blossom, the hydrangea. It consists of more than 120 shapes, so 34 of them
  // would add over 4,000 to one picture.
  const kind = random.pick(blossoms.slice(0, 3));
  const colours = random.shuffled(blooms).slice(0, random.pick([1, 2, 3]));
  // Runs from the horizon to the front, so nearer flowers cover farther ones. It is built before
  // the sky, which means its random draws come before those of the clouds and the ridge.
  const rows = many(34, (at) => {
    // Distance as a share from 0 to just under 1, and it sets height, size and stem width. The
    // eighteenth flower has 0.5: it stands at 0.74 of the height with a size of about 0.4 before
    // the random factor. Squaring the share keeps the far half small.
    const way = at / 34;
    const [x, y] = [random.int(-10, 490), height * (0.5 + way * 0.48)];
    const size = (0.16 + way * way * 0.95) * random.pick([0.85, 1, 1.15]);
    return (
      line(
        `M${x} ${y}q${random.int(-8, 8)} 40 0 ${Math.round(140 * size + 20)}`,
        '#4f9a68',
        Math.round(2 + way * 5),
      ) + placed(x, y, size, kind(colours[at % colours.length] as Bloom), random.int(-20, 20))
    );
  });
  // The meadow's edge is at 0.48 of the height at the sides and 0.45 in the middle. Flowers start
  // at 0.5, so none of them floats above the grass.
  return [
    backdrop(width, height, ...hour.sky),
    clouds(random, width, 16, Math.round(height * 0.32), 4),
    ridge(random, width, height * 0.46, height, hour.land[0], 50, 3),
    painted(fade(['#a9d99a', '#5fae78', '#3d8a63']), (fill) =>
      shape(`M0 ${height * 0.48}Q240 ${height * 0.42} 480 ${height * 0.48}V${height}H0Z`, fill),
    ),
    rows,
  ].join('');
};

/** What one brings home from the market. */
const vase: Moment = (random, height) => {
  const wall = random.pick([
    ['#fdeee6', '#f7d6cf'],
    ['#eef1fb', '#d3dcf5'],
    ['#f4edfb', '#dfcff2'],
    ['#eef6ee', '#cfe5d5'],
  ] as const);
  const table = height * 0.82;
  const [x, size] = [random.int(200, 280), sizeIn(height)];
  const colours = random.shuffled(blooms).slice(0, 3);
  const kinds = random.shuffled(blossoms).slice(0, 2);
  // The nine positions are fixed; shuffling decides which gets which flower and which is painted
  // on top. Colour and size both follow the index modulo 3, so the first colour gets the three
  // large blossoms. The stems are counted by a separate 9, which has to match this list.
  const places = random.shuffled([
    [-86, -250],
    [-30, -300],
    [44, -296],
    [96, -236],
    [-58, -196],
    [10, -226],
    [66, -180],
    [-112, -180],
    [0, -160],
  ] as const);
  const glass = random.pick(['#bcd7f2', '#f2c6d6', '#f5dcae', '#c9dccf']);
  // The vase is painted over the stems, which begin 22 below its mouth, so they seem to stand
  // inside. Blossoms tilt by 0.3 of their sideways offset: one at -112 leans about 34 degrees
  // outwards.
  return [
    backdrop(width, height, ...wall),
    windowLight(random.int(20, 260), height * 0.16, 0.55),
    painted(fade(['#e9c6a2', '#cf9d75']), (fill) => box(0, table, width, height - table, fill)),
    oval(x + 40, table + 22, 210, 24, '#8a5a44', 0.25),
    placed(
      x,
      table + 20,
      size * 1.12,
      many(9, (at) => {
        const [dx, dy] = places[at] as readonly [number, number];
        // The control point has a fifth of the sideways way but three fifths of the rise, so a
        // stem goes up first and bends outwards later.
        return line(`M0-90Q${dx * 0.2} ${dy * 0.6} ${dx} ${dy}`, '#5b9d70', 5);
      }) +
        many(6, (at) =>
          placed(
            at % 2 ? 12 : -12,
            -100 - at * 16,
            at % 2 ? 1 : -1,
            leaf(at % 3 ? '#6fb583' : '#4f9a6c'),
            at * 9 - 40,
          ),
        ) +
        places
          .map(([dx, dy], at) =>
            placed(
              dx,
              dy,
              at % 3 ? 0.82 : 1.05,
              (kinds[at % 2] as (bloom: Bloom) => string)(colours[at % 3] as Bloom),
              dx * 0.3,
            ),
          )
          .join('') +
        painted(fade(['#ffffff', glass, glass], [0, 0, 1, 0]), (fill) =>
          shape('M-30-112H30C26-84 52-64 50-34 48-10 34 0 0 0S-48-10-50-34C-52-64-26-84-30-112Z', fill, 0.94),
        ) +
        line('M-34-56Q-38-30-26-14', '#fff', 6, 0.8),
    ),
  ].join('');
};

/** So near that nothing else is in the picture. */
const near: Moment = (random, height) => {
  // Both come from one shuffled list, so the blurred flowers differ in colour from the main one.
  // The cast needs at least two entries in blooms.
  const [main, other] = random.shuffled(blooms) as [Bloom, Bloom];
  const kind = random.pick(blossoms);
  // The opacity sits on the group, so the flower fades as a whole. Set on single petals, it would
  // let overlapping ones show through each other.
  const soft = (x: number, y: number, size: number) =>
    `<g opacity=".5">${placed(x, y, size, kind(other), random.int(0, 90))}</g>`;
  // Stem, leaves, blossom and drops are all offset from this point and move together.
  const [x, y] = [random.int(190, 290), height * 0.46];
  return [
    backdrop(width, height, '#cfe9c9', '#8fc79a', '#4d946c'),
    many(9, () =>
      shineOf(
        random.int(0, 480),
        random.int(0, height),
        random.int(40, 110),
        random.pick(['#fff', '#fff6c9', other[0]]),
        0.5,
      ),
    ),
    soft(random.int(20, 90), height * 0.16, 1.3),
    soft(random.int(390, 470), height * 0.8, 1.6),
    line(`M${x} ${y}Q${x - 30} ${height * 0.8} ${x - 6} ${height}`, '#4b8f62', 13),
    placed(x - 16, height * 0.86, 1.9, leaf('#6dbb86'), -20),
    placed(x - 18, height * 0.92, 1.7, leaf('#58a674'), 196),
    placed(x, y, 3.2, kind(main), random.int(-12, 12)),
    many(7, () =>
      circle(x + random.int(-100, 100), y + random.int(-110, 110), random.int(3, 6), '#fff', 0.7),
    ),
  ].join('');
};

export const flowers: readonly Moment[] = [field, vase, near];
