/*
 * Draws posters of 360 by 480 in which one or two heroes stand before a place, with the title over
 * them. Each setting is a Story, and poster turns it into the function that draws: it picks an
 * hour, then lays sky, place, heroes, air, a darkening foot and the title over each other in that
 * order. The seed gives the title and also, with '/1' and '/2' added, the heroes, so a title keeps
 * asking for the same faces.
 */
import { sparkle } from '../../drawings/objects';
import { fade, painted } from '../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import type { Random } from '../random';
import { type Dress, figure } from './figure';
import { picture } from './picture';
import { bokeh, clouds, type Hour, moon, pickHour, ridge, shineOf, skyline, stars, sun } from './scenery';
import { textOfSeed, words } from './written';

const [width, height] = [360, 480];

interface Story {
  /**
   * The names that pickHour accepts, taken from its own parameters, so a misspelt hour does not
   * compile.
   */
  readonly hour: readonly Parameters<typeof pickHour>[1][];
  readonly dress: Dress;
  /**
   * Comes after the sky and before the heroes, so it must leave open whatever sky is to be seen.
   */
  readonly place: (random: Random, hour: Hour) => string;
  /** Over the heroes, for the mood. */
  readonly air?: (random: Random, hour: Hour) => string;
  /**
   * The first colours the letters of an upright title, the second its frame; a title across fades
   * from the first to the second.
   */
  readonly gilding: readonly [string, string];
  /** What the picture sinks into at its foot; the darkest of the land unless told. */
  readonly foot?: string;
  /** The title stands from top to bottom, as in old books. */
  readonly isUpright?: boolean;
}

/** The heroes before the place they live in, and the title, which is the seed. */
function poster({ hour: hours, dress, place, air, gilding, foot, isUpright = false }: Story) {
  // The story is fixed once, when the module loads; hour, cast and places are drawn anew for each
  // picture.
  return (random: Random, seed: string) => {
    const hour = pickHour(random, ...hours);
    const first = random.pick(['woman', 'man'] as const);
    const second = first === 'woman' ? 'man' : 'woman';
    const dark = foot ?? hour.land[3];
    // Moves the heroes to the left, out of the strip that begins at x 294 and holds the upright
    // title.
    const shift = isUpright ? -28 : 0;
    // The shade covers the whole picture, place and sky included. It must therefore be laid before
    // the hero in front, who would otherwise be darkened too. A story with its own foot gets half
    // as much of it.
    const other = (x: number, scale: number) =>
      placed(x + shift, 196, scale, figure(second, `${seed}/2`, dress)) + shadeOf(dark, foot ? 0.12 : 0.24);
    // One of three groupings: the second hero behind on the right, behind on the left, or the
    // first hero alone and larger. Only the picked one is called, so the tilt is drawn from random
    // only for the hero alone.
    const heroes = random.pick([
      () => other(254, 1.3) + placed(136 + shift, 244, 1.62, figure(first, `${seed}/1`, dress), -3),
      () => other(106, 1.3) + placed(224 + shift, 244, 1.62, figure(first, `${seed}/1`, dress), 3),
      () => placed(180 + shift, 226, 1.78, figure(first, `${seed}/1`, dress), random.int(-4, 4)),
    ])();
    // The darkening starts from nothing at y 270, has an opacity of 0.82 at about 385 and is full
    // at the foot. It lies over the heroes and under the title, which keeps the letters readable.
    return svg(
      width,
      height,
      backdrop(width, height, ...hour.sky),
      place(random, hour),
      heroes,
      air?.(random, hour) ?? '',
      painted(
        fade([
          [dark, 0, 0],
          [dark, 0.55, 0.82],
          [dark, 1, 1],
        ]),
        (fill) => box(0, 270, width, 210, fill),
      ),
      isUpright ? upright(textOfSeed(seed), gilding, dark) : across(textOfSeed(seed), gilding),
    );
  };
}

/** Whoever stands behind is a little in the dark. */
const shadeOf = (colour: string, opacity: number) => box(0, 0, width, height, colour, 0, opacity);

function across(title: string, gilding: readonly string[]): string {
  // Up to six characters stay on one line; longer titles are cut in two, the first line taking the
  // odd one: seven become four and three.
  const half = title.length > 6 ? Math.ceil(title.length / 2) : title.length;
  // Drops the empty second half of a short title, so that the count of lines below is right.
  const lines = [title.slice(0, half), title.slice(half)].filter(Boolean);
  // The longer line has to fit into 320, with 52 as the largest letter: ten characters to a line
  // give 32.
  const size = Math.min(52, Math.floor(320 / half));
  // The last line stands at 446 and a first of two is lifted above it: with size 52 it comes to
  // 390. The ornament is measured from here, so it rises with the title.
  const foot = 446 - (lines.length - 1) * (size + 4);
  return (
    painted(
      fade(gilding),
      (fill) =>
        lines
          .map((text, at) =>
            words(text, {
              x: 180,
              y: foot + at * (size + 4),
              size,
              colour: fill,
              anchor: 'middle',
              weight: 800,
              serif: true,
            }),
          )
          .join('') +
        line(`M70 ${foot - size - 8}H160M200 ${foot - size - 8}H290`, gilding[1] as string, 1.5, 0.7),
    ) + placed(180, foot - size - 8, 0.1, sparkle(gilding[0]))
  );
}

function upright(title: string, gilding: readonly string[], dark: string): string {
  // The column may take about 330 for its letters: five characters get the full 46, ten get 33.
  const size = Math.min(46, Math.floor(330 / title.length));
  // Each letter takes its size and 3 more, and 18 are left for the edges: five letters of 46 make
  // 263.
  const tall = title.length * (size + 3) + 18;
  // The box is size + 18 wide from x 294, so its middle is 303 + size / 2, where the letters are
  // centred. The frame is set 3 inside the box on each side, and its numbers must follow those of
  // the box.
  return (
    box(294, 26, size + 18, tall, dark, 4, 0.6) +
    `<rect x="297" y="29" width="${size + 12}" height="${tall - 6}" rx="2" fill="none" stroke="${gilding[1]}" stroke-width="1.200" opacity=".8"/>` +
    [...title]
      .map((letter, at) =>
        words(letter, {
          x: 303 + size / 2,
          y: 32 + (at + 0.92) * (size + 3),
          size,
          colour: gilding[0] as string,
          anchor: 'middle',
          weight: 800,
          serif: true,
        }),
      )
      .join('')
  );
}

/** A roof whose corners look up. */
const roof = (x: number, y: number, size: number, fill: string) =>
  placed(
    x,
    y,
    size,
    shape('M-110 0C-70-6-44-30-34-50H34C44-30 70-6 110 0 104 10 94 12 84 12H-84C-94 12-104 10-110 0Z', fill) +
      shape('M-70 12H70V70H-70Z', fill, 0.85) +
      many(3, (at) => box(-50 + at * 38, 24, 24, 46, '#ffd98a', 2, 0.8)) +
      line('M-34-50H34', '#ffd98a', 3, 0.6),
  );

/**
 * Drawn from the left edge; for the right side the finished branch is flipped around the picture's
 * width of 360, so x 10 comes to lie at 350. The blossoms take the same draws on either side.
 */
const branch = (random: Random, isLeft: boolean) => {
  const blossoms = many(13, (at) => {
    // Follows the bend of the branch with some scatter: blossom 5 starts from x 75 and about y 37.
    const [x, y] = [
      10 + at * 13 + random.int(-6, 6),
      24 + Math.sin(at * 0.6) * 18 + at * 2 + random.int(-12, 12),
    ];
    // Petals stand a fifth of a turn apart, with the red middle laid over them last.
    return (
      many(5, (petal) =>
        circle(
          x + 6 * Math.cos(petal * 1.257),
          y + 6 * Math.sin(petal * 1.257),
          5,
          at % 3 ? '#ffc4d6' : '#fff',
        ),
      ) + circle(x, y, 3, '#e5627f')
    );
  });
  return `<g transform="${isLeft ? '' : 'translate(360 0) scale(-1 1)'}">${line('M-10 10C50 40 110 30 190 60M60 32L96 8M120 38L150 72', '#4d2f3a', 6)}${blossoms}</g>`;
};

export const dramaPoster = picture('drama', {
  city: poster({
    hour: ['sunset', 'dusk', 'rosy'],
    dress: 'smart',
    gilding: ['#ffffff', '#ffd9e6'],
    // The paler row of houses comes first and the one in the darker colours of the land in front
    // of it. The lights lie over both.
    place: (random, hour) =>
      sun(random.int(60, 300), 90, 30, hour.light) +
      skyline(random, width, 400, [180, 330], [hour.land[0]], '#fff3cf', 6) +
      skyline(random, width, 420, [60, 210], [hour.land[2], hour.land[1]], '#ffe6a3', 5) +
      bokeh(random, width, 330, ['#ffd98a', '#ff9fc0', '#fff'], 18),
  }),
  ancient: poster({
    hour: ['golden', 'sunset', 'rosy', 'dusk'],
    dress: 'old',
    isUpright: true,
    gilding: ['#ffe9b8', '#e0ad57'],
    // The smaller roof is drawn before the larger and lower one, which makes it seem further off;
    // the clouds lie behind both.
    place: (random, hour) =>
      moon(random.int(60, 220), 84, 42, hour.light) +
      ridge(random, width, 190, height, hour.land[0], 90, 2) +
      clouds(random, width, 140, 220, 4) +
      roof(random.int(20, 90), 224, 0.9, hour.land[2]) +
      roof(random.int(230, 300), 250, 1.2, hour.land[3]),
    // Lies in front of the heroes. Each petal is turned around its own middle, because it is drawn
    // at 0, 0 and then placed.
    air: (random) =>
      branch(random, random.chance(0.5)) +
      many(9, () =>
        placed(
          random.int(0, width),
          random.int(60, 380),
          1,
          oval(0, 0, 9, 6, '#ffc4d6', 0.9),
          random.int(0, 180),
        ),
      ),
  }),
  night: poster({
    hour: ['night', 'dusk'],
    dress: 'smart',
    gilding: ['#ffffff', '#8fd0e0'],
    // The lamp stands near one edge, at 44 or 316, beside the heroes. Its cone of light is drawn
    // last and very faint, so the houses show through.
    place: (random, hour) =>
      stars(random, width, 200, 40) +
      moon(random.int(60, 300), 80, 28, hour.light) +
      skyline(random, width, 420, [90, 240], [hour.land[2], hour.land[1]], '#ffd98a', 5) +
      placed(
        random.pick([44, 316]),
        0,
        1,
        line('M0 480V96Q0 76 20 74', '#0d0b22', 6) +
          shineOf(28, 84, 120, '#ffe1a0', 0.9) +
          shape('M14 70H42L50 84H6Z', '#0d0b22') +
          shape('M10 84H46L110 480H-60Z', '#ffe9b8', 0.12),
      ),
    // Short strokes that all lean 5 to the left while falling 14 to 30, like rain blown one way.
    air: (random) =>
      many(46, () => {
        const [x, y] = [random.int(0, width), random.int(0, 430)];
        return line(`M${x} ${y}l-5 ${random.int(14, 30)}`, '#dfe9ff', 1.4, 0.4);
      }),
  }),
  home: poster({
    hour: ['morning', 'golden', 'noon'],
    dress: 'own',
    foot: '#8a4f58',
    gilding: ['#ffffff', '#fff0c9'],
    // The even-odd rule cuts the window, x 40 to 200 and y 30 to 250, out of the wall. The ridge
    // must be drawn before the wall, so that it and the sky are seen only through that hole; the
    // white bars then cover the edges.
    place: (random, hour) => {
      const wall = random.pick(['#ffe9d6', '#ffe3e6', '#eaf1e0', '#f1e8fb']);
      return (
        ridge(random, width, 210, height, hour.land[0], 40, 3) +
        `<path fill="${wall}" fill-rule="evenodd" d="M0 0H360V480H0ZM40 30V250H200V30Z"/>` +
        box(116, 30, 8, 220, '#fff') +
        box(34, 24, 172, 8, '#fff') +
        box(34, 246, 172, 12, '#fff') +
        box(34, 24, 8, 230, '#fff') +
        box(198, 24, 8, 230, '#fff') +
        line('M286 0V60', '#9a7a72', 3) +
        shineOf(286, 100, 120, '#fff3c4', 0.9) +
        shape('M262 60H310L334 104H238Z', random.pick(['#f08a7a', '#8f9cf0', '#f5bf5f', '#7fc4ad'])) +
        box(226, 188, 124, 9, '#c99a74') +
        many(5, (at) =>
          box(
            234 + at * 16,
            188 - random.int(32, 50),
            14,
            50,
            ['#f0a0a8', '#a3b5ee', '#f6d28a', '#a8d4bd', '#fff'][at] as string,
            2,
          ),
        ) +
        many(5, (at) =>
          placed(330, 176, 0.5, shape('M0 0C-14-22-12-58 0-76 12-58 14-22 0 0Z', '#6fb58a'), at * 30 - 60),
        )
      );
    },
  }),
  fantasy: poster({
    hour: ['night', 'dusk', 'sunset'],
    dress: 'old',
    gilding: ['#fff6ff', '#cfaeff'],
    // The moon, 108 in radius, stands in the middle behind the heroes. Clouds and ridge come after
    // it and cover its lower part.
    place: (random, hour) =>
      stars(random, width, 330, 80) +
      shineOf(180, 170, 250, '#e6b8ff', 0.8) +
      moon(180, 160, 108, hour.light) +
      clouds(random, width, 120, 260, 7, random.pick(['#fff', '#e6d3ff', '#ffd3ea'])) +
      ridge(random, width, 300, height, hour.land[1], 110, 2, true),
    // Both places are drawn and one is kept: x up to 80 or from 280 on, so the sparkles leave the
    // middle to the heroes.
    air: (random) =>
      many(16, () =>
        placed(
          random.pick([random.int(0, 80), random.int(280, width)]),
          random.int(20, 400),
          random.int(5, 18) / 100,
          sparkle(random.pick(['#fff', '#ffe6ad', '#e3c7ff'])),
        ),
      ),
  }),
});
