/*
 * Draws a set of small presents as SVG and offers them by name through one table at the end. Each
 * drawing function returns bare markup around the origin, built from shared objects such as the
 * heart and from local helpers for gradients and highlights. The helper alone wraps such a
 * function, so that its markup is centred and enlarged on a square canvas when the picture is
 * made. No chance is involved: scattered or repeated parts get their place, turn and colour from a
 * counter. Within a drawing, the order of joining decides what covers what.
 */
import { crown, diamond, heart, sparkle, star } from '../../drawings/objects';
import { fade, glow, painted, within } from '../../drawings/paint';
import { box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import { picture } from './picture';

/**
 * At the scale of 2.05 used below, the canvas edge lies about 58.5 units from a thing's middle
 * (120 / 2.05). What reaches further falls outside the canvas.
 */
const size = 240;

/** A thing about 100 wide and high around its own middle, on nothing: it is shown on dark panels and on bright rooms. */
const alone = (thing: () => string) => () => svg(size, size, placed(size / 2, size / 2, 2.05, thing()));

/**
 * A white oval at 0.55 opacity. It is drawn at the origin and then moved, so the turn tilts it
 * about its own middle.
 */
const shine = (x: number, y: number, width: number, height: number, turn = -24) =>
  placed(x, y, 1, oval(0, 0, width, height, '#fff', 0.55), turn);

/** A round thing under light from the top left. */
const ball = (x: number, y: number, radius: number, colours: string[]) =>
  painted(glow(colours), (fill) => circle(x, y, radius, fill));

/**
 * Without from, fade receives undefined, just as when it is called with colours alone, and uses
 * its usual direction.
 */
const soft = (path: string, colours: string[], from?: number[]) =>
  painted(fade(colours, from), (fill) => shape(path, fill));

/**
 * The base lies near the origin and the tip points up to y -32, so turning copies about the origin
 * fans them into a flower.
 */
const petal = 'M0 4C-18-2-20-26 0-32 20-26 18-2 0 4Z';

/**
 * Five outer petals stand 72 degrees apart. The three inner ones are smaller and start at 30
 * degrees, so that the first falls between two outer ones. The last circle, at y -15, hides the
 * joint at y -14.
 */
function rose(): string {
  const stem = line('M0 0C2 16-2 30 0 46', '#5fc79a', 6);
  const leaves = soft('M0 28C8 10 26 12 32 16 26 32 12 36 0 28Z', ['#a5ecc8', '#4db88a']);
  const outer = many(5, (at) => placed(0, -14, 1, soft(petal, ['#ff9fc4', '#ee4c86']), at * 72));
  const inner = many(3, (at) => placed(0, -14, 0.62, soft(petal, ['#ffd0e0', '#ff6fa2']), at * 120 + 30));
  return stem + leaves + outer + inner + circle(0, -15, 5, '#d93a73') + shine(-12, -34, 12, 6);
}

/**
 * The ball reaches down to y 18 and the stick starts at y 8, so the ball must come later to cover
 * the stick's end.
 */
const lollipop = () =>
  box(-3, 8, 6, 42, '#fff', 3) +
  ball(0, -14, 32, ['#ffe3f6', '#ff9ddd', '#e95fbf']) +
  line('M0-14C8-22 14-8 2-4-12-2-18-20-4-28 14-36 28-14 18 0', '#fff', 6, 0.85) +
  shape('M0 17L-16 10V26ZM0 17L16 10V26Z', '#bb74ff');

/**
 * The handle comes first, so that the cup covers its roots. The dark oval is 62 wide around x -1,
 * which matches the cup's rim from -32 to 30.
 */
const coffee = () =>
  line('M26-4c18 0 18 26 0 26', '#d9b6ff', 8) +
  soft('M-32-16H30V14C30 34 16 40-1 40-18 40-32 34-32 14Z', ['#fff', '#ead6ff']) +
  oval(-1, -16, 62, 16, '#8a5a4a') +
  oval(-1, -15, 46, 9, '#b98467') +
  placed(-1, 12, 0.26, heart()) +
  line('M-14-30c-6-7 6-9 0-16M10-30c-6-7 6-9 0-16', '#fff', 4, 0.75);

const balloon = () =>
  line('M0 24C-8 34 8 38 0 50', '#e9c6ff', 2.5) +
  ball(0, -12, 34, ['#ffd9f3', '#ff8bd6', '#c95be0']) +
  shape('M0 20L-7 28H7Z', '#c95be0') +
  shine(-13, -28, 18, 11);

/**
 * Ears and body are laid down before the head, which overlaps them both. The features and the
 * heart follow on top.
 */
function bear(): string {
  const ink = '#4a2b57';
  const fur = ['#ffe0bd', '#f5b98a', '#dd9065'];
  return (
    ball(-26, -34, 13, fur) +
    ball(26, -34, 13, fur) +
    oval(0, 30, 60, 46, '#e9a679') +
    oval(0, 32, 34, 30, '#ffe9d2') +
    ball(0, -10, 36, fur) +
    oval(0, 2, 30, 22, '#fff2e2') +
    circle(-14, -12, 4, ink) +
    circle(14, -12, 4, ink) +
    oval(0, -3, 9, 6, ink) +
    oval(-24, 1, 12, 8, '#ff9fb8', 0.7) +
    oval(24, 1, 12, 8, '#ff9fb8', 0.7) +
    placed(0, 33, 0.3, heart())
  );
}

/**
 * The candle stands on the icing's top edge at y -18 and ends at y -38, where the flame begins.
 * The five dots run from x -32 to 32 and alternate between two colours.
 */
const cake = () =>
  soft('M-40 4H40V32Q40 42 30 42H-30Q-40 42-40 32Z', ['#fff3f9', '#ffc3e4']) +
  soft(
    'M-44-8Q-44-18-32-18H32Q44-18 44-8V6C36 18 30 4 22 12 14 22 8 4 0 12-8 22-14 4-22 12-30 18-36 16-44 6Z',
    ['#ff9fdb', '#f067c2'],
  ) +
  many(5, (at) => circle(-32 + at * 16, 28, 3, ['#ffd36e', '#bb74ff'][at % 2] as string)) +
  box(-3, -38, 6, 20, '#bb74ff', 3) +
  soft('M0-52C8-44 6-38 0-38-6-38-8-44 0-52Z', ['#fff1b0', '#ffab45']);

/**
 * The two lower scoops reach y 10, past the cone's rim at y 0, and so hide it. The third scoop
 * rests on both and is therefore drawn after them.
 */
const iceCream = () =>
  soft('M-22 0H22L4 46Q0 52-4 46Z', ['#ffd9a0', '#eea35f']) +
  line('M-14 6L8 34M14 6L-8 34', '#d9894a', 2.5, 0.6) +
  ball(-14, -10, 20, ['#fff', '#ffd0e8', '#ff9cc9']) +
  ball(14, -10, 20, ['#fff', '#d9f7ec', '#8fdcc3']) +
  ball(0, -28, 20, ['#fff', '#ece0ff', '#c19bff']) +
  circle(2, -50, 6, '#f0477d');

/**
 * The function slice is a const declared further down. That works because melon reads it only when
 * called, after the whole module has been set up.
 */
const melon = () => placed(0, -8, 1.06, slice(), -16);

/**
 * Rind, pale layer and flesh share the top edge at y -16, so the outer two show only along the
 * sides and the curve. Odd seeds sit at y 8 and even ones at y -4.
 */
const slice = () =>
  soft('M-46-16H46C46 16 24 36 0 36-24 36-46 16-46-16Z', ['#7fd8a0', '#3ba776']) +
  shape('M-40-16H40C40 10 20 28 0 28-20 28-40 10-40-16Z', '#f3ffe6') +
  soft('M-35-16H35C35 7 18 22 0 22-18 22-35 7-35-16Z', ['#ff8fa6', '#f4527c']) +
  many(5, (at) => oval(-20 + at * 10, at % 2 ? 8 : -4, 4, 6, '#4a2b57'));

/**
 * The drink is inset by 3 units so that the glass shows around it. Bubbles fill two rows of three:
 * number 4 lands at x 0, y 22.
 */
const soda = () =>
  line('M10-26L18-50', '#ff8bd6', 6) +
  soft('M-26-26H26L20 38Q19 46 11 46H-11Q-19 46-20 38Z', ['#e4f6ff', '#a9d8ff']) +
  soft('M-23-8H23L19 36Q18 42 11 42H-11Q-18 42-19 36Z', ['#ffe08a', '#ff9a62']) +
  many(6, (at) => circle(-12 + (at % 3) * 12, 4 + Math.floor(at / 3) * 18, 3.4, '#fff', 0.7)) +
  box(-30, -32, 60, 9, '#fff', 4.5);

const wand = () =>
  placed(10, 14, 1, box(-4, -10, 8, 56, '#f4dcff', 4) + box(-4, 30, 8, 16, '#bb74ff', 4), -38) +
  placed(-14, -18, 0.66, star()) +
  placed(26, -30, 0.2, sparkle()) +
  placed(-40, 14, 0.16, sparkle('#ffc6f2')) +
  placed(18, -4, 0.12, sparkle('#ffe9a8'));

/**
 * The confetti is drawn first, so that the tube covers what lies near its mouth.
 */
function popper(): string {
  const paper = ['#ff73e3', '#ffd36e', '#8be0c8', '#9fc3ff', '#bb74ff'];
  return (
    many(12, (at) => {
      // Four columns by three rows, with every second column 6 lower. Piece 6 gets x 24 and y -31,
      // and it is turned by 282 degrees.
      const [x, y] = [-8 + (at % 4) * 16, -46 + Math.floor(at / 4) * 15 + (at % 2) * 6];
      return placed(x, y, 1, box(-4, -2.5, 8, 5, paper[at % 5] as string, 2), at * 47);
    }) +
    placed(
      0,
      4,
      1,
      soft('M-20 0H20L5 52Q0 60-5 52Z', ['#ffb0ea', '#b06cf5']) +
        line('M-12 18H12M-8 32H8', '#fff', 4, 0.6) +
        oval(0, 0, 44, 15, '#8d4fe8'),
      42,
    )
  );
}

/**
 * The ears go first because the ball of the head, 40 in radius around y 4, has to hide their lower
 * edges.
 */
function cat(): string {
  const ink = '#4a2b57';
  const fur = ['#fff', '#f3e6ff', '#d7bdf5'];
  return (
    soft('M-34-12L-36-46Q-34-50-30-47L-8-32ZM34-12L36-46Q34-50 30-47L8-32Z', ['#f3e6ff', '#d7bdf5']) +
    shape('M-30-22L-31-40-16-31ZM30-22L31-40 16-31Z', '#ff9fd2') +
    ball(0, 4, 40, fur) +
    line('M-22 0Q-16-8-10 0M10 0Q16-8 22 0', ink, 4) +
    shape('M-4 9H4L0 14Z', '#ff73b0') +
    line('M0 14Q-6 22-12 16M0 14Q6 22 12 16', ink, 3) +
    oval(-26, 14, 14, 9, '#ff9fb8', 0.6) +
    oval(26, 14, 14, 9, '#ff9fb8', 0.6)
  );
}

const rainbow = () => placed(0, -2, 1.1, bow());

/**
 * Each arc is 6 smaller in radius than the one before, from 42 down to 12. The strokes are 6.6
 * wide, so neighbours overlap slightly and no gap shows. The clouds come last and cover the ends
 * of the bands.
 */
const bow = () =>
  ['#ff8fb0', '#ffc07a', '#ffe58f', '#9fe6c0', '#a6c6ff', '#cfa6ff']
    .map((colour, at) =>
      line(`M${-42 + at * 6} 22A${42 - at * 6} ${42 - at * 6} 0 0 1 ${42 - at * 6} 22`, colour, 6.6),
    )
    .join('') +
  many(2, (side) => {
    const x = side ? 31 : -31;
    return oval(x - 8, 26, 26, 18, '#fff') + oval(x + 8, 26, 26, 18, '#fff') + oval(x, 19, 22, 20, '#fff');
  });

/**
 * The halo fades to zero opacity at its rim, so it has no visible edge. It is drawn before the
 * heart and shines from behind it.
 */
const lightStick = () =>
  soft('M-7 14H7V44Q7 50 0 50-7 50-7 44Z', ['#fff', '#d9c3f5']) +
  box(-11, 8, 22, 9, '#bb74ff', 4.5) +
  painted(
    glow(
      [
        ['#ff9be8', 0, 0.75],
        ['#ff9be8', 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(0, -14, 46, fill),
  ) +
  placed(0, -18, 0.68, heart());

const badge = () =>
  soft('M-18 10L-26 46-8 38 0 48 8 38 26 46 18 10Z', ['#bb74ff', '#8d4fe8']) +
  ball(0, -10, 36, ['#fff6cf', '#ffd36e', '#f0a23f']) +
  circle(0, -10, 27, '#fff', 0.35) +
  placed(0, -9, 0.42, heart());

const letter = () =>
  soft('M-38-24H38Q46-24 46-16V26Q46 34 38 34H-38Q-46 34-46 26V-16Q-46-24-38-24Z', ['#fff', '#ffd9f1']) +
  soft('M-44-20Q-40-24-36-24H36Q40-24 44-20L8 10Q0 17-8 10Z', ['#fff6fc', '#ffb3e2']) +
  placed(0, 8, 0.36, heart()) +
  placed(34, -36, 0.2, heart());

/**
 * The left wing is the right one mirrored by a scale of -1 in x, written as raw markup because
 * placed takes a single scale for both axes. Feathers rise by 6 and turn by 24 degrees less at
 * each step, from 34 to -38.
 */
const wings = () =>
  many(
    2,
    (side) =>
      `<g transform="scale(${side ? -1 : 1} 1)">${many(4, (at) =>
        placed(
          6,
          4 - at * 6,
          1,
          soft('M0 0C14-12 36-12 44-2 34 10 16 12 0 6Z', ['#fff', at % 2 ? '#e3ccff' : '#ffd3f2']),
          34 - at * 24,
        ),
      )}</g>`,
  ) + placed(0, 8, 0.46, heart());

/**
 * An SVG arc whose ends coincide draws nothing, hence the ends 0.1 apart. The outer and inner
 * circles run in opposite directions, which keeps the hole open under the default fill rule. Both
 * are centred at y 18 and leave a band 9 thick.
 */
const ring = () =>
  painted(fade(['#ffeeb0', '#f3a943']), (fill) =>
    shape('M0-10A28 28 0 1 0 0.1-10ZM0-1A19 19 0 1 1-0.1-1Z', fill),
  ) +
  placed(0, -22, 0.54, diamond()) +
  placed(30, -38, 0.16, sparkle());

const car = () =>
  soft(
    'M-50 12C-50 0-40-2-28-4L-14-20Q-10-24-4-24H12Q18-24 22-20L34-5C46-4 50 2 50 12V20Q50 26 44 26H-44Q-50 26-50 20Z',
    ['#ff9fdf', '#d64bb8'],
  ) +
  shape('M-18-5L-9-17Q-7-19-4-19H2V-5ZM7-19H12Q15-19 17-17L27-5H7Z', '#dff1ff') +
  many(2, (at) => {
    const x = at ? 28 : -28;
    return circle(x, 26, 12, '#3d2449') + circle(x, 26, 6, '#e9dcf5');
  }) +
  box(-50, 8, 9, 6, '#ffe79a', 3) +
  line('M-8 4H22', '#fff', 3, 0.5);

/**
 * In the last path each T mirrors the control point before it, so crests and troughs take turns.
 * The waves are drawn over the foot of the hull.
 */
const yacht = () =>
  soft('M-4-48C18-36 30-14 32 6H-4Z', ['#fff', '#ffd0ef']) +
  soft('M-10-36C-26-22-34-8-36 6H-10Z', ['#f2e3ff', '#c99bff']) +
  box(-8, -50, 4, 62, '#b98a6a', 2) +
  soft('M-46 12H46C42 30 32 38 22 38H-22C-34 38-42 30-46 12Z', ['#ff9a8a', '#e0527c']) +
  line('M-36 20H36', '#fff', 4, 0.6) +
  line('M-50 44Q-38 36-26 44T-2 44T22 44T46 44', '#9fd6ff', 5);

function castle(): string {
  // A tower is given by its middle, the top of its walls and their width. The roof overhangs by 5
  // on each side and peaks 28 above the top.
  const tower = (x: number, top: number, wide: number) =>
    soft(`M${x - wide / 2} ${top}H${x + wide / 2}V42H${x - wide / 2}Z`, ['#fff6ff', '#e3c7fb']) +
    soft(`M${x - wide / 2 - 5} ${top + 2}L${x} ${top - 28}L${x + wide / 2 + 5} ${top + 2}Z`, [
      '#ff9fe6',
      '#b86bf2',
    ]) +
    box(x - 3, top + 12, 6, 10, '#8d4fe8', 3);
  // The middle tower has its top at -18 and so peaks at y -46, where the flagpole starts. Whoever
  // moves one must move the other.
  return (
    tower(-32, -4, 20) +
    tower(32, -4, 20) +
    tower(0, -18, 26) +
    soft('M-26 14H26V42H-26Z', ['#fbeaff', '#d6b3f7']) +
    shape('M-9 42V30A9 9 0 0 1 9 30V42Z', '#8d4fe8') +
    line('M0-46V-54', '#b98a6a', 2) +
    shape('M0-55L12-51 0-47Z', '#ffd36e')
  );
}

/**
 * Everything is drawn upright and tilted by 32 degrees as one group, so the parts can be edited as
 * if the rocket stood straight. Flame and fins lie under the hull.
 */
const rocket = () =>
  placed(
    0,
    0,
    1,
    soft('M-9 26C-12 40-4 46 0 54 4 46 12 40 9 26Z', ['#fff1b0', '#ff8a4f']) +
      soft('M-16 4L-32 22V34L-14 26ZM16 4L32 22V34L14 26Z', ['#ff8bd6', '#b456e6']) +
      soft('M0-52C18-36 20-8 14 28H-14C-20-8-18-36 0-52Z', ['#fff', '#dfc8fa']) +
      shape('M0-52C9-44 14-34 16-24H-16C-14-34-9-44 0-52Z', '#ff73c8') +
      circle(0, -8, 9, '#b98aff') +
      circle(0, -8, 6, '#dff1ff'),
    32,
  );

/**
 * The bands are clipped to a circle of the same radius as the ball. The ring is an open line whose
 * ends stop near the ball's edge, so it seems to pass behind.
 */
const planet = () =>
  ball(0, 0, 30, ['#ffe3f7', '#f38be0', '#8d5be8']) +
  within('M0-30A30 30 0 1 1-0.1-30Z', line('M-36-6Q0 6 36-10M-36 10Q0 22 36 6', '#fff', 6, 0.28)) +
  line('M-28 9C-50 22-46 30-24 24 2 18 44-4 48-18 49-26 38-24 27-15', '#ffd98a', 6) +
  placed(-34, -34, 0.2, sparkle('#fff3c4')) +
  placed(36, 32, 0.14, sparkle());

const meteors = () =>
  many(3, (at) => {
    // One row for each of the three calls that many makes; a higher count needs more rows.
    const [x, y, scale] = [
      [16, -14, 1],
      [-18, 8, 0.7],
      [26, 28, 0.55],
    ][at] as [number, number, number];
    // The first colour has zero alpha, and the gradient runs from top left to bottom right. The
    // tail therefore vanishes at its tip and is strongest beside the star.
    const tail = soft('M-4-8L-62-36-8 8Z', ['#ffffff00', '#ffc9f4'], [0, 0, 1, 1]);
    return placed(x, y, scale, tail + placed(0, 0, 0.46, star()));
  });

const moon = () =>
  soft('M14-46C-22-46-44-18-36 12-28 42 8 52 34 30 8 30-8 14-8-8-8-26 2-40 14-46Z', ['#fff8d6', '#ffc66b']) +
  placed(24, -14, 0.34, star(['#fff', '#ffd9f3', '#ff9be0'])) +
  placed(40, -40, 0.16, sparkle()) +
  placed(8, 4, 0.12, sparkle('#ffe9a8'));

function bouquet(): string {
  // The petals meet at y -7, and the pale circle added to each bloom sits at that same point to
  // cover the joint.
  const bloom = (colours: string[]) => many(5, (at) => placed(0, -7, 0.5, soft(petal, colours), at * 72));
  const paper = soft('M-34-4L34-4 12 48Q0 54-12 48Z', ['#fff', '#ffd0ec', '#f5a3dc'], [0, 0, 1, 1]);
  const fold = shape('M-34-4L6-4-12 48Z', '#fff', 0.45);
  const flowers = [
    [-24, -16, ['#ffd9a8', '#ff9f6b']],
    [24, -16, ['#e3c7ff', '#a978ee']],
    [0, -30, ['#ffb6d5', '#ee4c86']],
    [0, -6, ['#fff2b8', '#ffc75f']],
  ] as const;
  const leaves = soft('M-40-8C-44-28-26-34-18-26L-14-4ZM40-8C44-28 26-34 18-26L14-4Z', [
    '#a5ecc8',
    '#4db88a',
  ]);
  const blooms = flowers.map(([x, y, colours]) =>
    placed(x, y, 1, bloom([...colours]) + circle(0, -7, 4.5, '#fff4c9')),
  );
  // The paper comes after the flowers and hides their lower petals, so that they seem to stand in
  // it.
  return leaves + blooms.join('') + paper + fold + placed(0, 24, 0.2, heart());
}

/** Folded paper, with light on one side of each fold. */
const crane = () =>
  shape('M-46-26L-2 6-14 20Z', '#d7b3ff') +
  shape('M-2 6L-46-26-6-10Z', '#f4e6ff') +
  shape('M2 4L34-44 40 8Z', '#c48af0') +
  shape('M2 4L34-44 12 30Z', '#ead2ff') +
  shape('M-14 20L2 2 40 8 14 34Z', '#ffd6f2') +
  shape('M-14 20L14 34 40 8Z', '#f7a8dc') +
  shape('M40 8L50-14 44 10Z', '#ff8fd0') +
  placed(-30, 30, 0.14, sparkle('#ffe9a8'));

function bunny(): string {
  const fur = ['#fff', '#fff3fa', '#f3d5ea'];
  // The base of the ear disappears behind the head, which is drawn later. Position and turn both
  // change sign between the two calls, so the ears lean apart.
  const ear = (x: number, turn: number) =>
    placed(
      x,
      -34,
      1,
      painted(glow(fur), (fill) => oval(0, 0, 17, 40, fill)) + oval(0, 3, 8, 26, '#ffb3d9'),
      turn,
    );
  const eyes = circle(-11, -2, 3.6, '#4a2b57') + circle(11, -2, 3.6, '#4a2b57');
  const cheeks = oval(-19, 7, 10, 6, '#ffb3d9', 0.8) + oval(19, 7, 10, 6, '#ffb3d9', 0.8);
  return (
    ear(-13, -10) +
    ear(13, 10) +
    ball(0, 4, 32, fur) +
    eyes +
    cheeks +
    line('M-4 6Q0 10 4 6', '#4a2b57', 2) +
    placed(0, 34, 0.34, heart())
  );
}

/** Hearts fly out of a tube. */
const heartShot = () =>
  placed(
    -18,
    22,
    1,
    soft('M-14-22H14L18 24Q0 32-18 24Z', ['#d9b3ff', '#8d4fe8'], [0, 0, 1, 0]) +
      oval(0, -22, 28, 9, '#fff0b8'),
    38,
  ) +
  placed(12, -10, 0.34, heart()) +
  placed(34, -30, 0.24, heart(['#ffd9d0', '#ff7f8f', '#ee4c75'])) +
  placed(-4, -38, 0.2, heart(['#f1dcff', '#c490ff', '#9a63ee'])) +
  placed(38, 4, 0.13, sparkle('#ffe9a8'));

/** What viewers send to anchors. There is one picture of each. */
export const giftPicture = picture('gift', {
  heart: alone(() => heart()),
  rose: alone(rose),
  lollipop: alone(lollipop),
  coffee: alone(coffee),
  balloon: alone(balloon),
  bear: alone(bear),
  cake: alone(cake),
  'ice-cream': alone(iceCream),
  melon: alone(melon),
  soda: alone(soda),
  wand: alone(wand),
  popper: alone(popper),
  cat: alone(cat),
  rainbow: alone(rainbow),
  'light-stick': alone(lightStick),
  badge: alone(badge),
  letter: alone(letter),
  wings: alone(wings),
  ring: alone(ring),
  crown: alone(() => crown()),
  car: alone(car),
  yacht: alone(yacht),
  castle: alone(castle),
  rocket: alone(rocket),
  planet: alone(planet),
  meteors: alone(meteors),
  moon: alone(moon),
  bouquet: alone(bouquet),
  crane: alone(crane),
  bunny: alone(bunny),
  'heart-shot': alone(heartShot),
});
