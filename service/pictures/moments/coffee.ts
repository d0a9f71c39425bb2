/*
 * Draws coffee tables as SVG strings, one seen from above and two from the side. The crockery and
 * the food are drawn around their own origin, so a scene can place, scale and tilt them as
 * finished pieces. Scenes lay down the background and the table first and the things on it
 * afterwards. Where two things share a table, a single coin toss may swap their sides, and
 * positions that depend on it have to be changed in pairs.
 */
import { fade, glow, painted } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import type { Random } from '../../random';
import { bokeh, shineOf } from '../scenery';
import { type Moment, sizeIn, width, windowLight } from './moment';

/**
 * Each row is light, main and dark: the first two make the table's gradient, the third colours the
 * lines across it.
 */
const tables = [
  ['#f0d2b0', '#d7a57c', '#c08c64'],
  ['#fbf4ee', '#ecdccf', '#dcc7b6'],
  ['#b98a6c', '#8f6249', '#7a5140'],
  ['#e6ddf2', '#cbbce2', '#b5a3d2'],
] as const;
/**
 * White has to stay first, because fromAbove skips the first entry when it picks a book cover.
 */
const wares = ['#ffffff', '#f7c6d3', '#bcd3f5', '#f6d79c', '#b9dccb'];

/** Milk on coffee: a heart, a leaf or rings. */
const art = (random: Random) =>
  random.pick([
    shape('M0 34C-52 4-34-36 0-14 34-36 52 4 0 34Z', '#fff1dd'),
    many(4, (at) =>
      line(
        `M${-28 + at * 6} ${-16 + at * 15}Q0 ${4 + at * 14} ${28 - at * 6} ${-16 + at * 15}`,
        '#fff1dd',
        8,
      ),
    ) + line('M0-30V40', '#fff1dd', 4),
    circle(0, 0, 32, '#fff1dd') + circle(0, 0, 22, '#b07a52') + circle(0, 0, 13, '#fff1dd'),
  ]);

/**
 * Circles shrink from the saucer (102) over the cup (68) to the coffee (58), each painted on the
 * one before. The handle starts about 69 from the centre and is drawn before the cup, so the cup
 * hides its blunt inner end. The milk from art comes after the coffee and fits within its radius;
 * art builds its three patterns but returns one, at the cost of a single draw.
 */
const cupFromAbove = (random: Random, ware: string) =>
  circle(10, 16, 104, '#5a3a2e', 0.18) +
  painted(glow(['#ffffff', ware, [ware, 0.7], '#c9b4bd'], [0.4, 0.35, 0.75]), (fill) =>
    circle(0, 0, 102, fill),
  ) +
  circle(0, 0, 74, '#000', 0.05) +
  line('M60 34L104 62', ware, 22) +
  circle(0, 0, 68, ware) +
  painted(glow(['#c99468', '#9a633f'], [0.4, 0.35, 0.7]), (fill) => circle(0, 0, 58, fill)) +
  art(random) +
  line('M-44-30Q-34-50-10-54', '#fff', 5, 0.4);

/**
 * Needs no random choice, so it is built once when the module loads and the same string is used in
 * every picture.
 */
const croissant =
  circle(6, 10, 74, '#5a3a2e', 0.16) +
  circle(0, 0, 74, '#fff') +
  circle(0, 0, 58, '#f3ecf4') +
  painted(fade(['#f7c67c', '#cf8040']), (fill) =>
    shape('M-54 20C-50-32 50-32 54 20 58 30 44 36 38 26 30 8-30 8-38 26-44 36-58 30-54 20Z', fill),
  ) +
  line('M-34-8L-26 14M-14-18L-11 8M14-18L11 8M34-8L26 14', '#a9602c', 4, 0.6);

/**
 * The step 1.047 is close to a sixth of a full turn in radians, so six dots close the ring. The
 * second lands at about (15, 26). With a radius of 8 at a distance of 30 they reach 38, inside the
 * cake's 42.
 */
const cakeFromAbove = (random: Random) =>
  circle(6, 10, 72, '#5a3a2e', 0.16) +
  circle(0, 0, 72, '#fff') +
  circle(0, 0, 56, '#f6edf3') +
  painted(fade([random.pick(['#ffd3e2', '#ffe7a8', '#d9c2a8', '#cfe8c4']), '#fff6ee']), (fill) =>
    circle(0, 0, 42, fill),
  ) +
  many(6, (at) => circle(30 * Math.cos(at * 1.047), 30 * Math.sin(at * 1.047), 8, '#fff')) +
  circle(0, -2, 12, '#e2476b') +
  circle(-4, -6, 3.5, '#fff', 0.7);

/**
 * Two pages of 81 leave a gap of 2 in the middle, which shows the cover as a spine. The remainders
 * shorten some lines as if paragraphs ended there: the third and sixth on the left page, the
 * first, fourth and seventh on the right.
 */
const book = (colour: string) =>
  box(-84, -54, 176, 124, '#5a3a2e', 6, 0.16) +
  box(-88, -62, 176, 124, colour, 6) +
  box(-82, -57, 81, 114, '#fffaf2', 3) +
  box(1, -57, 81, 114, '#fffdf8', 3) +
  many(7, (at) =>
    line(
      `M-72 ${-42 + at * 13}H${at % 3 === 2 ? -30 : -12}M12 ${-42 + at * 13}H${at % 3 ? 72 : 52}`,
      '#cbbfca',
      3,
    ),
  );

const fromAbove: Moment = (random, height) => {
  const [light, main, dark] = random.pick(tables);
  // Three things are prepared and two are kept. The cake and the book make their draws before the
  // shuffle, even when one of them is then left out.
  const [first, second] = random.shuffled([
    croissant,
    cakeFromAbove(random),
    placed(0, 0, 1, book(random.pick(wares.slice(1))), 14),
  ]);
  // Decides the cup's side; the other things and the spoon read the same flag, so they keep to the
  // free side.
  const isLeft = random.chance(0.5);
  // The second thing needs a height above 460; at 460 or less an empty string takes its place and
  // its tilt is not drawn. The six table lines run from 30 to 590, so a low picture shows fewer of
  // them.
  return [
    painted(fade([light, main], [0, 0, 1, 1]), (fill) => box(0, 0, width, height, fill)),
    many(6, (at) => line(`M0 ${at * 112 + 30}H480`, dark, 2, 0.4)),
    windowLight(random.int(-20, 200), height * 0.1, 0.4),
    placed(
      isLeft ? 170 : 310,
      height * 0.56,
      1.25,
      cupFromAbove(random, random.pick(wares)),
      random.int(-40, 30),
    ),
    placed(isLeft ? 372 : 104, height * 0.24, 1.1, first as string, random.int(-14, 14)),
    height > 460 ? placed(isLeft ? 390 : 96, height * 0.86, 1.1, second as string, random.int(-24, 24)) : '',
    line(`M${isLeft ? 320 : 150} ${height * 0.5}l${isLeft ? 26 : -26} 120`, '#d8d2dc', 9),
  ].join('');
};

/** By the window while it rains. */
const rainy: Moment = (random, height) => {
  // Lower edge of the window and upper edge of the table. Lights and rain are limited to the part
  // above it.
  const table = height * 0.7;
  const ware = random.pick(wares);
  // In the cup's own coordinates: the wisps begin at -120 and -124, just above the rim, whose oval
  // ends at -112. They therefore move and scale with the cup.
  const steam = line('M-22-120q-16-18 0-38t0-38M14-124q-16-18 0-38t0-38', '#fff', 8, 0.5);
  return [
    backdrop(width, height, '#7d8fb8', '#a9a8cc', '#d8b9cb'),
    bokeh(random, width, Math.round(table), ['#ffd98a', '#ff9fb4', '#fff', '#9fd0ff'], 22),
    many(34, () => {
      // A streak may start right at the table's edge and run up to 26 further down. The table is
      // painted after the rain and covers that overhang, and the window frame likewise lies over
      // the streaks.
      const [x, y] = [random.int(0, 480), random.int(0, Math.round(table))];
      return line(`M${x} ${y}v${random.int(6, 26)}`, '#fff', 2.5, 0.45);
    }),
    box(232, 0, 14, table, '#5c4a5e') + box(0, 0, width, 12, '#5c4a5e'),
    painted(fade(['#b9835f', '#8a5a43']), (fill) => box(0, table, width, height - table, fill)),
    box(0, table, width, 7, '#fff', 0, 0.18),
    placed(
      random.int(140, 200),
      height * 0.86,
      sizeIn(height),
      oval(10, 6, 250, 46, '#4d2f2a', 0.3) +
        oval(0, 0, 220, 44, ware) +
        oval(0, -4, 150, 24, '#000', 0.06) +
        line('M62-72q48 0 38 36t-54 26', ware, 14) +
        painted(fade(['#ffffff', ware, ware, '#b9a3b5'], [0, 0, 1, 0]), (fill) =>
          shape('M-76-96H76C76-30 50-6 0-6S-76-30-76-96Z', fill),
        ) +
        oval(0, -96, 152, 32, ware) +
        oval(0, -94, 132, 24, '#8a5638') +
        oval(-6, -94, 64, 12, '#f6dcbf') +
        steam,
    ),
    placed(
      random.int(350, 390),
      height * 0.84,
      0.92,
      placed(
        0,
        0,
        1,
        many(3, (at) =>
          box(
            -66 + at * 5,
            -20 - at * 20,
            132 - at * 14,
            19,
            ['#8f9cf0', '#f5e9dc', '#ff9fb4'][at] as string,
            3,
          ),
        ),
      ),
    ),
  ].join('');
};

/** Something cold in a tall glass, and a piece of cake. */
const iced: Moment = (random, height) => {
  const wall = random.pick([
    ['#fff1e4', '#ffd9c9'],
    ['#eaf5ee', '#c5e3d2'],
    ['#f3ecfc', '#d8c6f2'],
    ['#e8f2fd', '#c0d8f5'],
  ] as const);
  // Colours of the drink from top to bottom; foot is the one at the base of the glass.
  const [top, mid, foot] = random.pick([
    ['#fff4e6', '#d9a577', '#7a4a35'],
    ['#ffe3ec', '#ff9db8', '#e4577d'],
    ['#f4f8d9', '#b5d98a', '#5e9f62'],
    ['#fff3c4', '#ffc75e', '#f08a4b'],
  ] as const);
  const [icing, sponge] = random.pick([
    ['#ffd0de', '#fff0d6'],
    ['#fff', '#f0c68d'],
    ['#8a5a48', '#b98565'],
  ] as const);
  const table = height * 0.76;
  // The pale glass outline goes over drink and ice, which makes them look enclosed, and the fruit
  // slice is set on the rim after that. The list of sideways positions must have as many entries
  // as there are ice cubes: the cast to number hides a missing one from the type checker, and
  // undefined would end up in the markup.
  const glass =
    line('M18-196L40-268', random.pick(['#ff7f9e', '#6f9cf0', '#4dbfa6']), 9) +
    painted(fade([top, mid, foot]), (fill) => shape('M-52-186H52L40-8Q38 0 30 0H-30Q-38 0-40-8Z', fill)) +
    many(5, (at) =>
      placed(
        [-24, 18, -8, 26, -30][at] as number,
        -160 + at * 20,
        1,
        box(-14, -14, 28, 28, '#fff', 7, 0.42),
        at * 27,
      ),
    ) +
    shape('M-56-200H56L41-6Q40 4 30 4H-30Q-40 4-41-6Z', '#fff', 0.22) +
    line('M-44-180L-33-24', '#fff', 7, 0.6) +
    placed(
      42,
      -200,
      1,
      circle(0, 0, 20, '#ffd35c') +
        circle(0, 0, 15, '#fff2b8') +
        line('M0-14V14M-12-7L12 7M-12 7L12-7', '#ffd35c', 2.5),
    );
  // The sponge is one block and the icing is painted onto it as bands. The upper band reaches down
  // to -32 on the left while the sponge starts at -34, so no seam shows between them.
  const slice =
    oval(6, 22, 200, 36, '#5a3a2e', 0.18) +
    oval(0, 14, 190, 36, '#fff') +
    shape('M-64-34L58-56V2L-64 10Z', sponge) +
    shape('M-64-18L58-36V-26L-64-8Z', icing) +
    shape('M-64-50L58-70V-50L-64-32Z', icing) +
    shape('M-64-50L-16-84 58-70Z', icing) +
    circle(8, -82, 13, '#e2476b') +
    circle(4, -87, 4, '#fff', 0.7);
  // Glass and cake trade places here. Both stand below the table's edge at 0.76 of the height: at
  // 500 the table starts at 380 and the glass stands at 445.
  const isLeft = random.chance(0.5);
  return [
    backdrop(width, height, ...wall),
    shineOf(random.int(80, 400), height * 0.2, 220, '#fff', 0.8),
    windowLight(random.int(20, 280), height * 0.16, 0.5),
    painted(fade(['#f2dcc8', '#ddb797']), (fill) => box(0, table, width, height - table, fill)),
    placed(isLeft ? 150 : 330, height * 0.89, sizeIn(height), oval(14, 2, 130, 24, '#5a3a2e', 0.2) + glass),
    placed(isLeft ? 336 : 140, height * 0.87, sizeIn(height), slice),
  ].join('');
};

export const coffee = [fromAbove, rainy, iced];
