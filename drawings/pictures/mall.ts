/** The mall: faces for a review, the coupon's paper, small signs. */
import type { Drawing } from '../drawing';
import { heart, sparkle } from '../objects';
import { fade, glow, INK, painted } from '../paint';
import { box, circle, line, oval, placed, shape } from '../svg';

/** From very dissatisfied to awesome the faces warm up, and no two have the same eyes and mouth. */
function reviewFace(colours: readonly string[], parts: string): Drawing {
  // The parts come last and use the coordinates of the 36 by 36 canvas, not ones round 0,0. They
  // may therefore cover the cheeks, as the tear of the saddest face does. The cheeks lie at 18 -
  // 9.5 and 18 + 9.5, so they mirror each other.
  return {
    width: 36,
    height: 36,
    shapes:
      painted(glow(colours), (fill) => circle(18, 18, 17, fill)) +
      oval(8.5, 22, 6, 3.6, '#ff6f9d', 0.4) +
      oval(27.5, 22, 6, 3.6, '#ff6f9d', 0.4) +
      parts,
  };
}
/**
 * The height is fixed and `x` is the middle of the eye. Callers pass 12.5 and 23.5, which is 5.5
 * to either side of the face's middle.
 */
const eye = (x: number) => oval(x, 15.5, 4, 5.5, INK);
/**
 * An eye closed with joy. The curve gets halfway to its control point, so for 12.5 it runs from
 * 9.5 to 15.5 and peaks at (17 + 11.5) / 2 = 14.25.
 */
const arch = (x: number) => line(`M${x - 3} 17Q${x} 11.500 ${x + 3} 17`, INK, 2);

/**
 * The paper is notched at the top and bottom by half circles from x = 92 to 108, and the dashed
 * line runs at their middle, x = 100. Moving the tear means changing both arcs and the line
 * together. The line goes from 16 to 86, which leaves 8 between it and either notch.
 */
const coupon: Drawing = {
  width: 343,
  height: 102,
  shapes: [
    painted(fade(['#fff0fa', '#f6ecff'], [0, 0, 1, 0.4]), (fill) =>
      shape(
        'M12 0H92A8 8 0 0 0 108 0H331Q343 0 343 12V90Q343 102 331 102H108A8 8 0 0 0 92 102H12Q0 102 0 90V12Q0 0 12 0Z',
        fill,
      ),
    ),
    `<path d="M100 16V86" stroke="#f2bfe6" stroke-width="1.5" stroke-dasharray="4 5" stroke-linecap="round"/>`,
    placed(316, 78, 0.5, heart(['#ffe3f6', '#ffcdf0', '#f6bdee']), 14),
  ].join(''),
};

/**
 * The heart sits left of and below the middle, which leaves the upper right corner to the sparkle.
 */
const likely: Drawing = {
  width: 24,
  height: 24,
  shapes: placed(11, 13, 0.2, heart()) + placed(20, 5, 0.07, sparkle('#ffb545')),
};

/**
 * As y grows downwards, a mouth whose control point is smaller than its ends droops and one with a
 * larger value smiles: 25, 21, 25 rises by 2 in the middle, while 22.5, 28, 22.5 sinks by 2.75. In
 * the last face the tongue must follow the mouth, or the dark shape would hide it.
 */
export const pictures: Record<string, Drawing> = {
  'assets/images/mall/coupon_bg.png': coupon,
  'assets/images/mall/mall_review_very_dissatisfied.png': reviewFace(
    ['#e9e2f6', '#b9a9dd', '#8d79c2'],
    line('M10 13L14.500 15.500M26 13L21.500 15.500', INK, 2) +
      line('M13 26Q18 20 23 26', INK, 2.2) +
      oval(11.5, 20, 3, 5, '#8fc4ff'),
  ),
  'assets/images/mall/mall_review_dissatisfied.png': reviewFace(
    ['#dfeaff', '#a9c3fa', '#7d9bef'],
    eye(12.5) + eye(23.5) + line('M13.500 25Q18 21 22.500 25', INK, 2.2),
  ),
  'assets/images/mall/mall_review_general.png': reviewFace(
    ['#fff6cf', '#ffe08a', '#ffc35c'],
    eye(12.5) + eye(23.5) + line('M14 24H22', INK, 2.2),
  ),
  'assets/images/mall/mall_review_satisfied.png': reviewFace(
    ['#ffeccf', '#ffc488', '#ff9d6b'],
    eye(12.5) + eye(23.5) + line('M12.500 22.500Q18 28 23.500 22.500', INK, 2.2),
  ),
  'assets/images/mall/mall_review_awesome.png': reviewFace(
    ['#ffdcf3', '#ff9edd', '#f268c4'],
    arch(12.5) +
      arch(23.5) +
      shape('M12 21.500H24Q23.500 29 18 29T12 21.500Z', '#8e2f62') +
      oval(18, 27.5, 6, 2.6, '#ff8fb4'),
  ),
  'assets/images/mall/you_might_like.png': likely,
  'assets/images/mall/alipay.svg': {
    width: 24,
    height: 24,
    shapes:
      box(2, 2, 20, 20, '#1f7bf2', 5) +
      // The first character of its name, which is how people know it.
      line(
        'M6.500 8.600H17.500M12 5.600V11.500M7.300 11.500H15.600C14.300 15 10.800 17.600 6.600 18.600M8.800 13.200C10.500 16 14 18 17.600 18.600',
        '#fff',
        1.6,
      ),
  },
  'assets/images/mall/mall_indicator.svg': {
    width: 20,
    height: 20,
    shapes: painted(
      fade(['#ff73e3', '#bb74ff'], [0, 0, 1, 0]),
      (fill) =>
        `<path d="M3 8Q10 16 17 8" fill="none" stroke="${fill}" stroke-width="3.500" stroke-linecap="round"/>`,
    ),
  },
  'assets/images/mall/solid_red_dot.svg': { width: 8, height: 8, shapes: circle(4, 4, 4, '#ff3b5c') },
};
