/**
 * Draws what plays over the whole screen when somebody gives one of the great gifts: transparent clips, each with a
 * beginning and an end. `npx tsx service/clips/make-gift-effects.ts [name …]`. Only whoever changes them runs it; it
 * needs Chromium and ffmpeg.
 */
import { cloud, halo, heart, sparkle, star } from '../../drawings/objects';
import { fade, painted } from '../../drawings/paint';
import { circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import { giftPicture } from '../pictures/gift';
import { Random } from '../random';
import { height, recordClip, type Scene, width } from './record-clip';

/**
 * Each effect is a function that draws one frame as SVG shapes from the moment alone, which runs
 * from 0 to 1 over the clip. Nothing is remembered between frames: movements are cut out of the
 * moment with step and then eased, and chance comes from a Random made anew with the same seed, so
 * that a spark or cloud keeps its character from frame to frame. The loop at the end hands each
 * effect to recordClip with its length and a fanfare.
 */
const MIDDLE = width / 2;
const CANDY = ['#ff73c8', '#ffd36e', '#b98aff', '#8fd8ff', '#9be8c4', '#ff9f7a'];

/** How far a step is that runs from one moment to another, from 0 to 1. */
const step = (moment: number, from: number, to: number) =>
  Math.min(1, Math.max(0, (moment - from) / (to - from)));
/**
 * Fast at first, then slowing: half of the time brings 0.875 of the way. leaving is its mirror,
 * with 0.125 at half.
 */
const arriving = (way: number) => 1 - (1 - way) ** 3;
const leaving = (way: number) => way ** 3;
/** Arrives, goes a little too far, and comes back. */
const springing = (way: number) => 1 + 2.7 * (way - 1) ** 3 + 1.7 * (way - 1) ** 2;
/**
 * `times` counts the full swings while the moment goes from 0 to 1, and `start` is a part of one
 * swing, so at / 7 sets seven things evenly out of step.
 */
const wave = (moment: number, times: number, start = 0) => Math.sin((moment * times + start) * 2 * Math.PI);
const seen = (opacity: number, shapes: string) => `<g opacity="${opacity.toFixed(3)}">${shapes}</g>`;

/** A gift's picture around its own middle, 240 wide. */
const gift = (theme: Parameters<typeof giftPicture.path>[0]) =>
  giftPicture.draw(theme, '1').replace('<svg ', '<svg x="-120" y="-120" overflow="visible" ');

const glowing = (x: number, y: number, size: number, colour: string, opacity: number) =>
  seen(opacity, placed(x, y, 1, halo(size, colour)));

/** Sparks that fly apart from a point and sink. */
function firework(moment: number, begin: number, x: number, y: number, seed: string): string {
  const way = step(moment, begin, begin + 0.24);
  if (way <= 0 || way >= 1) return '';
  const random = new Random(seed);
  const colour = random.pick(CANDY);
  const other = random.pick(CANDY);
  const sparks = many(26, (at) => {
    const angle = (at / 26) * 2 * Math.PI;
    // Odd sparks form an outer ring and even ones an inner ring, each up to 15% nearer or farther.
    // There is one draw per spark, in the same order in every frame, so each keeps its own reach.
    const reach = (at % 2 ? 112 : 70) * arriving(way) * (0.85 + random.next() * 0.3);
    const [dx, dy] = [Math.cos(angle) * reach, Math.sin(angle) * reach + 46 * way * way];
    const tail = line(`M${dx * 0.72} ${dy * 0.72 - 4}L${dx} ${dy}`, at % 2 ? colour : other, 3.4);
    return tail + circle(dx, dy, 3.6 * (1 - way * 0.6), '#fff');
  });
  // The glow goes sooner than the sparks: halfway it is at 0.5, they are still at 0.875.
  return placed(x, y, 1, glowing(0, 0, 96, colour, 1 - way) + seen(1 - way ** 3, sparks));
}

/** Small things that float up or sink over the whole screen for a while. */
function drifting(
  moment: number,
  seed: string,
  count: number,
  thing: (at: number) => string,
  down = false,
): string {
  const random = new Random(seed);
  return many(count, (at) => {
    // The latest begins just before 0.6 and takes 0.38, so all are gone before the end.
    const begin = random.next() * 0.6;
    const way = step(moment, begin, begin + 0.38);
    // All draws must come before the return below. They share one Random, so a thing that skipped
    // its draws while unseen would shift the places of all that follow.
    const [x, size, sway] = [random.int(10, width - 10), random.int(12, 30) / 100, random.int(-30, 30)];
    if (way <= 0 || way >= 1) return '';
    // The path starts and ends 30 beyond the screen's edges, so nothing appears or vanishes in
    // sight.
    const y = (down ? way : 1 - way) * (height + 60) - 30;
    return seen(
      Math.sin(way * Math.PI) ** 0.5,
      placed(x + sway * wave(way, 1), y, size, thing(at), 40 * wave(way, 1, at / 7)),
    );
  });
}

/** It shakes, lifts off on its clouds, and leaves stars behind. */
function rocket(moment: number): string {
  const coming = springing(step(moment, 0, 0.14));
  const flight = leaving(step(moment, 0.34, 0.62));
  // From 470 up to -290, which is out of sight above the screen; slow at first because of leaving.
  const y = 470 - 760 * flight;
  const isBurning = step(moment, 0.2, 0.3);
  const shake = moment < 0.4 ? 2.4 * isBurning * wave(moment, 46) : 0;
  const flame = (size: number, colours: string[]) =>
    painted(fade(colours), (fill) =>
      shape(`M${-17 * size} 0Q0 ${150 * size * (1 + 0.14 * wave(moment, 34))} ${17 * size} 0Z`, fill),
    );
  // It hangs from 90 below the rocket's middle down to 700, so it grows longer as the rocket
  // climbs.
  const trail = seen(
    isBurning * (1 - step(moment, 0.6, 0.8)),
    painted(
      fade([
        ['#fff', 0, 0.85],
        ['#ffc9f0', 0.4, 0.5],
        ['#bb74ff', 1, 0],
      ]),
      (fill) => shape(`M${MIDDLE - 14} ${y + 90}H${MIDDLE + 14}L${MIDDLE + 44} 700H${MIDDLE - 44}Z`, fill),
    ),
  );
  // Each puff has its own Random, starts between 0.2 and 0.36 and settles at 0.7. Even ones roll
  // to the left, odd ones to the right.
  const smoke = many(18, (at) => {
    const random = new Random(`smoke ${at}`);
    const way = arriving(step(moment, 0.2 + random.next() * 0.16, 0.7));
    const x = MIDDLE + (at % 2 ? 1 : -1) * way * random.int(20, 190);
    const y = 610 - random.int(0, 50) * way;
    return placed(x, y, (way * random.int(60, 170)) / 100, cloud(at % 3 ? '#fff' : '#ffe0f6'));
  });
  // The remainders scatter the places without a Random: the second firework is at x 167, the
  // fourth at 131.
  const stars = many(5, (at) =>
    firework(moment, 0.58 + at * 0.05, 70 + ((at * 97) % 230), 110 + ((at * 71) % 220), `r${at}`),
  );
  // Later shapes cover earlier ones, so the smoke hides the rocket's foot. The rain's own moment
  // starts at 0.55: at 0.775 it is half over.
  return [
    trail,
    glowing(MIDDLE, y, 170, '#ff9fe4', coming * (1 - flight)),
    placed(
      MIDDLE + shake,
      y,
      Math.max(0.01, 0.95 * coming),
      seen(
        isBurning,
        placed(0, 88, 1, flame(1.2, ['#ffdf7a', '#ff6f91']) + flame(0.66, ['#fff', '#ffe28a'])),
      ) + placed(0, 0, 1, gift('rocket'), -32),
    ),
    // As one, or every cloud would be seen through the next.
    seen(1 - step(moment, 0.6, 0.82), smoke),
    stars,
    drifting(
      moment < 0.55 ? 0 : (moment - 0.55) / 0.45,
      'rain',
      22,
      (at) => star([CANDY[at % 6] as string, '#fff']),
      true,
    ),
  ].join('');
}

/** It races in, stops for everybody to look, and is gone. */
function car(moment: number): string {
  const coming = arriving(step(moment, 0.02, 0.3));
  const going = leaving(step(moment, 0.68, 0.9));
  // It comes from 170 beyond the right edge, stands in the middle from 0.3 to 0.68, and ends at
  // -240. The two movements don't overlap, so their distances can simply be subtracted.
  const x = width + 170 - (width + 170 - MIDDLE) * coming - (MIDDLE + 240) * going;
  // It tilts by up to 7 while it brakes, is level from 0.4, and tilts the other way from 0.64,
  // shortly before it moves off.
  const lean = 7 * (1 - step(moment, 0.24, 0.4)) * coming - 6 * step(moment, 0.64, 0.72);
  const isFast = Math.max(1 - step(moment, 0.2, 0.3), step(moment, 0.68, 0.74));
  // The lines start to the right of the car, which is behind it, and show only while isFast is
  // above 0.
  const wind = many(9, (at) =>
    line(
      `M${x + 110 + at * 9} ${330 + at * 17}h${90 + ((at * 47) % 120)}`,
      at % 2 ? '#fff' : '#ffb8ea',
      5,
      0.7 * isFast,
    ),
  );
  // A puff starts every 0.05 and lasts 0.24, so several are seen at once. Its opacity is 0 before
  // and after.
  const puffs = many(7, (at) => {
    const way = step(moment, 0.26 + at * 0.05, 0.5 + at * 0.05);
    return seen(
      way > 0 ? (1 - way) * 0.9 : 0,
      placed(x + 128 + 70 * way, 424 - 44 * way, 0.24 + 0.5 * way, cloud(at % 2 ? '#fff' : '#ffd6f3')),
    );
  });
  // Nine swings per clip, let in once the car stands and faded out by 0.66. The shadow below
  // doesn't take part, so only the car bounces.
  const bounce = 5 * wave(moment, 9) * step(moment, 0.3, 0.34) * (1 - step(moment, 0.5, 0.66));
  return [
    glowing(x, 372, 190, '#ff8fdc', coming * (1 - going)),
    oval(x, 446, 236, 26, '#3b1e55', 0.28),
    wind,
    puffs,
    placed(x, 372 + bounce, 1.16, gift('car'), lean),
    many(4, (at) => firework(moment, 0.36 + at * 0.07, 64 + at * 78, 150 + ((at * 83) % 110), `c${at}`)),
    drifting(moment, 'hearts', 26, () => heart()),
  ].join('');
}

/** It grows out of the clouds, and there are fireworks until the night closes over it. */
function castle(moment: number): string {
  const rising = springing(step(moment, 0.05, 0.32));
  const isThere = 1 - step(moment, 0.88, 1);
  // Seven beams fan out from -72 to 72 degrees, 24 apart, and each sways by 9 at its own time.
  const beams = many(7, (at) =>
    placed(
      MIDDLE,
      400,
      1,
      painted(
        fade([
          ['#fff3c4', 0, 0],
          ['#fff3c4', 1, 0.42],
        ]),
        (fill) => shape('M-34-520H34L6 0H-6Z', fill),
      ),
      (at - 3) * 24 + 9 * wave(moment, 1, at / 7),
    ),
  );
  // They stand 38 apart from -12 to 368, enough to overlap, and rise from 690 by 112 to 138.
  const clouds = many(11, (at) => {
    const random = new Random(`cloud ${at}`);
    const x = at * 38 - 12 + 16 * wave(moment, 1, random.next());
    const up = arriving(step(moment, 0, 0.2));
    return placed(
      x,
      690 - (112 + random.int(0, 26)) * up,
      random.int(90, 150) / 100,
      cloud(at % 2 ? '#fff' : '#ffe2f6'),
    );
  });
  // One group around everything lets the night close over all of it at once. The clouds come after
  // the castle to hide where it rises from.
  return seen(
    isThere,
    [
      glowing(MIDDLE, 380, 260, '#c79bff', rising),
      seen(step(moment, 0.28, 0.42), beams),
      many(9, (at) =>
        firework(moment, 0.3 + at * 0.06, 44 + ((at * 113) % 280), 80 + ((at * 59) % 190), `k${at}`),
      ),
      placed(MIDDLE, 720 - 296 * rising, 1.42, gift('castle')),
      clouds,
      drifting(moment, 'lights', 24, (at) => sparkle(at % 2 ? '#fff' : '#ffe9a8')),
    ].join(''),
  );
}

/** Stars that fall across the sky, the largest ones last. */
function meteors(moment: number): string {
  const night = Math.min(step(moment, 0, 0.12), 1 - step(moment, 0.86, 1));
  // The first starts at 0.04, the last at about 0.68, and each falls for 0.2. Returning before the
  // other draws is harmless here, since every meteor has its own Random.
  const falling = many(34, (at) => {
    const random = new Random(`meteor ${at}`);
    const begin = 0.04 + (at / 34) * 0.66;
    const way = step(moment, begin, begin + 0.2);
    if (way <= 0 || way >= 1) return '';
    const size = 0.24 + (at / 34) * 0.5 + random.next() * 0.2;
    const from = { x: random.int(-220, 250), y: random.int(-160, 120) };
    // The tail points up and to the left, against the fall of 480 across and 300 down, and grows
    // opaque towards the star.
    const tail = painted(
      fade(
        [
          ['#fff', 0, 0],
          ['#ffd0f4', 1, 0.95],
        ],
        [0, 0, 1, 1],
      ),
      (fill) => shape('M-10-22L-300-200-22-8Z', fill),
    );
    return seen(
      Math.sin(way * Math.PI) ** 0.4,
      placed(from.x + 480 * way, from.y + 300 * way + 40, size, tail + placed(0, 0, 1, star(), 200 * way)),
    );
  });
  return [
    seen(
      night * 0.7,
      painted(
        fade([
          ['#3b1e7a', 0, 0.85],
          ['#7a3bc0', 0.6, 0.35],
          ['#ff8fd0', 1, 0],
        ]),
        (fill) => shape(`M0 0H${width}V${height}H0Z`, fill),
      ),
    ),
    drifting(moment, 'twinkle', 20, (at) => sparkle(at % 2 ? '#fff' : '#ffe9a8')),
    falling,
  ].join('');
}

/** Rising chords, as many as there are roots. */
function fanfare(seconds: number, ...roots: number[]): string {
  const bar = seconds / roots.length;
  // A tone is silent until its bar begins, then fades to about 5% within a second and sounds on
  // under the next chord. max keeps the exponent from growing before that.
  const tones = roots.flatMap((root, at) =>
    [1, 1.25, 1.5, 2].map(
      (times) => `sin(2*PI*${root * times}*t)*gte(t,${at * bar})*exp(-3*max(0,t-${at * bar}))`,
    ),
  );
  return `aevalsrc='0.07*(${tones.join('+')})':d=${seconds}:s=44100`;
}

/**
 * The key names both the file and the word on the command line. There are as many roots as
 * seconds, so a chord begins every second.
 */
const effects: Readonly<Record<string, readonly [scene: Scene, seconds: number, sound: readonly number[]]>> =
  {
    rocket: [rocket, 5, [196, 220, 261.63, 329.63, 392]],
    car: [car, 4, [261.63, 329.63, 293.66, 392]],
    castle: [castle, 6, [174.61, 220, 261.63, 349.23, 440, 523.25]],
    meteors: [meteors, 5, [293.66, 349.23, 440, 523.25, 587.33]],
  };

const wanted = process.argv.slice(2);
for (const [name, [scene, seconds, sound]] of Object.entries(effects)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  await recordClip({
    name: `gift-${name}`,
    scene: (moment) => svg(width, height, scene(moment)),
    seconds,
    framesPerSecond: 25,
    sound: fanfare(seconds, ...sound),
    isTransparent: true,
    scale: 1.5,
    // The edges of what is transparent show every fault.
    coarseness: 21,
  });
}
