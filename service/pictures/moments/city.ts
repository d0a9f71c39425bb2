/*
 * Draws views of a town as SVG strings: over the roofs, down a lane and out of a window. Depth
 * comes from painting order, with sky first, then rows of buildings from far to near, then
 * whatever stands in front. Heights are fractions of the picture height, while horizontal
 * positions are mostly fixed numbers for a picture 480 wide. Some of those fractions and edges
 * appear in several pieces that have to meet, so they must be changed together.
 */
import { fade, painted } from '../../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape } from '../../../drawings/svg';
import { bokeh, clouds, ground, hours, moon, pickHour, shineOf, skyline, stars, sun } from '../scenery';
import { type Moment, sizeIn, width } from './moment';

/** From a roof: towers behind towers, and a street of lights in between. */
const roofs: Moment = (random, height) => {
  const hour = pickHour(random, 'dusk', 'sunset', 'rosy', 'night');
  // The four land colours are used from back to front: the farthest row takes the first, the strip
  // along the bottom edge the last.
  const [far, mid, near, dark] = hour.land;
  const lit = '#ffe6a3';
  // The two rear rows stand on this line and the front row on the picture's lower edge. At height
  // 500 the rear base is 470, which the front row and the dark strip then overlap.
  const low = Math.round(height * 0.94);
  // The night test compares object identity, so it relies on pickHour handing back the very object
  // held in hours; a copy would bring out the sun. The ranges given to skyline shrink towards the
  // front, at height 500 from 200–310 to 40–140, so the rear rows can show above the nearer ones.
  return [
    backdrop(width, height, ...hour.sky),
    hour === hours.night
      ? stars(random, width, height * 0.4, 40) + moon(random.int(90, 390), height * 0.16, 26, hour.light)
      : sun(random.int(90, 390), height * 0.34, 34, hour.light),
    clouds(random, width, 20, Math.round(height * 0.24), 3),
    skyline(random, width, low, [height * 0.4, height * 0.62], [far], '#fff3d0', 8),
    skyline(random, width, low, [height * 0.22, height * 0.46], [mid, far], lit, 6),
    skyline(random, width, height, [height * 0.08, height * 0.28], [near, mid], lit, 5),
    painted(fade([dark, '#0d0b22']), (fill) => box(0, height - 22, width, 22, fill)),
    many(22, (at) => circle(at * 23 + 8, height - 12 + (at % 2) * 5, 3, at % 2 ? '#ff7f8f' : '#fff0c0')),
  ].join('');
};

/** A wet lane at night, with signs that nobody has to read. */
const lane: Moment = (random, height) => {
  // Shuffling once and then indexing keeps the three signs in different colours. The umbrella
  // repeats the first sign's colour, the coat takes the fourth, and the streaks on the street may
  // use any of the five.
  const neon = random.shuffled(['#ff6fb5', '#ffb84d', '#63d8ff', '#a98bff', '#7af0c1']);
  // x is the middle of the sign and y its top. The number of marks follows from the height: 78
  // gives three, at 18, 43 and 68 below the top. Dividing by 26 but stepping by 25 keeps the last
  // mark inside the frame. A sign under 26 tall would stay blank.
  const sign = (x: number, y: number, tall: number, colour: string) =>
    shineOf(x, y + tall / 2, tall, colour, 0.35) +
    `<rect x="${x - 15}" y="${y}" width="30" height="${tall}" rx="7" fill="#1b1636" stroke="${colour}" stroke-width="3"/>` +
    many(Math.floor(tall / 26), (at) =>
      at % 2 ? circle(x, y + 18 + at * 25, 6, colour) : line(`M${x - 7} ${y + 18 + at * 25}h14`, colour, 4),
    );
  const wall = (side: -1 | 1) => {
    // near is the outer picture edge and far the end of the wall down the lane. The upper corner
    // is moved outwards by 20, so the gap is 140 wide at the street (170 to 310) and 180 at the
    // top (150 to 330).
    const [near, far] = side === -1 ? [0, 170] : [width, 310];
    return (
      painted(fade(['#3b2f6e', '#211a47'], [side === -1 ? 0 : 1, 0, side === -1 ? 1 : 0, 0]), (fill) =>
        shape(`M${near} 0H${far + side * 20}L${far} ${height * 0.62}L${near} ${height * 0.84}Z`, fill),
      ) +
      many(8, (at) => {
        // Eight windows make two columns and four rows: the remainder picks the column, the halved
        // index the row. At height 500 the rows start at 30, 95, 160 and 225.
        const x = side === -1 ? 20 + (at % 2) * 62 : 396 + (at % 2) * 50;
        const y = 30 + Math.floor(at / 2) * (height * 0.13);
        // A dark window is an empty string and draws no colour, so the number of random draws
        // varies from wall to wall.
        return random.chance(0.65)
          ? box(x, y, 30, 38, random.pick(['#ffd98a', '#ffeec2', '#c7b4ff']), 3, 0.85)
          : '';
      })
    );
  };
  // Must equal the 0.62 written out in wall, or the far corners of the houses would leave the
  // street's edge.
  const street = height * 0.62;
  return [
    backdrop(width, height, '#1a1640', '#4a3a8c', '#c46aa8'),
    skyline(random, width, street + 4, [height * 0.24, height * 0.44], ['#5c4a9c', '#4a3c88'], '#ffe6a3', 7),
    ground(width, street, height, ['#7a4f96', '#241d4d']),
    wall(-1),
    wall(1),
    sign(random.int(120, 150), height * 0.16, 120, neon[0] as string),
    sign(random.int(332, 360), height * 0.1, 150, neon[1] as string),
    sign(random.int(166, 180), height * 0.36, 78, neon[2] as string),
    many(14, () =>
      oval(
        random.int(110, 370),
        random.int(Math.round(street + 16), height - 8),
        random.int(20, 80),
        5,
        random.pick(neon),
        0.5,
      ),
    ),
    // Somebody goes home under an umbrella.
    placed(
      random.int(210, 270),
      height * 0.86,
      sizeIn(height),
      line('M-7 0V-40M8 0V-40', '#241d3f', 10) +
        shape('M-24-36L-17-96Q0-108 17-96L24-36Z', neon[3] as string) +
        circle(0, -108, 14, '#2f2434') +
        line('M14-84V-150', '#e8def5', 3) +
        shape(
          'M-48-132C-46-186 74-186 76-132Q60-142 45-132 30-142 14-132-2-142-17-132-32-142-48-132Z',
          neon[0] as string,
        ),
    ),
  ].join('');
};

/** The view from the new flat. */
const sill: Moment = (random, height) => {
  const hour = pickHour(random, 'sunset', 'dusk', 'morning', 'rosy');
  const foot = height * 0.8;
  const wall = random.pick(['#fff4ea', '#f3ebfb', '#e9f3ee', '#ffeaf0']);
  const pot = random.pick(['#f08a7a', '#8f9cf0', '#f5c26b', '#7fc4ad']);
  // Nine leaves fan out from -88 to 88 degrees, the fifth standing upright. Their shared foot at
  // -38 lies behind the pot and its rim, which are painted later and hide the joint.
  const leaves = many(9, (at) =>
    placed(
      0,
      -38,
      1,
      shape('M0 0C-16-20-14-56 0-74 14-56 16-20 0 0Z', at % 2 ? '#4f9f78' : '#74c095'),
      at * 22 - 88,
    ),
  );
  // The town is painted across the whole width, then covered by a wall with a hole in it. The
  // even-odd rule leaves the inner rectangle open, from 54 to 426 and from 46 down to foot, so
  // foot has to stay below 46. Curtains, rod and sill follow and cover the raw edges.
  return [
    backdrop(width, height, ...hour.sky),
    sun(random.int(150, 330), height * 0.3, 30, hour.light),
    skyline(random, width, foot, [height * 0.2, height * 0.42], [hour.land[1], hour.land[0]], '#fff0c4', 7),
    bokeh(random, width, Math.round(height * 0.7), ['#fff', hour.light], 8),
    `<path fill="${wall}" fill-rule="evenodd" d="M0 0H480V${height}H0ZM54 46V${foot}H426V46Z"/>`,
    box(234, 46, 12, foot - 46, wall) + box(54, height * 0.42, 372, 10, wall),
    many(2, (at) => {
      // Mirrors one curtain to both sides. A reach of 76 lands at 114 on the left and at 366 on
      // the right.
      const [edge, inwards] = at ? [442, -1] : [38, 1];
      const fold = (reach: number) => `${edge + inwards * reach}`;
      return (
        shape(
          `M${edge} 34H${fold(76)}C${fold(74)} ${height * 0.3} ${fold(34)} ${height * 0.5} ${fold(52)} ${foot}H${edge}Z`,
          '#fff',
          0.86,
        ) +
        line(
          `M${fold(26)} 34C${fold(26)} ${height * 0.4} ${fold(10)} ${height * 0.6} ${fold(20)} ${foot}`,
          '#7a5a7a',
          3,
          0.14,
        )
      );
    }),
    line('M24 34H456', '#b98a68', 8),
    painted(fade(['#e5b88f', '#c98f68']), (fill) => box(24, foot, 432, 26, fill, 5)),
    placed(
      random.int(120, 180),
      foot + 2,
      sizeIn(height),
      leaves +
        painted(fade([pot, [pot, 0.6], '#7a4b5a']), (fill) => shape('M-34-46H34L26 0H-26Z', fill)) +
        box(-38, -52, 76, 14, pot, 4),
    ),
    placed(
      random.int(310, 350),
      foot,
      1,
      many(3, (at) =>
        box(
          -52 + at * 3,
          -16 - at * 16,
          100 - at * 10,
          15,
          ['#8f9cf0', '#ff9fb4', '#ffd27d'][at] as string,
          3,
        ),
      ),
    ),
  ].join('');
};

export const city = [roofs, lane, sill];
