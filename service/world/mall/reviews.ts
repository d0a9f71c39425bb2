import { productPicture } from '../../pictures/product-picture';
import { worldPart } from '../world';
import { orders } from './orders';
import { reviewEndings, reviewOpenings, shopApologies, shopReplies } from './product-texts';
import { products } from './products';

/** What a buyer says of one line of an order. */
export interface Review {
  id: string;
  orderLineId: string;
  productId: string;
  skuName: string;
  authorId: string;
  /** From 1 to 5. */
  score: number;
  content: string;
  pictures: readonly string[];
  isAnonymous: boolean;
  at: number;
  reply: { content: string; at: number } | null;
}

/** 0 good, 1 middling, 2 bad. */
export const ratingOf = ({ score }: Review): number => (score >= 4 ? 0 : score === 3 ? 1 : 2);

/** All reviews, the newest last. Most orders that have arrived are reviewed. */
export const reviews = worldPart('reviews', ({ world, random, ids }): Review[] => {
  const arrived = world
    .get(orders)
    .everything()
    .filter(({ status }) => status === 'received');
  const all = arrived.flatMap((order) => {
    const own = order.lines.flatMap((line): Review[] => {
      const product = world.get(products).get(line.productId);
      if (!product || random.chance(0.25)) return [];
      const score = random.pick([5, 5, 5, 5, 5, 5, 4, 4, 4, 3, 2]);
      const opinion = random.pick(score > 3 ? product.kind.praise : product.kind.complaint);
      const id = ids.next();
      const at = (order.endedAt ?? order.createdAt) + random.int(1, 40) * 3_600_000;
      if (at > world.birth) return [];
      const pictures = Array.from({ length: random.chance(0.35) ? random.int(1, 4) : 0 }, (_, at) =>
        // The same thing as the shop's, on another table.
        productPicture.path(product.kind.theme, `${product.look}-${Number(id.slice(-5)) + at}`),
      );
      return [
        {
          id,
          orderLineId: line.id,
          productId: product.id,
          skuName: line.skuName,
          authorId: order.buyerId,
          score,
          content: [random.pick(reviewOpenings), opinion, score > 3 ? random.pick(reviewEndings) : ''].join(
            '',
          ),
          pictures,
          isAnonymous: random.chance(0.12),
          at,
          reply: random.chance(0.3)
            ? { content: random.pick(score > 3 ? shopReplies : shopApologies), at: at + 7_200_000 }
            : null,
        },
      ];
    });
    // Buyers review all that an order brought, or nothing of it.
    return own.length === order.lines.length ? own : [];
  });
  return all.sort((a, b) => a.at - b.at);
});
