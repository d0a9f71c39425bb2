/*
 * Sets and takes back likes and favourites, and reports counts for posts, comments and people. One
 * handler serves both reactions and is given the reaction and the status that means "on". The
 * queries only read: they take a list of targets and answer for each from the same counting
 * helper. The snapshot query speaks of types by number, the others by name.
 */
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { jsonAsMapList } from '@/core/json/json-readers';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { comments } from '../../world/community/comments';
import { follows } from '../../world/community/follows';
import { type Reaction, reactions } from '../../world/community/reactions';
import { ownerOf, type Target } from '../../world/community/target';
import { ledger } from '../../world/money/ledger';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';
import { isOpenTo, targetIn } from './community-comment';

/** The numbers that the snapshot query has for the types. */
const typesByNumber: readonly (Target['type'] | null)[] = [
  null,
  'VIDEO',
  'COMMENT',
  'USER',
  'POST',
  'TOPIC',
  'PRODUCT_COMMENT',
];
/**
 * The way back from name to number, by position in the table: COMMENT gives 2 and POST gives 4.
 * Reordering the table would change what the app is told in both directions.
 */
const numberOf = (type: Target['type']) => typesByNumber.indexOf(type);

/** Does what the body asks for, and says what holds then. */
const operate = (reaction: Reaction, wanted: string) => (call: Call<Person>) => {
  const { world, user, body } = call;
  const target = targetIn(body);
  ownerOf(world, target);
  const status = body.string('targetStatus');
  // Visibility matters only for adding. Any other status removes the reaction, so a like can be
  // taken back after the target was hidden from the caller.
  if (status === wanted && !isOpenTo(call, target)) throw new BusinessError('404', '内容不存在或已删除');
  if (status === wanted) world.get(reactions).add(reaction, target, user.id);
  else world.get(reactions).remove(reaction, target, user.id);
  // Counted after the change. The last key is built from the reaction, giving `likeCount` or
  // `favoriteCount`.
  return {
    targetType: target.type,
    targetId: target.id,
    status,
    [`${reaction}Count`]: world.get(reactions).count(reaction, target),
  };
};

/**
 * Replies to a comment are found by its id as root, not through the counts of a target, so a
 * comment has a `commentCount` of 0 and its replies in `replyCount`. Other targets take both
 * numbers from `countsOf` of the comments.
 */
function countsOf(world: World, target: Target) {
  const under = target.type === 'COMMENT' ? null : world.get(comments).countsOf(target);
  return {
    likeCount: world.get(reactions).count('like', target),
    favoriteCount: world.get(reactions).count('favorite', target),
    commentCount: under?.comments ?? 0,
    replyCount: under?.replies ?? world.get(comments).repliesTo(target.id).length,
  };
}

/**
 * Each entry gets a reader of its own, so that it is read by the same rules as a body with a
 * single target.
 */
const targetsIn = (body: JsonObjectReader) =>
  jsonAsMapList(body.value('targets')).map((target) => targetIn(new JsonObjectReader(target)));

/** Likes, favourites, and the counts of everything that can have them. */
export const communityReaction: Family = {
  digits: ['targetId', 'userId'],
  endpoints: [
    post('/p/community/like/operate', 'user', operate('like', 'LIKED')),
    post('/p/community/favorite/operate', 'user', operate('favorite', 'FAVORITED')),

    post('/p/community/interaction/snapshot/query', 'anybody', ({ world, user, body }) =>
      jsonAsMapList(body.value('items')).flatMap((item) => {
        // A number outside the table, or something that isn't a number, finds nothing, and 0 finds
        // null. Such items are left out, so the answer can be shorter than the question and has to
        // be matched by type and id.
        const type = typesByNumber[Number(item.targetType)];
        if (!type) return [];
        const target = { type, id: String(item.targetId) };
        // Nobody signed in means false for both reactions, not a missing field.
        const did = (reaction: Reaction) =>
          user !== null && world.get(reactions).since(reaction, target, user.id) !== null;
        return {
          targetType: numberOf(type),
          targetId: target.id,
          stats: countsOf(world, target),
          viewerState: { liked: did('like'), favorited: did('favorite') },
        };
      }),
    ),
    post('/p/community/stats/targets/like/status/query', 'anybody', ({ world, user, body }) =>
      targetsIn(body).map((target) => ({
        targetType: target.type,
        targetId: target.id,
        liked: user !== null && world.get(reactions).since('like', target, user.id) !== null,
      })),
    ),
    post('/p/community/stats/targets/query', 'anybody', ({ world, body }) =>
      targetsIn(body).map((target) => ({
        targetType: target.type,
        targetId: target.id,
        ...countsOf(world, target),
      })),
    ),
    post('/p/community/stats/user/query', 'anybody', ({ world, body }) => {
      // The counts and the sum belong to the person named in the body, who need not be the caller.
      const userId = body.string('userId');
      return {
        userId,
        followingCount: world.get(follows).followedBy(userId).length,
        followerCount: world.get(follows).followersOf(userId).length,
        // The app lists tickets with the gifts, beneath this sum.
        sendDiamondTotal: world.get(ledger).spent(userId, ['gift_send', 'ticket_buy']),
      };
    }),
  ],
};
