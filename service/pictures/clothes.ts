/*
 * Draws what a figure wears on its upper body, in one set of coordinates: the neckline starts at y
 * 78 and the cloth ends at 212. A garment gets two tones, each from light to dark, and lays its
 * details around the common cloth: pieces before it show only at the neck, pieces after it lie on
 * top. Choosing the garment and its tones is left to the caller.
 */
import { fade, painted, within } from '../../drawings/paint';
import { box, circle, line, many, shape } from '../../drawings/svg';
import type { Random } from '../random';
import type { Tone } from './hair';

/**
 * The order inside a tone counts, as the garments take light, main and dark by their place.
 */
export const fabrics: readonly Tone[] = [
  ['#ffffff', '#f1ecf7', '#cfc4dd'],
  ['#fff6e6', '#f7e3c4', '#dbb98d'],
  ['#ffd9ea', '#ff9fc8', '#db6c9d'],
  ['#e6d6ff', '#b997f2', '#8560c9'],
  ['#cfe3ff', '#86aeef', '#557dc6'],
  ['#d5f2e4', '#8ccdb2', '#569b82'],
  ['#ffe7a6', '#f9c65e', '#d79436'],
  ['#ffc1a8', '#ee8468', '#bd5646'],
  ['#75618c', '#483760', '#2e2143'],
  ['#5f78ad', '#364c80', '#223258'],
  ['#c06a86', '#8a3656', '#5f203b'],
];

/**
 * The neckline is a curve from -30 78 to 30 78 that dips to y 90. The striped shirt and the tee
 * draw their collars along it with numbers of their own, so these must follow when it changes.
 */
const TORSO = 'M-116 212C-114 112-78 92-30 78Q0 102 30 78C78 92 114 112 116 212Z';

/** Whatever else is worn under it: the cloth from shoulder to shoulder. */
const cloth = ([light, main, dark]: Tone) =>
  painted(fade([light, main, [dark, 1.25]], [0.2, 0, 0.7, 1]), (fill) => shape(TORSO, fill)) +
  line('M-66 212C-66 148-70 134-78 124M66 212C66 148 70 134 78 124', dark, 2.5, 0.4);

/**
 * A garment may leave out the arguments it does not use. Only the tee takes anything from random.
 */
type Garment = (own: Tone, other: Tone, random: Random) => string;

/**
 * The piece in the other tone comes before the cloth, so it is seen only in the opening of the
 * neck.
 */
const shirt: Garment = (own, [, other]) =>
  shape('M-24 78L0 104 24 78 14 70-14 70Z', other, 0.5) +
  cloth(own) +
  line('M0 106V212', own[2], 2, 0.5) +
  circle(0, 124, 2.6, own[2], 0.7) +
  circle(0, 148, 2.6, own[2], 0.7) +
  shape('M-28 70L-38 88-10 116 0 102ZM28 70L38 88 10 116 0 102Z', own[0]) +
  line('M-38 88L-10 116 0 102 10 116 38 88', own[2], 1.8, 0.5);

/**
 * The back of the hood is drawn first and stands out above the shoulders; its front edge is laid
 * over the cloth, and the strings over that.
 */
const hoodie: Garment = (own) =>
  painted(fade([own[1], own[2]]), (fill) =>
    shape('M-50 92C-56 62-30 56 0 60 30 56 56 62 50 92 30 112-30 112-50 92Z', fill),
  ) +
  cloth(own) +
  shape(
    'M-46 86C-30 84-22 78-20 72-14 92-6 100 0 102 6 100 14 92 20 72 22 78 30 84 46 86 34 106 12 114 0 114S-34 106-46 86Z',
    own[0],
  ) +
  line('M-12 110V136M12 110V132', '#fff', 3.4);

/**
 * Here the tones change roles: other is the cloth beneath, and own makes the two open halves,
 * which leave 28 free between them at the hem.
 */
const jacket: Garment = (own, other) =>
  cloth(other) +
  painted(fade([own[0], own[1], own[2]], [0.2, 0, 0.7, 1]), (fill) =>
    shape('M-30 76C-78 92-114 112-116 212H-14L-36 96ZM30 76C78 92 114 112 116 212H14L36 96Z', fill),
  ) +
  shape('M-30 76L-48 92-42 106-50 112-16 212-36 96ZM30 76L48 92 42 106 50 112 16 212 36 96Z', own[2], 0.55);

/**
 * The collar rises to y 58, above the neckline, and is laid over the cloth to hide it. The
 * pattern's columns start at -60, -20, 20 and 60.
 */
const sweater: Garment = (own) =>
  cloth(own) +
  painted(fade([own[0], own[1]]), (fill) => box(-25, 58, 50, 34, fill, 12)) +
  line('M-14 66V86M0 68V88M14 66V86', own[2], 2, 0.35) +
  many(4, (at) => line(`M${at * 40 - 60} 122l10 10 10-10M${at * 40 - 60} 146l10 10 10-10`, own[0], 3, 0.7));

/**
 * The stripes run to 120 on both sides, further than the body, and are clipped to its outline;
 * without that they would stick out. The collar is drawn outside the clip, so it keeps its full
 * width.
 */
const striped: Garment = (own, other) =>
  cloth(own) +
  within(
    TORSO,
    many(4, (at) =>
      line(`M-120 ${112 + at * 18}Q0 ${126 + at * 18} 120 ${112 + at * 18}`, other[1], 7, 0.85),
    ),
  ) +
  line('M-30 78Q0 102 30 78', other[1], 5);

/**
 * All three fronts are built before one is picked; the empty one leaves the tee plain.
 */
const tee: Garment = (own, other, random) =>
  cloth(own) +
  line('M-30 79Q0 103 30 79', own[2], 4, 0.45) +
  random.pick([
    '',
    shape('M0 152C-22 138-16 122 0 131 16 122 22 138 0 152Z', other[1]),
    circle(0, 140, 14, other[1]) +
      circle(-5, 137, 1.8, '#fff') +
      circle(5, 137, 1.8, '#fff') +
      line('M-4 143Q0 147 4 143', '#fff', 2),
  ]);

/**
 * Own is the shirt beneath, other the dungarees with their straps.
 */
const dungarees: Garment = (own, other) =>
  cloth(own) +
  painted(fade([other[1], other[2]]), (fill) =>
    shape('M-58 92L-42 86-36 126H36L42 86 58 92 54 212H-54Z', fill),
  ) +
  circle(-38, 128, 5, '#ffe09a') +
  circle(38, 128, 5, '#ffe09a');

/** A ribbon where the collar meets. */
const blouse: Garment = (own, other) =>
  cloth(own) +
  shape('M-30 76Q-46 84-40 100-20 108 0 98 20 108 40 100 46 84 30 76 14 98 0 98-14 98-30 76Z', '#fff', 0.92) +
  shape(
    'M0 104L-22 94-20 116ZM0 104L22 94 20 116ZM-3 106L-12 134-2 126 0 110 2 126 12 134 3 106Z',
    other[1],
  ) +
  circle(0, 105, 5, other[2]);

/**
 * A garment that stands twice has two places in the list, as the blouse and the man's tee do.
 */
export const garments = {
  woman: [tee, shirt, hoodie, jacket, sweater, striped, dungarees, blouse, blouse],
  man: [tee, tee, shirt, hoodie, jacket, sweater, striped],
} as const;

/**
 * The very same function, so a change to the jacket changes the suit.
 */
export const suit = jacket;

/** Laid from left over right, with a broad edge, as in the old stories. */
export const robe: Garment = (own, other) =>
  cloth(own) +
  shape('M-34 74L-16 72 46 212H10ZM34 74L16 72-2 102 8 118Z', other[0]) +
  line('M-34 76L14 212M-14 74L50 212', other[2], 1.8, 0.5);
