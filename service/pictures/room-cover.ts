import type { Random } from '../world/random';
import { figure } from './figure';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from './svg';

const width = 360;
const height = 480;

function scene(
  behind: (random: Random, colours: Palette) => string[],
  inFront: (random: Random, colours: Palette) => string,
) {
  return (random: Random, anchor: string) => {
    const colours = pickPalette(random);
    const [sex, person = ''] = anchor.split('-');
    const host = figure(sex === 'man' ? 'man' : 'woman', person);
    const x = random.int(150, 210);
    const scale = random.int(125, 150) / 100;
    return svg(
      width,
      height,
      ...behind(random, colours),
      placed(x, 480 - 118 * scale, scale, host),
      inFront(random, colours),
    );
  };
}

const day = ({ pale, soft, main }: Palette) => backdrop(width, height, pale, soft, main);
const night = ({ deep, strong, main }: Palette) => backdrop(width, height, deep, strong, main);

const lights = (random: Random, { pale, accent }: Palette) =>
  many(16, () =>
    circle(
      random.int(0, width),
      random.int(0, 300),
      random.int(4, 20),
      random.pick([pale, accent]),
      random.int(12, 40) / 100,
    ),
  );

const beams = (random: Random, { pale, accent }: Palette) =>
  many(4, (at) => {
    const top = 30 + at * 100;
    const foot = top + random.int(-140, 140);
    return shape(`M${top - 6} 0H${top + 6}L${foot + 60} 480H${foot - 60}Z`, at % 2 ? accent : pale, 0.16);
  });

function mirrorBall(random: Random, { pale, accent, soft }: Palette): string {
  const x = random.int(70, 290);
  const rays = many(9, (at) => {
    const angle = at * 0.7 + random.next() * 0.3;
    return line(
      `M${x} 74L${Math.round(x + 420 * Math.cos(angle))} ${Math.round(74 + 420 * Math.sin(angle))}`,
      at % 2 ? accent : pale,
      7,
      0.2,
    );
  });
  const mirrors = `M${x - 38} 62H${x + 38}M${x - 38} 86H${x + 38}M${x - 14} 37V111M${x + 14} 37V111`;
  return rays + line(`M${x} 0V36`, pale, 3) + circle(x, 74, 40, soft) + line(mirrors, '#fff', 3, 0.6);
}

function window(random: Random, { pale, deep, strong, accent }: Palette): string {
  const x = random.pick([24, 196]);
  const moon = circle(x + random.int(40, 100), random.int(90, 130), 18, accent);
  const stars = many(9, () => circle(random.int(x + 10, x + 130), random.int(70, 210), 1.8, '#fff', 0.9));
  return (
    box(x - 8, 48, 156, 196, pale, 14) +
    box(x, 56, 140, 180, deep, 8) +
    moon +
    stars +
    box(x + 67, 56, 6, 180, pale) +
    box(x, 143, 140, 6, pale) +
    box(x - 18, 240, 176, 12, strong, 6, 0.5)
  );
}

const lanterns = ({ strong, accent }: Palette) =>
  line('M0 20Q90 64 180 26T360 24', strong, 2.5, 0.6) +
  many(9, (at) => circle(20 + at * 40, 40 + 9 * Math.sin(at * 1.6), 7, at % 2 ? '#fff' : accent));

const screens = (random: Random, { deep, accent, pale, soft }: Palette) =>
  many(3, (at) => {
    const x = [14, 128, 242][at] as number;
    const y = random.int(40, 90);
    const bars = many(4, (row) =>
      box(x + 12, y + 16 + row * 16, random.int(24, 80), 7, row % 2 ? accent : soft, 3, 0.9),
    );
    return (
      box(x - 3, y - 3, 110, 88, accent, 12, 0.7) +
      box(x, y, 104, 82, deep, 10) +
      bars +
      circle(x + 88, y + 14, 4, pale)
    );
  }) + line('M0 230H360M0 262H360M0 300H360M60 200L0 330M180 200V330M300 200L360 330', accent, 2, 0.35);

const shelf = (random: Random, { strong, deep, accent, pale, main }: Palette) =>
  many(2, (row) => {
    const y = 120 + row * 96;
    const jars = many(6, (at) => {
      const tall = random.int(30, 56);
      const x = 22 + at * 56;
      return (
        box(x, y - tall, 36, tall, random.pick([accent, pale, main, strong]), 8) +
        box(x + 5, y - tall - 8, 26, 9, deep, 3, 0.7)
      );
    });
    return jars + box(0, y, width, 10, strong, 0, 0.8);
  });

const frames = (random: Random, { pale, strong, accent, main, soft }: Palette) =>
  many(4, (at) => {
    const x = 20 + (at % 2) * 176 + random.int(-6, 10);
    const y = 30 + Math.floor(at / 2) * 130 + random.int(-6, 10);
    const petals = many(6, (petal) =>
      circle(
        x + 70 + 20 * Math.cos(petal * 1.05),
        y + 52 + 20 * Math.sin(petal * 1.05),
        13,
        petal % 2 ? accent : main,
      ),
    );
    return (
      box(x, y, 142, 108, pale, 6) +
      box(x + 8, y + 8, 126, 92, soft, 3) +
      petals +
      circle(x + 70, y + 52, 10, strong)
    );
  });

function hills(random: Random, { accent, main, strong, deep }: Palette): string {
  const sun = circle(random.int(60, 300), random.int(70, 120), 38, accent);
  const clouds = many(3, () => {
    const x = random.int(20, 300);
    const y = random.int(40, 150);
    return oval(x, y, 90, 24, '#fff', 0.7) + oval(x + 12, y - 10, 44, 28, '#fff', 0.7);
  });
  const trees = many(7, (at) => {
    const x = at * 56 + random.int(0, 20);
    return shape(`M${x} 300L${x + 22} ${random.int(214, 240)} ${x + 44} 300Z`, at % 2 ? strong : deep, 0.75);
  });
  return (
    sun +
    clouds +
    shape('M0 250Q90 150 190 240T360 210V480H0Z', main) +
    trees +
    shape('M0 300Q180 256 360 300V480H0Z', strong)
  );
}

const microphone = (random: Random) =>
  placed(
    random.int(60, 110),
    396,
    1.15,
    box(-7, 10, 14, 110, '#4a4054', 7) +
      box(-22, -44, 44, 62, '#d9d4e2', 22) +
      line('M-20-24H20M-22-10H22M-20 4H20', '#8d849c', 3),
    random.int(12, 26),
  );

const notes = (random: Random, { accent, pale }: Palette) =>
  many(5, (at) =>
    placed(
      random.pick([random.int(16, 64), random.int(290, 336)]),
      random.int(150, 440),
      random.int(8, 14) / 10,
      oval(0, 0, 18, 13, at % 2 ? accent : pale) + line('M8 0V-34Q20-30 22-18', at % 2 ? accent : pale, 4),
      random.int(-16, 16),
    ),
  );

const mug = (random: Random, { accent, strong }: Palette) =>
  placed(
    random.pick([64, 296]),
    420,
    1.2,
    line('M28-20q26 2 22 22t-24 18', accent, 8) +
      box(-32, -34, 64, 74, accent, 12) +
      shape('M0 16C-22 0-14-18 0-8 14-18 22 0 0 16Z', strong) +
      line('M-12-46q-8-12 0-24M10-46q-8-12 0-24', '#fff', 4, 0.8),
  );

const gamepad = (random: Random, { accent, deep, pale }: Palette) =>
  placed(
    random.int(150, 210),
    438,
    1.25,
    box(-66, -28, 132, 60, pale, 30) +
      line('M-38-8V12M-48 2H-28', deep, 7) +
      circle(32, -6, 7, accent) +
      circle(46, 8, 7, deep),
    random.int(-8, 8),
  );

const bowl = (random: Random, { accent, pale, strong }: Palette) =>
  placed(
    random.int(120, 240),
    430,
    1.3,
    oval(0, -8, 124, 34, pale) +
      oval(-20, -14, 34, 18, '#ffd873') +
      oval(18, -12, 40, 18, '#7cc58c') +
      oval(0, -6, 26, 12, '#f0806e') +
      shape('M-62-8H62Q54 46 0 48-54 46-62-8Z', accent) +
      line('M-44 14Q0 30 44 14', strong, 4, 0.6),
  );

const bouquet = (random: Random, { accent, pale, strong, deep }: Palette) =>
  placed(
    random.pick([70, 290]),
    400,
    1.2,
    line('M0 70L-24 0M0 70L0-14M0 70L26 0', '#6fae7d', 5) +
      many(
        3,
        (at) =>
          many(5, (petal) =>
            circle(
              at * 26 - 26 + 10 * Math.cos(petal * 1.257),
              -8 - (at % 2) * 14 + 10 * Math.sin(petal * 1.257),
              8,
              at % 2 ? accent : pale,
            ),
          ) + circle(at * 26 - 26, -8 - (at % 2) * 14, 6, strong),
      ) +
      shape('M-30 30H30L16 86H-16Z', deep),
  );

const tent = (random: Random, { accent, pale, deep }: Palette) =>
  placed(
    random.pick([66, 294]),
    430,
    1.1,
    shape('M-70 46L0-56 70 46Z', accent) +
      shape('M-20 46L0-56 20 46Z', deep) +
      line('M0-56L-8-70M0-56L8-70', pale, 4),
  );

/**
 * Portrait covers of live rooms: the anchor in front of what the room is about, with the tool of the trade at hand.
 * The seed is the anchor's sex and id (`woman-17`), so that cover and avatar show the same person.
 */
export const roomCover = picture('room-cover', {
  singing: scene(
    (random, colours) => [night(colours), beams(random, colours), lights(random, colours)],
    microphone,
  ),
  dancing: scene(
    (random, colours) => [night(colours), mirrorBall(random, colours), lights(random, colours)],
    notes,
  ),
  talking: scene((random, colours) => [day(colours), window(random, colours), lanterns(colours)], mug),
  gaming: scene((random, colours) => [night(colours), screens(random, colours)], gamepad),
  cooking: scene((random, colours) => [day(colours), shelf(random, colours)], bowl),
  crafts: scene((random, colours) => [day(colours), frames(random, colours)], bouquet),
  outdoor: scene((random, colours) => [day(colours), hills(random, colours)], tent),
});
