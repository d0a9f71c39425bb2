import { Random } from '../world/random';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from './svg';

const width = 480;

const heights = [360, 480, 600, 640];

/** Known before it is drawn: the format is the first thing that chance decides. */
export function postPictureSize(theme: string, seed: string): { width: number; height: number } {
  return { width, height: new Random(`post/${theme}/${seed}`).pick(heights) };
}

/** Pictures as people post them: one small moment, in the formats that phones take. */
function moment(content: (random: Random, colours: Palette, height: number) => string) {
  return (random: Random) => {
    const height = random.pick(heights);
    const colours = pickPalette(random);
    return svg(
      width,
      height,
      backdrop(width, height, colours.pale, colours.soft, colours.main),
      content(random, colours, height),
    );
  };
}

export const postPicture = picture('post', {
  sea: moment((random, { accent, main, strong, deep }, height) => {
    const sea = height * 0.55;
    const x = random.int(110, 370);
    const glints = many(12, (at) =>
      line(`M${x - 50 + random.int(-16, 16)} ${sea + 14 + at * 12}h${random.int(30, 90)}`, '#fff', 4, 0.5),
    );
    const boat = placed(
      random.int(70, 400),
      sea + 6,
      random.int(6, 10) / 10,
      shape('M-44 0H44L28 24H-28Z', deep) +
        shape('M0-8V-84L40-8Z', '#fff') +
        shape('M-6-8V-64L-34-8Z', accent),
    );
    const beach = shape(
      `M0 ${height}V${height - 60}Q${random.int(140, 300)} ${height - 110} 480 ${height - 30}V${height}Z`,
      '#ffe9c9',
    );
    return (
      circle(x, sea - random.int(0, 60), 58, accent) +
      box(0, sea, width, height, strong) +
      box(0, sea, width, 60, main, 0, 0.5) +
      glints +
      boat +
      beach
    );
  }),
  mountains: moment((random, { accent, main, strong, deep }, height) => {
    const peaks = many(3, (at) => {
      const [x, top] = [at * 170 + random.int(20, 90), height * 0.3 + random.int(0, 60)];
      const snow = `M${x} ${top}l-34 46 18-8 16 14 16-14 18 8Z`;
      return (
        shape(`M${x - 190} ${height}L${x} ${top} ${x + 190} ${height}Z`, at % 2 ? strong : main) +
        shape(snow, '#fff', 0.9)
      );
    });
    const firs = many(11, (at) =>
      shape(`M${at * 48 - 20} ${height}l24-${random.int(70, 130)} 24 ${150}Z`, deep, 0.85),
    );
    return circle(random.int(80, 400), height * 0.2, 34, accent) + peaks + firs;
  }),
  city: moment((random, { accent, pale, strong, deep }, height) => {
    const towers = (count: number, low: number, high: number, fill: string, opacity: number) =>
      many(count, (at) => {
        const [wide, tall] = [width / count, height * (random.int(low, high) / 100)];
        const x = at * wide;
        const lit = many(Math.floor(tall / 26), (row) =>
          many(3, (column) =>
            random.chance(0.55)
              ? box(
                  x + 10 + column * (wide / 3.6),
                  height - tall + 12 + row * 26,
                  9,
                  13,
                  random.pick([accent, pale]),
                  2,
                  opacity,
                )
              : '',
          ),
        );
        return box(x, height - tall, wide - 3, tall, fill, 3) + lit;
      });
    return (
      circle(random.int(80, 400), height * 0.18, 30, accent, 0.9) +
      towers(6, 40, 68, strong, 0.5) +
      towers(5, 18, 46, deep, 0.95)
    );
  }),
  flowers: moment((random, { accent, pale, strong, deep }, height) =>
    many(13, (at) => {
      const [x, y] = [at * 38 + random.int(-8, 20), height * (random.int(24, 78) / 100)];
      const [petals, radius] = [random.int(5, 7), random.int(13, 24)];
      const colour = random.pick([accent, pale, strong, '#fff']);
      const head = many(petals, (petal) =>
        circle(
          x + radius * Math.cos((petal * 6.283) / petals),
          y + radius * Math.sin((petal * 6.283) / petals),
          radius * 0.72,
          colour,
        ),
      );
      return (
        line(`M${x} ${y}Q${x + random.int(-20, 20)} ${(y + height) / 2} ${x} ${height}`, '#5fa37a', 6) +
        oval(x + 16, (y + height) / 2 + 30, 40, 14, '#7dbd90') +
        head +
        circle(x, y, radius * 0.6, deep, 0.8)
      );
    }),
  ),
  coffee: moment((random, { accent, strong, deep, pale }, height) => {
    const table = height * 0.42;
    const cake =
      shape('M-56 10L44-26V22L-56 46Z', pale) +
      shape('M-56 10L44-26 56-14-44 24Z', accent) +
      circle(0, -14, 10, '#e2476b');
    return (
      box(0, table, width, height, '#d9a982') +
      many(5, (at) => line(`M0 ${table + 30 + at * 62}H480`, '#c38f67', 3, 0.6)) +
      box(54, 30, 170, table - 60, '#fff', 10, 0.5) +
      box(256, 30, 170, table - 60, '#fff', 10, 0.5) +
      placed(
        random.int(140, 200),
        height * 0.68,
        1,
        oval(0, 26, 250, 96, '#fff') +
          oval(0, 6, 168, 104, strong) +
          oval(0, 0, 144, 84, '#a46a48') +
          shape('M0 28C-44 0-26-28 0-10 26-28 44 0 0 28Z', '#ffe9d2'),
      ) +
      placed(362, height * 0.6, 1.1, oval(0, 26, 160, 50, deep, 0.25) + cake)
    );
  }),
  cat: moment((random, { accent, strong, deep, pale }, height) => {
    const fur = random.pick(['#fff4e8', '#f0b982', '#7e7387', '#d8c6ba', '#4b4153']);
    const ink = fur === '#4b4153' ? '#ffe08a' : '#38283a';
    const sleeping = line('M-44-8Q-32 2-20-8M20-8Q32 2 44-8', ink, 5);
    const awake =
      circle(-32, -8, 9, ink) +
      circle(32, -8, 9, ink) +
      circle(-29, -11, 3, '#fff') +
      circle(35, -11, 3, '#fff');
    const cat =
      oval(40, 74, 260, 150, fur) +
      line('M150 100Q230 90 200 20', fur, 26) +
      shape('M-74-30L-70-104-18-66ZM74-30L70-104 18-66Z', fur) +
      shape('M-60-48L-58-84-32-66ZM60-48L58-84 32-66Z', '#ffb3c4') +
      oval(0, 0, 164, 132, fur) +
      random.pick([sleeping, awake]) +
      oval(0, 12, 16, 11, '#e58a9c') +
      line('M-14 24Q-7 32 0 23 7 32 14 24M-64 8H-96M-62 22L-92 30M64 8H96M62 22L92 30', ink, 3, 0.7);
    return (
      box(40, 30, 150, height * 0.36, pale, 12, 0.8) +
      circle(400, 80, 34, accent, 0.7) +
      box(0, height * 0.72, width, height, strong) +
      oval(230, height * 0.8, 400, 130, deep, 0.5) +
      oval(230, height * 0.77, 390, 120, accent) +
      placed(200, height * 0.64, 1, cat)
    );
  }),
  food: moment((random, { accent, main, strong, pale }, height) => {
    const dishes = many(3, (at) => {
      const [x, y] = [[150, 350, 220][at] as number, height * ([0.3, 0.48, 0.78][at] as number)];
      const pieces = many(9, (piece) =>
        circle(
          x + 38 * Math.cos(piece * 0.7) * (piece % 2 ? 1 : 0.5),
          y + 38 * Math.sin(piece * 0.7) * (piece % 2 ? 1 : 0.5),
          random.int(12, 19),
          random.pick(['#f0806e', '#7cc58c', '#ffd873', '#fff4dc', '#d9536f']),
        ),
      );
      return (
        circle(x + 4, y + 8, 92, '#000', 0.08) +
        circle(x, y, 90, pale) +
        circle(x, y, 72, at % 2 ? accent : strong, 0.85) +
        pieces
      );
    });
    return (
      box(0, 0, width, height, main, 0, 0.5) +
      many(9, (at) => box(at * 60, 0, 26, height, '#fff', 0, 0.14)) +
      dishes +
      line(`M430 40L404 ${height * 0.4}M448 44L426 ${height * 0.4}`, '#8a5a44', 8)
    );
  }),
  stars: moment((random, { accent, strong, deep, pale }, height) => {
    const stars = many(60, () =>
      circle(
        random.int(0, width),
        random.int(0, height * 0.7),
        random.int(8, 26) / 10,
        random.pick(['#fff', accent, pale]),
        0.9,
      ),
    );
    const glow = oval(240, height * 0.82, 300, 110, accent, 0.35);
    const tent = placed(
      240,
      height * 0.84,
      1.1,
      shape('M-96 36L0-84 96 36Z', accent) + shape('M-28 36L0-84 28 36Z', '#fff3c9'),
    );
    return (
      backdrop(width, height, deep, strong, accent) +
      stars +
      line(`M${random.int(60, 300)} ${random.int(30, 90)}l90 40`, '#fff', 3, 0.8) +
      shape(
        `M0 ${height * 0.72}L130 ${height * 0.5} 240 ${height * 0.7} 360 ${height * 0.46} 480 ${height * 0.68}V${height}H0Z`,
        deep,
        0.8,
      ) +
      glow +
      box(0, height * 0.88, width, height, deep) +
      tent
    );
  }),
});
