/*
 * Builds the hair of a drawn head as SVG text, in coordinates where x 0 is the middle of the head
 * and y grows downwards. A tone goes in; fixed outlines are filled with gradients made from it.
 * The result is cut into layers, because the head has to go between the hair behind it and the
 * hair in front. Looks are offered as functions, so a front is drawn only for the look that is
 * called.
 */
import { fade, painted } from '../../drawings/paint';
import { circle, line, many, oval, placed, shape } from '../../drawings/svg';

/** From where the light falls on it to where it doesn't. */
export type Tone = readonly [light: string, main: string, dark: string];

export const hairTones: readonly Tone[] = [
  ['#6a5468', '#33263a', '#1f1524'],
  ['#6b5149', '#3a2728', '#23171a'],
  ['#8a6150', '#4f332d', '#33201e'],
  ['#ab7550', '#70452f', '#4d2d22'],
  ['#d49f69', '#a36a40', '#77482b'],
  ['#ead2ab', '#c79e70', '#99744c'],
  ['#f3b3c6', '#cd7796', '#974c6e'],
  ['#bdaadb', '#846eac', '#59477b'],
];

/** What is drawn behind the head, what lies on it, and what falls over the shoulders. */
interface Hair {
  readonly behind: string;
  readonly front: string;
  /**
   * Only the look with braids sets this. Elsewhere it is undefined, which would show up as that
   * very word if joined to a string without a fallback.
   */
  readonly over?: string;
}

/**
 * Plain back for looks whose hair does not hang down: its crown reaches y -53 and its lower edge
 * stops at 22. In these paths a minus sign also parts two numbers, so -60-72 is x -60 and y -72.
 */
const CAP = 'M-50 4C-60-72 60-72 50 4L44 22-44 22Z';
const behind = {
  long: 'M-54-4C-62-78 62-78 54-4 58 40 64 92 58 134L-58 134C-64 92-58 40-54-4Z',
  wavy: 'M-55-8C-66-84 66-84 55-8 74 8 60 30 70 46 82 66 62 76 68 98 70 124 44 130 32 120L-32 120C-44 130-70 124-68 98-62 76-82 66-70 46-60 30-74 8-55-8Z',
  bob: 'M-55-4C-64-80 64-80 55-4 64 26 60 50 46 57 30 62-30 62-46 57-60 50-64 26-55-4Z',
  nape: 'M-50-4C-60-74 60-74 50-4 54 20 51 38 40 45 20 40-20 40-40 45-51 38-54 20-50-4Z',
  layered:
    'M-53-4C-62-78 62-78 53-4 56 26 72 56 66 78 58 74 54 72 50 62 48 82 40 92 30 92L-30 92C-40 92-48 82-50 62-54 72-58 74-66 78-72 56-56 26-53-4Z',
};

/**
 * Each outline goes over the crown from left to right and comes back along the hairline. That
 * return edge decides how much forehead shows: in the middle it lies at about -10 in full, but at
 * -43 in back.
 */
const fringe = {
  parted:
    'M-49 10C-57-42-35-62 0-62 35-62 57-42 49 10 46-6 40-18 30-26 18-34 6-40 0-51-6-40-18-34-30-26-40-18-46-6-49 10Z',
  full: 'M-49 10C-57-42-35-62 0-62 35-62 57-42 49 10 47-2 45-8 41-12 36-9 32-10 28-14 22-9 14-9 9-14 3-9-4-9-9-14-15-9-23-9-28-14-33-10-37-9-41-12-45-8-47-2-49 10Z',
  swept: 'M-49 10C-57-42-35-62 0-62 37-62 57-40 49 10 46-10 38-26 21-47 15-30-8-17-37-13-44-10-47-2-49 10Z',
  airy: 'M-49 10C-57-42-35-62 0-62 35-62 57-42 49 10 46-4 42-14 36-20 33-12 28-12 25-24 20-12 12-14 9-26 4-13-3-14-5-26-11-14-18-13-20-24-26-12-32-13-36-20-42-14-46-4-49 10Z',
  back: 'M-48 2C-54-44-34-61 0-61 34-61 54-44 48 2 43-26 27-43 0-43-27-43-43-26-48 2Z',
};

const short = {
  soft: 'M-48 2C-58-46-38-66-4-65 36-67 56-44 48 2 46-12 43-19 38-22 31-13 21-17 16-26 8-15-6-15-12-26-19-15-30-14-38-20-43-17-46-10-48 2Z',
  quiff:
    'M-47-2C-52-26-47-40-39-46-42-64-14-77 9-72 36-72 52-53 45-40 50-28 49-14 47-2 44-16 41-26 34-32 14-25-14-28-34-35-41-26-44-16-47-2Z',
  curtain:
    'M-48 4C-61-46-31-68 0-62 31-68 61-46 48 4 46-10 39-21 27-29 14-32 4-40 0-51-4-40-14-32-27-29-39-21-46-10-48 4Z',
  cropped: 'M-46-2C-50-44-31-58 0-58S50-44 46-2C43-20 37-30 30-34 10-38-10-38-30-34-37-30-43-20-46-2Z',
  tousled:
    'M-48 2C-58-14-56-26-49-32-54-46-42-54-34-53-32-66-16-66-10-62 0-73 14-70 18-62 30-68 42-60 41-50 54-48 56-34 50-28 57-18 53-8 48 2 46-14 40-22 31-25 27-16 19-16 14-26 8-15-3-15-8-27-15-16-25-16-30-25-40-22-46-12-48 2Z',
};

/**
 * A side of -1 or 1 mirrors the braid. Links are 27 high but only 18 apart, so each overlaps the
 * next by 9 and no gap shows. The fifth ends at y 129, and the tuft starts at 126 to overlap it
 * too.
 */
const braid = (side: number, fill: string, dark: string) =>
  many(5, (at) =>
    placed(
      side * (50 + at * 1.5),
      44 + at * 18,
      1,
      shape('M-12-8C-10-16 10-16 12-8 12 4 4 12 0 13-4 12-12 4-12-8Z', fill) +
        line('M0-11V10', dark, 2, 0.35),
    ),
  ) + shape(`M${side * 58 - 8} 134L${side * 58} 126 ${side * 58 + 8} 134 ${side * 58} 152Z`, fill);

/** The looks that suit a woman and a man, each made of a tone. */
export function hairdos(sex: 'woman' | 'man', tone: Tone): readonly (() => Hair)[] {
  const [light, main, dark] = tone;
  // Extra shapes are written before the gradient exists, so they carry the word HAIR where their
  // colour belongs. Swapping it for the fill here lets them share one gradient with the outline.
  const under = (path: string, extra = '') =>
    painted(fade([main, dark]), (fill) => shape(path, fill) + extra.replaceAll('HAIR', fill));
  const top = (path: string, shine = 'M-35-32Q-24-50 2-52') =>
    painted(fade([light, [main, 0.8]], [0.3, 0, 0.7, 1]), (fill) => shape(path, fill)) +
    line(shine, '#fff', 5, 0.2);
  const curls = (count: number, reach: number, size: number, from = Math.PI) =>
    painted(fade([light, [main, 0.8]], [0.3, 0, 0.7, 1]), (fill) =>
      many(count, (at) => {
        // With the default start the angle runs from pi to 2 pi, over the top of the head. For 9
        // curls at reach 40 the first sits at x -40, y -6, the fifth at x 0, y -48.4 and the last
        // at x 40, y -6. The count must be at least 2, since the step divides by count - 1.
        const angle = from + ((2 * Math.PI - 2 * (from - Math.PI)) / 2 / (count - 1)) * at;
        return circle(reach * Math.cos(angle), -6 + reach * 1.06 * Math.sin(angle), size, fill);
      }),
    );

  if (sex === 'man') {
    const sides = under(CAP);
    return [
      () => ({ behind: sides, front: top(short.soft) }),
      () => ({ behind: sides, front: top(short.quiff, 'M-30-44Q-10-62 20-58') }),
      () => ({ behind: sides, front: top(short.curtain, 'M-38-28Q-32-48-12-54') }),
      () => ({
        behind: under('M-46 0C-52-60 52-60 46 0Z'),
        front: top(short.cropped, 'M-26-46Q-10-54 8-53'),
      }),
      () => ({ behind: sides, front: top(short.tousled) }),
      () => ({
        behind: sides,
        front: top(short.cropped) + curls(8, 41, 14, Math.PI * 1.08) + curls(5, 30, 14, Math.PI * 1.22),
      }),
      () => ({ behind: under(behind.nape), front: top(short.curtain) }),
    ];
  }
  const bun = under(CAP, `${circle(0, -72, 23, 'HAIR')}`);
  const buns = under(CAP, circle(-36, -62, 19, 'HAIR') + circle(36, -62, 19, 'HAIR'));
  return [
    () => ({ behind: under(behind.long), front: top(fringe.full) }),
    () => ({ behind: under(behind.wavy), front: top(fringe.parted) }),
    () => ({ behind: under(behind.bob), front: top(fringe.airy) }),
    () => ({ behind: bun, front: top(fringe.airy) + line('M-46 2Q-52 18-46 32M46 2Q52 18 46 32', main, 4) }),
    () => ({
      behind: under(
        CAP,
        shape('M26-48C70-74 108-30 92 26 84 56 98 78 82 104 62 98 56 58 60 24 56-4 44-26 26-48Z', 'HAIR'),
      ),
      front: top(fringe.swept),
    }),
    () => ({
      behind: under(CAP),
      front: top(fringe.parted),
      over: braid(-1, main, dark) + braid(1, main, dark),
    }),
    () => ({ behind: under(behind.layered), front: top(fringe.swept) }),
    () => ({ behind: buns, front: top(fringe.full) }),
    () => ({
      behind: painted(
        fade([main, dark]),
        (fill) =>
          many(13, (at) => {
            // Goes from 0.8 pi to 2.2 pi in steps of 21 degrees: from the lower left, at about x
            // -44, y 38, over the crown at y -54 to the same height on the right. The circles
            // stand closer than their diameter, so they merge into one curly rim.
            const angle = Math.PI * (0.8 + (at * 1.4) / 12);
            return circle(55 * Math.cos(angle), 58 * Math.sin(angle) + 4, 21, fill);
          }) + oval(0, 20, 124, 92, fill),
      ),
      front: top(fringe.back) + curls(9, 40, 13),
    }),
    () => ({ behind: under(behind.long), front: top(fringe.parted) }),
    () => ({ behind: under(CAP, oval(0, 34, 96, 40, 'HAIR')), front: top(fringe.back) }),
    () => ({ behind: under(behind.bob), front: top(fringe.full) }),
  ];
}

/** Put up as in the old stories, with a pin through it. */
export function hairOfOld(sex: 'woman' | 'man', [light, main, dark]: Tone, pin: string): Hair {
  const back = painted(fade([main, dark]), (fill) =>
    sex === 'woman'
      ? shape(behind.long, fill) +
        oval(0, -74, 54, 44, fill) +
        oval(-30, -62, 34, 30, fill) +
        oval(30, -62, 34, 30, fill)
      : shape(behind.long, fill) + oval(0, -72, 32, 34, fill),
  );
  // The step of 1.257 is about a fifth of a full turn in radians, which spreads the five petals
  // evenly. The blossom's centre comes after them so that it lies on top.
  const ornament =
    sex === 'woman'
      ? line('M-44-72L44-84', pin, 4) +
        circle(46, -84, 7, pin) +
        line('M46-78V-52', pin, 2) +
        circle(46, -50, 4, '#fff') +
        many(5, (at) =>
          circle(-26 + 8 * Math.cos(at * 1.257), -56 + 8 * Math.sin(at * 1.257), 5.5, '#ffe3ee'),
        ) +
        circle(-26, -56, 4, pin)
      : shape('M-18-60H18L14-72H-14Z', pin) + line('M-28-68H28', pin, 4);
  return {
    behind: back,
    front:
      painted(fade([light, [main, 0.8]], [0.3, 0, 0.7, 1]), (fill) =>
        shape(sex === 'woman' ? fringe.parted : fringe.back, fill),
      ) +
      line('M-35-32Q-24-50 2-52', '#fff', 5, 0.2) +
      ornament,
  };
}
