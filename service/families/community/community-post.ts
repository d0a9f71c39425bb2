/*
 * Publishes, deletes and lists posts, and decides who may see them. Lists take the stored posts
 * newest first, drop what isn't wanted or may not be seen, cut out one page and only then build
 * the records. The same visibility rule guards the detail and delete endpoints, and the comments
 * and reactions that hang on a post. Paging and the check for blocks are shared with the rest of
 * the community's endpoints.
 */
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { jsonAsMapList } from '@/core/json/json-readers';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { picturePath } from '../../picture-path';
import { comments } from '../../world/community/comments';
import { follows } from '../../world/community/follows';
import { type Post, posts } from '../../world/community/posts';
import { reactions } from '../../world/community/reactions';
import { limits } from '../../world/limits';
import { type Person, people } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import { relations } from '../../world/people/relations';
import type { World } from '../../world/world';

const MOST_LETTERS = 2_000;
const MOST_PICTURES = 18;
const NORMAL = 1;
const DELETED = 5;

/**
 * No more than the visibility rules need, so that they can be asked without a whole call.
 */
export type Caller = Pick<Call<Person | null>, 'world' | 'user'>;

/** The community's lists are asked for by "pageNo" and "pageSize", and answer the entries and nothing else. */
export function somePage<T>(all: readonly T[], body: JsonObjectReader): readonly T[] {
  // Sizes are held between 1 and 100 and page numbers start at 1, so `slice` never gets a negative
  // start. Page 3 of size 20 starts at entry 40; a size of 500 becomes 100. A page past the end is
  // empty.
  const size = Math.min(Math.max(body.intValue('pageSize', 20), 1), 100);
  const first = (Math.max(body.intValue('pageNo', 1), 1) - 1) * size;
  return all.slice(first, first + size);
}

/**
 * Authors see their own posts whatever the setting. For others, 1 is open to everybody, 2 to
 * followers of the author, and 3 to nobody. A block in either direction hides even an open post.
 */
export function canSee({ world, user }: Caller, { authorId, visibility }: Post): boolean {
  if (authorId === user?.id) return true;
  if (user && (areApart(world, user.id, authorId) || visibility === 3)) return false;
  // Without a user only 1 passes, since there is nobody to look up among the followers.
  return visibility === 1 || (visibility === 2 && user !== null && world.get(follows).has(user.id, authorId));
}

/** One of the two doesn't want to see the other. */
export function areApart(world: World, personId: string, otherId: string): boolean {
  const all = world.get(relations);
  return all.hasBlocked(personId, otherId) || all.hasBlocked(otherId, personId);
}

/**
 * Doesn't check visibility; callers have to ask `canSee` first. `liked` and `favorited` are there
 * only for a signed-in caller, because spreading null adds no keys.
 */
export function postRecord({ world, user }: Caller, post: Post) {
  const target = { type: 'POST', id: post.id } as const;
  const author = world.get(people).get(post.authorId);
  const counts = world.get(comments).countsOf(target);
  const all = world.get(reactions);
  return {
    postId: post.id,
    authorId: post.authorId,
    authorNickName: author?.nickName,
    authorAvatarUrl: author?.avatar,
    level: author?.level,
    prettyNo: world.get(prettyNumbers).wornBy(post.authorId),
    content: post.content,
    visibility: post.visibility,
    status: NORMAL,
    mediaList: post.media.map(({ id, type, url, width, height }, sort) => ({
      id,
      mediaType: type,
      url,
      coverUrl: '',
      width,
      height,
      duration: 0,
      sort,
    })),
    likeCount: all.count('like', target),
    favoriteCount: all.count('favorite', target),
    commentCount: counts.comments,
    replyCount: counts.replies,
    ...(user && {
      liked: all.since('like', target, user.id) !== null,
      favorited: all.since('favorite', target, user.id) !== null,
    }),
    authorFollowStatus: world.get(follows).statusOf(user?.id, post.authorId),
    createdAt: beijingTime(post.at),
    updatedAt: beijingTime(post.at),
  };
}

/**
 * A hidden post gives the same error as a missing one, so the answer doesn't tell that it exists.
 */
function visiblePost(call: Call<Person | null>): Post {
  const found = call.world.get(posts).find(call.body.string('postId'));
  if (!found || !canSee(call, found)) throw new BusinessError('404', '动态不存在或已删除');
  return found;
}

/** A feed of those posts that are wanted, as far as the caller may see them. */
const feed =
  (isWanted: (call: Call<Person | null>, post: Post) => boolean) => (call: Call<Person | null>) => {
    // Filtering before paging keeps pages full: with 20 a page, a caller who may not see 5 of the
    // newest 25 posts still gets 20.
    const found = call.world
      .get(posts)
      .newest()
      .filter((post) => isWanted(call, post) && canSee(call, post));
    return somePage(found, call.body).map((post) => postRecord(call, post));
  };

export const communityPost: Family = {
  digits: ['postId', 'authorId', 'id', 'targetId'],
  endpoints: [
    post(
      '/p/community/post/public/page',
      'anybody',
      feed((_, { visibility }) => visibility === 1),
    ),
    post(
      '/p/community/post/following/page',
      'user',
      feed(({ world, user }, { authorId }) => user !== null && world.get(follows).has(user.id, authorId)),
    ),
    post(
      '/p/community/post/user/page',
      'anybody',
      feed(({ body }, { authorId }) => authorId === body.string('authorId')),
    ),
    post('/p/community/post/detail', 'anybody', (call) => postRecord(call, visiblePost(call))),
    post('/p/community/post/publish', 'user', ({ world, user, body }) => {
      const content = body.string('content').trim();
      // A media type that is missing, 0 or not a number becomes 1, and a missing address becomes
      // an empty string before `picturePath` gets it.
      const media = jsonAsMapList(body.value('mediaList')).map(({ mediaType, url }) => ({
        type: Number(mediaType) || 1,
        url: picturePath(String(url ?? '')),
        width: 0,
        height: 0,
      }));
      // Pictures without words are enough, and so are words without pictures. The content was
      // trimmed above, so spaces alone count as nothing.
      if (!content && media.length === 0) throw new BusinessError('400', '写点什么再发布吧');
      if ([...content].length > MOST_LETTERS)
        throw new BusinessError('400', `内容过长，最多${MOST_LETTERS}字`);
      if (media.length > MOST_PICTURES) throw new BusinessError('400', `最多只能上传${MOST_PICTURES}张图片`);
      world.get(limits).expectFew(`posts/${user.id}`, 30, 60_000);
      // Only 1, 2 and 3 are taken over. Anything else, such as 7, falls back to 1, which is
      // visible to everybody.
      const visibility = ([1, 2, 3] as const).find((code) => code === body.intValue('visibility')) ?? 1;
      const { id } = world.get(posts).add({ authorId: user.id, content, visibility }, media);
      return { postId: id, status: NORMAL };
    }),
    post('/p/community/post/delete', 'user', (call) => {
      // Whoever may not see the post gets the 404 of `visiblePost`; the 403 is for those who see
      // it but didn't write it.
      const { id, authorId } = visiblePost(call);
      if (authorId !== call.user.id) throw new BusinessError('403', '只能删除自己的动态');
      call.world.get(posts).remove(id);
      return { postId: id, status: DELETED };
    }),

    post('/p/community/like/my/page', 'user', (call) => {
      const { world, user, body } = call;
      // The time of the caller's like, or 0 where there is none, which the filter below then
      // drops.
      const since = (id: string) => world.get(reactions).since('like', { type: 'POST', id }, user.id) ?? 0;
      // Ordered by when the caller liked them, latest first, not by the age of the posts. Likes on
      // posts that have since been hidden from the caller are left out. `filter` makes a new
      // array, so sorting in place doesn't disturb the stored order.
      const liked = world
        .get(posts)
        .newest()
        .filter((post) => since(post.id) > 0 && canSee(call, post))
        .sort((a, b) => since(b.id) - since(a.id));
      return somePage(liked, body).map((post) => ({
        post: postRecord(call, post),
        targetId: post.id,
        targetType: 'POST',
        likedAt: beijingTime(since(post.id)),
      }));
    }),
  ],
};
