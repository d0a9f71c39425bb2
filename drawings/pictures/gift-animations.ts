/** What plays over the room for the small gifts. */
import { Random } from '../../service/random';
import type { Drawing } from '../drawing';
import { along, faded, moved, popped } from '../moves';
import { cloud, halo, heart, sparkle } from '../objects';
import { fade, glow, INK, painted } from '../paint';
import { circle, line, many, oval, placed, shape } from '../svg';

const width = 360;
const MIDDLE = width / 2;
/** Drawn for a height of 640. What flies out of it above or below is seen on a longer phone. */
const BEYOND = 70;

/** The whole picture fades at its end. */
function animation(seconds: number, ...shapes: string[]): Drawing {
  // All shapes go into one group, so nothing has to end on its own: a 3.6 second animation begins
  // to fade at 3.2, whatever still moves by then.
  const fading = faded(shapes.join(''), [1, 0], { begin: seconds - 0.4, seconds: 0.4 });
  // The content moves down by 70 on a canvas of 640 + 140 = 780, so shapes keep their 0 to 640
  // coordinates and those from -70 to 710 still show. An entrance from below therefore has to
  // start past 710.
  return { width, height: 640 + 2 * BEYOND, shapes: placed(0, BEYOND, 1, fading), seconds };
}

const soft = (path: string, colours: string[], from?: number[]) =>
  painted(fade(colours, from), (fill) => shape(path, fill));
const ball = (x: number, y: number, wide: number, high: number, colours: string[]) =>
  painted(glow(colours), (fill) => oval(x, y, wide, high, fill));

const HEARTS = [
  ['#ffd0ee', '#ff73c8', '#e14bb0'],
  ['#ffd9d0', '#ff7f8f', '#ee4c75'],
  ['#f1dcff', '#c490ff', '#9a63ee'],
];

/** Hearts that rise over the whole width, each on a way of its own. */
function risingHearts(count: number, begin: number): string {
  const random = new Random('rising hearts');
  return many(count, (at) => {
    const [x, sway] = [random.int(24, width - 24), random.int(-46, 46)];
    // The two control points lie on opposite sides, so the heart swings: with x 100 and sway 40 it
    // starts at 100, is drawn towards 140, then 60, and arrives at 120.
    const path = `M${x} ${random.int(520, 640)}C${x + sway} 430 ${x - sway} 300 ${x + sway / 2} ${random.int(50, 170)}`;
    return along(
      placed(0, 0, random.int(16, 38) / 100, heart(HEARTS[at % 3])),
      path,
      begin + at * 0.07,
      random.int(14, 19) / 10,
    );
  });
}

// ── a rabbit with a heart ───────────────────────────────────────────────────────────────────────────────────────────

const FUR = ['#ffffff', '#fff0fa', '#f4cdee'];

function rabbit(): string {
  // The ear reaches up from its own zero, so rotate swings it at the root and not at its middle.
  // The side, -1 or 1, flips both the place and the angles, which keeps the ears mirrored.
  const ear = (side: number) =>
    placed(
      side * 30,
      -92,
      1,
      moved(
        ball(0, -50, 42, 128, FUR) + ball(0, -44, 19, 86, ['#ffc9ea', '#ff9ad6']),
        'rotate',
        [side * 6, side * 17, side * 4, side * 10],
        { begin: 0.5, seconds: 1.6, repeats: true },
      ),
    );
  // A blink: in each round of 1.3 seconds the eye stays open for the first 1.04, is flattened to a
  // tenth at 1.17 and is open again at 1.3.
  const eye = (side: number) =>
    placed(
      side * 34,
      -38,
      1,
      moved(oval(0, 0, 15, 21, INK) + circle(3, -5, 3.4, '#fff'), 'scale', ['1 1', '1 1', '1 .1', '1 1'], {
        begin: 0.7,
        seconds: 1.3,
        at: [0, 0.8, 0.9, 1],
        repeats: true,
      }),
    );
  return [
    ear(-1),
    ear(1),
    ball(0, 84, 156, 156, FUR),
    ball(-36, 152, 54, 30, FUR),
    ball(36, 152, 54, 30, FUR),
    ball(0, -34, 176, 142, FUR),
    ball(-58, -12, 36, 22, ['#ff9ad6', '#ffb9e2']),
    ball(58, -12, 36, 22, ['#ff9ad6', '#ffb9e2']),
    eye(-1),
    eye(1),
    oval(0, -20, 13, 9, '#ff7fbf'),
    line('M-13-10Q-6-2 0-11 6-2 13-10', INK, 4),
  ].join('');
}

/** They come up and take the heart between them. */
function paws(): string {
  // Each paw hangs below its own zero and turns there. They stay spread until 0.2 + 0.4 x 0.9 =
  // 0.56 seconds, then swing inwards to 34 degrees and settle at 26; the heart pops up at 0.85,
  // while they close.
  return [-1, 1]
    .map((side) =>
      placed(
        side * 66,
        44,
        1,
        moved(
          ball(0, 28, 36, 68, ['#ffffff', '#fbe0f5', '#eebbe6']),
          'rotate',
          [side * -14, side * -14, side * 34, side * 26],
          { begin: 0.2, seconds: 0.9, at: [0, 0.4, 0.85, 1] },
        ),
      ),
    )
    .join('');
}

function rabbitWithHeart(): Drawing {
  const beating = moved(heart(), 'scale', [1, 1.12, 1, 1.08, 1], { begin: 1.4, seconds: 1, repeats: true });
  const holding = placed(0, 64, 0.98, popped(beating, 0.85)) + paws();
  // Rabbit, heart and paws share this one movement, so the heart stays between the paws. At the
  // start the ear tips are no higher than 400 + 530 - 206 = 724, just under the visible 710. The
  // small lights are left out of it and keep their places.
  const rising = moved(rabbit() + holding, 'translate', ['0 530', '0 -16', '0 4', '0 0'], {
    seconds: 0.7,
    at: [0, 0.6, 0.82, 1],
  });
  const lights = many(8, (at) => {
    const angle = (at / 8) * 2 * Math.PI;
    return placed(
      Math.cos(angle) * 150,
      Math.sin(angle) * 130 - 30,
      0.3,
      popped(sparkle(at % 2 ? '#fff' : '#ffe9a8'), 1.1 + at * 0.09),
    );
  });
  return animation(
    3.6,
    placed(MIDDLE, 380, 1, popped(halo(220), 0.5)),
    risingHearts(16, 1),
    placed(MIDDLE, 400, 1, lights + rising),
  );
}

// ── hearts that are shot up ─────────────────────────────────────────────────────────────────────────────────────────

const SHOTS = [0.7, 1.25, 1.8];

/** A paper cone that kicks back with every shot. */
function popper(): string {
  const cone =
    soft('M-64-96L-11 92Q0 108 11 92L64-96Z', ['#ffc4ee', '#ff73e3', '#9a5cf0'], [0, 0, 1, 0.7]) +
    shape('M-52-54L-42-18 46-40 56-74ZM-32 18L-22 54 26 42 36 6Z', '#fff', 0.4) +
    oval(0, -96, 132, 34, '#ffb9e8') +
    oval(0, -96, 112, 24, '#7d3cc9');
  // Each shot wraps the cone in one more group, so the kicks do not overwrite each other. A kick
  // starts and ends at 0 0 and adds nothing outside its own 0.42 seconds; the shots are 0.55
  // apart, so no two overlap. A new time in SHOTS also brings its own volley and puffs.
  return SHOTS.reduce(
    (shapes, begin) =>
      moved(shapes, 'translate', ['0 0', '0 26', '0 -6', '0 0'], {
        begin,
        seconds: 0.42,
        at: [0, 0.25, 0.7, 1],
      }),
    cone,
  );
}

function shotHearts(): Drawing {
  const random = new Random('shot hearts');
  const volleys = SHOTS.map((begin, shot) =>
    many(13, (at) => {
      const [x, y] = [random.int(-190, 190), random.int(330, 500)];
      // From the popper's mouth the heart heads for a point higher than its end, so it tips over
      // at the top. With x 100 and y 400 it leaves (180, 420), bends towards (215, 20) and ends at
      // (280, 70).
      return along(
        placed(0, 0, random.int(22, 56) / 100, heart(HEARTS[(at + shot) % 3])),
        `M${MIDDLE} 420Q${MIDDLE + x * 0.35} ${420 - y} ${MIDDLE + x} ${470 - y}`,
        begin + random.next() * 0.1,
        random.int(9, 14) / 10,
      );
    }),
  );
  const puffs = SHOTS.map((begin) =>
    many(3, (at) =>
      placed(
        MIDDLE + (at - 1) * 44,
        402,
        1,
        faded(moved(cloud(), 'scale', [0.2, 0.85], { begin, seconds: 0.5 }), [0, 0.95, 0], {
          begin,
          seconds: 0.5,
        }),
      ),
    ),
  );
  const last = moved(heart(), 'scale', [1, 1.1, 1], { begin: 2.5, seconds: 0.5, repeats: true });
  // The hearts are painted before the popper, so they seem to come out of it, and the puffs last,
  // over its mouth. The popper takes 0.55 seconds to rise, which has to stay below the first time
  // in SHOTS, 0.7.
  return animation(
    3.6,
    volleys.join(''),
    placed(MIDDLE, 210, 2.1, popped(halo(74) + last, 2.1, 0.5)),
    placed(
      MIDDLE,
      512,
      1,
      moved(popper(), 'translate', ['0 330', '0 -12', '0 0'], { seconds: 0.55, at: [0, 0.75, 1] }),
    ),
    puffs.join(''),
  );
}

// ── a bouquet that opens ────────────────────────────────────────────────────────────────────────────────────────────

const PETAL = 'M0 4C-20-4-24-34 0-44 24-34 20-4 0 4Z';
const BLOOMS = [
  ['#ffc2dc', '#f2558f'],
  ['#ffe7ae', '#ffab45'],
  ['#e6cdff', '#a06bf0'],
  ['#ffd3c2', '#fb7c74'],
  ['#ffffff', '#ffc4ea'],
] as const;

function flower(at: number): string {
  const [light, dark] = BLOOMS[at % BLOOMS.length] as readonly [string, string];
  // PETAL begins beside zero and points up, so turning copies around zero makes the flower. Seven
  // stand about 51 degrees apart; the inner ring of five is smaller and turned by 20 to show
  // between them.
  const ring = (count: number, size: number, turn: number) =>
    many(count, (petal) => placed(0, 0, size, soft(PETAL, [light, dark]), (petal * 360) / count + turn));
  return ring(7, 0.92, 0) + ring(5, 0.6, 20) + ball(0, 0, 18, 18, ['#fff6c9', '#ffc44f']);
}

function bouquet(): Drawing {
  /** From the back to the front: where each flower ends up, above the knot. */
  const places: readonly (readonly [x: number, y: number])[] = [
    [-58, -214],
    [58, -214],
    [0, -238],
    [-104, -168],
    [104, -168],
    [-34, -166],
    [36, -168],
    [-72, -116],
    [72, -116],
    [0, -112],
  ];
  const stems = places.map(([x, y]) => line(`M0 20Q${x * 0.3} ${y * 0.5} ${x} ${y}`, '#6cc79c', 5)).join('');
  // Subtracting 2.5 spreads six leaves evenly to both sides: x from -115 to 115, the outermost 32
  // lower than the innermost, turned from -65 to 65 degrees.
  const leaves = many(6, (at) =>
    placed(
      (at - 2.5) * 46,
      -150 + Math.abs(at - 2.5) * 16,
      1,
      popped(placed(0, 0, 1.5, soft(PETAL, ['#b4efd0', '#4db88a']), (at - 2.5) * 26), 0.45 + at * 0.05),
    ),
  );
  // The order in places is both depth and time: the first flower lies at the back and opens at
  // 0.55, the last in front at 1.45. Placing is kept outside the movement, so each flower turns
  // around its own centre.
  const flowers = places
    .map(([x, y], at) =>
      placed(
        x,
        y,
        1.06,
        moved(popped(flower(at), 0.55 + at * 0.1, 0.7), 'rotate', [-70, 0], {
          begin: 0.55 + at * 0.1,
          seconds: 0.8,
        }),
      ),
    )
    .join('');
  const paper =
    soft(
      'M-136-118Q-60-44 0-66 60-44 136-118L52 92Q0 108-52 92Z',
      ['#fff3fb', '#ffc4ea', '#e79cf0'],
      [0, 0, 1, 1],
    ) +
    soft('M-136-118Q-70-52-8-58L22 98Q-20 102-52 92Z', ['#ffe3f6', '#ff9fdc'], [0, 0, 1, 1]) +
    shape('M-118-108L-50 80-40 84-96-92Z', '#fff', 0.4);
  const bow =
    soft('M0 30C-16-4-70-8-62 28-68 62-16 60 0 36 16 60 68 62 62 28 70-8 16-4 0 30Z', [
      '#ff8ab8',
      '#e23f86',
    ]) +
    soft('M-4 34L-34 104-12 94 2 42ZM4 34L34 104 12 94-2 42Z', ['#ff7fb0', '#d93a7c']) +
    ball(0, 33, 26, 24, ['#ffb3d0', '#ee4c86']);
  const random = new Random('petals');
  // The spread makes a fresh array, since BLOOMS is readonly and soft asks for a plain one. The 5
  // is the length of BLOOMS written out: with fewer entries, spreading undefined would throw.
  const petals = many(16, (at) => {
    const x = random.int(10, width - 10);
    return along(
      placed(0, 0, 0.34, soft(PETAL, [...(BLOOMS[at % 5] as readonly string[])]), random.int(0, 360)),
      `M${x} 60C${x + 60} 220 ${x - 60} 380 ${x + 20} 600`,
      1 + at * 0.06,
      1.9,
      { turns: true },
    );
  });
  return animation(
    3.4,
    placed(MIDDLE, 320, 1, popped(halo(230, '#ffd3ef'), 0.3)),
    placed(
      MIDDLE,
      450,
      1,
      moved(stems + leaves + flowers + paper + bow, 'translate', ['0 510', '0 -14', '0 0'], {
        seconds: 0.6,
        at: [0, 0.75, 1],
      }),
    ),
    petals,
  );
}

// ── paper cranes that fly by ────────────────────────────────────────────────────────────────────────────────────────

const PAPERS = [
  ['#fff0fa', '#ffa9de', '#ee5fb8'],
  ['#f2f7ff', '#a9ccff', '#5f92f5'],
  ['#fffbe6', '#ffdc8a', '#ffab45'],
  ['#f7efff', '#cba6ff', '#8d5be8'],
] as const;

/** It looks to the right, and beats its wings. */
function crane(at: number): string {
  const [light, middle, dark] = PAPERS[at % PAPERS.length] as readonly [string, string, string];
  // Squeezing the height to 0.12 around zero, near where the wing meets the body, looks like a
  // beat. The start shifts by 0.07 with each bird, so the flock does not beat in step.
  const wing = (path: string, colours: string[]) =>
    moved(soft(path, colours, [0, 0, 1, 1]), 'scale', ['1 1', '1 .12', '1 1'], {
      begin: at * 0.07,
      seconds: 0.66,
      repeats: true,
    });
  return [
    soft('M-18 2L-92-36-30 24Z', [middle, dark]),
    wing('M-24 4L6-92 30 8Z', [middle, dark]),
    soft('M16 8L58-50 66-46 34 22Z', [light, middle]),
    soft('M58-50L86-40 64-40Z', [middle, dark]),
    soft('M-34 20L0-2 36 18 0 42Z', [light, middle], [0, 0, 0, 1]),
    wing('M-30 10L-40-98 24 12Z', [light, middle]),
  ].join('');
}

function paperCranes(): Drawing {
  const random = new Random('paper cranes');
  const flock = many(9, (at) => {
    // The start heights go from 600 to 104 in steps of 62. The sizes here and the times below have
    // nine entries, one per crane; for a tenth, the cast would hide an undefined.
    const [from, size] = [600 - at * 62, [1.3, 0.8, 1.05, 0.66, 1.16, 0.74, 0.92, 0.6, 0.84][at] as number];
    const path = `M-120 ${from}C60 ${from - 150} 190 ${from + 10} 500 ${from - 230}`;
    const begin = [0, 0.5, 0.8, 1.1, 1.4, 1.55, 0.25, 1.7, 1.25][at] as number;
    const lights = many(3, (light) =>
      placed(-90 - light * 34, 20 + random.int(-16, 24), 0.16, sparkle(light % 2 ? '#fff' : '#ffe9a8')),
    );
    return along(placed(0, 0, size, lights + placed(0, 0, 1, crane(at), -12)), path, begin, 2.2, {
      isSteady: true,
    });
  });
  const stars = many(14, (at) =>
    placed(
      random.int(16, width - 16),
      random.int(30, 560),
      random.int(12, 30) / 100,
      faded(sparkle(at % 2 ? '#fff' : '#ffd9f3'), [0, 1, 0], { begin: random.next() * 2, seconds: 1.2 }),
    ),
  );
  return animation(3.8, stars, flock);
}

// ── what stands in for a film that only a phone can read ────────────────────────────────────────────────────────────

function springingStars(): Drawing {
  const colours = ['#ff6f91', '#ffc75f', '#c48af0', '#ff9671', '#ffb3d9', '#9bdeac'];
  const stars = many(22, (at) => {
    // Steps of 137 degrees, close to the golden angle, keep neighbours from lining up, while the
    // reach grows from 40 to 229: the stars open as a spiral from the middle outwards, one every
    // 0.05 seconds.
    const angle = (at * 137 * Math.PI) / 180;
    const [reach, size] = [40 + at * 9, 0.24 + (at % 3) * 0.12];
    const begin = at * 0.05;
    return placed(
      Math.cos(angle) * reach,
      Math.sin(angle) * reach,
      size,
      popped(sparkle(colours[at % colours.length]), begin),
    );
  });
  return animation(2.4, placed(MIDDLE, 320, 1, stars));
}

export const pictures: Record<string, Drawing> = {
  'assets/pag/live_gift/bixin_tutu.mp4': rabbitWithHeart(),
  'assets/pag/live_gift/fashe_aixin.mp4': shotHearts(),
  'assets/pag/live_gift/huashu.mp4': bouquet(),
  'assets/pag/live_gift/zhihe.mp4': paperCranes(),
  'assets/pag/stars.mp4': springingStars(),
};
