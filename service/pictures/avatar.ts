/*
 * Draws the square pictures that stand for people: a portrait, an animal's head or a view.
 * Portraits and animals lay a background first and the figure over it, and random settles colours,
 * place, size and tilt. The seed itself goes to figure, so who is shown does not hang on what was
 * drawn from random for the background. Draws are taken in a fixed order, and one added early
 * shifts those after it.
 */
import { backdrop, circle, many, placed, shape, svg } from '../../drawings/svg';
import type { Random } from '../random';
import { animalHead } from './animals';
import { figure, type Sex } from './figure';
import { cat } from './moments/cat';
import { flowers } from './moments/flowers';
import { mountains } from './moments/mountains';
import { sea } from './moments/sea';
import { stars } from './moments/stars';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { bokeh, clouds, pickHour, ridge, shineOf, sun, water } from './scenery';

/**
 * Numbers such as 120 for the middle are written out below, so another size means changing them
 * too.
 */
const size = 240;

export const avatar = picture('avatar', {
  woman: (random, seed) => portrait(random, 'woman', seed),
  man: (random, seed) => portrait(random, 'man', seed),
  // The head's middle is put at 148, below the picture's own middle, which leaves room above for
  // ears.
  animal: (random) => {
    const colours = pickPalette(random);
    return svg(
      size,
      size,
      plain(random, colours),
      placed(120, 148, random.int(100, 122) / 100, animalHead(random), random.int(-8, 8)),
    );
  },
  view,
});

/** As people photograph each other: some nearer, some with their head to one side. */
function portrait(random: Random, sex: Sex, seed: string): string {
  // The palette is drawn after the background is picked, even for those that ignore it. The consts
  // evening and garden exist only once the module has loaded, so portrait must not be called
  // before that.
  const behind = random.pick([plain, plain, outdoors, evening, garden])(random, pickPalette(random));
  // The nearer the person, the lower the middle: 1 puts it at y 118 and 1.28 at about 124, so a
  // larger head keeps its room above.
  const near = random.int(100, 128) / 100;
  return svg(
    size,
    size,
    behind,
    placed(120 + random.int(-8, 8), 96 + near * 22, near, figure(sex, seed), random.int(-5, 5)),
  );
}

/**
 * Only the picked decoration is called. The six rays turn around 120, 130 in steps of 60 degrees
 * and are 220 long, enough to pass the corners. In the dots each second row is moved by 27: dot 7
 * is column 2 of row 1, at x 135 and y 62.
 */
function plain(random: Random, { soft, main, pale, accent }: Palette): string {
  return (
    backdrop(size, size, soft, main) +
    random.pick([
      () => shineOf(random.int(60, 180), random.int(40, 110), 130, '#fff', 0.8),
      () => circle(random.int(60, 180), random.int(50, 130), random.int(60, 96), pale, 0.55),
      () => many(6, (at) => placed(120, 130, 1, shape('M0 0L-50-220H50Z', pale, 0.4), at * 60)),
      () =>
        many(25, (at) =>
          circle(
            (at % 5) * 54 + (Math.floor(at / 5) % 2) * 27,
            Math.floor(at / 5) * 52 + 10,
            7,
            at % 3 ? '#fff' : accent,
            0.45,
          ),
        ),
    ])()
  );
}

function outdoors(random: Random): string {
  const hour = pickHour(random, 'noon', 'morning', 'golden', 'rosy', 'sunset');
  // What is further away comes first: the ridge at 186 covers the foot of the one at 150.
  return random.pick([
    () =>
      backdrop(size, size, ...hour.sky) +
      clouds(random, size, 20, 90, 3) +
      ridge(random, size, 150, size, hour.land[0], 40, 2) +
      ridge(random, size, 186, size, hour.land[1], 26, 2),
    () =>
      backdrop(size, size, ...hour.sky) +
      sun(random.int(40, 200), 112, 18, hour.light) +
      water(random, size, 138, size, hour, 120),
  ])();
}

const evening = (random: Random) =>
  backdrop(
    size,
    size,
    ...random.pick([
      ['#2b2758', '#7a5aa8', '#e59ab0'],
      ['#1f2f55', '#4f6fa0', '#c9b3c9'],
      ['#4a2a4f', '#b0628a', '#ffc49a'],
    ]),
  ) + bokeh(random, size, size, ['#ffd98a', '#ff9fc0', '#fff', '#9fd0ff'], 16);

const garden = (random: Random) =>
  backdrop(size, size, '#d5efcf', '#8fcba0') +
  many(16, (at) => {
    // A grid of four by four, loosened by a few units: leaf 6 starts from 148, 62.
    const [x, y] = [(at % 4) * 74 + random.int(-20, 20), Math.floor(at / 4) * 62 + random.int(-14, 20)];
    return placed(
      x,
      y,
      random.int(60, 110) / 100,
      shape('M0 0C8-26 34-40 60-34 56-8 30 8 0 0Z', at % 3 ? '#6fb98a' : '#b5e0ae', 0.75),
      random.int(0, 360),
    );
  }) +
  many(6, () => {
    // 1.257 is about a fifth of a full turn in radians, so the five petals stand evenly around the
    // yellow middle.
    const [x, y] = [random.int(0, size), random.int(0, size)];
    return (
      many(5, (at) => circle(x + 6 * Math.cos(at * 1.257), y + 6 * Math.sin(at * 1.257), 5, '#fff', 0.95)) +
      circle(x, y, 3.5, '#ffc94f')
    );
  });

/** No face, but what somebody likes to look at. */
function view(random: Random): string {
  // The lists are joined before picking, so a longer list has more places. The drawing is scaled
  // first and then moved, which leaves x 34 to 448 and y 17 to 431 of it in sight.
  const moment = random.pick([...sea, ...mountains, ...flowers, ...stars, ...cat]);
  return svg(size, size, `<g transform="translate(-20 -10) scale(.58)">${moment(random, 440)}</g>`);
}
