/*
 * Draws pictures of a cat as strings of SVG, each from a random source and a picture height. A
 * scene picks its fur and colours first, builds its larger parts as strings, then joins everything
 * in painting order, so later pieces cover earlier ones. The cat and what it sits in are laid out
 * around a local origin and moved into place by placed, at a size taken from sizeIn(height). The
 * scenes share no state, but a random draw added or moved inside one changes which values its
 * later draws receive.
 */
import { fade, glow, painted, within } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import { catHead, furs } from '../animals';
import { bokeh, clouds, pickHour, shineOf } from '../scenery';
import { type Moment, sizeIn, width, windowLight } from './moment';

const curled: Moment = (random, height) => {
  const fur = random.pick(furs);
  // Wall and cushion come out of one pick, so their colours stay matched; two separate picks would
  // mix the rows.
  const [wall, cushion] = random.pick([
    [
      ['#fdeee0', '#f6d3c2'],
      ['#b6a2ec', '#8068c4'],
    ],
    [
      ['#e7f1ee', '#c2ddd4'],
      ['#ffb3a1', '#e4786c'],
    ],
    [
      ['#efe9fb', '#d5c6f1'],
      ['#ffd98f', '#e9a94c'],
    ],
    [
      ['#e6eefb', '#bfd2f3'],
      ['#ffaec4', '#e26f95'],
    ],
  ] as const);
  // At height 500 the floor begins at 340 while the cushion is anchored at 360, so it rests on the
  // boards instead of the wall. The three board lines then fall at 366, 412 and 458.
  const floor = height * 0.68;
  const body = painted(glow([fur.light, fur.main, [fur.dark, 1.25]], [0.45, 0.2, 0.9]), (fill) =>
    shape('M-170 60C-176-30-90-74 20-70 130-66 186-14 178 44 172 84 110 96 0 96S-164 92-170 60Z', fill),
  );
  // A plain coat gives an empty string, which adds nothing to the markup; undefined or false would
  // be written into it as text.
  const back = fur.isStriped
    ? line('M20-66L26-34M62-62L64-30M102-48L98-18M136-26L126 2', fur.dark, 10, 0.55)
    : '';
  // Inside placed the sleeper is built from the ground up: shadow, cushion, body, stripes, tail,
  // head. The head has to stay last, or the body and the tail curling round it would be painted
  // across the face.
  return [
    backdrop(width, height, ...wall),
    windowLight(random.int(60, 280), height * 0.14, 0.6),
    painted(fade(['#e6bb94', '#cb936c']), (fill) => box(0, floor, width, height - floor, fill)),
    many(3, (at) => line(`M0 ${floor + 26 + at * 46}H480`, '#a9714f', 2, 0.35)),
    placed(
      240,
      height * 0.72,
      sizeIn(height),
      oval(0, 96, 470, 96, '#6b4034', 0.2) +
        painted(fade(cushion), (fill) =>
          shape('M-216 70C-222 20 222 20 216 70 222 126 120 132 0 132S-222 126-216 70Z', fill),
        ) +
        line('M-190 92Q0 128 190 92', '#fff', 4, 0.35) +
        body +
        back +
        painted(fade([fur.main, fur.dark]), (fill) =>
          shape('M176 30C196 88 120 112 30 100 14 98 14 76 32 78 92 84 140 78 146 40Z', fill),
        ) +
        placed(-92, 26, 0.95, catHead(random, fur), random.int(-9, 4)),
    ),
  ].join('');
};

/** The new bed was delivered in this. */
const boxed: Moment = (random, height) => {
  const fur = random.pick(furs);
  const wall = random.pick([
    ['#dfeaf9', '#b9cdef'],
    ['#fbe6ec', '#f3c1d0'],
    ['#e9f3df', '#c7ddb4'],
    ['#fdf0d8', '#f5d6a4'],
  ] as const);
  // Takes the middle of a paw and derives both sides from it: paw(-56) has its base from -74 to
  // -38 and its toe lines at -62 and -50. The rounded top rises above y 0, the rim of the box, so
  // the paw seems to hold on to it.
  const paw = (x: number) =>
    painted(fade([fur.light, fur.main]), (fill) =>
      shape(
        `M${x - 18} 4C${x - 20}-20 ${x + 20}-20 ${x + 18} 4 ${x + 18} 20 ${x - 18} 20 ${x - 18} 4Z`,
        fill,
      ),
    ) + line(`M${x - 6} 6v8M${x + 6} 6v8`, fur.dark, 2.5, 0.7);
  // The head sits between the back of the box and its front panel. The panel starts at y 0 and
  // hides whatever part of the head reaches below the rim. The paws must follow the panel,
  // otherwise their lower halves would vanish behind it.
  return [
    backdrop(width, height, ...wall),
    shineOf(random.int(100, 380), height * 0.24, 200, '#fff', 0.7),
    painted(fade(['#f0dfd2', '#d9bda8']), (fill) => box(0, height * 0.78, width, height, fill)),
    placed(
      random.int(220, 260),
      height * 0.66,
      sizeIn(height),
      oval(0, 136, 380, 40, '#7a5144', 0.22) +
        shape('M-150-2L-120-34H120L150-2Z', '#a8764c') +
        placed(0, -44, 1.12, catHead(random, fur, 'awake'), random.int(-6, 6)) +
        painted(fade(['#e3b27e', '#c98f5b']), (fill) =>
          shape('M-150 0H150L138 132Q137 138 130 138H-130Q-137 138-138 132Z', fill),
        ) +
        shape('M-150 0L-204 40-186 58-146 30ZM150 0L204 40 186 58 146 30Z', '#dba873') +
        box(-22, 0, 44, 138, '#f2d3a6', 0, 0.6) +
        line('M74 92H112M80 84L74 92 80 100M74 112H112', '#9c6a40', 4, 0.6) +
        paw(-56) +
        paw(56),
    ),
  ].join('');
};

/** It has watched the birds since breakfast. */
const watching: Moment = (random, height) => {
  const fur = random.pick(furs);
  const hour = pickHour(random, 'morning', 'noon', 'sunset', 'rosy');
  // The window bar ends here and the white board begins here. At height 600 that is 480, and the
  // cat is anchored 16 lower, at 496, so it sits on the board.
  const sill = height * 0.8;
  const curtain = random.pick(['#fff', '#ffe3ea', '#e9e2fb', '#fdf0d2']);
  // Drawn upwards from y 0, where the cat sits, to ears at about -230. The tail alone swings well
  // below zero, so it hangs over the sill.
  const sitting =
    painted(
      fade([fur.light, fur.main, fur.dark], [0.2, 0, 0.8, 1]),
      (fill) =>
        shape('M-40-120C-80-90-88 0-70 0H70C88 0 80-90 40-120Z', fill) +
        shape(
          'M-52-150C-58-180-52-214-46-226-43-231-38-230-35-226L-18-204C-6-207 6-207 18-204L35-226C38-230 43-231 46-226 52-214 58-180 52-150 48-118-48-118-52-150Z',
          fill,
        ),
    ) +
    (fur.isStriped
      ? line(
          'M-16-204L-12-186M0-208V-186M16-204L12-186M-34-80Q0-66 34-80M-42-52Q0-36 42-52',
          fur.dark,
          8,
          0.6,
        )
      : '') +
    line('M62-6C110 2 128 30 104 56 90 70 74 62 76 50', fur.main, 20);
  return [
    backdrop(width, height, ...hour.sky),
    clouds(random, width, 50, Math.round(height * 0.5), 5),
    many(3, () => {
      // A bird is two arcs of 18, so 36 wide from this left end. At height 600 the upper bound is
      // 216; below a height of about 221 it would drop under the lower bound of 80.
      const [x, y] = [random.int(120, 350), random.int(80, Math.round(height * 0.36))];
      return line(`M${x} ${y}q9-10 18 0q9-10 18 0`, hour.land[3], 3.5);
    }),
    many(6, (at) =>
      circle(60 + at * 72, sill - 6 - (at % 2) * 18, random.int(34, 56), at % 2 ? '#7fc08f' : '#5fa67a'),
    ),
    within(
      `M0 0H480V${height}H0Z`,
      many(2, (at) => {
        // One outline serves both curtains: side is the outer edge and inwards the sign of every
        // offset. The left hem runs from 112 at the top to 74 at the bottom, the right one from
        // 368 to 406.
        const side = at ? 480 : 0;
        const inwards = at ? -1 : 1;
        return (
          shape(
            `M${side} 0H${side + inwards * 112}C${side + inwards * 104} ${height * 0.3} ${side + inwards * 60} ${height * 0.6} ${side + inwards * 74} ${height}H${side}Z`,
            curtain,
            0.92,
          ) +
          line(
            `M${side + inwards * 40} 0C${side + inwards * 44} ${height * 0.4} ${side + inwards * 22} ${height * 0.7} ${side + inwards * 30} ${height}`,
            '#000',
            4,
            0.06,
          )
        );
      }),
    ),
    box(234, 0, 12, sill, '#fff'),
    painted(fade(['#ffffff', '#e6d9e2']), (fill) => box(0, sill, width, height - sill, fill)),
    placed(random.int(190, 290), sill + 16, sizeIn(height), oval(10, 4, 190, 20, '#7a5a6a', 0.25) + sitting),
  ].join('');
};

/** It wanted to know what the telephone was for. */
const curious: Moment = (random, height) => {
  const fur = random.pick(furs);
  const room = random.pick([
    ['#fbe3d6', '#e9b9a6'],
    ['#d9e6f7', '#a8c0e6'],
    ['#e6dcf6', '#b9a3de'],
    ['#dcebd9', '#a4c8a2'],
  ] as const);
  // More than twice the scale used by the other scenes, which turns the same head into a close-up.
  const size = sizeIn(height) * 2.1;
  // The body is centred about 100 below the head's origin and painted first, so the head covers
  // its upper part.
  return [
    backdrop(width, height, ...room),
    bokeh(random, width, Math.round(height * 0.6), ['#fff', '#ffe6b0'], 14),
    placed(
      240 + random.int(-30, 30),
      height * 0.6,
      size,
      painted(glow([fur.light, fur.main, [fur.dark, 1.2]], [0.5, 0.1, 0.9]), (fill) =>
        oval(6, 104, 190, 150, fill),
      ) +
        oval(0, 100, 84, 90, fur.belly, 0.85) +
        catHead(random, fur, 'awake'),
      random.int(-10, 10),
    ),
  ].join('');
};

/**
 * The scenes are private to the module, so one that is missing from this list cannot be reached
 * from outside.
 */
export const cat = [curled, boxed, watching, curious];
