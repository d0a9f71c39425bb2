/** Heads of animals, about 170 wide around their own middle. */
import { fade, glow, painted } from '../../drawings/paint';
import { circle, line, many, oval, placed, shape } from '../../drawings/svg';
import type { Random } from '../random';

/**
 * The colours of one cat: light, main and dark shade the head in that order, dark also draws the
 * stripes, and belly fills the patch around the mouth. A fur without stripes still needs its dark
 * for the shading.
 */
interface Fur {
  readonly light: string;
  readonly main: string;
  readonly dark: string;
  readonly belly: string;
  readonly isStriped: boolean;
}

/**
 * A fur is picked whole, so the light of one never meets the dark of another.
 */
export const furs: readonly Fur[] = [
  { light: '#ffd9a3', main: '#f2a95c', dark: '#cf7d35', belly: '#fff3e0', isStriped: true },
  { light: '#ffffff', main: '#f4ebe6', dark: '#d5c2bd', belly: '#ffffff', isStriped: false },
  { light: '#7c6f86', main: '#4c4157', dark: '#2f2738', belly: '#6b5f77', isStriped: false },
  { light: '#d3cdd8', main: '#a39aad', dark: '#766c84', belly: '#f2eef5', isStriped: true },
  { light: '#f7e7d2', main: '#e6c9a4', dark: '#8a6250', belly: '#fff7ea', isStriped: false },
];

/**
 * Absolute coordinates, clockwise from the left cheek at x -82: up the left ear to about y -97,
 * across the crown, down the right ear and under the chin at y 62. The closing S reflects the
 * control point 44 62 to -44 62, so a change on the right of the chin moves the left with it; the
 * ears must be changed on both sides by hand.
 */
const CAT =
  'M-82 4C-86-20-84-66-74-92-72-98-66-98-62-94L-34-64C-12-70 12-70 34-64L62-94C66-98 72-98 74-92 84-66 86-20 82 4 80 44 44 62 0 62S-80 44-82 4Z';

/** A cat's head about 170 wide. */
export function catHead(
  random: Random,
  { light, main, dark, belly, isStriped }: Fur,
  mood = random.pick(['awake', 'asleep', 'awake']),
) {
  // By now the mood is settled. Its default draws from random only when the caller gives no mood,
  // so passing one shifts the draws that follow.
  const ink = '#33242f';
  // Drawn before the mood is looked at, so a sleeping cat uses up this draw as well.
  const iris = random.pick(['#f2b53d', '#7cc08a', '#7db4ea']);
  // Both pairs of eyes are built and one is taken by its key. Whatever mood is not 'asleep'
  // becomes 'awake', so an unknown word cannot look up a missing key.
  const eyes = {
    asleep: line('M-46-2Q-34 10-22-2M22-2Q34 10 46-2', ink, 5),
    awake: many(2, (at) => {
      const x = at ? 34 : -34;
      // Iris, pupil and glint must come in this order, as later shapes cover earlier ones. The
      // glint sits 5 to the right in both eyes, at -29 and 39, so both catch the same light.
      return (
        painted(glow([iris, [iris, 0.5], '#8a5a2b'], [0.5, 0.7, 0.7]), (fill) => circle(x, -2, 15, fill)) +
        oval(x, -2, 14, 23, ink) +
        circle(x + 5, -8, 4.4, '#fff')
      );
    }),
  }[mood === 'asleep' ? 'asleep' : 'awake'];
  const stripes = line(
    'M-14-62L-9-36M0-66V-32M14-62L9-36M-80-8L-56-2M-78 12L-56 12M80-8L56-2M78 12L56 12',
    dark,
    7,
    0.65,
  );
  // Ears' insides and stripes go on before the muzzle and the eyes, which lie over them. The
  // whiskers come last and run to x 96 on both sides, past the cheeks at 82, so a cat needs a
  // little more room than its head.
  return (
    painted(glow([light, main, [dark, 1.3]], [0.4, 0.25, 0.85]), (fill) => shape(CAT, fill)) +
    shape('M-70-80L-70-46-46-62ZM70-80L70-46 46-62Z', '#ff9fae', 0.85) +
    (isStriped ? stripes : '') +
    oval(0, 30, 70, 48, belly, 0.9) +
    eyes +
    shape('M-8 14H8Q4 22 0 22T-8 14Z', '#ef7d91') +
    line('M0 22V28M-15 32Q-8 40 0 28 8 40 15 32', ink, 3.2) +
    line('M-50 24L-96 16M-50 32L-94 38M50 24L96 16M50 32L94 38', '#fff', 2.4, 0.85)
  );
}

const INK = '#33242f';
/**
 * All measures follow size: 11 gives an eye 18.7 by 23.1 with its large glint 3.08 to the right
 * and 4.62 up, and the penguin's 9 gives one 15.3 by 18.9. The cat has eyes of its own under the
 * same name, which changes here do not reach.
 */
const eyes = (apart: number, y: number, size = 11) =>
  many(2, (at) => {
    const x = at ? apart : -apart;
    return (
      oval(x, y, size * 1.7, size * 2.1, INK) +
      circle(x + size * 0.28, y - size * 0.42, size * 0.34, '#fff') +
      circle(x - size * 0.28, y + size * 0.5, size * 0.17, '#fff', 0.8)
    );
  });
/**
 * The nose lies around y and the mouth hangs below it, with its corners at y + 17. Dog, bear,
 * panda and fox use it; the others draw nose and mouth themselves and must be changed one by one.
 */
const muzzle = (y: number, nose = '#4a3440') =>
  painted(fade([nose, INK]), (fill) =>
    shape(`M-13 ${y - 7}Q0 ${y - 13} 13 ${y - 7}Q12 ${y + 6} 0 ${y + 7}Q-12 ${y + 6}-13 ${y - 7}Z`, fill),
  ) + line(`M0 ${y + 6}V${y + 13}M-16 ${y + 17}Q-8 ${y + 25} 0 ${y + 13} 8 ${y + 25} 16 ${y + 17}`, INK, 3.4);
const cheeks = (apart: number, y: number) =>
  oval(-apart, y, 26, 15, '#ff8fa0', 0.5) + oval(apart, y, 26, 15, '#ff8fa0', 0.5);
const ball = (x: number, y: number, wide: number, high: number, colours: readonly string[]) =>
  painted(glow([...colours], [0.4, 0.25, 0.85]), (fill) => oval(x, y, wide, high, fill));
/**
 * Takes what is drawn for the right side, around x 0, and repeats it flipped, so 54 also appears
 * at -54. Slants and glints are flipped too, which is why eyes with a common light are not made
 * this way.
 */
const mirrored = (shapes: string) => `${shapes}<g transform="scale(-1 1)">${shapes}</g>`;

/**
 * The three colours come from one entry, and 'as const' keeps each entry a tuple of exactly three.
 */
function dog(random: Random): string {
  const [light, main, dark] = random.pick([
    ['#ffd59c', '#eda65e', '#c97c3b'],
    ['#fffaf3', '#f1e2d2', '#c9ac94'],
    ['#a97d63', '#7c5545', '#553629'],
    ['#5c5266', '#3b3245', '#241d2d'],
  ] as const);
  // A hanging ear that ends near y 34, or an upright one with a pink inside. Both are for the
  // right side only.
  const ear = random.pick([
    painted(fade([main, dark]), (fill) =>
      shape('M44-62C74-80 98-40 94 6 92 34 66 34 62 8 58-16 54-36 44-62Z', fill),
    ),
    painted(fade([light, main]), (fill) => shape('M30-58C44-92 66-104 78-100 90-92 88-54 76-26Z', fill)) +
      shape('M48-58C56-78 66-88 72-86 78-78 76-58 70-42Z', '#ff9fae', 0.8),
  ]);
  // The ears go first, so that the head covers their roots. The tongue starts at y 37 to hang from
  // the mouth of muzzle(18); if the muzzle moves, the tongue must move with it.
  return (
    mirrored(ear) +
    ball(0, 0, 156, 134, [light, main, dark]) +
    shape(
      'M-40-60C-20-40-14-10-26 10-44 34-40 64 0 64S44 34 26 10C14-10 20-40 40-60 20-70-20-70-40-60Z',
      '#fffaf2',
      0.92,
    ) +
    eyes(36, -6) +
    muzzle(18) +
    (random.chance(0.5) ? shape('M-8 37H8V48Q8 58 0 58T-8 48Z', '#ff7f94') : '') +
    cheeks(54, 20)
  );
}

/**
 * The ears rise to about y -130 while the chin is at 68, so a rabbit reaches much further up from
 * its middle than down.
 */
function rabbit(random: Random): string {
  const [light, main, dark] = random.pick([
    ['#ffffff', '#f7ecf0', '#dcc3cd'],
    ['#f2dcc4', '#d9b695', '#ad8565'],
    ['#d5cfdc', '#a9a0b4', '#7c7189'],
  ] as const);
  const ear =
    painted(fade([light, main]), (fill) => shape('M12-52C4-96 18-130 38-130 60-128 64-86 50-44Z', fill)) +
    shape('M24-58C18-94 26-116 38-116 50-114 52-86 44-54Z', '#ffa9bb', 0.85);
  return (
    mirrored(ear) +
    ball(0, 4, 150, 128, [light, main, dark]) +
    eyes(36, -2) +
    shape('M-8 18H8Q5 27 0 27T-8 18Z', '#f07f95') +
    line('M0 27V33M-14 36Q-7 44 0 33 7 44 14 36', INK, 3.2) +
    shape('M-7 40H7V51Q7 54 4 54H-4Q-7 54-7 51Z', '#fff') +
    cheeks(52, 24)
  );
}

function bear(random: Random): string {
  const [light, main, dark] = random.pick([
    ['#d9a47a', '#b07a52', '#825539'],
    ['#fff8ee', '#f0ddc6', '#cdae90'],
    ['#8f7a83', '#6a5661', '#473842'],
  ] as const);
  return (
    mirrored(ball(54, -52, 54, 54, [light, main, dark]) + circle(54, -50, 14, '#ff9fae', 0.75)) +
    ball(0, 2, 160, 136, [light, main, dark]) +
    oval(0, 26, 70, 52, '#fff6ea', 0.95) +
    eyes(36, -8) +
    muzzle(16) +
    cheeks(58, 20)
  );
}

/**
 * Without random, pandas do not differ in colour or shape. The eye patches are tilted by -24
 * before mirroring, which makes them lean opposite ways.
 */
const panda = () =>
  mirrored(ball(54, -52, 52, 52, ['#5f5568', '#37303f', '#1f1a26'])) +
  ball(0, 2, 162, 138, ['#ffffff', '#f6f0f4', '#cfc2cf']) +
  mirrored(placed(36, -2, 1, oval(0, 0, 42, 52, '#37303f'), -24)) +
  mirrored(circle(33, -4, 9, '#fff') + circle(33, -3, 6.5, INK)) +
  muzzle(22) +
  cheeks(60, 28);

/**
 * The white cheeks repeat the lower edge of the head, '84 4C70 34 30 64 0 66', so the two paths
 * must be changed together or orange shows along the rim. The muzzle is at 36 because the face
 * runs down to a point.
 */
const fox = () =>
  mirrored(
    painted(fade(['#5b3a3c', '#f2893f']), (fill) =>
      shape('M28-56C40-96 60-116 72-114 86-108 86-50 72-16Z', fill),
    ) + shape('M46-56C52-80 62-94 68-92 74-84 74-56 68-36Z', '#ffe0cc'),
  ) +
  painted(glow(['#ffb46b', '#f2893f', '#cf6428'], [0.4, 0.2, 0.85]), (fill) =>
    shape('M-84 4C-86-40-50-66 0-66S86-40 84 4C70 34 30 64 0 66-30 64-70 34-84 4Z', fill),
  ) +
  mirrored(shape('M84 4C70 34 30 64 0 66V34C14 10 50 0 84 4Z', '#fff6ec')) +
  eyes(36, -6) +
  muzzle(36);

const hamster = () =>
  mirrored(ball(50, -52, 40, 40, ['#ffdcae', '#f0b272', '#c9874a']) + circle(50, -50, 11, '#ff9fae', 0.8)) +
  ball(0, 6, 170, 132, ['#ffe3ba', '#f4bd80', '#cf9256']) +
  shape('M0-58C-14-30-30-8-62 6-90 24-70 68 0 70S90 24 62 6C30-8 14-30 0-58Z', '#fffaf2') +
  eyes(34, -2) +
  shape('M-7 14H7Q4 22 0 22T-7 14Z', '#f07f95') +
  line('M0 22V27M-11 30Q-6 37 0 27 6 37 11 30', INK, 3) +
  cheeks(56, 28);

/**
 * The two white ovals overlap in the middle and join into one face below the dark brow.
 */
const penguin = () =>
  ball(0, 0, 164, 150, ['#6d7bb0', '#3f4a7c', '#262d52']) +
  mirrored(oval(30, 10, 76, 100, '#fff')) +
  oval(0, 34, 100, 62, '#fff') +
  eyes(28, -4, 9) +
  painted(fade(['#ffcf5c', '#f2933a']), (fill) => shape('M-20 16Q0 4 20 16 12 32 0 34-12 32-20 16Z', fill)) +
  cheeks(50, 24);

/**
 * The eyes are part of the mirrored bumps, so their glints at 45 and -45 both point outwards.
 */
const frog = () =>
  mirrored(
    ball(42, -48, 52, 52, ['#c5ec9c', '#8fcf70', '#5da653']) +
      circle(42, -50, 15, '#fff') +
      circle(42, -49, 10, INK) +
      circle(45, -53, 3.5, '#fff'),
  ) +
  ball(0, 8, 172, 118, ['#cdf0a5', '#8fcf70', '#5da653']) +
  line('M-44 16Q0 52 44 16', '#3f7f45', 5) +
  circle(-7, -4, 2.6, '#3f7f45') +
  circle(7, -4, 2.6, '#3f7f45') +
  cheeks(58, 18);

/** Somebody's pet, or whom they would like to be. */
export function animalHead(random: Random): string {
  // The entries are functions and only the picked one is called, so the rest take nothing from
  // random. Cat and dog stand twice and fill four of the eleven places.
  return random.pick([
    () => catHead(random, random.pick(furs)),
    () => catHead(random, random.pick(furs)),
    () => dog(random),
    () => dog(random),
    () => rabbit(random),
    () => bear(random),
    panda,
    fox,
    hamster,
    penguin,
    frog,
  ])();
}
