/*
 * Runs the notification endpoints against a started service whose world already has people, posts
 * and orders. Each scene picks an author and somebody who has had nothing to do with the post,
 * listens to the cloud for the author and gives both an app. The tests act through these apps or
 * on the world itself, then compare what the phone was told with the list and the unread count.
 * All share one service, so no scene may take people whom an earlier one has used.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { decodeJson } from '@/core/json/json-codec';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { MessageCenterCategory } from '@/core/network/api/notification/app-notification-item';
import { cloudIdOf } from '../../messaging/cloud-ids';
import { hearCloud } from '../../messaging/hear-cloud';
import { type RunningService, startService } from '../../start-service';
import { testApp } from '../../test-app';
import { follows } from '../../world/community/follows';
import { posts } from '../../world/community/posts';
import { reactions } from '../../world/community/reactions';
import { orders } from '../../world/mall/orders';
import { people } from '../../world/people/people';
import { relations } from '../../world/people/relations';

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

interface Signal {
  readonly notificationId: string;
  readonly title: string;
  readonly category: string;
}

/** Somebody with a post, somebody who hasn't looked at it, and what the first one's phones are told. */
function scene() {
  const { world, hub } = service;
  // An author from an earlier scene is passed over, as their unread notifications would upset the
  // counts.
  const post = world
    .get(posts)
    .newest()
    .find(({ visibility, authorId }) => visibility === 1 && !used.has(authorId));
  if (!post) throw new Error('Nobody has posted anything');
  used.add(post.authorId);
  const target = { type: 'POST', id: post.id } as const;
  // Must neither like the post nor follow the author yet, or the like and the follow in the tests
  // would be nothing new.
  const other = [...world.get(people).values()].find(
    ({ id }) =>
      id !== post.authorId &&
      !used.has(id) &&
      world.get(reactions).since('like', target, id) === null &&
      !world.get(follows).has(id, post.authorId),
  );
  if (!other) throw new Error('Everybody likes everything');
  used.add(other.id);
  // Handed out before anything is in it; the listener keeps pushing to this same array, so tests
  // see what arrives later.
  const told: Signal[] = [];
  hearCloud(hub, cloudIdOf(post.authorId), ({ data }) => {
    const { cmd, param } = decodeJson(data ?? '') as { cmd: string; param: Signal };
    if (cmd === 'appNotificationCreated') told.push(param);
  });
  const [mine, theirs] = [testApp(service, post.authorId), testApp(service, other.id)];
  // Only a readStatus of 0 is sent on; any other value lists everything.
  const list = async (category: MessageCenterCategory = 'INTERACTION', readStatus?: number) =>
    (
      await mine.notification.page({
        category,
        pageNo: 1,
        pageSize: 20,
        ...(readStatus === 0 && { readStatus }),
      })
    )?.records ?? [];
  const unread = async (category: MessageCenterCategory = 'INTERACTION') =>
    (await mine.notification.overview())?.categories.find((one) => one.category === category)?.unreadCount;
  return { post, other, told, mine, theirs, list, unread };
}
/**
 * Lives outside scene because it has to last from one test to the next.
 */
const used = new Set<string>();

it('tells people what others do to what is theirs, as it happens and in their list', async () => {
  const { post, other, told, theirs, mine, list, unread } = scene();
  expect(await unread(), 'what was before anybody could look is known').toBe(0);
  const target = CommunityTarget.post(post.id);
  // Liking, taking it back and liking again may tell the author only once: a single like is
  // expected in told.
  for (const status of ['liked', 'unliked', 'liked'] as const)
    await theirs.like.operateLike({ target, status });
  await theirs.follow.operateFollow({ followeeId: post.authorId, status: 'following' });
  const comment = { target, rootId: '0', parentId: '0', replyToActorId: '0' };
  const said = await theirs.comment.publishComment({ ...comment, content: '好美' });
  const rootId = said?.commentId ?? '';
  // Whoever answers themselves is told nothing.
  await mine.comment.publishComment({ ...comment, content: '谢谢' });
  // This answers the other person's comment, so it reaches them and not the author, whose told
  // stays at three.
  await mine.comment.publishComment({ ...comment, rootId, parentId: rootId, content: '谢谢你' });
  expect(told.map(({ title }) => title)).toEqual([
    `${other.nickName}赞了你的笔记`,
    `${other.nickName}关注了你`,
    `${other.nickName}评论了你的笔记`,
  ]);
  const shown = await list();
  expect(shown.map(({ readStatus }) => readStatus)).toEqual([0, 0, 0, ...shown.slice(3).map(() => 1)]);
  // The newest comes first, so the order is the reverse of told. toMatchObject compares lengths
  // too, hence an empty object for each older entry.
  expect(shown).toMatchObject([
    { interactionMeta: { type: 'COMMENT', commentId: rootId, commentPreview: '好美' } },
    { interactionMeta: { type: 'FOLLOW', actors: [{ userId: other.id }] } },
    { interactionMeta: { type: 'LIKE', targetId: post.id, targetPreview: post.content } },
    ...shown.slice(3).map(() => ({})),
  ]);
  const reply = await theirs.notification.page({ category: 'INTERACTION', pageNo: 1, pageSize: 1 });
  expect(reply?.records).toMatchObject([{ interactionMeta: { type: 'REPLY', targetPreview: '好美' } }]);

  // The first thing told was the like. The other person can't open it, and the author's detail
  // without markRead leaves the count at 3.
  const notificationId = told[0]?.notificationId ?? '';
  await expect(theirs.notification.detail({ notificationId, markRead: true })).rejects.toThrow('不存在');
  await mine.notification.detail({ notificationId, markRead: false });
  expect(await unread()).toBe(3);
  await mine.notification.markRead({ notificationId });
  expect(await unread()).toBe(2);
  await theirs.comment.deleteComment({ commentId: rootId });
  // The deleted comment was still unread: it turns to -1 and leaves the count, which drops from 2
  // to 1, the follow.
  expect([await unread(), (await list())[0]?.readStatus]).toEqual([1, -1]);
  expect(await mine.notification.markCategoryRead({ category: 'INTERACTION' })).toMatchObject({
    success: true,
  });
  expect(await unread()).toBe(0);
});

it('tells nobody of somebody whom they have shut out', () => {
  const { post, other, told } = scene();
  // The block has to stand before the follow happens.
  service.world.get(relations).setBlocked(post.authorId, other.id, true);
  service.world.get(follows).follow(other.id, post.authorId);
  expect(told).toEqual([]);
});

it('tells buyers of their parcels, each one', async () => {
  const { post, told, list } = scene();
  const { world } = service;
  const [bought] = world.get(orders).of(post.authorId);
  if (!bought) throw new Error('Nothing bought');
  // Takes buyer, address and lines from an earlier order but leaves its coupon out.
  const order = world.get(orders).place({ ...bought, coupon: null });
  world.get(orders).pay(order);
  world.get(orders).send(order, '云雀速运');
  // Exactly one entry, so paying tells the buyer nothing and sending does.
  expect(told).toMatchObject([{ category: 'SYSTEM', title: '订单已发货' }]);
  expect(await list('SYSTEM', 0)).toMatchObject([{ orderNumber: order.number }]);
});
