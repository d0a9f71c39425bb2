/*
 * Runs the like, favourite and snapshot controllers together against a test community, on a fake
 * clock. Each test opens its own community, watches the target as a button would, and moves the
 * clock to place taps, answers and changes of account in a definite order. What is shown comes
 * from `now`, what was sent from `asked`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { ApiException } from '@/core/network/api-exception';
import { anna } from '../../account/open-test-account';
import { openTestCommunity } from '../open-test-community';
import { communityTargetFavoriteActionControllerProvider } from './community-target-favorite-action-controller';
import { communityTargetLikeActionControllerProvider } from './community-target-like-action-controller';
import { communityTargetSnapshotControllerProvider } from './community-target-snapshot-controller';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  // The 1000 ms between likes and the 15 s of grace pass on this clock, so no test waits for real.
  clock = FakeClock.install();
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});
afterEach(() => clock.restore());

const target = CommunityTarget.post('1');

/**
 * Ben's like is there from the start: the target counts 1 before the viewer does anything, and 2
 * after the viewer's own like.
 */
function open() {
  const test = openTestCommunity();
  const { container, community } = test;
  community.like('1', 'ben');
  const snapshot = communityTargetSnapshotControllerProvider(target);
  const like = communityTargetLikeActionControllerProvider(target);
  const favorite = communityTargetFavoriteActionControllerProvider(target);
  return {
    ...test,
    /** As a button does. */
    watch: () => {
      // The three states differ in type; the cast to `never` lets one loop listen to them all.
      const stops = [snapshot, like, favorite].map((provider) =>
        container.listen(provider as never, () => {}),
      );
      return () => {
        for (const stop of stops) stop();
      };
    },
    now: () => container.read(snapshot).data,
    like: () => container.handle(like).toggle(),
    keep: () => container.handle(favorite).toggle(),
    asked: (name: string) => community.calls.filter((call) => call === name).length,
  };
}

it('A like shows at once, counts once however fast one taps, and goes when it is refused', async () => {
  const { community, watch, now, like, asked } = open();
  watch();
  await clock.pass(10);
  community.onCall = () => 200;
  void like();
  void like();
  await clock.pass(100);
  expect(now()).toMatchObject({ liked: true, likeCount: 2 });
  await clock.pass(600);
  // About 700 ms after the first tap, and so within `LEAST_BETWEEN_MS`: the pause turns this tap
  // away even if the first like is already answered.
  void like();
  await clock.pass(600);
  expect(asked('like')).toBe(1);

  community.onCall = () => {
    throw new ApiException('不行');
  };
  // The pause is over, and this tap would take the like back. The expectation is attached before
  // the clock moves, so that the rejection finds a handler.
  const refused = expect(like()).rejects.toThrow('不行');
  // Still the old state, since `change` awaits the snapshot before it toggles anything.
  expect(now()).toMatchObject({ liked: true, likeCount: 2 });
  await clock.pass(10);
  await refused;
  expect(now()).toMatchObject({ liked: true, likeCount: 2 });
});

it('A like whose answer was lost is shown as the service knows it', async () => {
  const { community, watch, now, like } = open();
  watch();
  await clock.pass(10);
  community.losesAnswerTo = 'like';
  const failed = expect(like()).rejects.toThrow('timeout');
  await clock.pass(10);
  await failed;
  // The roll-back alone would leave no like and a count of 1. Because the error leaves the mark
  // unsure, the refresh that follows may set it to what the service has stored.
  expect(now()).toMatchObject({ liked: true, likeCount: 2 });
});

it('A favourite that comes before the counts leaves no count at 0', async () => {
  const { community, watch, now, keep } = open();
  community.onCall = () => 100;
  watch();
  void keep();
  // Counted up from the 0 of an empty snapshot, as no answer has come yet.
  expect(now()).toMatchObject({ favorited: true, favoriteCount: 1 });
  await clock.pass(2000);
  // The favourite gave a moment to `favorites` only, so the likes were still open to the first
  // answer, which brings Ben's 1.
  expect(now()).toMatchObject({ favorited: true, favoriteCount: 1, likeCount: 1 });
});

it('What a target counts is asked for again only when nobody has looked for a while', async () => {
  const { watch, asked } = open();
  const stop = watch();
  await clock.pass(10);
  stop();
  await clock.pass(10_000);
  // Ten seconds are within the grace, so this short look finds the same controller and asks
  // nothing.
  watch()();
  expect(asked('snapshot')).toBe(1);
  // Longer than the grace: the counts went with the controller, as a plain read is kept there and
  // not in the seed.
  await clock.pass(31_000);
  watch();
  await clock.pass(10);
  expect(asked('snapshot')).toBe(2);
});

it('Another account sees its own likes, and hears nothing of a like that was under way', async () => {
  const { community, signIn, watch, now, like } = open();
  watch();
  await clock.pass(10);
  community.onCall = () => 300;
  void like();
  await clock.pass(50);
  community.viewer = 'ben';
  signIn({ ...anna, id: 'ben' });
  await clock.pass(2000);
  // Ben's own like from `open`, not the one that was under way.
  expect(now()?.liked).toBe(true);
  signIn(null);
  expect(now()).toMatchObject({ liked: false, likeCount: 0 });
});

it('A like that still waits for the counts when another account takes over is nobody’s', async () => {
  const { community, signIn, watch, like, asked } = open();
  community.onCall = () => 300;
  watch();
  void like();
  await clock.pass(50);
  community.viewer = 'ben';
  signIn({ ...anna, id: 'ben' });
  await clock.pass(2000);
  // The toggle was waiting for the counts when the account changed; `ref.isCurrent` then ends it
  // before the service is called.
  expect(asked('like')).toBe(0);
});

it('A guest who signs in to like takes no like back that was there', async () => {
  const { container, community, watch, now, asked } = open();
  community.like('1', 'anna');
  watch();
  await clock.pass(10);
  // Without `onlyOn` this toggle would take back the like that Anna already has.
  void container.handle(communityTargetLikeActionControllerProvider(target)).toggle({ onlyOn: true });
  await clock.pass(10);
  expect([now()?.liked, asked('like')]).toEqual([true, 0]);
});
