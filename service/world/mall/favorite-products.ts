import { people } from '../people/people';
import { worldPart } from '../world';
import { products } from './products';

/** The products that each person likes, by the person's id; the newest last. */
export const favoriteProducts = worldPart('favoriteProducts', ({ world, random }) => {
  const offers = [...world.get(products).keys()];
  const some = () => new Set(random.shuffled(offers).slice(0, random.int(0, 9)));
  return new Map([...world.get(people).keys()].map((personId) => [personId, some()]));
});
