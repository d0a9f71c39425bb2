import { BusinessError } from '../../business-error';
import { dramas } from '../films/dramas';
import { reviews } from '../mall/reviews';
import { people } from '../people/people';
import type { World } from '../world';
import { comments } from './comments';
import { posts } from './posts';

/** What a like, a comment or a report is about, as requests name it. A video is an episode of a drama. */
export interface Target {
  type: 'POST' | 'VIDEO' | 'TOPIC' | 'COMMENT' | 'USER' | 'PRODUCT_COMMENT';
  id: string;
}

/** Whose it is; undefined when there is no such thing. Nobody owns an episode. */
export function findOwner(world: World, { type, id }: Target): string | null | undefined {
  const owners: Record<Target['type'], () => string | null | undefined> = {
    POST: () => world.get(posts).find(id)?.authorId,
    VIDEO: () =>
      [...world.get(dramas).values()].some(({ episodes }) => episodes.some((one) => one.id === id))
        ? null
        : undefined,
    TOPIC: () => undefined,
    COMMENT: () => world.get(comments).find(id)?.authorId,
    USER: () => world.get(people).get(id)?.id,
    PRODUCT_COMMENT: () => world.get(reviews).find((review) => review.id === id)?.authorId,
  };
  return Object.hasOwn(owners, type) ? owners[type]() : undefined;
}

/** Fails when there is no such thing. */
export function ownerOf(world: World, target: Target): string | null {
  const owner = findOwner(world, target);
  if (owner === undefined) throw new BusinessError('404', '内容不存在或已删除');
  return owner;
}
