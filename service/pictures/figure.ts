/*
 * Draws one person from a seed as strings of SVG, either head and shoulders or a single hand. Both
 * start a new Random from sex and seed and call looks first, so skin and main fabric agree between
 * the two. A portrait then takes its further choices from that one Random in a fixed order, and an
 * added, dropped or moved draw changes what is decided after it. The pieces are joined back to
 * front, since later markup covers earlier.
 */
import { fade, glow, painted } from '../../drawings/paint';
import { box, circle, line, many, oval, shape } from '../../drawings/svg';
import { Random } from '../random';
import { fabrics, garments, robe, suit } from './clothes';
import { hairdos, hairOfOld, hairTones, type Tone } from './hair';

export type Sex = 'woman' | 'man';
/** What one wears: as one likes, as in a city's offices, or as in the old stories. */
export type Dress = 'own' | 'smart' | 'old';

/**
 * Each row runs light, main, dark. The function looks picks rows by number, so a new row stays
 * unused until its index joins that list.
 */
const skins: readonly Tone[] = [
  ['#fff1e8', '#ffdecd', '#f0ad98'],
  ['#fff0e4', '#ffdcc6', '#eea98f'],
  ['#ffe9d8', '#fad0b3', '#e29f7f'],
  ['#fbdcc0', '#efbd98', '#cf8c68'],
  ['#eec6a2', '#d59d74', '#aa6f4c'],
];
const INK = '#35222f';
const HEAD = 'M-44 0C-44-34-30-49 0-49S44-34 44 0C44 22 31 42 14 50 5 54-5 54-14 50-31 42-44 22-44 0Z';

/** What chance decides first. */
function looks(random: Random) {
  // Repeats are weights: the first three skins hold two of the eight slots each, the last two one
  // each.
  const skin = skins[random.pick([0, 0, 1, 1, 2, 2, 3, 4])] as Tone;
  // Most people's hair is dark.
  const tone = random.chance(0.75) ? random.pick(hairTones.slice(0, 4)) : random.pick(hairTones);
  const [own, other] = random.shuffled(fabrics) as [Tone, Tone];
  return { skin, tone, own, other };
}

/** What the fingers do, each from the palm to its tip. */
const gestures = {
  holds: '',
  waves: 'M-11-8L-17-31M-4-11L-6-38M4-11L6-37M11-7L17-28M-13 3L-27-8',
  cheers: 'M-6-9L-13-38M5-10L11-38',
} as const;

/**
 * The same person's hand about the origin, at the end of a sleeve that comes from `elbow`. What it holds is drawn
 * before it.
 */
export function hand(
  sex: Sex,
  seed: string,
  [x, y]: readonly [number, number],
  gesture: keyof typeof gestures = 'holds',
): string {
  // No draw may come before looks, here or in figure, or the hand would belong to somebody else.
  // The sleeve keeps the own fabric whatever the dress.
  const { skin, own } = looks(new Random(`${sex}/${seed}`));
  // It starts 22% of the way out from the palm's middle: y 22 for an elbow at (0, 100). Strokes of
  // 39 and 35 leave a dark edge of 2 on either side.
  const sleeve = `M${x * 0.22} ${y * 0.22}L${x} ${y}`;
  return (
    line(sleeve, own[2], 39) +
    line(sleeve, own[1], 35) +
    line(gestures[gesture], skin[1], 9.5) +
    painted(glow([skin[0], skin[1], skin[2]], [0.4, 0.3, 0.9]), (fill) => oval(0, 0, 33, 31, fill)) +
    (gesture === 'waves' ? '' : line('M-12-7Q-2-10 11-8M-13 0Q-2-2 13 0M-11 7Q-2 6 11 8', skin[2], 2, 0.8))
  );
}

/**
 * Head and shoulders of somebody friendly. The face's middle is the origin; it reaches from -95 to 212 down. The same
 * seed is the same person, whatever the picture and the dress.
 */
export function figure(sex: Sex, seed: string, dress: Dress = 'own'): string {
  const random = new Random(`${sex}/${seed}`);
  const { skin, tone, own, other } = looks(random);
  // Picked even for the old dress, which discards it, because a skipped pick would shift the
  // garment and the face. The list holds functions, so only the chosen hairdo is built.
  const styled = random.pick(hairdos(sex, tone))();
  const worn = random.pick(garments[sex])(own, other, random);
  const features = face(random, sex, skin, dress !== 'own');
  const trinket = extra(random, sex, own, other);
  const hair = dress === 'old' ? hairOfOld(sex, tone, '#f2b84b') : styled;
  // All three entries are evaluated before dress selects one, so suit gets random before robe for
  // everybody. Both come after face and extra and cannot disturb them.
  const clothes = { own: worn, smart: suit(own, fabrics[0] as Tone, random), old: robe(own, other, random) }[
    dress
  ];
  // Order is depth: the head hides the inner halves of the ears, and the front hair falls over the
  // features. The trinket is chosen for every dress but shown only with the own one.
  return [
    hair.behind,
    painted(fade([skin[2], skin[1]], [0, 0.1, 0, 0.9]), (fill) => box(-16, 34, 32, 62, fill, 12)),
    shape('M-30 78Q0 102 30 78L16 72H-16Z', skin[1]),
    clothes,
    hair.over ?? '',
    circle(-44, 8, 8, skin[1]) + circle(44, 8, 8, skin[2]),
    painted(glow([skin[0], skin[1], [skin[2], 1.35]], [0.4, 0.3, 0.85]), (fill) => shape(HEAD, fill)),
    features,
    hair.front,
    dress === 'own' ? trinket : '',
  ].join('');
}

function face(random: Random, sex: Sex, [, , shade]: Tone, isEarnest: boolean): string {
  const isWoman = sex === 'woman';
  const iris = random.pick(['#6b4433', '#4f3a4c', '#7a5233', '#4a5570']);
  const [wide, high] = isWoman ? [12, random.int(13, 16)] : [10, random.int(10, 13)];
  // Side is -1 or 1 and mirrors the lash: a woman's right one runs from x 11.5 to 27 and flicks
  // out to 29. The white glints move by fixed amounts instead, so both eyes catch the light on the
  // same side.
  const open = (side: number) => {
    const x = side * 18.5;
    const lash = isWoman
      ? line(`M${x - side * 7} ${3}Q${x} ${-5} ${x + side * 8.5} ${2}L${x + side * 10.5} ${0}`, INK, 2.8)
      : line(`M${x - side * 6.5} 3Q${x} -2 ${x + side * 7} 3`, INK, 2.6);
    return (
      painted(fade([INK, [INK, 0.45], iris]), (fill) => oval(x, 7, wide, high, fill)) +
      circle(x + 2, 3.6, 2.3, '#fff') +
      circle(x - 2.2, 10.5, 1.2, '#fff', 0.75) +
      lash
    );
  };
  const happy = (side: number) =>
    line(`M${side * 18.5 - 8} 9Q${side * 18.5} 0 ${side * 18.5 + 8} 9`, INK, 3.2);
  const lively = random.pick([
    () => open(-1) + open(1),
    () => open(-1) + open(1),
    () => open(-1) + open(1),
    () => happy(-1) + happy(1),
    () => open(-1) + happy(1),
  ]);
  // The pick above happens even when an earnest face drops its result, which keeps mouth and brows
  // the same in each dress.
  const eyes = isEarnest ? open(-1) + open(1) : lively();
  const lips = isWoman ? '#d9506e' : '#b9604f';
  const mouth = random.pick([
    line('M-8 28Q0 35 8 28', lips, 2.8),
    shape('M-11 26Q0 29 11 26 9 39 0 39T-11 26Z', '#9c3149') +
      shape('M-9 27Q0 29.500 9 27L7.500 30.500Q0 32-7.500 30.500Z', '#fff'),
    line('M-6 30Q1 34 8 28', lips, 2.8),
    isWoman
      ? shape('M-7 29C-4 26.500-1.500 27 0 28 1.500 27 4 26.500 7 29 4 34-4 34-7 29Z', lips)
      : line('M-8 29Q0 33 8 29', lips, 2.8),
  ]);
  const brow = isWoman ? 2.2 : 3.6;
  const rise = random.int(-2, 1);
  const brows = line(
    `M-27 ${-7 + rise}Q-19 ${-13 + rise}-10 ${-9 + rise}M10 ${-9 + rise}Q19 ${-13 + rise} 27 ${-7 + rise}`,
    INK,
    brow,
    0.6,
  );
  const blush = painted(
    glow(
      [
        ['#ff7f96', 0, isWoman ? 0.6 : 0.38],
        ['#ff7f96', 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => oval(-28, 21, 26, 18, fill) + oval(28, 21, 26, 18, fill),
  );
  return blush + brows + eyes + line('M-2.500 19Q.5 21.500 3 19', shade, 2.2) + mouth;
}

/**
 * Makes two draws, the frame colour and the trinket, whichever trinket wins. Repeated entries
 * weigh more: earrings hold two of a woman's thirteen slots.
 */
function extra(random: Random, sex: Sex, [, own, dark]: Tone, [light, other]: Tone): string {
  const frame = random.pick(['#4d3b52', '#b07a4c', '#2f3a55']);
  const round = many(2, (at) =>
    line(`M${at * 37 - 32} 7a13.500 13 0 1 0 27 0a13.500 13 0 1 0-27 0`, frame, 2.4),
  );
  const square = many(
    2,
    (at) =>
      `<rect x="${at * 37 - 32}" y="-3" width="27" height="21" rx="6" fill="#fff" fill-opacity=".18" stroke="${frame}" stroke-width="2.400"/>`,
  );
  const bridge = line('M-5 6Q0 2 5 6', frame, 2.4);
  const petals =
    many(5, (at) => circle(35 + 7.5 * Math.cos(at * 1.257), -36 + 7.5 * Math.sin(at * 1.257), 5.6, '#fff')) +
    circle(35, -36, 4.4, '#ffc44d');
  const bow = shape('M34-42Q16-58 14-42T34-42ZM34-42Q52-58 54-42T34-42Z', other) + circle(34, -42, 5, own);
  const clips = line('M-42-22L-28-28M-41-14L-29-19', other, 4);
  const earrings = circle(-45, 20, 3.6, '#ffd36e') + circle(45, 20, 3.6, '#ffd36e');
  const headphones =
    line('M-52 0C-56-84 56-84 52 0', light, 8) +
    line('M-52 0C-56-84 56-84 52 0', '#fff', 2, 0.6) +
    box(-62, -10, 18, 36, other, 9) +
    box(44, -10, 18, 36, other, 9);
  const cap =
    painted(fade([own, dark]), (fill) => shape('M-52-18C-56-84 56-84 52-18 22-30-22-30-52-18Z', fill)) +
    shape('M-54-16C-34-40 34-40 54-16 34-24 18-27 0-27S-34-24-54-16Z', other);
  const beret =
    painted(fade([other, own]), (fill) =>
      shape('M-56-26C-74-66-18-88 18-76 52-72 66-50 52-30 20-46-24-44-56-26Z', fill),
    ) + line('M4-78V-86', own, 5);
  const beanie =
    painted(fade([light, other]), (fill) => shape('M-52-20C-56-92 56-92 52-20Z', fill)) +
    box(-55, -34, 110, 20, other, 10);
  return random.pick(
    sex === 'woman'
      ? [
          '',
          '',
          '',
          '',
          earrings,
          earrings,
          petals,
          bow,
          clips,
          round + bridge,
          square + bridge,
          beret,
          headphones,
        ]
      : ['', '', '', '', '', round + bridge, square + bridge, square + bridge, cap, beanie, headphones],
  );
}
