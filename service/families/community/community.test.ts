/*
 * Calls the community endpoints through the test app and compares what the app makes of the
 * answers with an expected shape. Each row holds a call and its expectation, and testRows turns
 * the table into tests. The rows form one story about a person, a fan, a post and a text-image
 * generation: ids travel from row to row in said and myPost, so a row depends on those above it
 * having run. One service and its world last for the whole file.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows, text } from '../../test-rows';
import { follows } from '../../world/community/follows';
import { people } from '../../world/people/people';

let service: RunningService;
let app: TestApp;
/** A fan of mine whom I don't follow. */
let friend = '';
let me = '';

// Port 0 lets the system choose a free port, so that services started by other test files do not
// collide with this one.
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const all = service.world.get(follows);
  const everybody = [...service.world.get(people).keys()];
  // A fan here is followed by nobody in return: fan follows id, but id does not follow fan.
  // Without such a fan the answer is the empty string.
  const fanOf = (id: string) => everybody.find((fan) => all.has(fan, id) && !all.has(id, fan)) ?? '';
  // The search relies on fanOf answering an empty string, which counts as false, for people
  // without such a fan. So it stops at the first person who has one, and following that fan later
  // yields "mutual" at once.
  me = everybody.find(fanOf) ?? '';
  friend = fanOf(me);
  app = testApp(service, me);
});
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};
/**
 * One object for the whole table: publishing fills in the id, and later rows read it when they
 * run. The cast keeps the type a literal, as the calls demand.
 */
const myPost = { type: 'post', targetId: '' } as { type: 'post'; targetId: string };

/**
 * The order matters. Likes, favourites and comments come before the rows that count them, and
 * deleting the post comes after its last use. The block follows the rows about following, since it
 * ends the follow in both directions and nobody would be "mutual" any more.
 */
const rows: Rows = {
  'textImage.createGeneration': [
    async () => {
      const created = await app.textImage.createGeneration({
        text: '慢慢来，比较快。',
        idempotencyKey: 'k1',
      });
      // Kept for the rows at the end of the table, which watch, read, confirm and cancel this same
      // generation.
      said.generation = created.generationId;
      return created;
    },
    { generationId: bigId, status: 'processing', eventUrl: text },
  ],
  'post.publishPost': [
    async () => {
      // Two pictures, so that the detail can show their order: b.jpg is the second and gets sort
      // 1, counted from 0. The blanks around the words are gone when the post is read back.
      const imageUrls = ['/storage/a.jpg', '/storage/b.jpg'];
      const published = await app.post.publishPost({ content: ' 今天的云很好看 ', imageUrls });
      myPost.targetId = published?.postId ?? '';
      return published;
    },
    { postId: bigId, status: 'normal' },
  ],
  'post.fetchPostDetail': [
    () => app.post.fetchPostDetail({ postId: myPost.targetId }),
    {
      authorId: bigId,
      content: '今天的云很好看',
      mediaList: some({ url: '/storage/b.jpg', sort: 1 }),
      liked: false,
    },
  ],
  'post.pagePublicPosts': [
    () => app.post.pagePublicPosts({ pageNo: 2 }),
    some({ postId: bigId, content: text }),
  ],
  'post.pageFollowingPosts': [() => app.post.pageFollowingPosts({ pageNo: 1 }), some({ postId: bigId })],
  'post.pageUserPosts': [
    () => app.post.pageUserPosts({ authorId: me, pageNo: 1 }),
    some({ content: '今天的云很好看' }),
  ],
  'like.operateLike': [
    () => app.like.operateLike({ target: myPost, status: 'liked' }),
    { status: 'liked', likeCount: 1, targetType: 'post', targetId: bigId },
  ],
  'like.pageMyLikes': [
    () => app.like.pageMyLikes({ pageNo: 1 }),
    some({ targetId: bigId, likedAt: expect.any(Date), post: expect.objectContaining({ liked: true }) }),
  ],
  'favorite.operateFavorite': [
    () => app.favorite.operateFavorite({ target: myPost, status: 'favorited' }),
    { status: 'favorited', favoriteCount: 1 },
  ],
  'comment.publishComment': [
    async () => {
      const comment = {
        target: myPost,
        rootId: '0',
        parentId: '0',
        replyToActorId: '0',
        content: '自己先来',
      };
      const root = await app.comment.publishComment(comment);
      const rootId = root?.commentId ?? '';
      // The root is kept, not the reply. Deleting it later brings both counts to 0, which shows
      // that the reply goes along with it.
      said.comment = rootId;
      // Laid over the comment above, so the reply keeps its target but hangs under the root and
      // answers me. The row returns this second answer, where one comment and one reply are
      // counted separately.
      const reply = { rootId, parentId: rootId, replyToActorId: me, content: '再来一条' };
      return app.comment.publishComment({ ...comment, ...reply });
    },
    { commentId: bigId, status: 'normal', commentCount: 1, replyCount: 1 },
  ],
  'comment.pageTargetComments': [
    () => app.comment.pageTargetComments({ target: myPost, pageNo: 1, actorId: '', asGuest: true }),
    [{ commentId: bigId, replyCount: 1, actor: { userId: bigId, nickName: text } }],
  ],
  'comment.pageReplyComments': [
    () => app.comment.pageReplyComments({ rootId: said.comment as string, pageNo: 1 }),
    [{ rootId: bigId, parentId: bigId, replyToActor: { userId: bigId } }],
  ],
  'stats.queryInteractionSnapshots': [
    () => app.stats.queryInteractionSnapshots({ targets: [myPost] }),
    [
      {
        targetId: bigId,
        stats: { likeCount: 1, favoriteCount: 1, commentCount: 1, replyCount: 1 },
        viewerState: { liked: true, favorited: true },
      },
    ],
  ],
  'stats.queryTargetLikeStatus': [
    () => app.stats.queryTargetLikeStatus({ targets: [myPost] }),
    [{ targetType: 'post', targetId: bigId, liked: true }],
  ],
  'stats.queryTargetStats': [
    () => app.stats.queryTargetStats({ targets: [myPost] }),
    [{ targetId: bigId, likeCount: 1, commentCount: 1 }],
  ],
  'comment.deleteComment': [
    () => app.comment.deleteComment({ commentId: said.comment as string }),
    { status: 'deleted', commentCount: 0, replyCount: 0 },
  ],
  'post.deletePost': [() => app.post.deletePost({ postId: myPost.targetId }), { status: 'deleted' }],
  'follow.operateFollow': [
    () => app.follow.operateFollow({ followeeId: friend, status: 'following' }),
    { followerId: bigId, followeeId: bigId, status: 'mutual' },
  ],
  'follow.fetchRelation': [() => app.follow.fetchRelation({ followeeId: friend }), { status: 'mutual' }],
  'follow.pageFollowing': [
    () => app.follow.pageFollowing({ userId: me, pageNo: 1 }),
    some({ followeeId: bigId, user: expect.objectContaining({ nickName: text }) }),
  ],
  'follow.pageFollowers': [
    () => app.follow.pageFollowers({ userId: me, pageNo: 1, pageSize: 100 }),
    some({ followerId: bigId, createdAt: expect.any(Date) }),
  ],
  'follow.pageMutual': [
    () => app.follow.pageMutual({ userId: me, pageNo: 1, pageSize: 100 }),
    some({ status: 'mutual' }),
  ],
  'stats.queryUserStats': [
    () => app.stats.queryUserStats({ userId: me }),
    { userId: bigId, followingCount: expect.any(Number) },
  ],
  'relation.saveRemark': [() => app.relation.saveRemark({ targetUserId: friend, remark: '阿宁' }), null],
  'relation.clearRemark': [() => app.relation.clearRemark({ targetUserId: friend }), null],
  'relation.operateConversationMute': [
    () => app.relation.operateConversationMute({ targetUserId: friend, status: true }),
    null,
  ],
  'relation.operateBlock': [() => app.relation.operateBlock({ targetUserId: friend, status: true }), null],
  'relation.fetchBlockStatus': [
    () => app.relation.fetchBlockStatus({ targetUserId: friend }),
    { blockedByMe: true, blockedMe: false },
  ],
  'report.createReport': [
    () =>
      app.report.createReport({
        target: { type: 'user', targetId: friend },
        reportType: 'spam',
        reportContent: '',
        evidenceUrl: null,
      }),
    null,
  ],
  'textImage.watchEvents': [
    async () => {
      const events = [];
      // Resuming after event 2 must give 3 to 6. The loop ends when the stream does, after
      // "completed", so the rows below find a finished task with its six candidates.
      for await (const event of app.textImage.watchEvents({
        generationId: said.generation as string,
        lastEventId: '2',
      }))
        if (event.type !== 'heartbeat') events.push(event);
      return events;
    },
    [
      { id: '3', type: 'rendering', progress: 60 },
      { id: '4', type: 'initialBatchReady', candidateCount: 3 },
      { id: '5', type: 'candidateBatchReady' },
      { id: '6', type: 'completed', status: 'completed' },
    ],
  ],
  'textImage.fetchSnapshot': [
    () => app.textImage.fetchSnapshot({ generationId: said.generation as string }),
    { status: 'completed', progress: 100, lastEventId: '6', candidateCount: 6 },
  ],
  'textImage.fetchCandidates': [
    async () => {
      // Six candidates in pages of three: cursor 3 gives the second half, and 3 + 3 = 6 leaves
      // nothing more.
      const page = await app.textImage.fetchCandidates({
        generationId: said.generation as string,
        cursor: '3',
      });
      // The candidate to confirm comes from this page, so confirming is tried with one beyond the
      // first batch.
      said.candidate = page.candidates[0]?.candidateId;
      return page;
    },
    { hasMore: false, candidates: some({ candidateId: bigId, templateName: text }) },
  ],
  'textImage.confirmCandidate': [
    () =>
      app.textImage.confirmCandidate({
        generationId: said.generation as string,
        candidateId: said.candidate as string,
        idempotencyKey: 'k2',
      }),
    { generationId: bigId, media: [{ url: text, width: 900, height: 1200 }] },
  ],
  'textImage.cancelGeneration': [
    () => app.textImage.cancelGeneration({ generationId: said.generation as string }),
    null,
  ],
};

// The app is passed as a function because it does not exist yet when the table is registered;
// beforeAll fills it in before a row runs.
testRows(rows, () => app);
