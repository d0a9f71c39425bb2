/** Skies, hills and waters that pictures of many kinds stand in. */
import { fade, glow, painted } from '../../drawings/paint';
import { box, circle, line, many, oval, shape } from '../../drawings/svg';
import type { Random } from '../random';

/** The light of an hour, and what it makes of the land from the farthest to the nearest. */
export interface Hour {
  /**
   * Spread into backdrop as its colours, so the order here is the order of the fade.
   */
  readonly sky: readonly string[];
  readonly light: string;
  /**
   * Callers paint the far tones first and the nearer ones over them, which gives depth.
   */
  readonly land: readonly [far: string, mid: string, near: string, dark: string];
  readonly water: readonly [string, string];
}

/**
 * `satisfies` checks every hour against the interface, while `as const` keeps the names and
 * colours literal, so that pickHour accepts only names that exist here.
 */
export const hours = {
  morning: {
    sky: ['#a9d4ff', '#dcedff', '#fff1de'],
    light: '#fff7dc',
    land: ['#bcd0f2', '#93b3e0', '#6a90c4', '#3d5f94'],
    water: ['#b6e1f2', '#62aedb'],
  },
  noon: {
    sky: ['#79c3f5', '#b5e1fb', '#effaff'],
    light: '#fffbe3',
    land: ['#b3dccb', '#83c2a4', '#54a07f', '#2f6f5a'],
    water: ['#9be6df', '#3db0c6'],
  },
  golden: {
    sky: ['#ffc878', '#ffe0a6', '#fff6de'],
    light: '#fffbe0',
    land: ['#f0c196', '#d99a72', '#ae6f56', '#70423c'],
    water: ['#ffdca6', '#e4a27e'],
  },
  rosy: {
    sky: ['#f9b3d2', '#ffd6e4', '#fff3ea'],
    light: '#ffffff',
    land: ['#ebb9d3', '#d08fb9', '#a7689d', '#6c3f72'],
    water: ['#fbcade', '#c692cb'],
  },
  sunset: {
    sky: ['#6a59b8', '#ee86a8', '#ffcd8c'],
    light: '#fff1ba',
    land: ['#c07fac', '#8d5899', '#5d3c7c', '#342352'],
    water: ['#f7a992', '#7457a3'],
  },
  dusk: {
    sky: ['#2d2b66', '#7259b4', '#f3a8ba'],
    light: '#ffe9ee',
    land: ['#7a63b0', '#51468f', '#352f6b', '#1d1a44'],
    water: ['#8f74bd', '#2d2c66'],
  },
  night: {
    sky: ['#131331', '#2b2a66', '#5a4ba3'],
    light: '#fff5d6',
    land: ['#423b82', '#2d2962', '#1f1c49', '#131130'],
    water: ['#453f8a', '#181640'],
  },
} as const satisfies Record<string, Hour>;

/**
 * Returns the entry of the table itself, not a copy. The caller names the hours that suit its
 * scene.
 */
export const pickHour = (random: Random, ...among: (keyof typeof hours)[]): Hour => hours[random.pick(among)];

/**
 * The foot is a y and not a height: 350 and 480 give a box 130 high.
 */
export const ground = (width: number, top: number, foot: number, colours: readonly string[]) =>
  painted(fade(colours), (fill) => box(0, top, width, foot - top, fill));

/** Light that has no edge. */
export const shineOf = (x: number, y: number, radius: number, colour: string, strength = 0.8) =>
  painted(
    glow(
      [
        [colour, 0, strength],
        [colour, 0.45, strength * 0.4],
        [colour, 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(x, y, radius, fill),
  );

/**
 * The shine reaches 3.4 times the radius, so a sun of 28 lights up about 95 around it.
 */
export const sun = (x: number, y: number, radius: number, colour: string) =>
  shineOf(x, y, radius * 3.4, colour) + circle(x, y, radius, colour);

/**
 * The spots are fractions of the radius and keep their places at any size: with 30, the first is 9
 * to the left, 6 up and 6 in radius.
 */
export const moon = (x: number, y: number, radius: number, colour: string) =>
  shineOf(x, y, radius * 3, colour, 0.5) +
  circle(x, y, radius, colour) +
  circle(x - radius * 0.3, y - radius * 0.2, radius * 0.2, '#c9b8d8', 0.35) +
  circle(x + radius * 0.35, y + radius * 0.3, radius * 0.28, '#c9b8d8', 0.3);

/**
 * Top and foot bound the middles of the clouds, so their puffs can reach a little beyond.
 */
export function clouds(
  random: Random,
  width: number,
  top: number,
  foot: number,
  count: number,
  colour = '#fff',
) {
  return many(count, () => {
    const [x, y, size] = [random.int(0, width), random.int(top, foot), random.int(50, 110) / 100];
    const puff = (dx: number, dy: number, wide: number, high: number) =>
      oval(x + dx * size, y + dy * size, wide * size, high * size, colour);
    // The opacity is on the group and not on the puffs; otherwise the overlaps would show as
    // brighter patches.
    return `<g opacity="${random.int(45, 85) / 100}">${puff(0, 0, 130, 26)}${puff(-22, -10, 54, 40)}${puff(16, -18, 64, 54)}${puff(44, -6, 44, 30)}</g>`;
  });
}

export const stars = (random: Random, width: number, foot: number, count: number) =>
  many(count, () =>
    circle(
      random.int(0, width),
      random.int(0, foot),
      random.int(7, 22) / 10,
      random.pick(['#fff', '#fff', '#ffe9c9', '#d7dcff']),
      random.int(45, 100) / 100,
    ),
  );

/** A line of hills or peaks from side to side, filled down to the foot. */
export function ridge(
  random: Random,
  width: number,
  top: number,
  foot: number,
  fill: string,
  rise = 60,
  steps = 4,
  isSharp = false,
): string {
  // Odd points are peaks and even ones valleys. With a top of 230 and a rise of 80, peaks lie
  // between 134 and 202 and valleys between 230 and 270. Inner points move sideways by at most 0.4
  // of a step, so they can't change places, and the first and last stay on the edges.
  const points = Array.from({ length: steps * 2 + 1 }, (_, at) => [
    (width / (steps * 2)) * (at === 0 || at === steps * 2 ? at : at + random.next() * 0.8 - 0.4),
    top + (at % 2 ? -rise * (0.35 + random.next() * 0.85) : rise * random.next() * 0.5),
  ]) as [number, number][];
  const path = points
    .map(([x, y], at) => {
      if (at === 0) return `M0 ${Math.round(y)}`;
      const [fromX, fromY] = points[at - 1] as [number, number];
      const half = Math.round((x + fromX) / 2);
      // A sharp ridge gets an extra corner halfway, up to 7 off the straight line. A smooth one
      // puts both control points at the middle x, each at the height of its own end, so the curve
      // is level at every point and has no kinks.
      return isSharp
        ? `L${half} ${Math.round((y + fromY) / 2 + random.int(-7, 7))} ${Math.round(x)} ${Math.round(y)}`
        : `C${half} ${Math.round(fromY)} ${half} ${Math.round(y)} ${Math.round(x)} ${Math.round(y)}`;
    })
    .join('');
  return shape(`${path}V${foot}H0Z`, fill);
}

/** Water up to the horizon, with the light's way across it. */
export function water(
  random: Random,
  width: number,
  top: number,
  foot: number,
  hour: Hour,
  light = width / 2,
) {
  const high = foot - top;
  const glints = many(14, (at) => {
    // The exponent crowds the glints towards the horizon: with a height of 170, number 7 of 14
    // lies about 69 below the top instead of 90. Width and thickness grow on the way down while
    // the opacity falls.
    const y = top + 5 + high * (at / 14) ** 1.4;
    const wide = 26 + at * 7;
    return line(
      `M${light - wide / 2 + random.int(-18, 18)} ${Math.round(y)}h${wide}`,
      hour.light,
      2 + at * 0.22,
      0.75 - at * 0.035,
    );
  });
  const ripples = many(12, () => {
    // One number for nearness: it sets height, length and thickness together, so ripples farther
    // down are longer and thicker.
    const way = random.next();
    return line(
      `M${random.int(-20, width)} ${Math.round(top + 12 + (high - 12) * way)}h${Math.round(24 + 70 * way)}`,
      '#fff',
      1.5 + way * 2,
      0.22,
    );
  });
  // Glints are painted over the ripples although they took their draws first. Swapping the two
  // blocks above would change every seeded picture.
  return ground(width, top, foot, hour.water) + ripples + glints;
}

/** A fir of three skirts. */
export const fir = (x: number, foot: number, tall: number, fill: string) => {
  // Half the width of the lowest skirt, so a fir of 100 is 52 across.
  const wide = tall * 0.26;
  return shape(
    `M${x} ${foot - tall}L${x + wide * 0.55} ${foot - tall * 0.62}H${x + wide * 0.3}L${x + wide * 0.8} ${foot - tall * 0.32}H${x + wide * 0.45}L${x + wide} ${foot}H${x - wide}L${x - wide * 0.45} ${foot - tall * 0.32}H${x - wide * 0.8}L${x - wide * 0.3} ${foot - tall * 0.62}H${x - wide * 0.55}Z`,
    fill,
  );
};

/** Houses side by side, with light in some of their windows. */
export function skyline(
  random: Random,
  width: number,
  foot: number,
  [low, high]: readonly [number, number],
  colours: readonly string[],
  lit: string,
  count = 7,
) {
  // Starts up to 20 outside, so the row needn't begin with a whole house at the edge.
  let x = -random.int(0, 20);
  // Three more than asked for, since houses can be as narrow as 0.75 of an even share. At a width
  // of 360 and a count of 7, ten of the narrowest, 39 each, still reach 370 from a start at -20.
  return many(count + 3, () => {
    const wide = Math.round((width / count) * (0.75 + random.next() * 0.6));
    const tall = random.int(low, high);
    const [left, top] = [x, foot - tall];
    x += wide + random.pick([0, 0, 4]);
    // Past the right edge nothing is drawn, though the width, height and gap have been drawn by
    // then.
    if (left > width) return '';
    const columns = Math.max(2, Math.floor(wide / 17));
    const gap = wide / columns;
    // Twelve rows at most: a house of 150 has 6. The windows are bare path pieces, joined and
    // filled as one shape below.
    const windows = many(Math.min(12, Math.floor((tall - 18) / 20)), (row) =>
      many(columns, (column) =>
        random.chance(0.42)
          ? `M${Math.round(left + gap * (column + 0.5) - 3)} ${top + 14 + row * 20}h6v9h-6z`
          : '',
      ),
    );
    // All four roofs are built before one is picked, so two colours are drawn even for a bare
    // roof.
    const roof = random.pick([
      '',
      '',
      box(left + wide * 0.2, top - 10, wide * 0.5, 12, random.pick(colours)),
      line(`M${left + wide / 2} ${top}V${top - 26}`, random.pick(colours), 3),
    ]);
    // The roof comes first, so that the house covers the 2 by which the box reaches below its top.
    return (
      roof +
      painted(fade([random.pick(colours), colours[0] as string], [0, 0, 0, 1.3]), (fill) =>
        box(left, top, wide, tall, fill, 2),
      ) +
      shape(windows, lit, 0.9)
    );
  });
}

/** Lights out of focus. */
export const bokeh = (
  random: Random,
  width: number,
  height: number,
  colours: readonly string[],
  count = 18,
) =>
  many(count, () => {
    // Two circles on one centre, so that the inner part is denser than the rim.
    const [x, y, radius] = [random.int(0, width), random.int(0, height), random.int(8, 30)];
    const colour = random.pick(colours);
    return circle(x, y, radius, colour, 0.22) + circle(x, y, radius * 0.82, colour, 0.16);
  });
