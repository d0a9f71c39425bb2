/** Nothing here yet: Momo keeps the place warm. */
import type { Drawing } from '../drawing';
import { momo, type Pose } from '../mascot';
import { cloud, heart, sparkle, star } from '../objects';
import { fade, glow, painted } from '../paint';
import { box, circle, line, many, oval, placed, shape } from '../svg';

/** So thin that it suits dark sheets as well. */
const AIR = glow(
  [
    ['#bb8dff', 0, 0.2],
    ['#bb8dff', 1, 0],
  ],
  [0.5, 0.5, 0.5],
);

/** Momo on a soft ground, what is missing beside it, and a little air around. */
function scene(thing: string, pose: Pose, { height = 120, at = 50, size = 0.4 } = {}): Drawing {
  // The ground line, 106 at the default height of 120. Momo's place is worked back from it: at
  // size 0.4 it is 106 - 41.6 + 2 = 66.4, at 0.44 it is 62.24, so a larger Momo is set higher and
  // still stands on the same ground. The thing is drawn before Momo and carries coordinates of its
  // own, which do not follow a changed height.
  const floor = height - 14;
  return {
    width: 160,
    height,
    shapes: [
      painted(AIR, (fill) => circle(80, height / 2, 60, fill)),
      placed(26, height * 0.3, 0.3, cloud('#efe3ff')),
      placed(136, height * 0.22, 0.12, sparkle('#ffb3e6')),
      placed(122, height * 0.12, 0.07, sparkle('#cdb0ff')),
      oval(80, floor, 116, 11, '#e4d3fb', 0.6),
      thing,
      placed(at, floor - 104 * size + 2, size, momo(pose)),
    ].join(''),
  };
}

/**
 * Rows lie 9 apart from y -10, and the last stops at x 3 instead of 11, like the end of a
 * paragraph. Four rows end at 17; a fifth would fall on 26, the sheet's lower edge.
 */
const paper = (x: number, y: number, turn: number, rows: number, clip = '') =>
  placed(
    x,
    y,
    1,
    painted(fade(['#ffffff', '#f1e6ff']), (fill) => box(-20, -26, 40, 52, fill, 6)) +
      line('M-20-20Q-20-26-14-26H14Q20-26 20-20V20Q20 26 14 26H-14Q-20 26-20 20Z', '#d9c3f7', 1.5) +
      many(rows, (row) => line(`M-11 ${row * 9 - 10}H${row === rows - 1 ? 3 : 11}`, '#e3d0fb', 3.5)) +
      clip,
    turn,
  );

const openBox =
  painted(fade(['#ffd9f3', '#f7a9e2']), (fill) =>
    shape('M88 74H140L136 104Q135.500 107 132 107H96Q92.500 107 92 104Z', fill),
  ) +
  shape('M88 74L80 64Q79 62 81 62H112L114 74Z', '#ffc4ec') +
  shape('M140 74L148 64Q149 62 147 62H116L114 74Z', '#ffb1e4') +
  shape('M106 84h16v5h-16z', '#fff', 0.7);

/**
 * The same path is written twice, for the fill and for the outline, so a change to one has to be
 * made in the other.
 */
const bubble =
  painted(fade(['#ffffff', '#f3e6ff']), (fill) =>
    shape('M92 26H138Q148 26 148 36V58Q148 68 138 68H112L100 78V68H92Q82 68 82 58V36Q82 26 92 26Z', fill),
  ) +
  line(
    'M92 26H138Q148 26 148 36V58Q148 68 138 68H112L100 78V68H92Q82 68 82 58V36Q82 26 92 26Z',
    '#dcc5f8',
    1.5,
  );

/**
 * Stars at x 98, 115 and 132, centred in the bubble. The third gets pale colours and looks
 * unearned; the others pass undefined, which counts as no argument and leaves star its own
 * colours.
 */
const rated =
  bubble +
  many(3, (at) =>
    placed(98 + at * 17, 47, 0.14, star(at === 2 ? ['#f0e6fb', '#e3d3f7', '#d6c1f2'] : undefined)),
  );

const pin =
  oval(118, 106, 30, 7, '#cdb2f3', 0.7) +
  painted(glow(['#ffd0ee', '#ff7fcd', '#dd5bc0']), (fill) =>
    shape('M118 104C106 88 98 78 98 66A20 20 0 0 1 138 66C138 78 130 88 118 104Z', fill),
  ) +
  circle(118, 66, 8, '#fff');

/**
 * While x goes 98, 112, 126, 140, y alternates between 98 and 88, which makes the left and right
 * steps of a walk.
 */
const footprints = many(4, (at) =>
  placed(
    98 + at * 14,
    at % 2 ? 88 : 98,
    0.2,
    oval(0, 8, 34, 44, '#d3b8f8') +
      circle(-16, -22, 8, '#d3b8f8') +
      circle(0, -27, 8, '#d3b8f8') +
      circle(16, -22, 8, '#d3b8f8'),
    60,
  ),
);

/**
 * The handle starts at y 70, below the rim at 62, and is drawn over the body, so it looks fastened
 * to the front.
 */
const bag =
  painted(fade(['#e9d3ff', '#bd8ffa']), (fill) =>
    shape('M94 62H138L142 102Q142 107 137 107H95Q90 107 90 102Z', fill),
  ) +
  line('M105 70V58Q105 47 116 47 127 47 127 58V70', '#a26df0', 4) +
  line('M107 84Q116 92 125 84', '#fff', 3.5, 0.9);

const cart =
  line('M34 46H46Q49 46 50 49L62 90H122', '#b98bf7', 5) +
  painted(fade(['#ecdcff', '#cfa9fb']), (fill) =>
    shape('M56 60H136Q140 60 139 64L130 82Q129 85 126 85H62Z', fill),
  ) +
  line('M77 63L80 82M96 63V82M116 63L113 82', '#fff', 3, 0.8) +
  circle(72, 99, 8, '#8f5fe0') +
  circle(72, 99, 3, '#fff') +
  circle(116, 99, 8, '#8f5fe0') +
  circle(116, 99, 3, '#fff');

/**
 * Drawn around zero, since it is given to a pose through placed; the bag, the pin and the plane
 * carry their places in the 160 by 120 scene instead.
 */
const camera =
  painted(fade(['#e4ccff', '#b183f5']), (fill) => box(-34, -20, 68, 48, fill, 12)) +
  box(-12, -28, 24, 12, '#b183f5', 5) +
  circle(0, 4, 17, '#fff') +
  circle(0, 4, 11, '#7b4bd0') +
  circle(-4, 0, 4, '#fff', 0.8);

const microphone =
  painted(fade(['#ffe0f5', '#ff93da']), (fill) => box(-11, -38, 22, 34, fill, 11)) +
  line('M-18-16Q-18 4 0 4 18 4 18-16M0 4V22M-12 22H12', '#a26df0', 5);

/**
 * The pads are centred at x -82 and 82 and drawn after the band, so they cover its ends at -80 and
 * 80.
 */
const headphones =
  line('M-80 4C-88-104 88-104 80 4', '#9a63ee', 9) +
  box(-94, -14, 24, 44, '#ffd36e', 12) +
  box(70, -14, 24, 44, '#ffd36e', 12);

const plane =
  line('M84 88Q104 92 112 74', '#cdb0ff', 2.5) +
  painted(fade(['#ffd6f3', '#f58fdc'], [0, 1, 1, 0]), (fill) =>
    shape('M104 56L150 32 134 74 122 64Z', fill),
  ) +
  shape('M122 64L150 32 118 60 118 74Z', '#c98dfa');

/**
 * It does not go through scene, because there the thing lies behind Momo. Here the cart has to be
 * painted last, so that its basket hides Momo's lower part and Momo seems to sit inside.
 */
const inCart: Drawing = {
  width: 160,
  height: 120,
  shapes: [
    painted(AIR, (fill) => circle(84, 60, 60, fill)),
    oval(88, 107, 110, 10, '#e4d3fb', 0.6),
    placed(140, 26, 0.12, sparkle('#ffb3e6')),
    placed(98, 36, 0.38, momo({ eyes: 'left', arms: [150, 150] })),
    cart,
  ].join(''),
};

export const pictures: Record<string, Drawing> = {
  'assets/icon/general/empty_state.svg': scene(openBox, { eyes: 'left', mouth: 'o', arms: [28, 70] }),
  'assets/icon/general/no_favorites_yet.svg': scene(
    placed(118, 62, 0.62, star(['#fff7d6', '#ffe39a', '#ffc978'])),
    {
      eyes: 'happy',
      arms: [30, 130],
    },
  ),
  'assets/icon/general/no_footprints_yet.svg': scene(
    footprints,
    { eyes: 'open', arms: [50, 50] },
    { at: 44 },
  ),
  'assets/icon/general/no_order.svg': scene(paper(116, 78, 8, 4), { eyes: 'left', arms: [28, 60] }),
  'assets/images/empty/address_empty.svg': scene(pin, { eyes: 'open', mouth: 'o', arms: [28, 90] }),
  'assets/images/empty/mine_dynamic_empty.svg': scene(
    placed(128, 36, 0.2, heart()),
    { eyes: 'wink', arms: [28, 95], holds: placed(14, 6, 1, camera) },
    { at: 66 },
  ),
  'assets/images/empty/mine_null.svg': scene(paper(116, 78, -6, 3), { eyes: 'open', arms: [28, 60] }),
  'assets/images/empty/no_products_available.svg': scene(bag, { eyes: 'closed', arms: [28, 40], sits: true }),
  'assets/images/empty/review_empty.svg': scene(rated, { eyes: 'happy', arms: [28, 60] }, { at: 44 }),
  'assets/images/general/review_empty.svg': scene(rated, { eyes: 'open', sits: true }, { at: 44 }),
  'assets/images/live/live_dynamic_empty.svg': scene(
    '',
    { eyes: 'closed', arms: [28, 100], holds: placed(6, 0, 1.1, microphone), onHead: headphones },
    { at: 70, size: 0.44 },
  ),
  'assets/images/mall/mall_cart_yet.svg': inCart,
  'assets/images/svg/img_empty_state.svg': scene(plane, { eyes: 'left', arms: [28, 140] }, { at: 50 }),
};
