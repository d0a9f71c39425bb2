/*
 * Draws square studio photographs of goods as SVG, the same picture for the same seed. A Random
 * seeded with theme and product settles what a product keeps from picture to picture: its colours,
 * a fallback form and the ground of its first picture. The Random that comes with the seed settles
 * what differs between pictures. The picture's number chooses a shot function; these share one
 * signature and get the thing as a function, so that they can draw it twice or in other colours.
 * coloursOf repeats the product's draws, so its names agree with the pictures.
 */
import { fade, painted } from '../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import { Random } from '../random';
import { finishes, finishNames, type Good, goods } from './goods';
import type { Tone } from './hair';
import { windowLight } from './moments/moment';
import { picture } from './picture';
import { shineOf } from './scenery';

const size = 480;
/** Stands for the product's id in the pictures of one product of each kind: the one that there is a film of. */
export const FILMED = 'film';

/** Where it is photographed, from pale to dark. Quiet, so that the thing is what one sees. */
const grounds: readonly (readonly [pale: string, main: string, dark: string])[] = [
  ['#fff4ee', '#f9d9cd', '#e2ab9b'],
  ['#f6f0ff', '#dccdf5', '#b39ddb'],
  ['#eff6ff', '#cbdcf6', '#9bb4dc'],
  ['#f0f8f1', '#cbe5d2', '#97c0a4'],
  ['#fffaea', '#f8e3b4', '#ddb76f'],
  ['#fff0f5', '#f9cddd', '#e098b4'],
  ['#f8f5f2', '#e4dad0', '#bfae9f'],
];
type Ground = (typeof grounds)[number];
/** The thing in its own colours, or in others. */
type Shown = (isOther?: boolean) => string;

/**
 * The oval lies 12% of its width to the right of x and is 13% as high as it is wide: for 240 on
 * the plinth it is centred at 268.8 and is 31.2 high. Shots call this before they place the thing,
 * so that the thing covers it.
 */
const shadow = (x: number, y: number, wide: number, dark: string) =>
  painted(
    fade(
      [
        [dark, 0, 0.75],
        [dark, 1, 0],
      ],
      [0, 0, 1, 0.2],
    ),
    (fill) => oval(x + wide * 0.12, y, wide, wide * 0.13, fill),
  );

const onPlinth = (random: Random, [pale, main, dark]: Ground, thing: Shown) =>
  backdrop(size, size, pale, main) +
  random.pick([
    box(104, 44, 272, 420, '#fff', 136, 0.5),
    circle(240, 196, 160, '#fff', 0.5),
    shineOf(190, 150, 260, '#fff', 0.9),
    shape('M0 300C120 210 150 60 300 60S480 150 480 120V0H0Z', '#fff', 0.4),
  ]) +
  painted(fade([pale, main, dark], [0, 0, 1, 0]), (fill) => shape('M70 396V480H410V396Z', fill)) +
  oval(240, 396, 340, 66, pale) +
  shadow(240, 398, 240, dark) +
  placed(240, 256, 1.17, thing());

const leaves = (x: number, y: number) =>
  placed(
    x,
    y,
    1,
    many(7, (at) =>
      placed(
        0,
        0,
        1,
        shape('M0 0C22-20 80-30 128-8 84 22 26 20 0 0Z', at % 2 ? '#7fb894' : '#a8d3b0', 0.9),
        at * 30 + 60,
      ),
    ),
  );
/**
 * The argument is the x of the edge it hangs from, 0 or 480. The sign below turns the measures
 * towards the middle, so the top reaches from 0 to 104 or from 480 back to 376.
 */
const curtain = (side: number) => {
  const inwards = side ? -1 : 1;
  return (
    shape(
      `M${side} 0H${side + inwards * 104}C${side + inwards * 110} 130 ${side + inwards * 60} 250 ${side + inwards * 74} 380H${side}Z`,
      '#fff',
      0.8,
    ) +
    line(
      `M${side + inwards * 36} 0C${side + inwards * 38} 140 ${side + inwards * 20} 260 ${side + inwards * 26} 380M${side + inwards * 72} 0C${side + inwards * 76} 140 ${side + inwards * 42} 260 ${side + inwards * 50} 380`,
      '#7a6a8a',
      3,
      0.1,
    )
  );
};

/**
 * The list of side pieces is built in full before one is picked, so its three inner picks are
 * spent even when the empty one wins.
 */
const onTable = (random: Random, [pale, main, dark]: Ground, thing: Shown) =>
  backdrop(size, size, pale, main) +
  windowLight(random.int(20, 230), random.int(70, 120), 0.75) +
  painted(fade([pale, dark], [0, 0, 0, 2]), (fill) => box(0, 356, size, 124, fill)) +
  random.pick([
    leaves(random.pick([14, 466]), 150),
    leaves(random.pick([14, 466]), 210),
    curtain(random.pick([0, size])),
    '',
  ]) +
  shadow(240, 402, 260, dark) +
  placed(240, 260, 1.18, thing());

const near = (random: Random, [pale, main]: Ground, thing: Shown) =>
  backdrop(size, size, main, pale) +
  shineOf(130, 110, 300, '#fff', 0.8) +
  placed(random.int(200, 290), random.int(230, 300), 1.85, thing(), random.int(-14, 14));

/**
 * The piece in the other colours stands farther back and is painted first, so that the main one
 * and its shadow come out on top.
 */
const two = (_: Random, [pale, main, dark]: Ground, thing: Shown) =>
  backdrop(size, size, pale, main) +
  circle(150, 190, 118, '#fff', 0.45) +
  circle(330, 230, 118, '#fff', 0.45) +
  painted(fade([pale, main]), (fill) => shape('M0 374Q240 330 480 374V480H0Z', fill)) +
  shadow(330, 380, 170, dark) +
  placed(338, 272, 0.92, thing(true)) +
  shadow(150, 414, 190, dark) +
  placed(150, 292, 1.02, thing());

/** As a present: tissue, a ribbon and what else was in the box. */
const unpacked = (random: Random, [pale, main, dark]: Ground, thing: Shown) =>
  backdrop(size, size, main, dark) +
  placed(
    240,
    240,
    1,
    box(-200, -206, 412, 420, '#000', 16, 0.14) +
      box(-206, -214, 412, 420, pale, 14) +
      box(-188, -196, 376, 384, main, 8),
    -4,
  ) +
  many(9, (at) => {
    // Nine scraps in a grid of three by three, each shifted a little: number 4 starts near x 196
    // and y 206.
    const [x, y] = [
      64 + (at % 3) * 132 + random.int(-14, 14),
      76 + Math.floor(at / 3) * 130 + random.int(-14, 14),
    ];
    return shape(`M${x} ${y}l80-34 74 40-20 84-88 26-66-50Z`, at % 2 ? '#fff' : pale, 0.7);
  }) +
  many(12, () =>
    placed(
      random.int(60, 420),
      random.int(60, 420),
      1,
      line('M-8 0Q0-8 8 0', random.pick(['#ff9fb8', '#ffd07a', '#b79cf0', '#fff']), 4),
      random.int(0, 180),
    ),
  ) +
  placed(246, 256, 1.05, `<g opacity=".2">${placed(10, 14, 1, thing())}</g>${thing()}`, random.int(-16, 16));

/**
 * The order belongs to the seeds: the picture's number modulo the length is the index, so number 7
 * shows index 2. Moving or inserting an entry changes existing pictures.
 */
const shots = [onPlinth, near, two, onTable, unpacked];

/** What chance decides for all pictures of one product. */
function likeness(theme: string, named: string) {
  const [product = '', look = ''] = named.split('.');
  // The look is left out of this seed, so a product has the same colours whichever look it is
  // asked for with.
  const own = new Random(`${theme}/${product}`);
  const kinds: Readonly<Record<string, Good>> = goods[theme as keyof typeof goods];
  // Drawn even when the look is known. Skipping it would shift the draws that follow, and the
  // colours would depend on whether a look was given.
  const any = own.pick(Object.values(kinds));
  const tones = own.shuffled(finishes) as [Tone, Tone, Tone];
  // The Random is handed on partly used, and the caller goes on drawing from it.
  return { product, own, good: kinds[look] ?? any, tones };
}

/** The colours that the pictures of a product show, the main one first. */
export const coloursOf = (theme: keyof typeof goods, named: string): readonly string[] =>
  likeness(theme, named)
    .tones.slice(0, 3)
    .map((tone) => finishNames[finishes.indexOf(tone)] ?? '');

/**
 * The seed is a product, what it looks like and the number of its picture (`17.teacups-2`): the same thing each time,
 * photographed in another way.
 */
const photographed = (theme: string) => (random: Random, seed: string) => {
  const [named = '', number] = seed.split('-');
  const { product, own, good, tones } = likeness(theme, named);
  const [tone, other, third] = tones;
  const ground = own.pick(grounds);
  // A fresh Random from the same seed at each call, so the marks are alike wherever one shot draws
  // the thing twice.
  const thing: Shown = (isOther) =>
    good(isOther ? third : tone, other, new Random(`${theme}/${product}/marks`));
  // A number that is absent or not numeric counts as 0.
  const shot = (Number(number) || 0) % shots.length;
  // The product's own chance decides between table and plinth, so its first picture keeps to one
  // of them.
  const taken = shot === 0 && own.chance(0.5) ? onTable : (shots[shot] as typeof near);
  return svg(size, size, taken(random, shot === 0 ? ground : random.pick(grounds), thing));
};

export const productPicture = picture(
  'product',
  Object.fromEntries(Object.keys(goods).map((theme) => [theme, photographed(theme)])) as Record<
    keyof typeof goods,
    ReturnType<typeof photographed>
  >,
);
