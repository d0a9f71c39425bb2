/** Icons that the icon package doesn't have, and those that have colours of their own. */
import type { Drawing } from '../drawing';
import { fade, painted } from '../paint';
import { box, circle, line, placed, shape } from '../svg';
import { TINTS, tile } from '../tile';

/**
 * Builds small vector pictures as a width, a height and a string of shapes, and hands them out by
 * asset path. Signs such as the camera are drawn round the point 0,0 and go through `tile` or
 * `placed`, while shapes such as the heart and the star already use the coordinates of a 24 by 24
 * canvas. Strings are joined in painting order, so a later piece covers an earlier one. All of it
 * is worked out once, when the module loads, so a constant must stand above the first one that
 * uses it.
 */
const on = (width: number, shapes: string, height = width): Drawing => ({ width, height, shapes });
/**
 * The empty ring has radius 9.3 and a stroke of 1.4, so its outer edge lies at 9.3 + 0.7 = 10, the
 * radius of the discs that `checked` draws. Ticking a box therefore doesn't change its size.
 */
const GREY = '#bfbfbf';
const HEART =
  'M12 21C8.500 18.500 2 14 2 8.500 2 5.200 4.500 3 7.300 3 9.300 3 11 4 12 5.700 13 4 14.700 3 16.700 3 19.500 3 22 5.200 22 8.500 22 14 15.500 18.500 12 21Z';
/**
 * Two pictures share this outline, one plain and one with a gradient, so a star that gets selected
 * changes colour without moving.
 */
const STAR =
  'M12 2.200C12.500 2.200 12.900 2.500 13.100 2.900L15.600 8.200 21.300 9C22.300 9.200 22.700 10.300 22 11L17.800 15.100 18.800 20.900C19 21.900 18 22.600 17.100 22.200L12 19.400 6.900 22.200C6 22.600 5 21.900 5.200 20.900L6.200 15.100 2 11C1.300 10.300 1.700 9.200 2.700 9L8.400 8.200 10.900 2.900C11.100 2.500 11.500 2.200 12 2.200Z';

const checked = (colour: string) =>
  on(24, circle(12, 12, 10, colour) + line('M7.500 12.300L10.500 15.300 16.500 9', '#fff', 1.8));

/** A padlock for what only members of a fan club may send. Its keyhole is cut out, so that any colour suits it. */
const heartLock = on(
  24,
  line('M8 8.500V6.500A4 4 0 0 1 16 6.500V8.500', '#fff', 2) +
    `<path fill="#fff" fill-rule="evenodd" d="M12 22C9 20 4 16.500 4 12 4 9.300 6 7.800 8.200 7.800 9.800 7.800 11.200 8.600 12 10 12.800 8.600 14.200 7.800 15.800 7.800 18 7.800 20 9.300 20 12 20 16.500 15 20 12 22ZM12 11.800A1.700 1.700 0 0 0 11.100 14.900L10.700 17.300H13.300L12.900 14.900A1.700 1.700 0 0 0 12 11.800Z"/>`,
);

/** Somebody has it already. */
const sold = on(
  32,
  painted(fade(['#c9bdd9', '#9485ad']), (fill) => circle(16, 16, 15, fill)) +
    `<circle cx="16" cy="16" r="12.500" fill="none" stroke="#fff" stroke-width="1" stroke-dasharray="1.500 2" opacity=".8"/>` +
    placed(
      16,
      16,
      1,
      line('M-3-3.500V-5A3 3 0 0 1 3-5V-3.500', '#fff', 1.6) +
        shape('M-6.500-3.500H6.500L7.300 6Q7.300 7.500 5.800 7.500H-5.800Q-7.300 7.500-7.300 6Z', '#fff') +
        line('M-3 2L-.8 4.200 3.200-.3', '#8f80a8', 1.8),
      -12,
    ),
);

/**
 * The body is solid white and has no opening: `lens` has to be added after it, or the camera stays
 * blank.
 */
const camera = shape(
  'M-12-6H-7L-4.500-10H4.500L7-6H12Q14-6 14-4V9Q14 11 12 11H-12Q-14 11-14 9V-4Q-14-6-12-6Z',
  '#fff',
);
/**
 * The body ends at x = -14 + 19 = 5 and the funnel begins at 7. The gap of 2 lets the tile show
 * through and keeps the two white parts apart.
 */
const film =
  box(-14, -9, 19, 18, '#fff', 4.5) +
  shape('M7-3L13-7Q14.500-7.500 14.500-6V6Q14.500 7.500 13 7L7 3Z', '#fff');
const upwards = line('M0 11V-9M-8-1L0-9 8-1', '#fff', 4);
/**
 * Light first, then dark, the same order as a pair in `TINTS`, because `ended` swaps them by
 * position.
 */
const ENDED = ['#d3cbdf', '#a99dbb'] as const;

/** What a broadcast is made of. Once it has been ended all of it is grey, and what it records with is crossed out. */
const broadcast = (tint: keyof typeof TINTS, sign: string) => tile(tint, sign);
/**
 * Draws an ordinary violet tile and then recolours its finished markup. The sign is already inside
 * by then, so whatever in it uses one of the two violet tones turns grey as well, while white
 * stays white. The arrow passes false for `isCrossed`, as it isn't something that records.
 */
function ended(sign: string, isCrossed = true): Drawing {
  // The same stroke twice: the grey one is 7 wide and the white one 2.8, which leaves (7 - 2.8) /
  // 2 = 2.1 of grey on either side. Without that edge the white slash would melt into the white
  // sign.
  const crossed = line('M-14-13L14 13', ENDED[1], 7) + line('M-14-13L14 13', '#fff', 2.8);
  const drawn = tile('violet', sign + (isCrossed ? crossed : ''));
  const [light, dark] = TINTS.violet;
  // The match is on the exact text of the colours, so it depends on `tile` writing them just as
  // `TINTS` spells them.
  return { ...drawn, shapes: drawn.shapes.replaceAll(light, ENDED[0]).replaceAll(dark, ENDED[1]) };
}
/**
 * Takes the dark tone of the tile beneath, so that it looks like a hole in the white body. It sits
 * at y = 2, near the middle of the body without its hump, which runs from -6 to 11.
 */
const lens = (colour: string) => circle(0, 2, 5, colour);

/** A paper that is to be photographed, in the proportions of the photograph. */
const paper = (shapes: string): Drawing =>
  on(
    132,
    painted(fade(['#f6eeff', '#eadcff'], [0, 0, 1, 1]), (fill) => box(0, 0, 132, 88, fill)) + shapes,
    88,
  );
/**
 * Each entry gives the height first and then where the stroke starts and stops: [38, 34, 98]
 * becomes `M34 38H98`, a bar 64 long.
 */
const words = (...ends: readonly [y: number, from: number, to: number][]) =>
  ends.map(([y, from, to]) => line(`M${from} ${y}H${to}`, '#dccbf5', 4)).join('');
/**
 * The seal has its centre at 94,57 and a radius of 9, so it begins at x = 85. The two lower rows
 * stop at 62 and 54 to stay clear of it, and the long row at y = 38 passes above its top edge at
 * 48.
 */
const licence = paper(
  box(17, 12, 98, 64, '#fff', 5) +
    `<rect x="21" y="16" width="90" height="56" rx="3" fill="none" stroke="#f3c88a" stroke-width="1.500"/>` +
    placed(66, 25, 0.42, shape(placedStar(), '#ffb66b')) +
    words([38, 34, 98], [48, 30, 62], [58, 30, 54]) +
    circle(94, 57, 9, '#ff9d8a', 0.85) +
    placed(94, 57, 0.45, shape(placedStar(), '#fff')),
);
/**
 * Has to stay a function declaration: `licence` calls it further up while the module loads, and a
 * `const` would not be ready by then. Unlike `STAR` it is drawn round 0,0, so `placed` can shrink
 * it where it stands.
 */
function placedStar() {
  return 'M0-11L3.200-3.800 11-3 5.200 2.200 6.800 10 0 6-6.800 10-5.200 2.200-11-3-3.200-3.800Z';
}
/**
 * The emblem reaches from x = 32 to 52, so the two rows beside it start at 60. From y = 46 on the
 * rows are below it and start at 34.
 */
const bankLetter = paper(
  box(24, 8, 84, 72, '#fff', 5) +
    placed(
      42,
      24,
      1,
      shape('M-10-2L0-9 10-2Z', '#a97bf0') + line('M-6.500 1V6M0 1V6M6.500 1V6M-10 9H10', '#a97bf0', 2.4),
    ) +
    words([20, 60, 96], [29, 60, 84], [46, 34, 98], [56, 34, 98], [66, 34, 70]),
);
/**
 * The four groups of the number are 15 long and start 24 apart, so the last one ends at 84 + 15 =
 * 99 and leaves about the same margin as on the left. The lines on the chip cross at 21,25, its
 * exact middle. `join('')` is needed because an array added to a string would put commas between
 * the strokes.
 */
const bankCard = on(
  112,
  painted(fade(['#cdb0ff', '#8f9cf6'], [0, 0, 1, 1]), (fill) => box(0, 0, 112, 75, fill, 10)) +
    circle(96, 6, 34, '#fff', 0.14) +
    box(12, 18, 18, 14, '#ffe09a', 3) +
    line('M12 25H30M21 18V32', '#e5b25c', 1) +
    [12, 36, 60, 84].map((x) => line(`M${x} 47H${x + 15}`, '#fff', 4, 0.9)).join('') +
    line('M12 60H44', '#fff', 3, 0.6),
  75,
);

/**
 * Keys are whole asset paths with their ending. The type takes any string, so a misspelt path
 * isn't noticed here.
 */
export const pictures: Record<string, Drawing> = {
  'assets/icon/general/check_false.svg': on(
    24,
    `<circle cx="12" cy="12" r="9.300" fill="none" stroke="${GREY}" stroke-width="1.400"/>`,
  ),
  'assets/icon/general/diamond_sold.svg': sold,
  // As small as a letter's foot, so it has no air of its own.
  'assets/icon/general/down_arrow.svg': on(
    10,
    shape('M1.600 0H8.400Q10 0 9 1.400L5.800 5.500Q5 6.500 4.200 5.500L1 1.400Q0 0 1.600 0Z', '#000'),
    6,
  ),
  'assets/icon/general/five_pointed_star.svg': on(24, shape(STAR, '#e3e0e8')),
  'assets/images/mall/five_pointed_star_select.svg': on(
    24,
    painted(fade(['#ffd964', '#ffab2e']), (fill) => shape(STAR, fill)),
  ),
  'assets/icon/general/ic_favorite_filled.svg': on(24, shape(HEART, '#ff4d7d')),
  'assets/icon/general/ic_share_qq.svg': on(
    24,
    // A penguin with a scarf.
    '<path fill="#000" fill-rule="evenodd" d="M12 1.500C8.400 1.500 6.200 4.200 6.200 7.600V10.200C4.800 12 3.600 14.400 3.800 16.400 3.900 17.300 4.700 17.300 5.700 15.900 6 17.200 6.700 18.300 7.600 19.200 6.300 19.700 5.600 20.500 5.800 21.300 6.100 22.600 10 22.700 12 21.600 14 22.700 17.900 22.600 18.200 21.300 18.400 20.500 17.700 19.700 16.400 19.200 17.300 18.300 18 17.200 18.300 15.900 19.300 17.300 20.100 17.300 20.200 16.400 20.400 14.400 19.200 12 17.800 10.200V7.600C17.800 4.200 15.600 1.500 12 1.500ZM9.900 4.600C10.600 4.600 11.100 5.400 11.100 6.300S10.600 8 9.900 8 8.700 7.200 8.700 6.300 9.200 4.600 9.900 4.600ZM14.100 4.600C14.800 4.600 15.300 5.400 15.300 6.300S14.800 8 14.100 8 12.900 7.200 12.900 6.300 13.400 4.600 14.100 4.600ZM8.300 9.200C9.500 8.600 14.500 8.600 15.700 9.200 15.200 10.300 13.500 11 12 11S8.800 10.300 8.300 9.200ZM6.700 11.600C9.900 13.400 14.100 13.400 17.300 11.600L17.500 13C14.200 14.900 9.800 14.900 6.500 13Z"/>',
  ),
  // It is the whole tile, not only the sign in its middle.
  'assets/icon/live/ic_add_photo.svg': on(
    96,
    box(0, 0, 96, 96, '#f6f4f9', 10) +
      line(
        'M36 40H40L43.500 35H52.500L56 40H60Q64 40 64 44V57Q64 61 60 61H36Q32 61 32 57V44Q32 40 36 40ZM48 45V55M43 50H53',
        '#a79fb5',
        2.4,
      ),
  ),
  'assets/images/live/gift_love_locked.svg': heartLock,
  'assets/images/live/live_check_camera.svg': broadcast('sky', camera + lens(TINTS.sky[1])),
  'assets/images/live/live_check_camcorder.svg': broadcast('violet', film),
  'assets/images/live/live_check_up.svg': broadcast('mint', upwards),
  'assets/images/live/live_check_ended_camera.svg': ended(camera + lens(ENDED[1])),
  'assets/images/live/live_check_ended_camcorder.svg': ended(film),
  'assets/images/live/live_check_ended_up.svg': ended(upwards, false),
  'assets/images/mine/mine_certification_account_proof.svg': bankLetter,
  'assets/images/mine/mine_certification_business_license.svg': licence,
  'assets/images/mine/mine_certification_ocr.svg': bankCard,
  'assets/images/mine/mine_certification_check.svg': checked('#ff50dc'),
  'assets/images/mine/mine_certification_selected.svg': checked('#3fc08f'),
};
