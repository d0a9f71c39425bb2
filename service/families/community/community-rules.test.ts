/*
 * Checks rules of the community and of playback through test apps for two signed-in people and a
 * guest, against one running service. The tests share its world and change it, so what one leaves
 * behind reaches the next: Anna still blocks Ben when the last test picks a post. They also read
 * the world directly, to find posts and episodes and to compare answers with what is stored.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { posts } from '../../world/community/posts';
import { dramas } from '../../world/films/dramas';
import { people } from '../../world/people/people';

let service: RunningService;
/**
 * The cast only gives the three their types; they are undefined until beforeAll has run, so no
 * test may use them while it is being declared.
 */
let [anna, ben, guest] = [] as unknown as [TestApp, TestApp, TestApp];
let [annaId, benId] = ['', ''];
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  [annaId = '', benId = ''] = service.world.get(people).keys();
  [anna, ben, guest] = [testApp(service, annaId), testApp(service, benId), testApp(service, null)];
});
afterAll(() => service.stop());

it('A post is seen by those whom it is for', async () => {
  // Written straight into the world, past the publishing endpoint. 1 is for everybody, 2 for
  // followers, 3 for the author alone.
  const write = (visibility: 1 | 2 | 3) =>
    service.world.get(posts).add({ authorId: annaId, content: '嘘', visibility }, []).id;
  const [forAll, forFollowers, forNobody] = [write(1), write(2), write(3)];
  // A refusal of whatever kind counts as not seeing the post.
  const sees = (app: TestApp, postId: string) =>
    app.post.fetchPostDetail({ postId }).then(
      () => true,
      () => false,
    );
  const all = async (app: TestApp) => [
    await sees(app, forAll),
    await sees(app, forFollowers),
    await sees(app, forNobody),
  ];
  // Whatever Ben followed at the start is undone first, so that the same post can be checked
  // before and after he follows.
  await ben.follow.operateFollow({ followeeId: annaId, status: 'unfollowed' });
  expect([await all(anna), await all(ben), await all(guest)]).toEqual([
    [true, true, true],
    [true, false, false],
    [true, false, false],
  ]);
  await ben.follow.operateFollow({ followeeId: annaId, status: 'following' });
  expect(await all(ben)).toEqual([true, true, false]);

  // Nor what is said of it.
  const secret = { type: 'post', targetId: forNobody } as const;
  const said = { target: secret, rootId: '0', parentId: '0', replyToActorId: '0', content: '记一下' };
  await anna.comment.publishComment(said);
  const asked = { target: secret, pageNo: 1, actorId: benId };
  // Anna finds her one comment, which shows that Ben's empty list below comes from who is asking
  // and not from a missing comment.
  expect((await anna.comment.pageTargetComments(asked)).length).toBe(1);
  expect(await ben.comment.pageTargetComments(asked)).toEqual([]);
  await expect(ben.comment.publishComment(said)).rejects.toThrow('不存在');
  await expect(ben.like.operateLike({ target: secret, status: 'liked' })).rejects.toThrow('不存在');

  await expect(ben.post.deletePost({ postId: forAll })).rejects.toThrow('只能删除自己的动态');
  await expect(
    guest.like.operateLike({ target: { type: 'post', targetId: forAll }, status: 'liked' }),
  ).rejects.toThrow();

  // Ben still follows Anna up to here and saw two of the three posts; the block takes even the
  // public one from him. It is not lifted again, so later tests run with it.
  await anna.relation.operateBlock({ targetUserId: benId, status: true });
  expect(await all(ben)).toEqual([false, false, false]);
  const comment = {
    target: { type: 'post', targetId: forAll },
    rootId: '0',
    parentId: '0',
    replyToActorId: '0',
  } as const;
  await expect(ben.comment.publishComment({ ...comment, content: '在吗' })).rejects.toThrow('暂时无法评论');
  await expect(ben.follow.operateFollow({ followeeId: annaId, status: 'following' })).rejects.toThrow(
    '暂时无法关注',
  );
});

it('What somebody shows to others lies in the service’s own storage, and an answer under what it answers', async () => {
  // Another host, another host without a scheme, and no address at all.
  const elsewhere = ['https://elsewhere.example/who-looks.png', '//elsewhere.example/a.png', ''];
  for (const url of elsewhere)
    await expect(anna.post.publishPost({ content: '看', imageUrls: [url] })).rejects.toThrow('图片');

  const [post, another] = service.world
    .get(posts)
    .newest()
    .filter(({ visibility }) => visibility === 1);
  // The words are made of the ids, so that successive comments differ; the same words twice in a
  // row would be refused for that reason instead.
  const say = (postId = '', rootId = '0', parentId = '0') =>
    anna.comment.publishComment({
      ...{ target: { type: 'post', targetId: postId }, rootId, parentId, replyToActorId: '0' },
      content: `${postId} ${rootId} ${parentId}`,
    });
  const [root, foreign] = [await say(post?.id), await say(another?.id)];
  // The root belongs to the first post but the parent to the second, so the three ids do not fit
  // together. The next call differs in the parent alone and passes.
  await expect(say(post?.id, root?.commentId, foreign?.commentId)).rejects.toThrow('评论不存在');
  await say(post?.id, root?.commentId, root?.commentId);
});

it('A like counts once, however often it is sent', async () => {
  const [post] = service.world.get(posts).newest();
  const target = { type: 'post', targetId: post?.id ?? '' } as const;
  const before = (await guest.stats.queryTargetStats({ targets: [target] }))[0]?.likeCount ?? 0;
  await anna.like.operateLike({ target, status: 'unliked' });
  // Anna may or may not have liked the post before, so the count may drop by one or stay. The
  // second unlike must not lower it again: from 5 it may reach 4, not 3.
  const without = (await anna.like.operateLike({ target, status: 'unliked' }))?.likeCount ?? 0;
  expect(before - without).toBeLessThanOrEqual(1);
  await anna.like.operateLike({ target, status: 'liked' });
  // Two likes in a row add one: a count of 4 without her becomes 5, not 6.
  expect(await anna.like.operateLike({ target, status: 'liked' })).toMatchObject({ likeCount: without + 1 });
});

it('Pages neither repeat nor skip a post, and end', async () => {
  const ids: string[] = [];
  for (let pageNo = 1; ; pageNo++) {
    const page = await guest.post.pagePublicPosts({ pageNo });
    ids.push(...page.map(({ postId }) => postId));
    // A page that is not full is the last: 45 posts come as 20, 20 and 5. With exactly 40, the
    // third page is empty and ends the loop.
    if (page.length < 20) break;
  }
  const publicPosts = service.world
    .get(posts)
    .newest()
    .filter(({ visibility }) => visibility === 1);
  // Comparing the ids in order catches a repeated, a skipped and a misplaced post at once.
  expect(ids).toEqual(publicPosts.map(({ id }) => id));
  expect(await guest.post.pagePublicPosts({ pageNo: 999 })).toEqual([]);
});

it('An episode plays for whoever may watch it, and with nothing but its own signature', async () => {
  const locked = [...service.world.get(dramas).values()]
    .flatMap(({ episodes }) => episodes)
    .find(({ isLocked }) => isLocked);
  const videoFileId = locked?.id ?? '';
  // The guest still gets an answer about the locked episode, but without the file and its
  // signature.
  expect(await guest.drama.getPlaySource({ videoFileId })).toMatchObject({
    isWatch: false,
    fileId: null,
    psign: null,
  });
  const source = await anna.drama.getPlaySource({ videoFileId });
  const playInfo = (signature: string) =>
    fetch(`${service.addresses.api}/vod/${source.appId}/${source.fileId}?psign=${signature}`);
  const { data } = await (await playInfo(source.psign ?? '')).json();
  const sizes = await (await fetch(data.url)).text();
  // Follows the playlists as a player would: the first line that starts with "sizes" names the
  // next one, and that one names its key in URI="...". Both may be relative, so each is resolved
  // against the address of the playlist it stands in.
  const size = new URL(/^sizes.*$/m.exec(sizes)?.[0] ?? '', data.url);
  const parts = await (await fetch(size)).text();
  const key = await fetch(new URL(/URI="(.*?)"/.exec(parts)?.[1] ?? '', size));
  expect((await key.arrayBuffer()).byteLength).toBe(16);

  // This has to be a different episode from the locked one, or its signature would rightly be
  // accepted below.
  const other = await anna.drama.getPlaySource({
    videoFileId: [...service.world.get(dramas).values()][0]?.episodes[0]?.id ?? '',
  });
  // A genuine signature for another file, none, a malformed one, and the right one with a letter
  // too many.
  for (const signature of [other.psign, '', 'a.b.c', `${source.psign}x`])
    expect((await playInfo(signature ?? '')).status).toBe(403);
});

it('Words that sell something wait for a review, and nothing is said twice in a row', async () => {
  const strangers = service.world.get(posts).newest();
  // Anna's posts are left out because she has blocked Ben, who could not comment there.
  const post = strangers.find(({ authorId, visibility }) => visibility === 1 && authorId !== annaId);
  const target = { type: 'post', targetId: post?.id ?? '' } as const;
  const say = (content: string) =>
    ben.comment.publishComment({ target, rootId: '0', parentId: '0', replyToActorId: '0', content });
  const { commentCount = 0 } = (await say('真好')) ?? {};
  await expect(say('真好')).rejects.toThrow('请勿重复');
  // The waiting comment is accepted but not counted: the answer repeats the count that followed
  // the first one. Even Ben, who wrote it, does not find it in the list.
  expect(await say('想要的加微信')).toMatchObject({ status: 'pending', commentCount });
  const read = await ben.comment.pageTargetComments({ target, pageNo: 1, actorId: '0' });
  expect(read.some(({ content }) => content.includes('微信'))).toBe(false);
});
