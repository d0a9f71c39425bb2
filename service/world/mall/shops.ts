import { people } from '../people/people';
import { worldPart } from '../world';
import { type ProductKind, shopPlans } from './product-texts';

export interface Shop {
  id: string;
  name: string;
  /** Somebody of this community. */
  ownerId: string;
  themes: readonly ProductKind['theme'][];
  /** What a parcel costs, in fen, and from which amount on it costs nothing. */
  freight: number;
  freeFrom: number;
  /** Whoever buys for so much pays that much less; both in fen. */
  deal: { from: number; off: number } | null;
}

export const shops = worldPart('shops', ({ world, random, ids }) => {
  const owners = random.shuffled([...world.get(people).keys()]);
  const all = Object.entries(shopPlans).map(([name, themes], at): Shop => {
    const from = random.pick([9_900, 19_900, 29_900]);
    return {
      id: ids.next(),
      name,
      ownerId: owners[at] as string,
      themes,
      freight: random.pick([0, 600, 800, 1000]),
      freeFrom: random.pick([4_900, 6_900, 8_800]),
      deal: random.chance(0.6) ? { from, off: Math.round(from / 1000) * 100 } : null,
    };
  });
  return new Map(all.map((shop) => [shop.id, shop]));
});
