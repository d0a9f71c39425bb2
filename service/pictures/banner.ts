/*
 * Draws a heading with its picture, as a wide strip or as a tall page. The seed is split at its
 * line breaks into title, line and button. For the strip, the title is tried against subjects from
 * the top, and the first match gives both the ground and the scene; the tall page has one fixed
 * stage and does not look at subjects. Scenes are drawn upwards from y 0, so that the strip can
 * set them down by their foot.
 */
import { momo } from '../../drawings/mascot';
import { cloud, heart, sparkle, star } from '../../drawings/objects';
import { fade, painted } from '../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import type { Random } from '../random';
import { figure } from './figure';
import { finishes, goods } from './goods';
import type { Tone } from './hair';
import { picture } from './picture';
import { bokeh, shineOf } from './scenery';
import { textOfSeed, words } from './written';

interface Subject {
  /** What the heading speaks of. */
  readonly words: RegExp;
  /**
   * Runs across the strip in this order. The first also colours the writing on the white button,
   * so it has to be dark enough to read there.
   */
  readonly ground: readonly [string, string, string];
  /** About 280 wide and 200 high, around the middle of its foot. */
  readonly scene: (random: Random) => string;
}

/**
 * Names tones by their place in finishes: 0 is cream, 3 rose, 5 sky, 6 mint, 9 lilac and 10
 * butter. The cast asserts eleven entries without checking them, so reordering finishes changes
 * the colours here with no error, and a shorter list leaves names undefined.
 */
const [cream, , , rose, , sky, mint, , , lilac, butter] = finishes as readonly Tone[] as readonly [
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
  Tone,
];

/**
 * The y values are negative because the things stand on y 0. Later ones cover earlier ones where
 * they meet.
 */
const shopping = (random: Random) =>
  placed(-84, -62, 0.52, goods.plush.teddy(butter, rose, random)) +
  placed(2, -74, 0.62, goods.bag.tote(rose, cream, random)) +
  placed(84, -52, 0.44, goods.mug.mug(sky, cream, random)) +
  placed(136, -46, 0.38, goods.cream.jar(mint, lilac, random)) +
  placed(-128, -150, 0.26, heart()) +
  placed(112, -150, 0.28, star());

/**
 * The order makes the depth: screen, film, the two heroes, then the dark strip from y -38 that
 * hides their lower parts, the audience on it, and the mascot last. The heroes' seed is fixed, so
 * each cinema asks for the same pair.
 */
const cinema = () =>
  shape('M-130-156H130V-30H-130Z', '#1b1440', 0.9) +
  painted(fade(['#ffd9a0', '#f08ab0', '#6f59c0']), (fill) => box(-122, -148, 244, 110, fill, 4)) +
  placed(-36, -92, 0.44, figure('woman', 'premiere', 'old')) +
  placed(38, -86, 0.44, figure('man', 'premiere', 'old')) +
  shape('M-130-38H130V12H-130Z', '#1b1440', 0.9) +
  many(5, (at) => {
    // Gives -104, -52, 0, 52 and 104; the mascot is later placed over the seat at 0.
    const x = -104 + at * 52;
    return (
      circle(x, -16, 15, '#4a3a80') +
      shape(`M${x - 24} 12C${x - 24}-10 ${x + 24}-10 ${x + 24} 12Z`, '#4a3a80')
    );
  }) +
  placed(0, -16, 0.34, momo({ eyes: 'stars', mouth: 'o' }));

/**
 * The beams spread towards the floor: the first goes from x -70 to between -140 and -40, the last
 * from 70 to between 40 and 140.
 */
const onStage = () =>
  many(3, (at) => shape(`M${-70 + at * 70}-200L${-140 + at * 90} 0H${-40 + at * 90}Z`, '#fff', 0.14)) +
  oval(0, -6, 220, 30, '#fff', 0.35) +
  placed(0, -84, 0.78, momo({ eyes: 'happy', mouth: 'laugh', arms: [150, 110] })) +
  placed(
    78,
    -92,
    1,
    box(-6, 0, 12, 44, '#4a3b60', 5) +
      circle(0, -10, 15, '#efeaf6') +
      line('M-13-15H13M-14-8H14M-6-23V2M6-23V2', '#9a8fb0', 1.5),
    24,
  ) +
  placed(-104, -120, 0.28, star(), -14) +
  placed(116, -150, 0.2, sparkle());

/**
 * The arms of the two are each other's mirror image, [30, 96] and [96, 30], so a change to one
 * pose needs its twin.
 */
const friendly = () =>
  placed(-62, -66, 0.62, momo({ eyes: 'closed', arms: [30, 96] })) +
  placed(62, -66, 0.62, momo({ eyes: 'happy', arms: [96, 30] })) +
  placed(0, -128, 0.42, heart()) +
  placed(-128, -150, 0.34, cloud('#fff', 0.8)) +
  placed(128, -140, 0.3, cloud('#fff', 0.8));

/**
 * The order is the rule: a title with both 满 and 剧 gets the shopping scene, because that entry is
 * tried first. The last pattern takes any character and must stay at the end, or entries after it
 * would not be reached.
 */
const subjects: readonly Subject[] = [
  { words: /好物|包邮|满|减/, ground: ['#ff8fa8', '#ffb08f', '#ffd9a3'], scene: shopping },
  { words: /剧/, ground: ['#4b3a9c', '#8a5fd0', '#f09cc8'], scene: cinema },
  { words: /主播|开播/, ground: ['#a35cf0', '#e070dc', '#ffa3cf'], scene: onStage },
  { words: /./, ground: ['#7fa8f5', '#a9b6fa', '#e3c9fb'], scene: friendly },
];

/** A heading and a line below it, beside what they speak of. The seed holds both, and what its button says. */
export const banner = picture('banner', {
  wide: (random, seed) => {
    // Parts that the seed lacks become empty, and an empty call leaves out the button. The button
    // grows by 19 for each character, with 23 on both sides: four characters make it 46 + 76 = 122
    // wide.
    const [title = '', line = '', call = ''] = textOfSeed(seed).split('\n');
    const [width, height] = [730, 200];
    // The cast holds for a title of at least one character, which the last pattern matches; an
    // empty one finds no subject and the destructuring throws.
    const { ground, scene } = subjects.find(({ words }) => words.test(title)) as Subject;
    return svg(
      width,
      height,
      painted(fade(ground, [0, 0, 1, 0.3]), (fill) => box(0, 0, width, height, fill)),
      circle(570, 210, 190, '#fff', 0.16) + circle(570, 210, 140, '#fff', 0.16),
      placed(360, 0, 1, bokeh(random, width - 360, height, ['#fff'], 7)),
      placed(560, 192, 1.02, scene(random)),
      words(title, { x: 44, y: 78, size: 42, colour: '#fff', weight: 700 }),
      words(line, { x: 44, y: 114, size: 21, colour: '#fff' }),
      call &&
        box(44, 134, 46 + call.length * 19, 40, '#fff', 20) +
          words(call, { x: 67, y: 161, size: 19, colour: ground[0], weight: 700 }),
    );
  },
  tall: (random, seed) => {
    // Only two parts are read here; a button's text in the seed is left aside.
    const [title = '', line = ''] = textOfSeed(seed).split('\n');
    const [width, height] = [390, 844];
    // Beams, lights and glow lie under the words. The floor comes before the mascot that stands on
    // it, and the microphone after, so that it stands in front.
    return svg(
      width,
      height,
      backdrop(width, height, '#2c1f63', '#8a4fc0', '#ff9dc4'),
      many(5, (at) =>
        painted(
          fade([
            ['#fff', 0, 0.34],
            ['#fff', 1, 0],
          ]),
          (fill) => shape(`M${at * 95} 0H${at * 95 + 14}L${at * 130 - 20} 700H${at * 130 - 150}Z`, fill),
        ),
      ),
      bokeh(random, width, 700, ['#ffd98a', '#ff9fd0', '#fff'], 26),
      shineOf(195, 470, 280, '#ffd0ec', 0.8),
      words(title, { x: 195, y: 172, size: 46, colour: '#fff', anchor: 'middle', weight: 700 }),
      words(line, { x: 195, y: 216, size: 21, colour: '#fff', anchor: 'middle' }),
      painted(fade(['#ffe6f4', '#c77fe0', '#5a2f9c']), (fill) => oval(195, 716, 470, 130, fill)),
      oval(195, 700, 360, 74, '#fff', 0.35),
      placed(195, 540, 1.5, momo({ eyes: 'happy', mouth: 'laugh', arms: [150, 60] })),
      placed(
        300,
        500,
        1,
        box(-9, 14, 18, 250, '#3b2a5e', 7) +
          painted(fade(['#ffffff', '#b9aed0']), (fill) => box(-27, -62, 54, 84, fill, 26)) +
          box(-27, -16, 54, 7, '#ff7fc4'),
      ),
      placed(66, 330, 0.5, star(), -14),
      placed(330, 300, 0.4, heart(), 12),
      placed(300, 400, 0.2, sparkle()),
    );
  },
});
