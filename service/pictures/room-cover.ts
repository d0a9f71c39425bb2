/*
 * Composes portrait covers of 360 by 480 as SVG: a place behind, the anchor with a tool in the
 * middle, and a darkening foot over both. Each theme pairs a list of places with a list of tools,
 * and scene turns the two lists into a drawing function. One Random runs through the palette, the
 * tool, the place and the tilt in that order, so a draw added or moved anywhere changes what comes
 * after it for existing seeds. Tools get a function that draws the anchor's hand, so they needn't
 * know who is shown. A pose only shifts the figure and takes no draws.
 */
import { fade, painted } from '../../drawings/paint';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from '../../drawings/svg';
import { Random } from '../random';
import { figure, hand, type Sex } from './figure';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import {
  bokeh,
  clouds,
  fir,
  ground,
  moon,
  pickHour,
  ridge,
  shineOf,
  skyline,
  stars,
  sun,
  water,
} from './scenery';

/**
 * Many paths below write 360 and 480 out as plain numbers, so changing these two constants alone
 * would leave parts of the places at the old size.
 */
const width = 360;
const height = 480;

/**
 * Returns shapes in the measures of the cover, from its upper left corner. The figure is painted
 * over them later, so the middle is largely hidden.
 */
type Place = (random: Random, colours: Palette) => string;
/** What is at hand, in the measures of the figure, whose face is the origin. */
type Tool = (random: Random, colours: Palette, hold: Hold) => string;
/**
 * Draws the anchor's hand, with the elbow given in the measures of the group that the tool puts it
 * in. A tool on a changing side must mirror the elbow's x as well.
 */
type Hold = (elbow: readonly [number, number], gesture?: 'waves' | 'cheers') => string;

/** How the anchor stands: leaning by so many degrees, and this much lower. */
interface Pose {
  /**
   * Comes on top of the chance tilt of -4 to 4, so the anchor isn't upright even at 0.
   */
  readonly lean: number;
  /**
   * In pixels of the cover, since it is added to the position and isn't multiplied by the figure's
   * scale: 10 moves the face from y 232 to 242.
   */
  readonly drop: number;
}

/**
 * Binds a theme's places and tools into a function with the random and seed arguments that picture
 * drawings take, and a pose that may be left out. An entry that stands twice in a list comes up
 * more often.
 */
function scene(places: readonly Place[], tools: readonly Tool[]) {
  return (random: Random, anchor: string, { lean, drop }: Pose = { lean: 0, drop: 0 }) => {
    const colours = pickPalette(random);
    // `woman-17` gives the kind `woman` and the person `17`. A kind other than `man` is drawn as a
    // woman, and without a hyphen the person is an empty string.
    const [kind, person = ''] = anchor.split('-');
    const sex: Sex = kind === 'man' ? 'man' : 'woman';
    const x = random.int(165, 195);
    const scale = random.int(138, 158) / 100;
    // The tool is drawn here, before the place, though it is painted after it. Moving this call
    // into the svg below would change the order of draws and so the existing covers.
    const tool = random.pick(tools)(random, colours, (elbow, gesture) => hand(sex, person, elbow, gesture));
    // Arguments are painted from back to front. Figure and tool share one group, so the tool
    // follows scale, lean and drop. The dark band from y 350 to 480 comes last and thus also
    // covers the anchor's lower part, growing from clear to 0.45.
    return svg(
      width,
      height,
      random.pick(places)(random, colours),
      placed(x, 232 + drop, scale, figure(sex, person) + tool, random.int(-4, 4) + lean),
      painted(
        fade([
          ['#1c0f2b', 0, 0],
          ['#1c0f2b', 1, 0.45],
        ]),
        (fill) => box(0, 350, width, 130, fill),
      ),
    );
  };
}

/**
 * The given y is where the cord starts at the left edge. The ten lamps hang 36 apart from x 18 to
 * 342, and the sine keeps them between y + 12 and y + 32.
 */
const lamps = (random: Random, y: number) =>
  line(`M0 ${y}Q90 ${y + 44} 180 ${y + 8}T360 ${y + 6}`, '#7a5a6a', 2, 0.6) +
  many(10, (at) => {
    // The chance is added inside the sine, so it moves a lamp along the wave and can't push it out
    // of that range.
    const [x, at2] = [18 + at * 36, y + 22 + 10 * Math.sin(at * 1.3 + random.next())];
    return shineOf(x, at2, 20, '#ffdf8f', 0.7) + circle(x, at2, 4.5, '#fff6cf');
  });

const stage: Place = (random, { pale, accent }) => {
  const [dark, mid, light] = random.pick([
    ['#25124d', '#6a2f9c', '#e86bb4'],
    ['#10214f', '#3355a8', '#8fb4ff'],
    ['#3d0f3f', '#a02f78', '#ff9f9a'],
    ['#0f2f45', '#22789a', '#7fe0d0'],
  ] as const);
  // Beams come before the lamps, so that the housings cover where they start. Both count in steps
  // of 68: beam 2 starts around x 146, and its lamp hangs at 10 + 2 × 68, the same spot.
  return (
    backdrop(width, height, dark, mid, light) +
    many(6, (at) => {
      const top = 10 + at * 68;
      // This is an x too, not a height: the beam ends at y 470, up to 130 to either side of its
      // lamp. It widens from 10 at the top to 108 there.
      const foot = top + random.int(-130, 130);
      return painted(
        fade([
          [at % 2 ? accent : pale, 0, 0.5],
          [at % 2 ? accent : pale, 1, 0],
        ]),
        (fill) => shape(`M${top - 5} 0H${top + 5}L${foot + 54} 470H${foot - 54}Z`, fill),
      );
    }) +
    many(6, (at) => box(at * 68, 0, 20, 14, '#1a0f33', 4) + circle(10 + at * 68, 14, 7, '#fff')) +
    bokeh(random, width, 300, [pale, accent, '#fff'], 14)
  );
};

/** A room with a neon sign and foam on its walls, where the neighbours hear nothing. */
const studio: Place = (random, { accent }) => {
  const neon = random.pick(['#ff7fd0', '#7fd8ff', '#ffd36e', '#a98bff']);
  // Each sign is drawn around its own origin, since it is placed at x 76 or 284. The same path is
  // stroked twice, broad and half clear in the neon colour and then thin in white, which gives the
  // look of a lit tube.
  const sign = random.pick([
    'M0 34C-46 6-34-32 0-12 34-32 46 6 0 34Z',
    'M-30 26V-20L26-30V16M-30 26a10 8 0 1 1-1-1M26 16a10 8 0 1 1-1-1',
    'M8-36L-18 6H2L-8 38 22-8H2Z',
  ]);
  return (
    backdrop(width, height, '#2c2450', '#4a3a7a') +
    many(24, (at) => {
      // Four columns by six rows of foam tiles, starting at -4 so that the last column ends
      // exactly at 360. A light triangle from above and a dark one from below meet in the middle
      // of the tile and make it look raised.
      const [x, y] = [(at % 4) * 92 - 4, Math.floor(at / 4) * 82];
      return (
        shape(`M${x} ${y}h88L${x + 44} ${y + 39}Z`, '#fff', 0.05) +
        shape(`M${x} ${y + 78}h88L${x + 44} ${y + 39}Z`, '#000', 0.14)
      );
    }) +
    placed(
      random.pick([76, 284]),
      86,
      1,
      shineOf(0, 0, 110, neon, 0.6) + line(sign, neon, 9, 0.5) + line(sign, '#fff', 4),
    ) +
    shineOf(180, 300, 220, accent, 0.4)
  );
};

const dancefloor: Place = (random, { accent, pale, soft }) => {
  // The centre of the mirror ball. Its cord, its rays and the lines on it are all measured from
  // this x, so they must move together.
  const x = random.int(80, 280);
  const [dark, mid, light] = random.pick([
    ['#2a0f52', '#8f2f9f', '#ff7fb0'],
    ['#0f1f52', '#5a3fb0', '#c78fff'],
    ['#401040', '#d0447f', '#ffb27a'],
  ] as const);
  // The twelve rays stand 30 degrees apart, each turned by up to 14 more, so neighbours stay at
  // least 16 apart and keep their order. They are painted before the ball, which hides where they
  // meet. The cord ends at y 30, just inside the ball's upper edge at 26.
  return (
    backdrop(width, height, dark, mid, light) +
    many(12, (at) =>
      placed(x, 66, 1, shape('M0 0L500-26V26Z', at % 2 ? accent : pale, 0.13), at * 30 + random.int(0, 14)),
    ) +
    line(`M${x} 0V30`, pale, 3) +
    painted(fade(['#ffffff', soft, mid], [0.1, 0, 0.9, 1]), (fill) => circle(x, 66, 40, fill)) +
    line(
      `M${x - 37} 52H${x + 37}M${x - 40} 66H${x + 40}M${x - 37} 80H${x + 37}M${x - 18} 31Q${x - 30} 66 ${x - 18} 101M${x} 26V106M${x + 18} 31Q${x + 30} 66 ${x + 18} 101`,
      '#fff',
      2,
      0.6,
    ) +
    many(26, () =>
      placed(
        random.int(0, width),
        random.int(0, 330),
        1,
        box(-4, -4, 8, 8, random.pick(['#fff', pale, accent]), 2, 0.7),
        random.int(0, 90),
      ),
    )
  );
};

/**
 * Pairs of colours that the indoor places spread into backdrop, so an entry's order is the order
 * of the wall's fade.
 */
const walls = [
  ['#fff0e2', '#f7cfb8'],
  ['#f2eafc', '#cdb8ee'],
  ['#e6f2ee', '#b5d8cb'],
  ['#ffe9ef', '#f7bccd'],
  ['#e8effb', '#b7cbef'],
] as const;

/**
 * The origin is the middle of the pot's foot, so a caller gives the y of the shelf or floor it
 * stands on. It is about 140 high before scaling, or some 48 at the 0.34 used among books. The
 * nine leaves fan from -80 to 80 degrees and come first, so that the pot hides their lower ends.
 */
const plant = (x: number, foot: number, size: number, pot: string) =>
  placed(
    x,
    foot,
    size,
    many(9, (at) =>
      placed(
        0,
        -40,
        1,
        shape('M0 0C-18-26-16-76 0-100 16-76 18-26 0 0Z', at % 2 ? '#5aa97e' : '#8accA0'),
        at * 20 - 80,
      ),
    ) +
      shape('M-32-48H32L25 0H-25Z', pot) +
      box(-36, -54, 72, 13, pot, 4),
  );

const cosy: Place = (random, { strong, accent }) => {
  // The view below has a moon and stars whichever hour is picked, so only hours that suit them are
  // listed.
  const hour = pickHour(random, 'night', 'dusk', 'sunset', 'rosy');
  // The window's left edge. The lamp and the plant take the other side: with 20 they stand at 290
  // and 322, with 188 at 70 and 40.
  const x = random.pick([20, 188]);
  // The view has measures of its own, 362 by 457, and is scaled by .42 to about 152 by 192, the
  // size of the opening that the bars divide. Change one and the others must follow. The inner svg
  // also cuts off houses that run past the edge of the window.
  return (
    backdrop(width, height, ...random.pick(walls)) +
    box(x - 9, 38, 170, 210, '#fff', 10) +
    `<g transform="translate(${x} 47) scale(.42)"><svg width="362" height="457" viewBox="0 0 362 457">${backdrop(362, 457, ...hour.sky)}${stars(random, 362, 200, 24)}${moon(random.int(90, 270), 90, 30, hour.light)}${skyline(random, 362, 457, [90, 260], [hour.land[2], hour.land[1]], '#ffe6a3', 5)}</svg></g>` +
    box(x + 73, 47, 6, 192, '#fff') +
    box(x, 138, 152, 6, '#fff') +
    lamps(random, 12) +
    placed(
      x > 100 ? 70 : 290,
      0,
      1,
      line('M0 0V104', '#6a5360', 3) +
        shineOf(0, 140, 90, '#fff0b8', 0.8) +
        painted(fade([accent, strong]), (fill) => shape('M-14 104H14L44 144H-44Z', fill)),
    ) +
    plant(x > 100 ? 40 : 322, 470, 1.5, strong)
  );
};

const library: Place = (random, colours) => {
  const covers = [colours.strong, colours.accent, colours.main, '#fff', colours.soft, '#7a8fd0', '#f0a36f'];
  return (
    backdrop(width, height, ...random.pick(walls)) +
    many(4, (row) => {
      // The y of the board, at 100, 208, 316 and 424. Books are 84 high at most, so they stay
      // clear of the board above, 108 higher.
      const foot = 100 + row * 108;
      // Grows from book to book while the row is being drawn, so the books must be made in order,
      // and it starts afresh for each row.
      let x = 8;
      const books = many(16, () => {
        const [wide, tall] = [random.int(13, 26), random.int(56, 84)];
        // Kept before x moves on, since this is where the present book stands.
        const left = x;
        x += wide + 2;
        // The row is full. x only grows, so the remaining books of this row come out empty as
        // well.
        if (x > 354) return '';
        // Now and then a small plant stands in the place of a book.
        if (random.chance(0.1)) return plant(left + 12, foot, 0.34, '#f0a08a');
        return (
          box(left, foot - tall, wide, tall, random.pick(covers), 3) +
          box(left + 3, foot - tall + 10, wide - 6, 5, '#fff', 2, 0.5)
        );
      });
      // The board is painted after its books, and the thin dark strip beneath it serves as its
      // shadow.
      return books + box(0, foot, width, 11, '#b98a68') + box(0, foot + 11, width, 6, '#000', 0, 0.1);
    }) +
    box(0, 0, width, height, '#fff3e6', 0, 0.28) +
    shineOf(random.int(60, 300), 60, 170, '#ffe9b0', 0.7)
  );
};

/** A chair with wings, and screens that never sleep. */
const den: Place = (random, { accent }) => {
  // Shuffling and taking the first two gives two different colours, which two separate picks
  // wouldn't ensure.
  const [glow1, glow2] = random.shuffled(['#ff5fc8', '#5fd0ff', '#8f6bff', '#5ff0b8', '#ffb84d']) as [
    string,
    string,
  ];
  // x and y are the corner of the lit area of 132 by 84; the frame goes 5 beyond it on every side.
  // The three contents are built before one is picked, so the bars' five draws are spent on each
  // screen whatever it shows.
  const screen = (x: number, y: number) =>
    box(x - 5, y - 5, 142, 94, '#15102b', 9) +
    painted(fade([glow1, '#3a2a78', glow2], [0, 0, 1, 1]), (fill) => box(x, y, 132, 84, fill, 5)) +
    random.pick([
      shape(
        `M${x} ${y + 84}L${x + 40} ${y + 40} ${x + 66} ${y + 62} ${x + 96} ${y + 26} ${x + 132} ${y + 60}V${y + 84}Z`,
        '#150f2e',
        0.6,
      ) + circle(x + 100, y + 20, 9, '#fff', 0.9),
      many(5, (at) => box(x + 10, y + 12 + at * 13, random.int(30, 96), 6, '#fff', 3, 0.75)),
      circle(x + 66, y + 42, 26, '#150f2e', 0.5) +
        line(`M${x + 66} ${y + 8}V${y + 76}M${x + 32} ${y + 42}H${x + 100}`, '#fff', 2.5, 0.8),
    ]);
  // The chair is painted after the screens and the light strip and hides part of them. The figure,
  // which scene adds later, then sits in front of it.
  return (
    backdrop(width, height, '#140f2e', '#2b2058', '#4a2f7a') +
    shineOf(40, 120, 200, glow1, 0.55) +
    shineOf(330, 200, 220, glow2, 0.5) +
    screen(24, random.int(30, 60)) +
    screen(206, random.int(24, 54)) +
    line('M0 176H360', glow1, 4, 0.9) +
    line('M0 176H360', '#fff', 1.5) +
    painted(fade(['#3d3358', '#1b1530']), (fill) =>
      shape('M76 480C66 330 84 200 116 168 150 142 210 142 244 168 276 200 294 330 284 480Z', fill),
    ) +
    line('M108 440C100 320 112 226 134 196M252 440C260 320 248 226 226 196', accent, 7, 0.85)
  );
};

/** The same by day: a shelf of prizes, a soft chair, and cables that somebody has hidden. */
const playroom: Place = (random, { main, strong }) => {
  // y is the top of the board, and the toys are drawn upwards from it. The five places start at x
  // 30 and lie 66 apart, so the last one starts at 294 and ends before the board does at 346.
  const shelf = (y: number) =>
    many(5, (at) => {
      const x = 30 + at * 66;
      const colour = random.pick(['#ff9fb8', '#ffd07a', '#8fc6ff', '#b9a0ff', '#8fe0c4']);
      // The cup has its own gold and ignores the colour drawn above, which is spent all the same.
      return random.pick([
        circle(x + 16, y - 18, 17, colour) +
          circle(x + 10, y - 20, 2.4, '#3b2a4a') +
          circle(x + 22, y - 20, 2.4, '#3b2a4a'),
        box(x, y - 44, 34, 44, colour, 4) + box(x + 6, y - 36, 22, 14, '#fff', 3, 0.7),
        shape(
          `M${x + 4} ${y - 46}H${x + 30}Q${x + 28} ${y - 16} ${x + 17} ${y - 16}T${x + 4} ${y - 46}ZM${x + 12} ${y - 16}H${x + 22}L${x + 26} ${y}H${x + 8}Z`,
          '#f4c04f',
        ),
        plant(x + 16, y, 0.42, colour),
      ]);
    }) + box(14, y, 332, 9, '#fff', 4);
  return (
    backdrop(width, height, ...random.pick(walls)) +
    many(5, (at) => line(`M0 ${at * 76 + 40}H360`, '#fff', 22, 0.2)) +
    shelf(78) +
    shelf(166) +
    line('M14 184H346', random.pick(['#ff8fd0', '#8fc6ff', '#b9a0ff']), 4, 0.8) +
    painted(fade([main, strong]), (fill) =>
      shape('M70 480C60 330 80 214 112 190 150 166 210 166 248 190 280 214 300 330 290 480Z', fill),
    ) +
    line('M104 450C96 330 108 250 130 220M256 450C264 330 252 250 230 220', '#fff', 6, 0.6)
  );
};

const kitchen: Place = (random, { strong, accent, main }) => {
  // Six tiles to a row and nine rows. Odd rows are moved by 30, about half of the 61 from tile to
  // tile, which gives a running bond: row 0 starts at -30 and row 1 at 0.
  const tiles = many(54, (at) =>
    box((at % 6) * 61 + (Math.floor(at / 6) % 2) * 30 - 30, Math.floor(at / 6) * 40, 57, 36, '#fff', 4, 0.4),
  );
  const jars = many(5, (at) => {
    // The height is measured up from the shelf at y 122: a jar of 40 starts at 82, and its lid,
    // from 74 to 85, overlaps it by 3. It is drawn even if a plant takes the place.
    const [x, tall] = [30 + at * 70, random.int(34, 54)];
    return random.chance(0.25)
      ? plant(x + 14, 122, 0.5, accent)
      : box(x, 122 - tall, 36, tall, random.pick(['#f3a86a', '#b5d98a', '#f28f8f', '#fff3dc', main]), 8) +
          box(x + 3, 122 - tall, 8, tall - 6, '#fff', 4, 0.4) +
          box(x + 3, 114 - tall, 30, 11, '#b98a68', 3);
  });
  // The hooks hang from the rail at y 150 and reach down to 186. Each utensil starts there or 2
  // above it, so none floats free.
  const hanging = many(4, (at) => {
    const x = 62 + at * 78;
    return (
      line(`M${x} 150V186`, '#9a7f86', 3) +
      random.pick([
        circle(x, 206, 20, strong) + circle(x, 206, 14, '#fff', 0.2),
        box(x - 10, 184, 20, 36, '#c98f60', 8),
        oval(x, 204, 24, 36, '#d5cfdc'),
      ])
    );
  });
  return (
    backdrop(width, height, ...random.pick(walls)) +
    tiles +
    jars +
    box(0, 122, width, 12, '#c79a76') +
    line('M30 150H330', '#9a7f86', 4) +
    hanging +
    shineOf(180, 40, 200, '#fff3c9', 0.6)
  );
};

const atelier: Place = (random, colours) => {
  // Four pictures in two columns, 206 apart, and two rows, 150 apart. Each is moved a little and
  // has an hour of its own.
  const framed = many(4, (at) => {
    const [x, y] = [
      14 + (at % 2) * 206 + random.int(-6, 6),
      24 + Math.floor(at / 2) * 150 + random.int(-8, 8),
    ];
    const [wide, high] = [126, random.int(100, 132)];
    const hour = pickHour(random, 'sunset', 'noon', 'rosy', 'dusk', 'golden');
    // The height varies while the viewBox stays at 108 by 100, so `slice` fills the frame by
    // cropping instead of stretching. At a height of 132 the opening is 114 high, and the scene is
    // enlarged by 1.14 and loses some of its sides.
    return (
      box(x + 4, y + 6, wide, high, '#5a3a4a', 4, 0.18) +
      box(x, y, wide, high, '#fff', 4) +
      `<svg x="${x + 9}" y="${y + 9}" width="${wide - 18}" height="${high - 18}" viewBox="0 0 108 100" preserveAspectRatio="xMidYMid slice">${backdrop(108, 130, ...hour.sky)}${sun(random.int(20, 88), 34, 9, hour.light)}${ridge(random, 108, 66, 130, hour.land[0], 18, 2)}${ridge(random, 108, 84, 130, hour.land[2], 12, 2)}</svg>`
    );
  });
  return (
    backdrop(width, height, ...random.pick(walls)) +
    framed +
    lamps(random, 6) +
    plant(random.pick([34, 326]), 476, 1.3, colours.strong)
  );
};

const hillside: Place = (random) => {
  const hour = pickHour(random, 'noon', 'morning', 'golden', 'sunset', 'rosy');
  // Painted from far to near. The firs have their feet at y 360 and the meadow, which starts at
  // 350, comes after them, so it covers the lowest 10 and they seem to grow out of it.
  return (
    backdrop(width, height, ...hour.sky) +
    sun(random.int(50, 310), random.int(60, 110), 28, hour.light) +
    clouds(random, width, 20, 150, 5) +
    ridge(random, width, 230, height, hour.land[0], 80, 2, true) +
    ridge(random, width, 280, height, hour.land[1], 50, 2) +
    many(10, (at) => fir(at * 40 + random.int(-8, 8), 360, random.int(60, 120), hour.land[2])) +
    ground(width, 350, height, ['#8fcf8f', '#4f9a6b'])
  );
};

const seaside: Place = (random) => {
  const hour = pickHour(random, 'noon', 'morning', 'sunset', 'golden');
  // The sun's centre stays at y 200 or above with a radius of 30, so its disc doesn't go below the
  // horizon at 230. The sand comes after the water and its upper edge stays above 400, which hides
  // where the water ends.
  return (
    backdrop(width, height, ...hour.sky) +
    sun(random.int(50, 310), random.int(120, 200), 30, hour.light) +
    clouds(random, width, 20, 150, 5) +
    water(random, width, 230, 400, hour, 180) +
    painted(fade(['#fbe5c6', '#eac294']), (fill) => shape('M0 372Q150 330 360 380V480H0Z', fill))
  );
};

const street: Place = (random) => {
  const hour = pickHour(random, 'sunset', 'dusk', 'rosy', 'morning');
  // The far houses are taller and of one tone; the near ones are lower and darker and stand in
  // front. Their feet at 420 vanish behind the ground, which starts at 410 and is painted last.
  return (
    backdrop(width, height, ...hour.sky) +
    sun(random.int(60, 300), 90, 24, hour.light) +
    skyline(random, width, 400, [150, 280], [hour.land[0]], '#fff3cf', 5) +
    skyline(random, width, 420, [60, 190], [hour.land[2], hour.land[1]], '#ffe6a3', 4) +
    bokeh(random, width, 400, ['#ffd98a', '#ff9fb4', '#fff'], 16) +
    ground(width, 410, height, [hour.land[2], hour.land[3]])
  );
};

const microphone: Tool = (random, { accent }, hold) => {
  const body =
    painted(fade(['#5b5068', '#2b2336'], [0, 0, 1, 0]), (fill) => box(-7, 0, 14, 62, fill, 6)) +
    box(-9, -4, 18, 8, accent, 3) +
    painted(fade(['#f6f3fa', '#a59cb5']), (fill) => circle(0, -20, 18, fill)) +
    line('M-16-26H16M-18-18H18M-15-10H15M-8-36V-4M2-38V-3M11-34V-6', '#6f6680', 1.4, 0.7);
  // Which hand holds it. Position, tilt and elbow are all multiplied by this, so one drawing
  // serves both sides.
  const side = random.pick([-1, 1]);
  return placed(side * 34, 74, 0.92, placed(0, -8, 1, body, side * 24) + hold([side * 58, 96]));
};

/** On a stand, with a screen against the breath. */
const standing: Tool = (_, { accent }) =>
  placed(
    -44,
    88,
    1,
    line('M-70 90L-24 30 0 20', '#2b2336', 7) +
      painted(fade(['#f4f0f8', '#8d84a0']), (fill) => box(-17, -28, 34, 56, fill, 15)) +
      line('M-14-14H14M-14-4H14M-14 6H14', '#6f6680', 2) +
      box(-17, 12, 34, 7, accent) +
      `<circle cx="24" cy="-6" r="21" fill="#2b2336" fill-opacity=".25" stroke="#2b2336" stroke-width="3"/>`,
  );

/**
 * Nothing is held, so no hand is drawn. Odd notes go to the right and even ones to the left, at
 * least 72 from the middle, which keeps them off the face.
 */
const notes: Tool = (random, { accent, pale }) =>
  many(5, (at) =>
    placed(
      (at % 2 ? 1 : -1) * random.int(72, 100),
      random.int(-90, 70),
      random.int(8, 13) / 10,
      oval(0, 0, 18, 13, at % 2 ? accent : pale) + line('M8 0V-34Q20-30 22-18', at % 2 ? accent : pale, 4),
      random.int(-16, 16),
    ),
  );

const waving: Tool = (random, _, hold) => {
  const side = random.pick([-1, 1]);
  return placed(side * 88, 22, 0.95, hold([side * 14, 160], 'waves'));
};

/**
 * The handle is multiplied by the opposite sign of the hand, so the two are on different sides of
 * the mug.
 */
const mug: Tool = (random, { accent, strong }, hold) => {
  const side = random.pick([-1, 1]);
  return placed(
    side * 46,
    112,
    0.95,
    line(`M${side * -24}-14q${side * -24} 2 ${side * -20} 20t${side * 22} 14`, accent, 7) +
      painted(fade([accent, strong], [0, 0, 1, 1]), (fill) => box(-26, -30, 52, 58, fill, 10)) +
      shape('M0 14C-18 2-12-14 0-6 12-14 18 2 0 14Z', '#fff', 0.9) +
      line('M-9-42q-7-10 0-20M8-42q-7-10 0-20', '#fff', 4, 0.7) +
      placed(side * 24, 8, 1, hold([side * 40, 66])),
  );
};

/**
 * The hands come last, so that the fingers lie over the edges of the pages. Their elbows mirror
 * each other.
 */
const openBook: Tool = (random, _, hold) =>
  placed(
    0,
    128,
    1,
    shape(
      'M-74-26Q-36-40 0-24 36-40 74-26V34Q36 20 0 34-36 20-74 34Z',
      random.pick(['#f08aa0', '#7f9be8', '#f2b45f', '#7cc0a4']),
    ) +
      shape('M-66-28Q-34-38 0-24V26Q-34 14-66 26ZM66-28Q34-38 0-24V26Q34 14 66 26Z', '#fffaf2') +
      line(
        'M-56-16Q-34-22-12-14M-56-6Q-34-12-12-4M-56 4Q-34-2-12 6M56-16Q34-22 12-14M56-6Q34-12 12-4M56 4Q34-2 12 6',
        '#d5c6cf',
        2.4,
      ) +
      placed(-72, 18, 0.9, hold([-26, 60])) +
      placed(72, 18, 0.9, hold([26, 60])),
  );

/**
 * In the measures of the figure, around the face, so it must not be put inside the group of the
 * device in the hands. The arch is stroked twice, and the thinner coloured line leaves a dark rim.
 */
const headset = (colour: string) =>
  line('M-54 2C-60-92 60-92 54 2', '#2b2336', 9) +
  line('M-54 2C-60-92 60-92 54 2', colour, 3) +
  box(-66, -14, 22, 42, '#2b2336', 9) +
  box(44, -14, 22, 42, '#2b2336', 9) +
  box(-66, -4, 6, 22, colour, 3) +
  box(60, -4, 6, 22, colour, 3) +
  line('M-56 24Q-54 46-26 44', '#2b2336', 4) +
  circle(-24, 44, 5, colour);

const gamepad: Tool = (random, { accent }, hold) =>
  headset(random.pick(['#ff7fd0', '#7fd8ff', '#8ff0c0', '#ffd36e'])) +
  placed(
    0,
    134,
    1,
    painted(fade(['#ffffff', '#d5cbe6']), (fill) =>
      shape('M-44-22H44C70-22 78 34 60 36 44 36 40 18 26 18H-26C-40 18-44 36-60 36-78 34-70-22-44-22Z', fill),
    ) +
      line('M-36-8V8M-44 0H-28', '#4a3f5e', 6) +
      circle(32, -8, 5, accent) +
      circle(42, 2, 5, '#ff7f9e') +
      circle(22, 2, 5, '#7fb4ff') +
      placed(-66, 14, 0.9, hold([-30, 50])) +
      placed(66, 14, 0.9, hold([30, 50])),
  );

const phoneGame: Tool = (random, { accent }, hold) =>
  headset(random.pick(['#ff7fd0', '#7fd8ff', '#ffd36e'])) +
  placed(
    0,
    126,
    1,
    box(-62, -30, 124, 62, '#2b2336', 12) +
      painted(fade(['#ffd9a0', accent, '#6f59c0']), (fill) => box(-54, -24, 108, 50, fill, 6)) +
      circle(0, 0, 12, '#fff', 0.5) +
      placed(-64, 6, 0.9, hold([-30, 56])) +
      placed(64, 6, 0.9, hold([30, 56])),
  );

/**
 * The opening and the food come first and the bowl's front after them, so that its curved upper
 * edge covers the lower part and the food seems to lie inside.
 */
const bowl: Tool = (random, { accent, strong }, hold) =>
  placed(
    0,
    128,
    1,
    oval(0, -22, 128, 38, '#fff') +
      oval(0, -21, 114, 30, '#f6b26b') +
      line('M-40-24Q-20-34 0-22T40-24M-34-16Q-14-26 6-14T44-16', '#ffe2a6', 6) +
      oval(-26, -27, 30, 16, '#fffdf6') +
      circle(-26, -28, 7, '#ffb93d') +
      oval(30, -26, 24, 12, '#7cc58c') +
      painted(fade([accent, strong]), (fill) => shape('M-64-20Q0 4 64-20 58 34 0 38-58 34-64-20Z', fill)) +
      line('M-50 2Q0 24 50 2', '#fff', 3, 0.5) +
      line(`M38-30L${random.int(70, 84)}-108M46-28L${random.int(86, 98)}-104`, '#8a5a44', 5) +
      placed(-58, 12, 0.9, hold([-34, 54])),
  );

/**
 * The apron stays in the middle of the body. Only the ladle and its hand are placed by side.
 */
const ladle: Tool = (random, { accent }, hold) => {
  const side = random.pick([-1, 1]);
  return (
    shape('M-40 96Q0 116 40 96L52 172H-52Z', '#fff', 0.95) +
    line('M-40 96L-30 74M40 96L30 74', '#fff', 7) +
    shape('M0 150C-16 140-11 126 0 133 11 126 16 140 0 150Z', accent) +
    placed(
      side * 82,
      66,
      0.95,
      line('M0 10V-60', '#b9b0c6', 7) +
        painted(fade(['#f2eef7', '#a79db8']), (fill) => shape('M-24-74H24Q22-44 0-44T-24-74Z', fill)) +
        hold([side * 12, 104]),
    )
  );
};

const brush: Tool = (random, { accent }, hold) => {
  const side = random.pick([-1, 1]);
  // As many paints as blobs below, since the blob's number is the index here. With fewer, the cast
  // would hide an undefined colour.
  const paints = ['#ff7f9e', '#ffd05c', '#7fb4ff', '#7cc58c', '#b78af0'];
  return (
    placed(
      side * 76,
      70,
      0.95,
      line('M0 20V-52', '#c98f60', 6) +
        box(-5, -66, 10, 16, '#cfc6da', 2) +
        shape('M-6-66C-8-82 0-88 2-94 8-84 8-74 6-66Z', accent) +
        hold([side * 16, 104]),
    ) +
    placed(
      side * -46,
      138,
      1,
      painted(fade(['#f6dcb8', '#d9ac7a']), (fill) =>
        shape('M-46 4C-50-30 40-40 50-8 56 22 24 14 18 26 10 42-40 40-46 4Z', fill),
      ) + many(5, (at) => circle(-28 + at * 15, -8 - (at % 2) * 10, 7, paints[at] as string)),
    )
  );
};

const bouquet: Tool = (random, { deep }, hold) => {
  // Flowers use the first four of the five shuffled colours, so every bouquet goes without one of
  // them.
  const petals = random.shuffled(['#ffb3cc', '#fff', '#ffd98a', '#cdb5ff', '#ff9f8f']);
  return placed(
    random.pick([-44, 44]),
    118,
    1,
    many(9, (at) => oval(-48 + at * 12, -44 + (at % 3) * 9, 26, 15, at % 2 ? '#6fb985' : '#94d0a0')) +
      many(7, (at) => {
        // Flower 3 is the middle one of seven and gets 8 more height: it sits at about x 0.5 and y
        // -68, the top of the bunch.
        const [x, y] = [-40 + at * 13.5, -40 - (at % 2) * 20 - (at === 3 ? 8 : 0)];
        const colour = petals[at % 4] as string;
        // 1.047 is about a third of pi, so the six petals stand 60 degrees apart around the
        // centre, which is painted over them.
        return (
          many(6, (petal) =>
            circle(x + 9 * Math.cos(petal * 1.047), y + 9 * Math.sin(petal * 1.047), 7.5, colour),
          ) + circle(x, y, 5.5, '#ffc24d')
        );
      }) +
      shape('M-50-26L50-26 14 56H-14Z', '#fff6ee') +
      shape('M-50-26L0-8 14 56H-14Z', '#f3ddd0') +
      line('M-18 22Q0 32 18 22', deep, 4) +
      placed(0, 30, 0.95, hold([20, 52])),
  );
};

/**
 * Only the straps and their clasps are drawn, since the anchor is seen from the front. It takes no
 * draws and no hand.
 */
const rucksack: Tool = (_, { accent, strong }) =>
  painted(fade([accent, strong]), (fill) =>
    shape('M-66 92L-46 86-36 172H-60ZM66 92L46 86 36 172H60Z', fill),
  ) +
  box(-52, 126, 26, 8, '#fff', 3, 0.8) +
  box(26, 126, 26, 8, '#fff', 3, 0.8);

const cheering: Tool = (random, _, hold) => {
  const side = random.pick([-1, 1]);
  return placed(side * 84, 34, 0.95, hold([side * 18, 150], 'cheers'));
};

/**
 * The keys are the names of the themes and part of the seed of a moved cover, so renaming one
 * changes its pictures. Lengthening or reordering a list does so too.
 */
const scenes = {
  singing: scene([stage, studio, stage], [microphone, microphone, standing]),
  dancing: scene([dancefloor, stage], [notes, waving]),
  talking: scene([cosy, library], [mug, openBook, mug]),
  gaming: scene([den, playroom], [gamepad, phoneGame]),
  cooking: scene([kitchen], [bowl, ladle]),
  crafts: scene([atelier], [bouquet, brush]),
  outdoor: scene([hillside, seaside, street], [rucksack, cheering]),
};

export type RoomTheme = keyof typeof scenes;

/**
 * Portrait covers of live rooms: the anchor in front of what the room is about, with the tool of the trade at hand.
 * The seed is the anchor's sex and id (`woman-17`), so that cover and avatar show the same person.
 */
export const roomCover = picture('room-cover', scenes);

/** The same picture when the anchor has moved. */
export function movedRoomCover(theme: RoomTheme, seed: string, pose: Pose): string {
  // A new Random from the same string repeats the same draws at each call, so for one theme and
  // seed only the pose makes a difference. The seed serves twice, for chance and to say who the
  // anchor is.
  return scenes[theme](new Random(`${roomCover.kind}/${theme}/${seed}`), seed, pose);
}
