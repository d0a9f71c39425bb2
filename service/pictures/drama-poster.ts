import type { Random } from '../world/random';
import { figure } from './figure';
import { type Palette, pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, box, circle, line, many, oval, placed, shape, svg } from './svg';
import { textOfSeed, words } from './written';

const [width, height] = [360, 480];

/** A poster: the heroes before the place they live in, and the title, which is the seed. */
function poster(scenery: (random: Random, colours: Palette) => string, isNight = false) {
  return (random: Random, seed: string) => {
    const colours = pickPalette(random);
    const { deep, strong, main, pale, soft } = colours;
    const sky = isNight ? [deep, strong, main] : [pale, soft, main];
    const first = random.pick(['woman', 'man'] as const);
    const title = textOfSeed(seed);
    const half = title.length > 6 ? Math.ceil(title.length / 2) : title.length;
    const lines = [title.slice(0, half), title.slice(half)].filter(Boolean);
    const size = Math.min(44, Math.floor(310 / half));
    return svg(
      width,
      height,
      backdrop(width, height, ...sky),
      scenery(random, colours),
      placed(118, 268, 1.15, figure(first, `${seed}/1`)),
      random.chance(0.8)
        ? placed(250, 290, 1.05, figure(first === 'woman' ? 'man' : 'woman', `${seed}/2`))
        : '',
      shape('M0 340Q180 300 360 340V480H0Z', deep, 0.88),
      ...lines.map((text, at) =>
        words(text, {
          x: 180,
          y: (lines.length === 1 ? 420 : 398) + at * (size + 8),
          size,
          colour: '#fff',
          anchor: 'middle',
          weight: 700,
          serif: true,
        }),
      ),
    );
  };
}

const stars = (random: Random, colour: string) =>
  many(36, () => circle(random.int(0, width), random.int(0, 220), random.int(8, 22) / 10, colour, 0.9));

export const dramaPoster = picture('drama', {
  city: poster((random, { strong, accent, pale }) =>
    many(7, (at) => {
      const tall = random.int(120, 280);
      const lit = many(Math.floor(tall / 30), (row) =>
        many(2, (column) =>
          random.chance(0.6)
            ? box(at * 54 + 10 + column * 18, 352 - tall + row * 30, 9, 14, accent, 2, 0.9)
            : '',
        ),
      );
      return box(at * 54, 340 - tall, 50, tall, at % 2 ? strong : pale, 3, 0.55) + lit;
    }),
  ),
  ancient: poster(
    (random, { main, strong, accent }) =>
      circle(random.int(80, 280), 96, 46, accent, 0.9) +
      shape('M0 260Q80 120 170 230T360 190V480H0Z', main, 0.8) +
      shape('M196 210L278 150 360 210ZM216 210H340V330H216Z', strong, 0.85) +
      many(
        5,
        (at) =>
          oval(34 + at * 74, 40 + 10 * Math.sin(at), 26, 32, '#e2474f') +
          line(`M${34 + at * 74} 0V24`, '#8a3b3b', 2),
      ),
  ),
  night: poster(
    (random, { pale, accent, deep }) =>
      stars(random, pale) +
      circle(random.int(60, 300), 90, 34, pale, 0.9) +
      shape('M0 300L60 210 100 250 170 150 240 250 300 190 360 280V480H0Z', deep, 0.8) +
      box(160, 196, 20, 26, accent, 2),
    true,
  ),
  home: poster(
    (random, { strong, accent, pale }) =>
      box(36, 50, 130, 150, '#fff', 8, 0.7) +
      line('M101 50V200M36 125H166', pale, 6) +
      box(210, 90, 110, 10, strong, 4) +
      many(4, (at) => box(216 + at * 25, 90 - random.int(24, 44), 18, 44, at % 2 ? accent : strong, 4)) +
      line('M262 100V150', strong, 3) +
      shape('M226 150H298L316 190H208Z', accent),
  ),
  fantasy: poster(
    (random, { pale, accent, soft }) =>
      stars(random, '#fff') +
      circle(180, 130, 90, pale, 0.35) +
      circle(180, 130, 66, accent, 0.9) +
      many(4, () => oval(random.int(20, 340), random.int(40, 240), 110, 26, soft, 0.5)),
    true,
  ),
});
