/*
 * Publishes, lists and deletes comments, and holds the helpers by which reactions and follow lists
 * read targets and show people. A comment hangs on a target and may belong to a thread one level
 * deep: each reply names the thread's root and the comment it answers. Reading goes from the
 * stored comments through the visibility of their target and the blocks between people to one page
 * of records. Publishing runs its checks first and stores last, so a refused comment changes no
 * counts.
 */
import { clock } from '@/core/async/clock';
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { type Comment, comments } from '../../world/community/comments';
import { posts } from '../../world/community/posts';
import { reactions } from '../../world/community/reactions';
import { ownerOf, type Target } from '../../world/community/target';
import { limits } from '../../world/limits';
import { newIds } from '../../world/new-ids';
import { accounts } from '../../world/people/accounts';
import { type Person, people } from '../../world/people/people';
import type { World } from '../../world/world';
import { areApart, type Caller, canSee, somePage } from './community-post';

const MOST_LETTERS = 300;
/** The same words again, so soon after, are a slip or spam. */
const REPEAT_MS = 60_000;
/** Somebody has to look at these first. */
const SUSPICIOUS = /加微信|加V|代购/i;

/** What a body names as its target. */
export const targetIn = (body: JsonObjectReader): Target => ({
  type: body.string('targetType') as Target['type'],
  id: body.string('targetId').trim(),
});

/** What is said of a post is no more public than the post. */
export function isOpenTo(caller: Caller, { type, id }: Target): boolean {
  // A post answers for itself through `canSee`, while a comment passes the question on to its own
  // target until something other than a comment is reached. A comment on a followers-only post is
  // therefore closed to whoever doesn't follow the author.
  if (type === 'POST') {
    const post = caller.world.get(posts).find(id);
    return post !== null && canSee(caller, post);
  }
  const comment = type === 'COMMENT' ? caller.world.get(comments).find(id) : null;
  // Types other than POST and COMMENT have no visibility of their own here and count as open, as
  // does a comment id that finds nothing.
  return comment === null || isOpenTo(caller, comment.target);
}

/** Somebody as comments and follow lists show them. */
export function displayOf(world: World, personId: string) {
  // An unknown person comes back as the empty result of the lookup, so callers have to expect no
  // record.
  const person = world.get(people).get(personId);
  return (
    person && {
      userId: person.id,
      nickName: person.nickName,
      avatarUrl: person.avatar,
      signature: person.signature,
      gender: person.sex === null ? 0 : person.sex === 'man' ? 1 : 2,
      level: person.level,
      status: world.get(accounts).statusOf(person.id),
    }
  );
}

/**
 * A comment that starts a thread has no `reply`: its root, parent and addressee ids go out as 0. A
 * reply carries those ids but a `replyCount` of 0, because replies are counted at the root only.
 * `replyToActor` is filled only if the reply was marked as naming somebody.
 */
function commentRecord({ world, user }: Caller, comment: Comment) {
  const { id, target, reply, authorId } = comment;
  const self = { type: 'COMMENT', id } as const;
  const to = reply?.isNamed ? displayOf(world, reply.toId) : null;
  return {
    commentId: id,
    targetType: target.type,
    targetId: target.id,
    rootId: reply?.rootId ?? 0,
    parentId: reply?.parentId ?? 0,
    replyToActorId: reply?.toId ?? 0,
    replyToActor: to,
    replyToUserName: to?.nickName ?? null,
    actorId: authorId,
    actor: displayOf(world, authorId),
    content: comment.content,
    status: 'NORMAL',
    likeCount: world.get(reactions).count('like', self),
    replyCount: reply ? 0 : world.get(comments).repliesTo(id).length,
    liked: user !== null && world.get(reactions).since('like', self, user.id) !== null,
    createdAt: beijingTime(comment.at),
    updatedAt: beijingTime(comment.at),
  };
}

/** What became of a comment, and what its target has now. */
function outcome(world: World, { id, target }: Comment, status: 'NORMAL' | 'PENDING' | 'DELETED') {
  // Counted at the time of the call, so callers add or remove first and the numbers include the
  // change.
  const counts = world.get(comments).countsOf(target);
  return {
    commentId: id,
    targetType: target.type,
    targetId: target.id,
    status,
    commentCount: counts.comments,
    replyCount: counts.replies,
  };
}

/**
 * The target of the first comment is checked on behalf of the whole list, so callers must pass
 * comments that share one target. A closed target gives an empty page, not an error. Authors
 * blocked in either direction are dropped before paging, which keeps the pages full.
 */
const page = (call: Call<Person | null>, found: readonly Comment[]) => {
  const { world, user, body } = call;
  const [first] = found;
  if (!first || !isOpenTo(call, first.target)) return [];
  const seen = found.filter(({ authorId }) => !user || !areApart(world, user.id, authorId));
  return somePage(seen, body).map((comment) => commentRecord(call, comment));
};

export const communityComment: Family = {
  digits: ['commentId', 'targetId', 'rootId', 'parentId', 'replyToActorId', 'actorId', 'userId'],
  endpoints: [
    post('/p/community/comment/page', 'anybody', (call) =>
      page(call, call.world.get(comments).on(targetIn(call.body))),
    ),
    post('/p/community/comment/reply/page', 'anybody', (call) =>
      page(call, call.world.get(comments).repliesTo(call.body.string('rootId'))),
    ),
    post('/p/community/comment/publish', 'user', (call) => {
      const { world, user, body } = call;
      const target = targetIn(body);
      const owner = ownerOf(world, target);
      const content = body.string('content').trim();
      // Spreading counts code points, so an emoji of two UTF-16 units is one letter where `length`
      // would say two.
      if (!content || [...content].length > MOST_LETTERS)
        throw new BusinessError('400', `评论内容为1到${MOST_LETTERS}字`);
      if (owner && areApart(world, user.id, owner)) throw new BusinessError('403', '暂时无法评论');
      if (!isOpenTo(call, target)) throw new BusinessError('404', '内容不存在或已删除');
      const rootId = body.string('rootId');
      const root = rootId === '0' ? null : world.get(comments).find(rootId);
      const parent = world.get(comments).find(body.string('parentId')) ?? root;
      // Either the root itself is answered, or a reply within its thread. With root 10, parent 11
      // passes if its own `rootId` is 10; a parent from thread 20 ends in the 404 below. A parent
      // id that finds nothing has already fallen back to the root.
      const isOfThread = parent === root || parent?.reply?.rootId === rootId;
      if (rootId !== '0' && (root?.target.id !== target.id || !isOfThread))
        throw new BusinessError('404', '评论不存在或已删除');
      // The age must be under the limit: the same words after 59,999 ms are refused, after 60,000
      // ms accepted.
      const isRepeated = (comment: Comment) =>
        comment.authorId === user.id && comment.content === content && clock.now() - comment.at < REPEAT_MS;
      const said = world.get(comments);
      if ([...said.on(target), ...said.repliesTo(rootId)].some(isRepeated))
        throw new BusinessError('400', '请勿重复发布相同评论');
      world.get(limits).expectFew(`comments/${user.id}`, 30, 60_000);
      const isNamed = body.string('replyToActorId') !== '0';
      // Stays null for a comment outside any thread. The addressee is the author of the stored
      // parent; the `replyToActorId` in the body only decides whether that person is named.
      const reply = root &&
        parent && { rootId: root.id, parentId: parent.id, toId: parent.authorId, isNamed };
      const comment = { target, authorId: user.id, content, reply };
      // Returns without `add`, so the counts in the answer don't include this comment. The id and
      // time are made up on the spot because `outcome` takes a whole comment.
      if (SUSPICIOUS.test(content))
        return outcome(world, { ...comment, id: world.get(newIds).next(), at: clock.now() }, 'PENDING');
      return outcome(world, said.add(comment), 'NORMAL');
    }),
    /** Whoever wrote it, and whose page it stands on. */
    post('/p/community/comment/delete', 'user', ({ world, user, body }) => {
      const comment = world.get(comments).find(body.string('commentId'));
      if (!comment) throw new BusinessError('404', '评论不存在或已删除');
      if (comment.authorId !== user.id && ownerOf(world, comment.target) !== user.id)
        throw new BusinessError('403', '只能删除自己的评论');
      world.get(comments).remove(comment.id);
      return outcome(world, comment, 'DELETED');
    }),
  ],
};
