/** What the mall sells: each thing about 240 high around its own middle, its foot at 120. */
import { fade, glow, painted, within } from '../../drawings/paint';
import { box, circle, line, many, oval, placed, shape } from '../../drawings/svg';
import type { Random } from '../random';
import type { Tone } from './hair';

/** The colours that shops give their goods, as their names promise them. */
export const finishes: readonly Tone[] = [
  ['#fffdf8', '#f3e8da', '#cdb9a3'],
  ['#f6e3cb', '#dcbc94', '#a98258'],
  ['#e9b98f', '#bf8152', '#8a5533'],
  ['#ffd9e0', '#f2a3b4', '#c76a83'],
  ['#f3b3a8', '#d0695f', '#94403d'],
  ['#cfdcee', '#8fa9cf', '#5a759f'],
  ['#cde3d2', '#86b594', '#4f7f62'],
  ['#7f9b86', '#41604c', '#273d31'],
  ['#6b6674', '#38343f', '#1f1c25'],
  ['#e3d7f6', '#ae97dc', '#7559ad'],
  ['#ffe5a8', '#f2be55', '#bf8527'],
  ['#ffcfae', '#f2935f', '#b95f33'],
];

/** What shops call them, in the same order. */
export const finishNames: readonly string[] =
  '奶油白 燕麦色 焦糖棕 樱花粉 豆沙红 雾霾蓝 薄荷绿 森林绿 曜石黑 香芋紫 鹅黄色 橘子色'.split(' ');

/**
 * Returns markup only, around the good's own middle. A painter may leave out parameters it has no
 * use for. Those that use random take differing numbers of draws, so what a caller draws
 * afterwards from the same Random depends on the good.
 */
export type Good = (tone: Tone, other: Tone, random: Random) => string;

/**
 * In the order of a Tone, so it can be handed to round or ball as a whole, while GOLD[1] serves as
 * the flat colour of thin trims.
 */
const GOLD = ['#fff2c9', '#e8c078', '#b98a45'] as const;
const INK = '#33242f';

/**
 * Fills an outline with light at its top left and dark at its bottom right. The shades are spread
 * over the whole outline, whatever its size.
 */
const along = (path: string, [light, main, dark]: Tone) =>
  painted(fade([light, main, dark], [0.1, 0, 0.9, 1]), (fill) => shape(path, fill));
/** A thing that was turned on a lathe: lit from the left, dark at its right. */
const round = (x: number, y: number, wide: number, high: number, [light, main, dark]: Tone, corner = 8) =>
  painted(fade([main, [light, 0.25], [main, 0.6], dark], [0, 0, 1, 0]), (fill) =>
    box(x, y, wide, high, fill, corner),
  );
const ball = (x: number, y: number, wide: number, high: number, [light, main, dark]: Tone) =>
  painted(glow([light, main, dark], [0.36, 0.25, 0.9]), (fill) => oval(x, y, wide, high, fill));
/**
 * Height comes before width here, the reverse of box: 52, 6 means 52 high and 6 wide. The corner
 * is half the width, which rounds the ends fully.
 */
const gleam = (x: number, y: number, high: number, wide = 8, opacity = 0.6) =>
  box(x, y, wide, high, '#fff', wide / 2, opacity);
/**
 * The two strokes stand for print and scale with the label. On one placed at -38, -14 and sized 76
 * by 78, the upper stroke runs from x -21.28 to 21.28 at y 14.08, and the lower is shorter, at y
 * 34.36.
 */
const label = (x: number, y: number, wide: number, high: number, ink: string) =>
  box(x, y, wide, high, '#fffdf9', 4, 0.92) +
  line(`M${x + wide * 0.22} ${y + high * 0.36}H${x + wide * 0.78}`, ink, 4) +
  line(`M${x + wide * 0.32} ${y + high * 0.62}H${x + wide * 0.68}`, ink, 2.4, 0.6);

/**
 * Light, main and dark again. Lipstick and gloss pick from this list and ignore the tone they are
 * given; only their cases follow other.
 */
const lips: readonly Tone[] = [
  ['#f59aa6', '#d8475c', '#9a2338'],
  ['#ffb3c4', '#ee6f93', '#b53f66'],
  ['#f0a992', '#c9604f', '#8a3529'],
  ['#e7a6b4', '#b8566f', '#7a2c45'],
  ['#ffb694', '#f0714f', '#b5432a'],
];

/**
 * An open stick with its cap beside it. The gold sleeve is drawn over the foot of the colour, and
 * the case over the foot of the sleeve. Both pieces stand level: the case ends at -4 + 124, and
 * the cap at 62 - 58 + 116, which is 120 each time.
 */
const lipstick: Good = (_, other, random) =>
  placed(
    -26,
    0,
    1,
    along('M-21-36V-92Q-20-112 21-126V-36Z', random.pick(lips)) +
      gleam(-13, -94, 52, 6) +
      round(-25, -46, 50, 46, GOLD, 4) +
      round(-33, -4, 66, 124, other, 9) +
      box(-33, 6, 66, 4, GOLD[1]),
  ) +
  placed(
    54,
    62,
    1,
    round(-30, -58, 60, 116, other, 9) + box(-30, 40, 60, 4, GOLD[1]) + gleam(-20, -46, 80, 6, 0.4),
  );
/**
 * Three tubes, each with its own pick, so colours can repeat. Scale and shift go together to keep
 * the feet level: the middle one ends at 120 * 1.05 - 6 = 120, the outer ones at 120 * 0.94 + 8 =
 * 120.8.
 */
const gloss: Good = (_, other, random) =>
  [-46, 12, 68]
    .map((x, at) =>
      placed(
        x,
        at === 1 ? -6 : 8,
        at === 1 ? 1.05 : 0.94,
        round(-20, -120, 40, 106, other, 8) +
          box(-20, -20, 40, 8, GOLD[1]) +
          round(-22, -12, 44, 132, random.pick(lips), 11) +
          gleam(-14, 0, 100, 7),
      ),
    )
    .join('');

/**
 * The body uses white, light and main in place of light, main and dark, which makes it one step
 * paler than the tone. The lid reaches down to y 6 over the body, and the gold strip marks that
 * seam.
 */
const jar: Good = (tone, other) =>
  round(-94, 0, 188, 120, ['#ffffff', tone[0], tone[1]], 26) +
  round(-98, -52, 196, 58, other, 14) +
  box(-98, -2, 196, 8, GOLD[1], 3) +
  gleam(-84, -44, 38, 9, 0.45) +
  label(-48, 30, 96, 56, other[2]);
/**
 * The translucent shape from y 12 down is the liquid. It repeats the lower corners of the bottle's
 * outline, so a change to one path has to be made in the other as well.
 */
const serum: Good = (tone, other) =>
  painted(glow(['#fff', other[1], other[2]]), (fill) =>
    shape('M-17-152C-20-190 20-190 17-152V-126H-17Z', fill),
  ) +
  round(-25, -128, 50, 34, GOLD, 5) +
  along('M-28-96H28C32-76 62-70 62-40V98Q62 120 42 120H-42Q-62 120-62 98V-40C-62-70-32-76-28-96Z', tone) +
  shape('M-62 12H62V98Q62 120 42 120H-42Q-62 120-62 98Z', tone[2], 0.28) +
  gleam(-50, -36, 130, 9) +
  label(-38, -14, 76, 78, tone[2]);
/**
 * The tube stands on its cap: the flat seam is the wide end at the top, and the sides narrow from
 * 128 to 92 towards a cap 96 wide.
 */
const tube: Good = (tone, other) =>
  along('M-64-128H64L46 76H-46Z', tone) +
  line('M-64-128H64', tone[2], 9) +
  round(-48, 74, 96, 46, other, 8) +
  gleam(-46, -104, 150, 9, 0.5) +
  label(-34, -58, 68, 76, tone[2]);

/**
 * The liquid is inset by 12 units from the sides and the foot, which leaves a rim of thick glass.
 * The glass is slightly see-through at 0.92, and the liquid over it at 0.6.
 */
const flacon: Good = (tone, other) =>
  round(-28, -134, 56, 50, other, 10) +
  round(-17, -86, 34, 18, GOLD, 3) +
  painted(fade(['#ffffff', tone[0], tone[1]], [0.1, 0, 0.9, 1]), (fill) =>
    box(-82, -70, 164, 190, fill, 30, 0.92),
  ) +
  painted(fade([tone[1], tone[2]]), (fill) =>
    shape('M-70 0Q0 14 70 0V82Q70 108 44 108H-44Q-70 108-70 82Z', fill, 0.6),
  ) +
  gleam(-66, -50, 126, 12) +
  label(-36, -12, 72, 52, tone[2]);
/**
 * The liquid is drawn wider and deeper than the bottle and cut to a circle around (0, 24) with
 * radius 96. That is the bottle's own circle, so both must change together. Its lowest point is y
 * 120.
 */
const roundFlacon: Good = (tone, other) =>
  ball(0, -118, 52, 52, other) +
  round(-15, -96, 30, 26, GOLD, 4) +
  painted(glow(['#ffffff', tone[0], tone[1], tone[2]], [0.35, 0.3, 0.8]), (fill) => circle(0, 24, 96, fill)) +
  within(
    'M-96 24A96 96 0 1 0 96 24 96 96 0 1 0-96 24Z',
    shape('M-100 30Q0 48 100 30V130H-100Z', tone[2], 0.4),
  ) +
  shape('M0-78L-44-98-36-58ZM0-78L44-98 36-58ZM-4-74L-24-22-8-34 0-70 8-34 24-22 4-74Z', other[1]) +
  gleam(-62, -10, 62, 11);
/**
 * The sticks start at (0, -40) and are drawn first, so that collar and bottle hide where they
 * meet. They fan out in x, and the middle ones stand highest: the first ends at (-64, -130), the
 * third at (-12, -154).
 */
const diffuser: Good = (tone, other) =>
  many(6, (at) => line(`M0-40L${-64 + at * 26} ${-160 + Math.abs(at - 2.5) * 12}`, '#b98a5e', 5)) +
  round(-24, -62, 48, 30, GOLD, 5) +
  along('M-26-34H26C40-20 74-8 74 30V98Q74 120 52 120H-52Q-74 120-74 98V30C-74-8-40-20-26-34Z', tone) +
  gleam(-58, 20, 76, 10) +
  label(-38, 30, 76, 56, other[2]);

/**
 * One fixed piece of markup that the three dresses share. It belongs first in each of them, as the
 * shoulders must lie over its lower ends.
 */
const hanger = line('M-46-128Q0-156 46-128M0-142V-150Q12-152 10-164 4-174-6-166', '#a8896f', 5);
/**
 * Strews 26 flowers over a rectangle and cuts them to the outline, so those near an edge are
 * cropped and some may vanish. Cutting is simpler than testing each position. Every flower costs
 * three draws, seen or not, which makes 78 in all.
 */
const flowersOn = (random: Random, path: string, colours: readonly string[]) =>
  within(
    path,
    many(26, () => {
      const [x, y, colour] = [random.int(-100, 100), random.int(-110, 118), random.pick(colours)];
      return (
        many(5, (at) => circle(x + 5 * Math.cos(at * 1.257), y + 5 * Math.sin(at * 1.257), 3.8, colour)) +
        circle(x, y, 2.8, '#ffce5c')
      );
    }),
  );
/**
 * Kept as a constant because teaDress uses it twice, as the body to fill and as the edge that
 * crops the flowers.
 */
const TEA_DRESS =
  'M-44-130L-32-124Q0-88 32-124L44-130C64-122 76-104 80-82L54-70 42-82 38-34C52 6 84 76 98 112 60 126-60 126-98 112-84 76-52 6-38-34L-42-82-54-70-80-82C-76-104-64-122-44-130Z';
/**
 * The print goes on between the cloth and the folds, so that waist and creases run across the
 * flowers.
 */
const teaDress: Good = (tone, other, random) =>
  hanger +
  along(TEA_DRESS, tone) +
  flowersOn(random, TEA_DRESS, ['#fff', other[0], other[1]]) +
  line('M-38-34Q0-26 38-34', tone[2], 5) +
  line('M-20-20C-24 30-40 80-50 112M14-20C18 30 20 80 24 116M30-22C44 20 60 70 70 108', tone[2], 2.4, 0.35);
/**
 * The straps come before the cloth, so the bodice covers their lower ends. The white strokes are
 * sheen and the dark ones folds; both are faint enough to let the tone through.
 */
const slipDress: Good = (tone) =>
  hanger +
  line('M-30-130L-32-96M30-130L32-96', tone[2], 4) +
  along(
    'M-40-98Q-18-84 0-70 18-84 40-98L42-30C54 20 74 80 82 112 50 124-50 124-82 112-74 80-54 20-42-30Z',
    tone,
  ) +
  line('M-12-60C-20 0-40 70-46 112M16-60C22 10 34 70 40 114', '#fff', 6, 0.28) +
  line('M-22-30C-28 20-56 80-62 108M26-30C36 20 56 70 62 108', tone[2], 2.4, 0.4);
/**
 * Seven buttons, 30 apart from y -84 to 96, sit just right of the front seam. Belt and buckle
 * follow and lie on top. The buckle is raw markup because it needs an outline without a fill.
 */
const shirtDress: Good = (tone, other) =>
  hanger +
  along(
    'M-40-130L0-104 40-130 74-112 98-20 70-12 54-60 46-20C56 20 74 80 80 114 50 124-50 124-80 114-74 80-56 20-46-20L-54-60-70-12-98-20-74-112Z',
    tone,
  ) +
  shape('M-40-130L0-100-22-82-48-122ZM40-130L0-100 22-82 48-122Z', tone[0]) +
  line('M0-100V118', tone[2], 2.4, 0.5) +
  many(7, (at) => circle(6, -84 + at * 30, 3.4, tone[2], 0.8)) +
  line('M-46-18Q0-8 46-18', other[1], 9) +
  `<rect x="-9" y="-21" width="18" height="16" rx="3" fill="none" stroke="${GOLD[1]}" stroke-width="3"/>`;

/**
 * Shared by the plain and the striped shirt. It is both the cloth and, for the stripes, the
 * clipping edge, so one edit reshapes all of these.
 */
const TEE = 'M-46-112Q0-82 46-112L84-96 128-34 92-8 70-34V112Q0 124-70 112V-34L-92-8-128-34-84-96Z';
/**
 * All four prints are built as strings and a single pick chooses one, so a shirt costs one draw
 * whichever print it gets. The print is added last and is not clipped, so it has to fit the chest
 * by its own size.
 */
const tee: Good = (tone, other, random) =>
  along(TEE, tone) +
  line('M-46-111Q0-78 46-111', tone[2], 6, 0.55) +
  line('M-70-34L-64-70M70-34L64-70M-40 100Q-50 40-60 0M44 102Q54 50 60 10', tone[2], 2.4, 0.35) +
  random.pick([
    shape('M0 44C-48 12-32-26 0-8 32-26 48 12 0 44Z', other[1]),
    circle(0, 6, 32, other[1]) +
      circle(-11, 0, 4, '#fff') +
      circle(11, 0, 4, '#fff') +
      line('M-12 13Q0 24 12 13', '#fff', 4),
    shape('M-44 34L-14-18 6 10 20-8 44 34Z', other[1]) + circle(24, -26, 9, GOLD[1]),
    many(3, (at) => line(`M-40 ${-10 + at * 16}H40`, [other[1], GOLD[1], other[2]][at] as string, 8)),
  ]);
/**
 * The ground is a fixed off-white; the tone appears in the collar and in every second stripe.
 * Stripes run from x -130 to 130, wider than the shirt, and are cropped by its outline. They start
 * at y -78 and step by 26, and each sags by 7 in the middle.
 */
const striped: Good = (tone, other) =>
  along(TEE, ['#fffefb', '#f4ece4', '#cfc0b5']) +
  within(
    TEE,
    many(8, (at) =>
      line(`M-130 ${-78 + at * 26}Q0 ${-64 + at * 26} 130 ${-78 + at * 26}`, at % 2 ? other[1] : tone[1], 10),
    ),
  ) +
  line('M-46-111Q0-78 46-111', tone[2], 7);
/**
 * The hood lies over the body and the dark opening over the hood, which gives it depth. The cords
 * start inside that opening and so have to come after it.
 */
const hoody: Good = (tone, other) =>
  along('M-60-92L-112-40-124 84-92 92-72 6V112Q0 122 72 112V6L92 92 124 84 112-40 60-92Z', tone) +
  along('M-58-86C-66-140 66-140 58-86 40-58-40-58-58-86Z', tone) +
  painted(fade([tone[2], tone[1]]), (fill) =>
    shape('M-36-92C-34-122 34-122 36-92 22-76-22-76-36-92Z', fill),
  ) +
  line('M-14-72V-22M14-72V-30', '#fff', 5) +
  shape('M-44 40H44L58 88H-58Z', tone[2], 0.28) +
  shape('M0 22C-20 8-14-8 0 0 14-8 20 8 0 22Z', other[1]) +
  line('M-72 106Q0 116 72 106', tone[2], 7, 0.4);

/**
 * Uses the same markup twice: first a smaller shoe behind and higher up, then the full-sized one
 * in front. The shoe is built once, before this call, so both always look alike.
 */
const pair = (shoe: string) => placed(34, -6, 0.94, shoe) + placed(-18, 56, 1, shoe);
/**
 * The heel points left and the toe right. Heel patch and toe cap repeat parts of the upper's
 * outline so that their edges coincide. The sole comes late to cover the lower edges of all three.
 */
const canvas: Good = (tone, other) =>
  pair(
    along('M-92 34V-44Q-62-22-34-52L36 4C70 8 94 16 94 40Z', tone) +
      along('M-92 34V-44Q-80-34-66-34L-60 36Z', other) +
      shape('M40 6C70 8 94 16 94 40H52C52 24 48 14 40 6Z', '#fffdf8') +
      line('M-28-40L-42-20M-10-26L-26-6M8-12L-8 8M24 0L10 18', '#fffdf8', 7) +
      painted(fade(['#fffefb', '#d9cdc4']), (fill) => box(-98, 32, 198, 28, fill, 13)) +
      line('M-90 46H92', other[1], 4),
  );
/**
 * The coloured side panel ends on the upper's line from (-30, -50) to (42, -2), and the laces
 * cross that same slope. The sole swells past the toe and covers the upper's bottom.
 */
const runner: Good = (tone, other) =>
  pair(
    along('M-94 28C-98 0-88-30-80-46-60-30-46-30-30-50L42-2C78 6 98 14 98 36Z', tone) +
      shape('M-20 30C0 6 10-6 22-16L42-2C30 8 20 20 14 32Z', other[1]) +
      line('M-30-36L-44-18M-12-22L-28-4M6-10L-10 8', '#fff', 6) +
      painted(fade(['#ffffff', other[0], other[1]]), (fill) =>
        shape('M-102 26C-60 34 40 36 100 30 108 50 98 62 80 62H-84C-100 62-106 44-102 26Z', fill),
      ) +
      shape('M-96 56H84Q92 66 76 66H-82Q-96 66-96 56Z', other[2]),
  );
/**
 * Fluff is made of overlapping balls. Nine lie along the sole, and seven climb the edge of the
 * opening on a sine: x -28, y 22 for the first, and about x -3, y -16 for the sixth.
 */
const slipper: Good = (tone, other) =>
  pair(
    round(-98, 26, 198, 32, ['#fffdf9', other[0], other[1]], 15) +
      many(9, (at) => ball(-84 + at * 8, 20, 26, 22, ['#ffffff', tone[0], tone[1]])) +
      along('M-30 32C-34-30 36-50 78-14 98 4 98 28 90 36Z', tone) +
      many(7, (at) =>
        ball(-28 + at * 5, 22 - Math.sin(at / 3.2) * 38, 24, 24, ['#ffffff', tone[0], tone[1]]),
      ) +
      ball(46, -12, 34, 32, ['#ffffff', other[0], other[1]]),
  );
/**
 * Shaft and foot are one outline, so the shading runs on without a seam. The sole is 162 wide, a
 * little longer than the boot at both ends.
 */
const boot: Good = (tone, other) =>
  pair(
    along('M-66-122H4V-14C40-10 82-2 84 30V40H-66Z', tone) +
      line('M-66-116H4', other[1], 10) +
      gleam(-54, -98, 110, 9, 0.5) +
      painted(fade([other[1], other[2]]), (fill) => box(-72, 36, 162, 22, fill, 9)),
  );

/**
 * The thin handle lies 2 units up and to the left of the thick dark one, which leaves a shadow on
 * one side. Both end at about y -26, below the bag's upper edge at -34, so the bag must be drawn
 * after them.
 */
const handbag: Good = (tone) =>
  line('M-54-26C-54-140 54-140 54-26', tone[2], 13) +
  line('M-56-28C-56-142 52-142 52-28', tone[1], 6) +
  along('M-88-34H88Q104-34 106-18L118 96Q120 120 96 120H-96Q-120 120-118 96L-106-18Q-104-34-88-34Z', tone) +
  painted(fade([tone[0], tone[1]]), (fill) =>
    shape('M-104-24Q-100-34-88-34H88Q100-34 104-24L108 12Q60 56 0 56T-108 12Z', fill),
  ) +
  line('M-106 12Q-60 54 0 54T106 12', tone[2], 3, 0.5) +
  round(-15, 34, 30, 38, GOLD, 8) +
  circle(0, 52, 5, '#7a5a2f');
/**
 * The strap appears in two parts: the arc behind the bag and, after the cloth, two short pieces
 * down its front that make it look sewn on. The flower print places six petals at steps of 1.047
 * radians, a sixth of a turn.
 */
const tote: Good = (tone, other, random) =>
  line('M-46-40C-46-142 46-142 46-40', other[1], 11) +
  along('M-100-46H100L92 106Q91 120 76 120H-76Q-91 120-92 106Z', tone) +
  line('M-98-34H98', tone[2], 3, 0.5) +
  line('M-46-42V-6M46-42V-6', other[1], 11) +
  random.pick([
    shape('M0 84C-50 50-34 6 0 26 34 6 50 50 0 84Z', other[1], 0.9),
    many(6, (at) => circle(20 * Math.cos(at * 1.047), 48 + 20 * Math.sin(at * 1.047), 14, other[1])) +
      circle(0, 48, 11, '#fff3cf'),
    ['M-40 76C-40 20 40 20 40 76', 'M-26 76C-26 38 26 38 26 76', 'M-12 76C-12 56 12 56 12 76']
      .map((arc, at) => line(arc, [other[1], GOLD[1], other[2]][at] as string, 9))
      .join(''),
  ]);
/**
 * The pocket takes its shades from other and the rest from tone. The curved line is the edge of
 * the flap, and the gold buckle covers its middle, so it has to follow it.
 */
const backpack: Good = (tone, other) =>
  line('M-22-116C-22-146 22-146 22-116', tone[2], 9) +
  along('M-60-116H60Q92-112 94-66V96Q94 120 70 120H-70Q-94 120-94 96V-66Q-92-112-60-116Z', tone) +
  painted(fade([other[0], other[1], other[2]], [0.1, 0, 0.9, 1]), (fill) => box(-70, 14, 140, 90, fill, 20)) +
  line('M-56 40H56', '#fff', 4, 0.5) +
  line('M-80-50Q0-24 80-50', tone[2], 4, 0.6) +
  box(-7, -46, 14, 26, GOLD[1], 5) +
  gleam(-82, -50, 60, 8, 0.35);
/**
 * The weave is 9 rows of 11 short dips. Odd rows are shifted by 10, half of the 20 between dips,
 * so that they interlock: row 1 starts at x -90, y -11. The rows overrun the sides and are
 * clipped, and the clip repeats the basket's outline, so edit both.
 */
const basket: Good = (tone, other) =>
  line('M-60-30C-70-150 70-150 60-30', other[1], 10) +
  along('M-96-36H96L72 106Q70 120 54 120H-54Q-70 120-72 106Z', tone) +
  within(
    'M-96-36H96L72 106Q70 120 54 120H-54Q-70 120-72 106Z',
    many(9, (row) =>
      many(11, (at) =>
        line(`M${-100 + at * 20 + (row % 2) * 10} ${-28 + row * 17}q5 8 10 0`, tone[2], 3, 0.5),
      ),
    ),
  ) +
  painted(fade([other[0], other[1]]), (fill) => shape('M-98-40H98V-22Q0-2-98-22Z', fill)) +
  shape('M0-22L-36-40-32 0ZM0-22L36-40 32 0ZM-4-18L-20 34-2 22 0-12 2 22 20 34 4-18Z', other[1]);

/**
 * The band is built from three strokes, each narrower than the last, for shadow, colour and light.
 * The dark pads keep fixed colours, and the cups overlap their outer sides, so the pads show only
 * towards the middle.
 */
const headset: Good = (tone, other) =>
  line('M-88 26C-108-158 108-158 88 26', tone[2], 23) +
  line('M-89 24C-108-160 106-160 87 24', tone[1], 17) +
  line('M-78-46C-58-116 58-116 78-46', tone[0], 6, 0.7) +
  round(-72, 2, 24, 104, ['#6b6674', '#38343f', '#1f1c25'], 11) +
  round(48, 2, 24, 104, ['#6b6674', '#38343f', '#1f1c25'], 11) +
  round(-118, -6, 56, 120, tone, 26) +
  round(62, -6, 56, 120, tone, 26) +
  circle(-92, 52, 13, other[1], 0.9) +
  circle(92, 52, 13, other[1], 0.9);
/**
 * Starts from the finished headset and adds ears on top of its band. Random is passed on because
 * the type Good asks for three arguments in a call, though headset takes no notice of it.
 */
const eared: Good = (tone, other, random) =>
  headset(tone, other, random) +
  [-1, 1]
    .map((side) =>
      placed(
        side * 58,
        -100,
        1,
        along('M-24 18L-16-34Q-12-42-4-36L30 6Z', tone) + shape('M-12 8L-8-20 14 4Z', other[0]),
        side * 14,
      ),
    )
    .join('');

/**
 * The glow comes first, so that the lamp stands in front of it. Its radius of 170 carries it well
 * past the usual height of a good, up to y -210, but it fades to nothing at the rim. The shade
 * covers the top of the pole.
 */
const tableLamp: Good = (tone, other) =>
  painted(
    glow(
      [
        ['#fff3c4', 0, 0.95],
        ['#ffe9a8', 0.5, 0.4],
        ['#ffe9a8', 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(0, -40, 170, fill),
  ) +
  round(-6, -30, 12, 134, GOLD, 4) +
  ball(0, 110, 130, 26, GOLD) +
  painted(fade(['#fffbe8', tone[0], tone[1]]), (fill) => shape('M-46-126H46L98-12Q0 6-98-12Z', fill)) +
  line('M-97-13Q0 4 97-13', other[1], 6) +
  line('M-46-125H46', other[1], 5) +
  line('M52-8V42', GOLD[1], 3) +
  circle(52, 48, 7, GOLD[1]);
/**
 * The stem keeps its own warm colours, and only the cap follows the tone. Its gradient runs from
 * left to right, while the cap is lit from the middle outwards. The cap is drawn later and hides
 * the stem's flat top.
 */
const mushroomLamp: Good = (tone) =>
  painted(
    glow(
      [
        ['#ffefb8', 0, 0.95],
        ['#ffe3a0', 0.5, 0.4],
        ['#ffe3a0', 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(0, 0, 180, fill),
  ) +
  painted(fade(['#fff8dc', '#f3dcb0', '#d9b98a'], [0, 0, 1, 0]), (fill) =>
    shape('M-30-10H30C28 50 40 90 62 112Q0 130-62 112C-40 90-28 50-30-10Z', fill),
  ) +
  painted(glow(['#fffdf0', tone[0], tone[1], tone[2]], [0.4, 0.55, 0.9]), (fill) =>
    shape('M-112 0C-112-160 112-160 112 0 70 22-70 22-112 0Z', fill),
  ) +
  gleam(-76, -74, 44, 12, 0.5);
/**
 * Only the stand takes the tone. The moon's lowest point is y 70 and the arms of the stand begin
 * at y 60, so the stand, drawn last, overlaps the moon by 10 and seems to hold it.
 */
const moonLamp: Good = (tone) =>
  painted(
    glow(
      [
        ['#fff3c9', 0, 0.95],
        ['#ffe7ab', 0.5, 0.4],
        ['#ffe7ab', 1, 0],
      ],
      [0.5, 0.5, 0.5],
    ),
    (fill) => circle(0, -22, 180, fill),
  ) +
  painted(glow(['#fffef4', '#ffeebf', '#f0c98a'], [0.45, 0.4, 0.7]), (fill) => circle(0, -22, 92, fill)) +
  circle(-30, -50, 17, '#e9bf86', 0.4) +
  circle(32, -10, 23, '#e9bf86', 0.35) +
  circle(-14, 24, 12, '#e9bf86', 0.4) +
  along('M-66 120L-40 60H-26L-38 92H38L26 60H40L66 120H48L42 104H-42L-48 120Z', tone);

/**
 * The handle is a dark stroke under a thinner one in the main colour, and the body hides its ends.
 * Three ovals make the rim, the drink and the light on it. One pick decides among four prints, and
 * the gleam goes over whichever is chosen.
 */
const mug: Good = (tone, other, random) =>
  line('M72-34q64 4 52 58t-62 42', tone[2], 22) +
  line('M71-36q64 4 52 58t-62 42', tone[1], 16) +
  round(-88, -76, 176, 196, tone, 30) +
  oval(0, -74, 176, 34, tone[0]) +
  oval(0, -71, 152, 25, '#7a4a35') +
  oval(-8, -72, 70, 12, '#c99a70') +
  random.pick([
    circle(0, 32, 44, '#fffdf9') +
      circle(-15, 26, 5.5, INK) +
      circle(15, 26, 5.5, INK) +
      line('M-10 40Q0 51 10 40', INK, 4.4) +
      oval(-27, 42, 16, 10, '#ff9fae', 0.8) +
      oval(27, 42, 16, 10, '#ff9fae', 0.8),
    shape('M0 74C-58 34-38-12 0 10 38-12 58 34 0 74Z', other[1]),
    many(4, (at) =>
      line(
        `M-88 ${-26 + at * 34}Q0 ${-6 + at * 34} 88 ${-26 + at * 34}`,
        other[at % 2 ? 0 : 1] as string,
        9,
        0.85,
      ),
    ),
    many(5, (at) => ball(-50 + at * 25, 30 + (at % 2) * 26, 24, 24, other)),
  ]) +
  gleam(-74, -44, 120, 10, 0.4);
/**
 * The second cup is drawn later and stands lower, so it looks nearer. The feet follow from the
 * shifts: 80 + 24 = 104 behind and 80 + 40 = 120 in front.
 */
const teacups: Good = (tone, other) =>
  [
    [-52, 24, tone],
    [58, 40, other],
  ]
    .map(([x, y, colour]) => {
      // Rows mix numbers with a Tone, so the compiler sees each element as either one. The casts
      // here and below tell it which is which, and they depend on the order x, y, colour.
      const [light, main, dark] = colour as Tone;
      return placed(
        x as number,
        y as number,
        1,
        painted(fade([main, light, main, dark], [0, 0, 1, 0]), (fill) =>
          shape('M-58-62H58C60 10 40 72 30 80H-30C-40 72-60 10-58-62Z', fill),
        ) +
          oval(0, -62, 116, 26, light) +
          oval(0, -60, 98, 18, '#b98545') +
          shape('M-57-20Q-30 2 0-10T57-16L54 6Q20 26-6 10T-52 14Z', '#fff', 0.4),
      );
    })
    .join('');
/**
 * The lid ends at y -80 and the body starts at -82, so the two overlap and no gap can open between
 * them.
 */
const flask: Good = (tone, other) =>
  round(-40, -132, 80, 52, other, 14) +
  round(-52, -82, 104, 202, tone, 26) +
  box(-52, -56, 104, 6, GOLD[1], 0, 0.8) +
  gleam(-38, -40, 132, 9, 0.45) +
  shape('M0 54C-26 36-18 16 0 25 18 16 26 36 0 54Z', '#fff', 0.9);

/**
 * The top and bottom edges bow inwards and the sides narrow towards the middle, which makes the
 * bag look filled. The seams and the light stripe in packet are placed by hand to follow this
 * outline.
 */
const BAG =
  'M-88-122Q0-110 88-122 96-110 90-96C78-30 78 40 92 104 94 118 88 122 80 120Q0 108-80 120C-88 122-94 118-92 104-78 40-78-30-90-96-96-110-88-122Z';
/** A bag with a picture of what is in it. */
const packet =
  (print: (random: Random) => string): Good =>
  (tone, other, random) =>
    along(BAG, tone) +
    line('M-86-100Q0-88 86-100M-86 100Q0 88 86 100', tone[2], 3, 0.5) +
    shape('M-62-90C-52-20-52 30-64 92L-78 94C-66 30-66-24-78-92Z', '#fff', 0.3) +
    painted(fade(['#fffefb', other[0]]), (fill) => oval(4, -40, 118, 66, fill)) +
    line('M-30-48H38', tone[2], 10) +
    line('M-16-30H24', other[1], 6) +
    print(random);
/** So many of one thing, turned each way, in two rows. */
const inRows = (count: number, thing: string, turn = 37) =>
  many(count, (at) => placed(-38 + (at % 4) * 27, 30 + Math.floor(at / 4) * 32, 1, thing, at * turn));

/**
 * The one packet whose print uses random: two draws for each of six cookies. They may overlap, and
 * later ones lie on top. The four chips keep their places relative to the cookie, at x -8, -2, 4
 * and 10.
 */
const cookies = packet((random) =>
  many(6, () => {
    const [x, y] = [random.int(-38, 44), random.int(22, 72)];
    return (
      ball(x, y, 38, 36, ['#f7cd8c', '#d9964f', '#a8642c']) +
      many(4, (at) => circle(x - 8 + at * 6, y - 5 + (at % 2) * 9, 2.6, '#6b3d24'))
    );
  }),
);
/**
 * The berry is one string repeated, so only place and turn differ. The first four stand at y 30
 * and the other three at y 62; the fifth is at x -38, turned by 124 degrees.
 */
const strawberries = packet(() =>
  inRows(
    7,
    shape('M0 18C-16 6-18-12-8-16 0-18 0-16 0-14 0-16 0-18 8-16 18-12 16 6 0 18Z', '#ef4f63') +
      shape('M-9-14L0-22 9-14 0-9Z', '#6fb56a') +
      circle(-5, -2, 1.4, '#ffe3a0') +
      circle(4, 3, 1.4, '#ffe3a0'),
    31,
  ),
);
/**
 * Eight pieces fill both rows of four. The turn is left at 37 degrees a step, so the last nut
 * stands at 259.
 */
const nuts = packet(() => inRows(8, ball(0, 0, 30, 21, ['#e9b078', '#b9743f', '#8a5029'])));
const mango = packet(() =>
  inRows(7, ball(0, 0, 38, 20, ['#ffd976', '#f7a52d', '#d97a17']) + line('M-11 2Q0-5 11 2', '#fff0b8', 2.4)),
);
/**
 * The paper twists reach inwards to x -14 and 14 and the sweet out to -15 and 15, so drawing the
 * sweet second hides the points where they join.
 */
const nougat = packet(() =>
  inRows(
    7,
    shape('M-14 0L-24-8V8ZM14 0L24-8V8Z', '#f2a3b4') +
      box(-15, -9, 30, 18, '#fffaf0', 4) +
      circle(-6, -2, 2.6, '#c98a4b') +
      circle(5, 3, 2.6, '#c98a4b') +
      circle(4, -4, 1.8, '#e2566b'),
    23,
  ),
);
const rolls = packet(() =>
  inRows(
    7,
    painted(fade(['#ffe3a3', '#e0a145']), (fill) => box(-22, -8, 44, 16, fill, 8)) +
      line('M-10-8L-4 8M2-8L8 8', '#4f7f4a', 3.4),
    14,
  ),
);
/**
 * Body and tail are a single path that crosses itself at (14, 0), so they need no separate joint.
 */
const fish = packet(() =>
  inRows(
    7,
    shape('M-22 0C-12-13 8-13 14 0L26-9V9L14 0C8 13-12 13-22 0Z', '#a8482f') +
      circle(-13, -2, 2, '#fff') +
      line('M-4-6Q0 0-4 6M4-5Q8 0 4 5', '#e8a05a', 2.2),
    11,
  ),
);
/**
 * Six circles of radius 7.5 stand 9 from the middle at steps of a sixth of a turn, near enough to
 * overlap into a scalloped edge. The larger centre covers where they meet.
 */
const beanCakes = packet(() =>
  inRows(
    7,
    many(6, (petal) => circle(9 * Math.cos(petal * 1.047), 9 * Math.sin(petal * 1.047), 7.5, '#b9cf83')) +
      circle(0, 0, 8, '#d6e3a6') +
      circle(0, 0, 3, '#e8b64c'),
  ),
);
const jerky = packet(() =>
  inRows(
    7,
    painted(fade(['#c9573f', '#8f2f24']), (fill) => box(-17, -13, 34, 26, fill, 5)) +
      circle(-7, -4, 1.7, '#ffe9c4') +
      circle(5, -6, 1.7, '#ffe9c4') +
      circle(1, 5, 1.7, '#ffe9c4'),
    19,
  ),
);
const tin: Good = (tone, other, random) => {
  // Each call makes a draw for the filling, so the six biscuits of a tin cost six draws. The
  // crumbs stand at steps of 0.785 radians, an eighth of a turn.
  const biscuit = (x: number, y: number) =>
    ball(x, y, 52, 50, ['#fbdca4', '#e6ab63', '#b97a3a']) +
    circle(x, y, 11, random.pick(['#e2566b', '#7a4a35', '#f4c14f'])) +
    many(8, (at) =>
      circle(x + 19 * Math.cos(at * 0.785), y + 19 * Math.sin(at * 0.785), 2.4, '#a9682f', 0.6),
    );
  // The biscuits must come before the tin, whose rim hides the feet of the lower ones. Odd ones
  // are raised by 24. The last six dots form two columns at x -88 and 88, in rows at y 34, 62 and
  // 90.
  return (
    many(6, (at) => biscuit(-66 + at * 27, -14 - (at % 2) * 24)) +
    round(-104, -2, 208, 122, tone, 16) +
    box(-106, -6, 212, 15, GOLD[1], 6) +
    label(-52, 32, 104, 58, tone[2]) +
    many(6, (at) => circle(-88 + (at % 2) * 176, 34 + Math.floor(at / 2) * 28, 6, other[1]))
  );
};

/**
 * Built from the back: legs, body, ears, then the head over both ears and the top of the body. The
 * glints are moved 3 to the right in both eyes, not mirrored, so the light comes from one side.
 * The bow's knot goes last to cover where its loops meet.
 */
const teddy: Good = (tone, other) =>
  ball(-56, 92, 66, 52, tone) +
  ball(56, 92, 66, 52, tone) +
  oval(-56, 96, 32, 26, other[0]) +
  oval(56, 96, 32, 26, other[0]) +
  ball(0, 56, 140, 128, tone) +
  oval(0, 66, 82, 82, other[0], 0.8) +
  ball(-62, -98, 58, 58, tone) +
  ball(62, -98, 58, 58, tone) +
  circle(-62, -96, 15, other[1], 0.8) +
  circle(62, -96, 15, other[1], 0.8) +
  ball(0, -42, 164, 138, tone) +
  oval(0, -18, 66, 48, '#fffaf2') +
  circle(-36, -48, 8.5, INK) +
  circle(36, -48, 8.5, INK) +
  circle(-33, -51, 3, '#fff') +
  circle(39, -51, 3, '#fff') +
  oval(0, -30, 20, 14, INK) +
  line('M0-23V-17M-12-13Q-6-5 0-17 6-5 12-13', INK, 3.6) +
  oval(-54, -22, 26, 16, '#ff9fae', 0.5) +
  oval(54, -22, 26, 16, '#ff9fae', 0.5) +
  shape('M0 20L-36 4-34 38ZM0 20L36 4 34 38Z', other[1]) +
  ball(0, 21, 18, 18, other);
/**
 * The ears mirror by side, which flips both their position and their tilt of 12 degrees. The body
 * hides nothing of the head, which is drawn after it, and the scarf comes last to cover the neck.
 */
const bunny: Good = (tone, other) =>
  [-1, 1]
    .map((side) =>
      placed(
        side * 34,
        -100,
        1,
        along('M-18 30C-30-20-20-70 0-70S30-20 18 30Z', tone) +
          shape('M-8 24C-16-14-10-54 0-54S16-14 8 24Z', '#ffb3c0', 0.8),
        side * 12,
      ),
    )
    .join('') +
  ball(0, 62, 128, 124, tone) +
  ball(-50, 104, 62, 34, tone) +
  ball(50, 104, 62, 34, tone) +
  ball(0, -36, 150, 122, tone) +
  circle(-34, -38, 8, INK) +
  circle(34, -38, 8, INK) +
  circle(-31, -41, 2.8, '#fff') +
  circle(37, -41, 2.8, '#fff') +
  shape('M-7-24H7Q4-16 0-16T-7-24Z', '#ef7f95') +
  line('M-12-10Q-6-3 0-14 6-3 12-10', INK, 3.2) +
  oval(-50, -18, 26, 15, '#ff9fae', 0.6) +
  oval(50, -18, 26, 15, '#ff9fae', 0.6) +
  shape('M-62 22Q0 48 62 22L60 40Q0 64-60 40Z', other[1]) +
  shape('M24 40L48 86 22 92 10 46Z', other[1]);
const lamb: Good = (tone, other) => {
  // The fleece keeps these colours for every finish; the tone shows in the face, ears and legs.
  const wool: Tone = ['#ffffff', '#f5ece4', '#d3c2b6'];
  // Eleven puffs go round an ellipse in steps of 0.571 radians, one full turn, and the plain oval
  // fills the hollow they leave. The head is a group with its own origin at y -44. Its seven curls
  // follow half a sine wave, so the outer ones sit at y -44 and the middle one at y -60; the
  // divisor 6 is their count less one.
  return (
    round(-50, 70, 24, 50, tone, 10) +
    round(28, 70, 24, 50, tone, 10) +
    many(11, (at) => ball(74 * Math.cos(at * 0.571), 36 + 50 * Math.sin(at * 0.571), 66, 60, wool)) +
    oval(0, 36, 140, 96, wool[1]) +
    placed(
      0,
      -44,
      1,
      placed(-62, 0, 1, ball(0, 0, 54, 28, tone), 24) +
        placed(62, 0, 1, ball(0, 0, 54, 28, tone), -24) +
        ball(0, 10, 102, 108, tone) +
        many(7, (at) => ball(-48 + at * 16, -44 - Math.sin((at / 6) * 3.14) * 16, 38, 36, wool)) +
        circle(-22, 4, 7, INK) +
        circle(22, 4, 7, INK) +
        line('M-8 30Q0 38 8 30', INK, 3.4) +
        oval(-34, 22, 20, 12, '#ff9fae', 0.7) +
        oval(34, 22, 20, 12, '#ff9fae', 0.7),
    ) +
    shape('M0 30L-30 16-28 46ZM0 30L30 16 28 46Z', other[1]) +
    circle(0, 31, 8, GOLD[1])
  );
};

/** By the shop's kind of thing, then by what it looks like. */
export const goods = {
  lipstick: { lipstick, gloss },
  cream: { jar, serum, tube },
  perfume: { flacon, roundFlacon, diffuser },
  dress: { teaDress, slipDress, shirtDress },
  shirt: { tee, striped, hoody },
  shoes: { canvas, runner, slipper, boot },
  bag: { handbag, tote, backpack, basket },
  headphones: { headset, eared },
  lamp: { tableLamp, mushroomLamp, moonLamp },
  mug: { mug, teacups, flask },
  snack: { tin, cookies, strawberries, nuts, mango, nougat, rolls, fish, beanCakes, jerky },
  plush: { teddy, bunny, lamb },
} as const satisfies Record<string, Readonly<Record<string, Good>>>;

/**
 * The table's names survive as exact types because it is declared as const and merely checked by
 * satisfies. A plain annotation as a Record of strings would widen them all to string.
 */
type Goods = typeof goods;
/**
 * The names of all pictures in one union. It takes the keys within each theme first and joins them
 * afterwards, because keyof on the joined themes would keep only names common to all. The theme is
 * lost on the way, so a Look by itself does not say where to find it.
 */
export type Look = { [Theme in keyof Goods]: keyof Goods[Theme] }[keyof Goods];
