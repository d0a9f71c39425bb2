/*
 * Builds three night scenes as SVG text: a camp, a boat on still water and two people on a hill.
 * Each takes one of the fixed skies, lays the milky way and the scattered stars over it, and then
 * paints land and figures on top, which hides the stars behind them. The two sky helpers draw from
 * the same random sequence as their caller, so calling one more or less often changes what is
 * drawn after it.
 */
import { fade, painted } from '../../../drawings/paint';
import { backdrop, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import type { Random } from '../../random';
import { fir, hours, stars as manyStars, moon, ridge, shineOf, water } from '../scenery';
import { type Moment, sizeIn, width } from './moment';

const skies = [
  ['#101234', '#2b2f73', '#7a5cb4'],
  ['#0c1f3d', '#1d4a78', '#57a0a8'],
  ['#1a1140', '#4b2a80', '#d06f9f'],
] as const;

/** The pale river across the sky. */
const milkyWay = (random: Random, height: number) => {
  // The band is built level around the origin and then tilted by 34 one way or the other. Its
  // glows lie 90 apart with a size of 96, so they run into each other.
  const turn = random.pick([-1, 1]);
  return placed(
    240,
    height * 0.3,
    1,
    many(7, (at) => shineOf(-270 + at * 90, random.int(-14, 14), 96, at % 2 ? '#c9b4ff' : '#ffd0e6', 0.3)) +
      many(46, () =>
        circle(random.int(-300, 300), random.int(-26, 26), random.int(6, 16) / 10, '#fff', 0.85),
      ),
    34 * turn,
  );
};
const shootingStar = (random: Random) => {
  // The head ends up 91 right of x and 44 below y, so with these ranges the whole streak stays
  // inside even the lowest picture, 360 high.
  const [x, y] = [random.int(80, 330), random.int(30, 120)];
  return (
    painted(fade([['#fff', 0, 0], '#fff'], [0, 0, 1, 1]), (fill) =>
      shape(`M${x} ${y}L${x + 92} ${y + 42} ${x + 90} ${y + 46}Z`, fill),
    ) + circle(x + 91, y + 44, 3, '#fff')
  );
};

const camp: Moment = (random, height) => {
  const floor = height * 0.84;
  const cloth = random.pick(['#ffb45e', '#ff8f9e', '#8fd0c0', '#ffd97a']);
  // The glow comes first, to lie behind the cloth; the doorway covers part of the shaded side.
  const tent =
    shineOf(0, -50, 210, '#ffdf9a', 0.55) +
    painted(fade(['#fff0bd', cloth]), (fill) => shape('M-112 0L0-138 112 0Z', fill)) +
    shape('M0-138L112 0H62Z', '#000', 0.12) +
    shape('M-30 0L0-138 34 0Z', '#fff8dc') +
    shape('M-30 0L0-138-8 0Z', '#e0843f', 0.5) +
    line('M0-138V-150M-112 0L-142 12M112 0L142 12', '#3d2f52', 3.5);
  const fire =
    shineOf(0, -14, 90, '#ffb04d', 0.6) +
    line('M-24 4L24-6M-24-6L24 4', '#6b4034', 9) +
    painted(fade(['#fff0a8', '#ff8a3d']), (fill) =>
      shape('M0-58C22-34 26-10 0-4-26-10-18-34-8-38-6-46-4-50 0-58Z', fill),
    );
  // One draw decides both places, so tent and fire stay 180 apart on opposite sides. With height
  // 640 the ropes reach 162 from the tent's middle, from 8 to 332 or from 148 to 472, just inside
  // the frame.
  const isLeft = random.chance(0.5);
  return [
    backdrop(width, height, ...random.pick(skies)),
    milkyWay(random, height),
    manyStars(random, width, height * 0.66, 90),
    shootingStar(random),
    ridge(random, width, height * 0.66, height, '#3b3272', 70, 3, true),
    ridge(random, width, height * 0.76, height, '#251f50', 40, 3),
    many(12, (at) => fir(at * 44 + random.int(-12, 12), floor + 6, random.int(50, 120), '#191438')),
    painted(fade(['#2d2450', '#120e28']), (fill) =>
      shape(`M0 ${floor}Q240 ${floor - 26} 480 ${floor}V${height}H0Z`, fill),
    ),
    placed(isLeft ? 170 : 310, floor + 26, sizeIn(height), tent),
    placed(isLeft ? 350 : 130, floor + 40, sizeIn(height), fire),
  ].join('');
};

const mirrored: Moment = (random, height) => {
  const shore = height * 0.6;
  // Kept in a constant because the water needs the same sky: it takes the last and the first
  // colour, in reverse. The spread makes a new hour, so the shared `hours.night` stays as it is.
  const sky = random.pick(skies);
  const x = random.int(120, 360);
  return [
    backdrop(width, height, ...sky),
    milkyWay(random, height),
    manyStars(random, width, shore, 80),
    moon(x, height * 0.2, 26, '#fff3cf'),
    ridge(random, width, shore, shore + 6, '#37306e', 76, 3, true),
    many(19, (at) => fir(at * 27 + random.int(-7, 7), shore + 4, random.int(22, 54), '#1b173f')),
    water(random, width, shore, height, { ...hours.night, water: [sky[2], sky[0]] }, x),
    placed(
      random.int(130, 350),
      height * 0.84,
      1.1,
      shineOf(0, -26, 60, '#ffcf7a', 0.6) +
        shape('M-74-4Q0 18 74-4 60 22 34 24H-34Q-60 22-74-4Z', '#2a1f45') +
        line('M-16-6V-40', '#f3d9b0', 12) +
        circle(-16, -54, 12, '#33243a') +
        line('M30-4V-34', '#6b5580', 3) +
        oval(30, -40, 16, 20, '#ffdf8f'),
    ),
  ].join('');
};

/** Two of them on a hill, and one knows the names. */
const gazing: Moment = (random, height) => {
  const sitter = (coat: string, hair: string, isLong: boolean) =>
    painted(fade([coat, '#2a2050'], [0, 0, 0, 1.4]), (fill) =>
      shape('M-34 0C-36-40-26-66 0-66S36-40 34 0Z', fill),
    ) +
    (isLong ? shape('M-18-78C-24-50-20-36-16-30H16C20-36 24-50 18-78Z', hair) : '') +
    circle(0, -80, 19, hair);
  // Two from one shuffled list, so the coats never have the same colour.
  const [first, second] = random.shuffled(['#ff9fb8', '#ffd07a', '#8fc6ff', '#b9a0ff', '#8fe0c4']) as [
    string,
    string,
  ];
  const hill = height * 0.78;
  // The hill's curve has its crest at this x, and the two sit 32 left and 34 right of it. With
  // height 480 each is about 64 wide, so they almost touch; with 640 they overlap.
  const x = random.int(180, 300);
  return [
    backdrop(width, height, ...random.pick(skies)),
    milkyWay(random, height),
    manyStars(random, width, height * 0.7, 110),
    shootingStar(random),
    shootingStar(random),
    ridge(random, width, height * 0.8, height, '#3b3272', 40, 4),
    painted(fade(['#2c2659', '#110d27']), (fill) =>
      shape(
        `M0 ${height * 0.94}C110 ${hill + 10} 190 ${hill} ${x} ${hill}S400 ${hill + 34} 480 ${height * 0.9}V${height}H0Z`,
        fill,
      ),
    ),
    placed(x - 32, hill + 6, sizeIn(height), sitter(first, '#241a30', true)),
    placed(x + 34, hill + 6, sizeIn(height), sitter(second, '#33243a', false)),
  ].join('');
};

/**
 * With three scenes the index moves one further after every third picture: `12.1-0` gives 1, and
 * `12.1-3` gives (1 + 3 + 1) % 3 = 2.
 */
export const stars = [camp, mirrored, gazing];
