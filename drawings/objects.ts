/** The things that many pictures hold. Each is about 100 wide and high around its own middle. */
import { fade, glow, painted } from './paint';
import { circle, line, oval, shape } from './svg';

/**
 * The second oval is a highlight: white at 0.8 opacity in its middle, fading to nothing at radius
 * 0.5, the edge of its box, so no rim shows.
 */
export function heart(colours = ['#ffd0ee', '#ff73c8', '#e14bb0']): string {
  return (
    painted(glow(colours), (fill) =>
      shape('M0 42C-16 32-46 8-46-16-46-46-10-48 0-24 10-48 46-46 46-16 46 8 16 32 0 42Z', fill),
    ) +
    painted(
      glow(
        [
          ['#fff', 0, 0.8],
          ['#fff', 1, 0],
        ],
        [0.5, 0.5, 0.5],
      ),
      (fill) => oval(-22, -18, 26, 18, fill),
    )
  );
}

/**
 * Pass at least two colours: stops without a place are spread by index / (count - 1), which for a
 * single one is 0 / 0.
 */
export function star(colours = ['#fff1b0', '#ffd05c', '#ff9f45']): string {
  return painted(glow(colours), (fill) =>
    shape(
      'M0-46C4-46 7-44 9-40L19-19 42-16C50-15 52-7 47-2L30 14 35 38C36 45 30 49 24 46L0 33-24 46C-30 49-36 45-35 38L-30 14-47-2C-52-7-50-15-42-16L-19-19-9-40C-7-44-4-46 0-46Z',
      fill,
    ),
  );
}

/** A small light that says: new, clean, lucky. */
export function sparkle(colour = '#fff'): string {
  // The control points lie close to the middle, such as 4 -14 and 14 -4, which pulls the sides in
  // and leaves four thin tips at 50.
  return shape('M0-50C4-14 14-4 50 0 14 4 4 14 0 50-4 14-14 4-50 0-14-4-4-14 0-50Z', colour);
}

/**
 * Painted from back to front: the whole stone, a darker veil from just above the middle down, a
 * pale centre facet, then a glint at the upper left.
 */
export function diamond(): string {
  return (
    painted(fade(['#ffc4f4', '#ef7be6', '#a86bf7'], [0, 0, 1, 1]), (fill) =>
      shape(
        'M-26-36H26Q31-36 34-32L47-12Q50-7 46-2L5 40Q0 45-5 40L-46-2Q-50-7-47-12L-34-32Q-31-36-26-36Z',
        fill,
      ),
    ) +
    shape('M-47-8H47Q48-5 46-2L5 40Q0 45-5 40L-46-2Q-48-5-47-8Z', '#8d4fe8', 0.22) +
    shape('M-18-8L0-36 18-8 0 43Z', '#fff', 0.28) +
    shape('M-34-30L-44-13H-22L-12-33H-28Q-32-33-34-30Z', '#fff', 0.5)
  );
}

/**
 * The darker disc has the same size but lies 5 lower, so a crescent of it shows below as the
 * coin's edge. The mark is SVG text drawn last, around the origin.
 */
export function coin(mark = ''): string {
  return (
    painted(fade(['#ffe58f', '#ffb545']), (fill) => circle(0, 3, 46, '#e88a3a') + circle(0, -2, 46, fill)) +
    circle(0, -2, 34, '#fff', 0.3) +
    circle(0, 0, 33, '#ffc45c') +
    mark
  );
}

/**
 * The lid's fade ends at 2.2 times its height, so at its lower edge it has come only 1 / 2.2,
 * about 45%, of the way to the second colour and stands out from the box. The lid reads just the
 * first two colours.
 */
export function gift(box = ['#ffc0ec', '#ff7bd0'], ribbon = '#fff3b8'): string {
  return (
    painted(fade(box), (fill) => shape('M-36-8H36V34Q36 42 28 42H-28Q-36 42-36 34Z', fill)) +
    painted(fade([box[0] as string, box[1] as string], [0, 0, 0, 2.2]), (fill) =>
      shape('M-36-26H36Q43-26 43-19V-9Q43-2 36-2H-36Q-43-2-43-9V-19Q-43-26-36-26Z', fill),
    ) +
    shape('M-8-26H8V42H-8Z', ribbon) +
    shape('M0-26C-6-48-34-50-30-34-28-28-14-26 0-26 14-26 28-28 30-34 34-50 6-48 0-26Z', ribbon) +
    circle(0, -27, 7, '#ffd36e')
  );
}

/**
 * The balls come after the body to cover its tips, and stay pink whatever colours are passed.
 */
export function crown(colours = ['#fff0ad', '#ffc74f', '#ff9d47']): string {
  return (
    painted(fade(colours), (fill) =>
      shape(
        'M-42-18C-44-26-34-30-28-23L-15-8-5-33C-3-38 3-38 5-33L15-8 28-23C34-30 44-26 42-18L34 24Q33 30 27 30H-27Q-33 30-34 24Z',
        fill,
      ),
    ) +
    circle(-40, -24, 7, '#ff8fd0') +
    circle(0, -38, 8, '#ff8fd0') +
    circle(40, -24, 7, '#ff8fd0') +
    line('M-26 19H26', '#fff', 5, 0.7)
  );
}

export function cloud(colour = '#fff', opacity = 1): string {
  // The opacity belongs to the group; set on each oval, it would show denser patches where they
  // overlap.
  return `<g opacity="${opacity}">${oval(-20, 8, 56, 36, colour)}${oval(22, 8, 56, 36, colour)}${oval(-6, -8, 48, 44, colour)}${oval(18, -2, 38, 36, colour)}</g>`;
}

/** The light behind whatever is to be looked at, around the origin. */
export function halo(size: number, colour = '#ffb3e8'): string {
  // One colour at every stop, so only the opacity falls: 0.78 in the middle, 0.28 halfway, 0 at
  // the rim.
  return painted(
    glow(
      [
        [colour, 0, 0.78],
        [colour, 0.5, 0.28],
        [colour, 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(0, 0, size, fill),
  );
}
