import { svg } from '../../drawings/svg';
import { hash, Random } from '../random';
import { cat } from './moments/cat';
import { city } from './moments/city';
import { coffee } from './moments/coffee';
import { flowers } from './moments/flowers';
import { food } from './moments/food';
import { type Moment, width } from './moments/moment';
import { mountains } from './moments/mountains';
import { sea } from './moments/sea';
import { stars } from './moments/stars';
import { picture } from './picture';

const heights = [360, 480, 600, 640];

/** Known before it is drawn: the format is the first thing that chance decides. */
export function postPictureSize(theme: string, seed: string): { width: number; height: number } {
  return { width, height: new Random(`post/${theme}/${seed}`).pick(heights) };
}

/**
 * The seed is a post, which moment its first picture shows if that matters, and the picture's place in it (`12.3-0`):
 * pictures that stand side by side show different things.
 */
const oneOf = (moments: readonly Moment[]) => (random: Random, seed: string) => {
  const height = random.pick(heights);
  const moment = moments[momentOf(seed, moments.length)] as Moment;
  return svg(width, height, moment(random, height));
};

function momentOf(seed: string, count: number): number {
  const [post = '', place] = seed.split('-');
  const at = Number(place) || 0;
  // Pictures stand in threes; three kinds would otherwise stand in columns.
  const row = count % 3 === 0 ? Math.floor(at / 3) : 0;
  const [, first] = post.split('.');
  return ((first ? Number(first) : hash(post)) + at + row) % count;
}

const moments = { sea, mountains, city, flowers, coffee, cat, food, stars };

/** Two pictures of one scene look alike. */
export const postScene = (theme: keyof typeof moments, seed: string): string =>
  `${theme}/${momentOf(seed, moments[theme].length)}`;

/** Pictures as people post them: one small moment, in the formats that phones take. */
export const postPicture = picture('post', {
  sea: oneOf(sea),
  mountains: oneOf(mountains),
  city: oneOf(city),
  flowers: oneOf(flowers),
  coffee: oneOf(coffee),
  cat: oneOf(cat),
  food: oneOf(food),
  stars: oneOf(stars),
});
