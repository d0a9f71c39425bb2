/*
 * Builds four mountain scenes as SVG text, 480 wide and as high as the caller says. Each scene
 * picks an hour first, takes its sky and land colours from it, and joins its parts from back to
 * front, because later text paints over earlier text. The random numbers come from one sequence,
 * so adding, dropping or moving a draw changes what follows it for the same seed. The hiker, the
 * boat and the van are drawn around the origin and then set down with `placed`.
 */
import { fade, painted } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import { clouds, fir, pickHour, ridge, sun, water } from '../scenery';
import { type Moment, sizeIn, width } from './moment';

/** One range behind the other, the farthest palest. */
const ranges: Moment = (random, height) => {
  const hour = pickHour(random, 'morning', 'rosy', 'sunset', 'golden', 'dusk');
  const [far, mid, near, dark] = hour.land;
  return [
    backdrop(width, height, ...hour.sky),
    sun(random.int(90, 390), height * 0.26, random.int(24, 40), hour.light),
    clouds(random, width, 20, Math.round(height * 0.3), 3),
    ridge(random, width, height * 0.44, height, far, 80, 3, true),
    clouds(random, width, Math.round(height * 0.46), Math.round(height * 0.52), 3),
    ridge(random, width, height * 0.58, height, mid, 70, 3),
    clouds(random, width, Math.round(height * 0.6), Math.round(height * 0.68), 3),
    ridge(random, width, height * 0.74, height, near, 50, 2),
    many(15, (at) => fir(at * 36 + random.int(-10, 14), height + 10, random.int(60, 140), dark)),
  ].join('');
};

const lake: Moment = (random, height) => {
  const hour = pickHour(random, 'morning', 'noon', 'rosy', 'golden');
  const shore = Math.round(height * 0.56);
  const x = random.int(170, 310);
  // Three layers: the silhouette, a shaded right face and the snow. The snow's first step goes 24%
  // of the way down the right flank, so its edge lies on the slope: with height 480 the middle
  // peak (top 67.2, shore 269, wide 210) steps 50.4 right and 48.4 down.
  const peak = (top: number, wide: number, at: number) =>
    painted(fade([hour.land[0], hour.land[1]], [0, 0, 1, 0.4]), (fill) =>
      shape(`M${at - wide} ${shore}L${at} ${top} ${at + wide} ${shore}Z`, fill),
    ) +
    shape(
      `M${at} ${top}L${at + wide} ${shore}H${at + wide * 0.2}L${at + 14} ${top + 90} ${at - 6} ${top + 60}Z`,
      hour.land[2],
      0.35,
    ) +
    shape(
      `M${at} ${top}l${wide * 0.24} ${(shore - top) * 0.24}-${wide * 0.1}-6-${wide * 0.06} 20-${wide * 0.1}-16-${wide * 0.08} 22-${wide * 0.08}-14Z`,
      '#fff',
      0.95,
    );
  // The middle peak is the highest, as a smaller y is further up, and the right one is painted
  // last, over its foot.
  const land =
    peak(height * 0.24, 170, x - 130) + peak(height * 0.14, 210, x) + peak(height * 0.28, 150, x + 150);
  const woods = many(17, (at) =>
    fir(at * 30 + random.int(-8, 8), shore + 4, random.int(26, 56), hour.land[3]),
  );
  // The same `land` and `woods` text is used twice, so the reflection matches tree for tree. The
  // flip turns y into 2 * shore - y and leaves the shore where it is: with height 480, the top at
  // 67.2 lands at 470.8, still inside the picture. It comes after the water, or the water would
  // cover it.
  return [
    backdrop(width, height, ...hour.sky),
    clouds(random, width, 16, Math.round(height * 0.3), 4),
    land,
    woods,
    water(random, width, shore, height, hour, x),
    `<g opacity=".28" transform="translate(0 ${shore * 2}) scale(1 -1)">${land}${woods}</g>`,
    random.chance(0.6)
      ? placed(
          random.int(100, 380),
          height * 0.86,
          1.2,
          shape('M-70 0Q0 26 70 0 56 24 30 26H-30Q-56 24-70 0Z', '#c2704f') +
            line('M-52 5Q0 26 52 5', '#f3b48c', 3),
        )
      : many(5, () =>
          oval(random.int(0, 480), height - random.int(0, 24), random.int(60, 130), 34, hour.land[3]),
        ),
  ].join('');
};

/** Above the clouds, where somebody has just put down a rucksack. */
const summit: Moment = (random, height) => {
  const hour = pickHour(random, 'sunset', 'morning', 'golden', 'rosy');
  const rucksack = random.pick(['#f0637c', '#ffb347', '#4d9fd6', '#7a62c9']);
  // The rock's outline is built from this x too, from x - 130 to x + 120. Between 150 and 330
  // these points stay within 20 and 450, so the edge runs from left to right without doubling
  // back.
  const x = random.int(150, 330);
  // Feet stand near y 0 and the body goes up into negative y. Seen from behind: the rucksack
  // covers the torso, and the head is hair with a hat in the rucksack's colour.
  const hiker =
    line('M-8 0L-7-44M9 0L8-44', '#3d3a5c', 13) +
    box(-12, -6, 14, 8, '#7a4b3a', 3) +
    box(3, -6, 14, 8, '#7a4b3a', 3) +
    painted(fade(['#fff', '#d5cce6']), (fill) => box(-20, -104, 40, 64, fill, 14)) +
    box(-19, -102, 38, 50, rucksack, 12) +
    box(-13, -78, 26, 20, '#fff', 6, 0.3) +
    line('M18-94L46-140M-18-94L-46-140', '#e9e2f5', 11) +
    circle(47, -144, 6, '#f0bd9c') +
    circle(-47, -144, 6, '#f0bd9c') +
    circle(0, -122, 17, '#3a2728') +
    shape('M-19-124C-18-148 18-148 19-124Z', rucksack);
  return [
    backdrop(width, height, ...hour.sky),
    sun(random.int(110, 370), height * 0.3, 42, hour.light),
    ridge(random, width, height * 0.5, height, hour.land[0], 60, 3, true),
    clouds(random, width, Math.round(height * 0.5), Math.round(height * 0.74), 12),
    painted(fade([hour.land[2], hour.land[3]]), (fill) =>
      shape(
        `M0 ${height * 0.92}L${x - 130} ${height * 0.86} ${x - 60} ${height * 0.79} ${x + 50} ${height * 0.78} ${x + 120} ${height * 0.87} 480 ${height * 0.95}V${height}H0Z`,
        fill,
      ),
    ),
    placed(x, height * 0.79, sizeIn(height), hiker),
  ].join('');
};

/** The long way up, in an old van. */
const road: Moment = (random, height) => {
  const hour = pickHour(random, 'noon', 'morning', 'golden', 'sunset');
  const top = height * 0.56;
  const paint = random.pick(['#ff8f7a', '#6fb3e8', '#ffc24f', '#8fcfa8']);
  // The luggage on the roof takes its colour by index, so the count of 3 has to match the list;
  // one more would write "undefined" into the SVG.
  const van =
    oval(0, 4, 130, 16, '#2d2540', 0.3) +
    box(-56, -92, 112, 88, '#fff8f0', 20) +
    painted(fade([paint, [paint, 0.6], '#7a4b66'], [0, 0, 0, 1.6]), (fill) =>
      shape('M-56-46L0-22 56-46V-12Q56-4 48-4H-48Q-56-4-56-12Z', fill),
    ) +
    box(-44, -82, 88, 30, '#bfe0f2', 8) +
    circle(-38, -24, 8, '#fff3c0') +
    circle(38, -24, 8, '#fff3c0') +
    box(-50, -8, 20, 14, '#3a3148', 4) +
    box(30, -8, 20, 14, '#3a3148', 4) +
    many(3, (at) => box(-42 + at * 29, -106, 26, 16, ['#c98c5c', '#7f9be0', '#e27f7f'][at] as string, 4));
  return [
    backdrop(width, height, ...hour.sky),
    sun(random.int(90, 390), height * 0.2, 30, hour.light),
    clouds(random, width, 16, Math.round(height * 0.3), 4),
    ridge(random, width, height * 0.44, height, hour.land[0], 90, 3, true),
    ridge(random, width, height * 0.52, height, hour.land[1], 46, 3),
    painted(fade(['#9fd08f', '#4f9a6b']), (fill) =>
      shape(`M0 ${top + 10}Q240 ${top - 22} 480 ${top + 10}V${height}H0Z`, fill),
    ),
    shape(
      `M232 ${top - 6}C300 ${top + 40} 130 ${top + 70} 60 ${height}H420C400 ${top + 120} 290 ${top + 60} 246 ${top - 6}Z`,
      '#6d6383',
    ),
    line(`M240 ${top + 4}C290 ${top + 46} 226 ${top + 80} 236 ${height}`, '#fff', 4, 0.7),
    many(10, (at) => {
      // Odd trees go left and even ones right, which leaves the middle free for the road and the
      // van. Each stands 14 lower than the one before and is painted over it, as a nearer tree
      // should be.
      const side = at % 2 ? random.int(-10, 90) : random.int(400, 490);
      return fir(side, top + 40 + at * 14, random.int(60, 130), at % 3 ? hour.land[3] : '#3f7f62');
    }),
    placed(random.int(214, 250), height * 0.86, sizeIn(height) * 1.15, van),
  ].join('');
};

/**
 * The position matters: a post's seed chooses by index, modulo the length. `12.3-0` gives 3, the
 * road, and `12.3-1` gives 4 % 4 = 0, the ranges. Reordering or adding an entry changes pictures
 * whose addresses may already be cached.
 */
export const mountains = [ranges, lake, summit, road];
