import { people } from '../people/people';
import { worldPart } from '../world';
import { products } from './products';

export interface Visit {
  id: string;
  productId: string;
  at: number;
}

/** Which products each person has looked at, by the person's id; the newest first, and each product once. */
export const browseLog = worldPart('browseLog', ({ world, random, ids }) => {
  const offers = [...world.get(products).keys()];
  const visits = () =>
    random
      .shuffled(offers)
      .slice(0, random.int(0, 30))
      .map(
        (productId): Visit => ({
          id: ids.next(),
          productId,
          at: world.birth - random.int(1, 20 * 24 * 60) * 60_000,
        }),
      );
  return new Map(
    [...world.get(people).keys()].map((personId) => [personId, visits().sort((a, b) => b.at - a.at)]),
  );
});
