import type { Random } from '../world/random';
import { figure } from './figure';
import { pickPalette } from './palette';
import { picture } from './picture';
import { backdrop, box, circle, many, placed, shape, svg } from './svg';
import { textOfSeed, words } from './written';

/** A heading and a line below it beside somebody who looks forward to it. The seed holds both, and what its button says. */
export const banner = picture('banner', {
  wide: (random, seed) => {
    const [title = '', line = '', call = ''] = textOfSeed(seed).split('\n');
    const [width, height] = [730, 200];
    const { strong, deep, main, soft, accent } = pickPalette(random);
    return svg(
      width,
      height,
      backdrop(width, height, deep, strong, main),
      sparks(random, width, height, soft),
      circle(590, 110, 120, soft, 0.3),
      placed(590, 92, 0.95, figure(random.pick(['woman', 'man'] as const), seed)),
      words(title, { x: 44, y: 78, size: 40, colour: '#fff', weight: 700 }),
      words(line, { x: 44, y: 112, size: 21, colour: '#fff' }),
      call &&
        box(44, 134, 40 + call.length * 19, 38, accent, 19) +
          words(call, { x: 64, y: 160, size: 19, colour: deep, weight: 600 }),
    );
  },
  tall: (random, seed) => {
    const [title = '', line = ''] = textOfSeed(seed).split('\n');
    const [width, height] = [390, 844];
    const { strong, deep, main, pale, soft, accent } = pickPalette(random);
    return svg(
      width,
      height,
      backdrop(width, height, pale, soft, main),
      sparks(random, width, height, '#fff'),
      circle(195, 430, 170, '#fff', 0.35),
      circle(195, 430, 128, accent, 0.5),
      placed(195, 410, 1.7, figure('woman', seed)),
      shape('M0 650Q195 560 390 650V844H0Z', strong),
      words(title, { x: 195, y: 150, size: 42, colour: deep, anchor: 'middle', weight: 700 }),
      words(line, { x: 195, y: 192, size: 20, colour: deep, anchor: 'middle' }),
    );
  },
});

function sparks(random: Random, width: number, height: number, colour: string): string {
  return many(26, () =>
    circle(random.int(0, width), random.int(0, height), random.int(2, 12), colour, random.int(10, 45) / 100),
  );
}
