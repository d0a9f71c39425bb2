/*
 * Builds four seaside scenes as SVG text: a sunlit horizon, a beach from above, a pier and a
 * lighthouse. Three of them colour themselves by a picked hour, while the beach has fixed colours.
 * Parts are joined from back to front, and things such as the boat, the onlooker and the tower are
 * drawn around the origin so that `placed` can move and scale them. Constants built before the
 * `return` draw their random numbers before the parts listed in it, so moving one changes the
 * picture for a given seed.
 */
import { fade, painted } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import type { Random } from '../../random';
import { clouds, type Hour, hours, pickHour, ridge, sun, water } from '../scenery';
import { type Moment, sizeIn, width } from './moment';

/**
 * The deck lies at y 0 with the hull below it, so the y given to `placed` is the height of the
 * deck, not of the keel.
 */
const boat = ({ land }: Hour, sail: string) =>
  shape('M-44 0H44Q36 22 24 24H-26Q-38 20-44 0Z', land[3]) +
  shape('M-2-8V-92Q34-54 42-8Z', '#fff') +
  shape('M-8-8V-70Q-32-40-36-8Z', sail) +
  line('M-5 0V-94', land[3], 2.5);

/** Somebody with a broad hat who looks at the water; stands on the origin. */
function onlooker(random: Random): string {
  const dress = random.pick(['#ffffff', '#ffc4d9', '#ffe2a0', '#c9dcff']);
  const hair = random.pick(['#3a2728', '#4f332d', '#70452f']);
  // The order dresses the figure from behind: legs, dress, arms, then the hair over the back and
  // the hat over the hair. The ribbon's colour is a third random draw, after dress and hair.
  return (
    line('M-8-4V-34M8-4V-34', '#f0bd9c', 7) +
    painted(fade([dress, [dress, 0.6], '#d9bfd6'], [0, 0, 1, 0.4]), (fill) =>
      shape('M-14-112H14C16-84 30-50 38-26Q0-12-38-26C-30-50-16-84-14-112Z', fill),
    ) +
    line('M-15-106Q-34-92-26-68M15-106Q30-98 34-120', '#f0bd9c', 7) +
    shape('M-16-146C-20-108-20-92-16-84Q0-76 16-84C20-92 20-108 16-146Z', hair) +
    oval(0, -140, 66, 16, '#e9c27d') +
    shape('M-19-142C-18-168 18-168 19-142Q0-136-19-142Z', '#f6d596') +
    line('M-19-143Q0-137 19-143', random.pick(['#ff7f9e', '#7c8fe0', '#ffffff']), 4)
  );
}

const horizon: Moment = (random, height) => {
  const hour = pickHour(random, 'sunset', 'golden', 'rosy', 'dusk', 'morning');
  const top = height * (random.int(42, 56) / 100);
  const x = random.int(120, 360);
  const size = random.int(26, 44);
  // The left end of the sand varies between 40 and 110 above the bottom edge; the right end is
  // fixed at 24.
  const shore = painted(fade(['#fbe3c4', '#e6b995']), (fill) =>
    shape(
      `M0 ${height - random.int(40, 110)}Q${random.int(150, 330)} ${height - random.int(70, 120)} 480 ${height - 24}V${height}H0Z`,
      fill,
    ),
  );
  const isWatched = random.chance(0.45);
  // The sun's centre may lie up to 8 below the horizon; the ridge and the water come after it and
  // cover its lower part. The boat keeps 130 to one side of the sun, so near the edge it can be
  // partly cut off.
  return [
    backdrop(width, height, ...hour.sky),
    sun(x, top - random.int(-8, 70), size, hour.light),
    clouds(random, width, 20, top - 40, 4),
    ridge(random, width, top + 8, top + 10, hour.land[0], random.int(14, 46), 3),
    water(random, width, top, height, hour, x),
    placed(
      random.pick([x - 130, x + 130]),
      top + 14,
      random.int(5, 9) / 10,
      boat(hour, random.pick(['#ffb0c4', '#ffd98a', '#bfe3ff'])),
    ),
    shore,
    isWatched ? placed(random.int(90, 390), height - 30, sizeIn(height), onlooker(random)) : '',
  ].join('');
};

/** As a gull sees the beach. */
const fromAbove: Moment = (random, height) => {
  const edge = height * (random.int(36, 52) / 100);
  // One curve for the water's edge and the foam, so the lines run parallel. It is left open: the
  // sea closes it with `V0H0Z`, up and along the top, and `line` uses it as it is.
  const wave = (y: number) => `M0 ${y}C70 ${y - 30} 130 ${y + 26} 210 ${y}S350 ${y - 34} 480 ${y + 8}`;
  const parasol = (x: number, y: number, colour: string, size: number) =>
    placed(
      x,
      y,
      size,
      circle(9, 12, 56, '#8f6a5a', 0.2) +
        circle(0, 0, 54, '#fff') +
        many(5, (at) => {
          // Angles in radians: a fifth of a circle (72°) from wedge to wedge, and half of that for
          // the wedge itself, so white shows between the colours. The first runs from 54 0 to 44
          // 32.
          const [from, to] = [at * 1.2566, at * 1.2566 + 0.6283];
          const point = (angle: number) =>
            `${Math.round(54 * Math.cos(angle))} ${Math.round(54 * Math.sin(angle))}`;
          return shape(`M0 0L${point(from)}A54 54 0 0 1 ${point(to)}Z`, colour);
        }) +
        circle(0, 0, 5, '#fff'),
    );
  const towel = (x: number, y: number, colour: string, turn: number) =>
    placed(
      x,
      y,
      1,
      box(-26, -46, 52, 92, colour, 6) + many(4, (at) => box(-26, -36 + at * 22, 52, 8, '#fff', 0, 0.6)),
      turn,
    );
  // Shuffled once and then taken by index, so no two of the four things on the sand share a
  // colour.
  const colours = random.shuffled(['#ff7f9e', '#ffb347', '#6f9cf0', '#4dbfa6', '#b78af0']);
  // The sea is painted after the grains of sand and hides those that fall above its edge. Each
  // towel comes before its parasol, so the parasol lies on top where they meet.
  return [
    painted(fade(['#f9e2bd', '#f2cf9f']), (fill) => box(0, 0, width, height, fill)),
    many(26, () => circle(random.int(0, width), random.int(Math.round(edge), height), 2, '#d3a878', 0.5)),
    painted(fade(['#2f9fc4', '#5cc9d3', '#a8ebe2']), (fill) => shape(`${wave(edge)}V0H0Z`, fill)),
    line(wave(edge - 2), '#fff', 13, 0.95),
    line(wave(edge - 30), '#fff', 5, 0.6),
    line(wave(edge - 66), '#fff', 3.5, 0.4),
    line(wave(edge - 112), '#fff', 3, 0.25),
    towel(random.int(70, 150), height * 0.78, colours[2] as string, random.int(-24, 24)),
    parasol(random.int(120, 190), height * 0.72, colours[0] as string, 1.1),
    towel(random.int(330, 390), height * 0.86, colours[3] as string, random.int(-40, 10)),
    parasol(random.int(330, 400), height * 0.74, colours[1] as string, 0.9),
  ].join('');
};

const lighthouse: Moment = (random, height) => {
  const hour = pickHour(random, 'dusk', 'sunset', 'noon', 'morning');
  const top = height * 0.58;
  const x = random.int(300, 370);
  const stripe = random.pick(['#f0637c', '#4f7fd6', '#ee8468']);
  // The stripes follow the taper of the tower, whose half width grows from 20 to 32 over 190. At y
  // -104 that is 20 + 12 * 46 / 190, about 22.9, drawn as 23. Change the body and the stripes need
  // new numbers.
  const tower =
    painted(fade(['#ffffff', '#e3d6ea'], [0, 0, 1, 0]), (fill) => shape('M-20-150H20L32 40H-32Z', fill)) +
    shape('M-23-104H23L26-66H-26ZM-28-26H28L31 14H-31Z', stripe) +
    box(-28, -158, 56, 10, '#4a3b5e', 3) +
    box(-15, -184, 30, 28, '#fff1b5', 3) +
    shape('M-20-184L0-204 20-184Z', stripe);
  // Compares by identity, so `pickHour` has to hand out the very objects in `hours`; with copies
  // the beam would shine by day too.
  const beam =
    hour === hours.noon || hour === hours.morning ? '' : shape('M0-170L-420-250V-110Z', '#fff1b5', 0.28);
  return [
    backdrop(width, height, ...hour.sky),
    clouds(random, width, 20, top * 0.6, 4),
    water(random, width, top, height, hour, random.int(90, 200)),
    painted(fade([hour.land[2], hour.land[3]]), (fill) =>
      shape(
        `M${x - 130} ${height}C${x - 120} ${top + 60} ${x - 90} ${top + 6} ${x - 30} ${top}H480V${height}Z`,
        fill,
      ),
    ),
    shape(
      `M${x - 84} ${top + 20}C${x - 60} ${top - 4} ${x - 30} ${top - 10} 480 ${top - 8}V${top + 16}Z`,
      '#7fbf94',
    ),
    placed(x + 40, top - 34, sizeIn(height), beam + tower),
    many(4, () => {
      const [bx, by] = [random.int(40, 260), random.int(60, Math.round(top * 0.7))];
      return line(`M${bx} ${by}q7-8 14 0q7-8 14 0`, hour.land[3], 2.5, 0.7);
    }),
  ].join('');
};

const pier: Moment = (random, height) => {
  const hour = pickHour(random, 'sunset', 'golden', 'dusk', 'rosy', 'noon');
  const top = height * 0.46;
  const planks = many(9, (at) => {
    // The power crowds the planks towards the horizon, which gives the depth. With height 480,
    // plank 0 lies at 233, plank 3 at 271 and plank 6 at 357. The half width grows by the same
    // power, from the 12 of the deck's far end, and stays inside the deck.
    const y = top + 12 + (height - top - 12) * (at / 9) ** 1.7;
    const half = 12 + 150 * (at / 9) ** 1.7;
    return line(`M${240 - half} ${Math.round(y)}H${240 + half}`, '#4d3238', 2 + at * 0.5, 0.45);
  });
  // `side` is -1 or 1, and `way` goes from 0 far off to 1 close by; position and size both grow
  // with it. At 0.72 a post stands 122 from the middle and is 14.6 wide.
  const post = (side: number, way: number) => {
    const x = 240 + side * (14 + 150 * way);
    const y = top + 14 + (height - top) * way;
    return box(x - 3 - 6 * way, y - 22 - 70 * way, 6 + 12 * way, 30 + 90 * way, '#5f3f42', 3);
  };
  return [
    backdrop(width, height, ...hour.sky),
    sun(240 + random.int(-60, 60), top - random.int(6, 60), 36, hour.light),
    clouds(random, width, 16, Math.round(top * 0.7), 5),
    water(random, width, top, height, hour, 240),
    painted(fade(['#b98b72', '#7d5650']), (fill) => shape(`M228 ${top + 12}H252L410 ${height}H70Z`, fill)),
    planks,
    [0.02, 0.14, 0.36, 0.72].map((way) => post(-1, way) + post(1, way)).join(''),
    random.chance(0.6)
      ? placed(240, top + (height - top) * 0.34, sizeIn(height) * 0.62, onlooker(random))
      : '',
  ].join('');
};

/**
 * Chosen by index from the post's seed, so the order decides which scenes stand side by side and
 * which one an existing address shows.
 */
export const sea = [horizon, fromAbove, pier, lighthouse];
