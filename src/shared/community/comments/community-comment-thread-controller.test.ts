/*
 * Runs the thread controller against a test community and a fake clock, to show what the thread
 * holds when answers come late, get lost or fail, and when the viewer changes. A test fills the
 * community, lets the clock pass so that the first page is read, and then sets `onCall` or
 * `losesAnswerTo` to disturb the calls that follow. Timers move only with the clock, so work that
 * waits for them has to be awaited together with it. Expectations look at the thread's state, and
 * at the community's own comments where it matters what was really sent.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Log } from '@/core/log/log';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { anna } from '../../account/open-test-account';
import { openTestCommunity } from '../open-test-community';
import type { CommunityComment } from './community-comment';
import { communityCommentThreadControllerProvider } from './community-comment-thread-controller';
import { sectionOf } from './community-comment-thread-state';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
  // Failed readings and reply targets are logged by the controller, which would fill the output of
  // tests that fail on purpose.
  for (const level of ['w', 'e', 'd'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => clock.restore());

const target = CommunityTarget.post('1');

/** Lets time pass until the work has ended. */
async function done<T>(work: Promise<T>): Promise<T> {
  // Awaited alone, work that hangs on a timer would never end, as nobody would move the clock.
  // `allSettled` lets the clock finish even when the work fails; the failure is thrown afterwards,
  // for `rejects` to see.
  const [end] = await Promise.allSettled([work, clock.pass(5000)]);
  if (end.status === 'rejected') throw end.reason;
  return end.value;
}

/**
 * The comments are there before the controller is. It reads nothing until the clock passes, since
 * it starts with a `sleep(0)`, so a test can still set `onCall` for the very first page. `idOf`
 * looks at the state when it is called and gives '' where no comment stands.
 */
function open(count: number) {
  const test = openTestCommunity();
  for (let at = 0; at < count; at++) test.community.comment(target, 'ben');
  const provider = communityCommentThreadControllerProvider(target);
  test.container.listen(provider, () => {});
  const thread = test.container.handle(provider);
  return { ...test, thread, idOf: (at: number) => thread.state.comments[at]?.commentId ?? '' };
}

// 45 comments make pages of 20, 20 and 5. The second page is still on its way when `refresh`
// starts a newer reading, so it must be dropped when it comes: adding it would leave 40 comments
// under page 1.
it('A page that comes after a newer reading changes nothing', async () => {
  const { community, thread } = open(45);
  await clock.pass(10);
  expect(thread.state).toMatchObject({ page: 1, hasMore: true });
  community.onCall = (name) => (name ? 500 : 0);
  void thread.loadMore();
  await clock.pass(100);
  community.onCall = () => 0;
  await done(thread.refresh());
  // Long enough for the held back page to have come.
  await clock.pass(2000);
  expect(thread.state).toMatchObject({ page: 1, loading: null });
  expect(thread.state.comments.length).toBe(20);
  await done(thread.loadMore());
  await done(thread.loadMore());
  // A set, so that a comment read twice can't make up for one that is missing. The last page has
  // 5, fewer than 20, which ends the thread.
  expect(new Set(thread.state.comments.map(({ commentId }) => commentId)).size).toBe(45);
  expect(thread.state.hasMore).toBe(false);
});

it('Whoever leaves a conversation and comes right back finds what was said meanwhile', async () => {
  // Not `open`, whose listener is never let go: here the test itself has to leave and come back.
  const { community, container } = openTestCommunity();
  const conversation = communityCommentThreadControllerProvider(target);
  const look = () => container.listen(conversation, () => {});
  const leave = look();
  await clock.pass(10);
  community.comment(target, 'ben');
  leave();
  await clock.pass(500);
  look();
  await clock.pass(10);
  // The first reading was over before ben wrote, so only another one can have found the comment.
  expect(container.read(conversation).comments).toHaveLength(1);
});

it('What is shown stays when it can’t be read again; only an empty thread says so', async () => {
  const { community, thread } = open(3);
  const offline = () => {
    throw new NetworkException('offline');
  };
  // Set before the clock first passes, so that the first page already fails and the thread is
  // empty.
  community.onCall = offline;
  await clock.pass(10);
  expect(thread.state).toMatchObject({ hasError: true, loading: null });
  community.onCall = () => 0;
  await done(thread.refresh());
  community.onCall = offline;
  await done(thread.refresh());
  // The same failure as before, but with 3 comments to show it isn't reported in the state.
  expect(thread.state).toMatchObject({ hasError: false, loading: null });
  expect(thread.state.comments.length).toBe(3);
});

// A refresh sets `page` to 0 and only success sets it to 1. That 0 is how the controller knows,
// when the network is back, that there is something to read again.
it('What couldn’t be read comes when the network is back, the viewer’s own comment too', async () => {
  const { community, container, thread } = open(1);
  const said = () => thread.state.comments.map(({ content }) => content);
  const cutOff = (name: string) => {
    if (name === 'comments') throw new NetworkException('offline');
    return 0;
  };
  const comeBack = async () => {
    community.onCall = () => 0;
    container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
    await clock.pass(10);
  };
  community.onCall = cutOff;
  await clock.pass(10);
  expect(thread.state.hasError).toBe(true);
  await comeBack();
  expect(said()).toEqual(['hi']);

  community.onCall = cutOff;
  // Only reading comments is cut off. Sending succeeds and the promise resolves, though the
  // refresh after it fails and the new comment doesn't show yet.
  await done(thread.submitComment('mine'));
  expect(said()).toEqual(['hi']);
  await comeBack();
  expect(said()).toEqual(['mine', 'hi']);
});

it('Another viewer reads the thread again, with the same answers open', async () => {
  const { community, thread, signIn, idOf } = open(2);
  await clock.pass(10);
  const rootId = idOf(0);
  // Seven answers make a page of 5 and one of 2. The refresh reads the first page of them unasked,
  // which is why the section has more while it is still closed.
  for (let at = 0; at < 7; at++) community.comment(target, 'ben', rootId);
  await done(thread.refresh());
  await clock.pass(10);
  expect(sectionOf(thread.state, rootId)).toMatchObject({ isExpanded: false, hasMore: true });
  await done(thread.toggleReplies(rootId));
  signIn(null);
  await clock.pass(10);
  // The change of viewer reads the open section from its first page again; the next page then
  // brings the other 2.
  expect(sectionOf(thread.state, rootId)).toMatchObject({ isExpanded: true, page: 1 });
  await done(thread.loadMoreReplies(rootId));
  expect(sectionOf(thread.state, rootId).replies?.length).toBe(7);
});

it('A comment is sent once, answers what was set, and what can’t be sent is still to be answered', async () => {
  const { community, thread, idOf } = open(1);
  await clock.pass(10);
  const comment = thread.state.comments[0];
  if (!comment) throw new Error('There is a comment');
  thread.setReplyTarget(comment, 'Ben', false);
  community.onCall = () => {
    throw new NetworkException('offline');
  };
  await expect(done(thread.submitComment('hi'))).rejects.toThrow('offline');
  expect(thread.state).toMatchObject({ isSubmitting: false, replyTarget: { parentId: idOf(0) } });

  community.onCall = () => 100;
  // `isSubmitting` is set before the first wait, so the second call finds it and gives null. The
  // spaces around ' hi ' are trimmed off.
  const [sent, second] = [thread.submitComment(' hi '), thread.submitComment('hi')];
  await clock.pass(3000);
  expect([await sent, await second]).toEqual(['normal', null]);
  expect(thread.state.replyTarget).toBeNull();
  // One is the comment from `open`, which also says 'hi', the other is the reply: nothing came of
  // the failed try or the second call.
  expect(community.comments.filter(({ content }) => content === 'hi').length).toBe(2);
  expect(sectionOf(thread.state, idOf(0))).toMatchObject({ isExpanded: true });
});

it('What one viewer has still to send is never sent in the name of the next', async () => {
  const { community, thread, signIn } = open(1);
  await clock.pass(10);
  community.onCall = (name) => (name === 'delete' ? 1000 : 0);
  // The slow deletion occupies the queue of writes, so Anna's comment is still waiting there when
  // the viewer changes. Its turn comes under another viewer id, and it is cancelled.
  const deleting = thread.deleteComment(thread.state.comments[0] as CommunityComment);
  // Caught at once, because the rejection comes before the test awaits it.
  const sending = thread.submitComment('from Anna').catch((error) => error);
  await clock.pass(10);
  community.viewer = 'ben';
  signIn({ ...anna, id: 'ben' });
  await done(deleting);
  await done(sending);
  // Empty for two reasons: the deletion, already under way, went through, and the waiting comment
  // did not.
  expect(community.comments).toEqual([]);
});

it('Whom the viewer chooses to answer while a comment is sent is answered next', async () => {
  const { community, thread } = open(2);
  await clock.pass(10);
  const [first, second] = thread.state.comments;
  if (!first || !second) throw new Error('There are two');
  thread.setReplyTarget(first, 'Ben', true);
  community.onCall = () => 100;
  const sending = thread.submitComment('hi');
  thread.setReplyTarget(second, 'Ben', true);
  await done(sending);
  // The controller clears the target only if it is still the same object that it sent with, and
  // choosing another comment has put a new one there.
  expect(thread.state.replyTarget?.parentId).toBe(second.commentId);
});

it('Whoever writes on while a reply is sent goes on answering the same', async () => {
  const { thread, idOf } = open(1);
  await clock.pass(10);
  const [first] = thread.state.comments;
  if (!first) throw new Error('There is a comment');
  thread.setReplyTarget(first, 'Ben', true);
  // The second argument says that the text has changed since, which keeps the target. The next
  // call leaves it out, so the target is cleared.
  await done(thread.submitComment('hi', () => false));
  expect(thread.state.replyTarget?.parentId).toBe(idOf(0));
  await done(thread.submitComment('and bye'));
  expect(thread.state.replyTarget).toBeNull();
});

it('A comment whose answer was lost shows all the same, and is there once when it is sent again', async () => {
  const { community, thread } = open(1);
  await clock.pass(10);
  // The community takes the comment, but the sender sees a timeout. The refresh after the failure
  // is what makes it show.
  community.losesAnswerTo = 'publish';
  await expect(done(thread.submitComment('once'))).rejects.toThrow('timeout');
  const said = () => thread.state.comments.map(({ content }) => content);
  expect(said()).toEqual(['once', 'hi']);
  // Sent again after a lost answer, the same comment has to count as the same call and must not be
  // added twice.
  expect(await done(thread.submitComment('once'))).toBe('normal');
  expect(said()).toEqual(['once', 'hi']);
  // That has been said. Whoever says it again is heard again.
  await done(thread.submitComment('once'));
  expect(said()).toEqual(['once', 'once', 'hi']);
});

it('Opening the answers to a comment shows as many as it counts, also when others have answered since', async () => {
  const { community, thread, idOf } = open(2);
  await clock.pass(10);
  community.comment(target, 'ben', idOf(0));
  await done(thread.refresh());
  community.comment(target, 'ben', idOf(0));
  // The viewer answers another comment.
  thread.setReplyTarget(thread.state.comments[1] as never, 'Ben', false);
  await done(thread.submitComment('yes'));
  expect(thread.state.comments[0]?.replyCount).toBe(2);
  await done(thread.openReplies(idOf(0)));
  expect(sectionOf(thread.state, idOf(0)).replies).toHaveLength(2);
});

it('Answers that could not be read can be opened again', async () => {
  const { community, thread, idOf } = open(1);
  // The id comes from the community, as the thread hasn't read anything yet.
  community.comment(target, 'ben', community.comments[0]?.id);
  community.onCall = (name) => {
    if (name === 'replies') throw new NetworkException('offline');
    return 0;
  };
  await clock.pass(10);
  await done(thread.toggleReplies(idOf(0)));
  // Left open, the section would only be closed by the next tap, and the answers would not be
  // asked for.
  expect(sectionOf(thread.state, idOf(0))).toMatchObject({ isExpanded: false, loading: null });
  community.onCall = () => 0;
  await done(thread.toggleReplies(idOf(0)));
  expect(sectionOf(thread.state, idOf(0)).replies?.length).toBe(1);
});

it('A like whose answer was lost is shown as the service knows it, unless there has been another tap', async () => {
  const { community, thread } = open(1);
  await clock.pass(10);
  const tap = async () => {
    const [comment] = thread.state.comments as [CommunityComment];
    await Promise.allSettled([thread.toggleCommentLike(comment), clock.pass(10)]);
    return thread.state.comments[0];
  };
  community.losesAnswerTo = 'like';
  // The tap is first taken back, as it failed, and then set right by asking the service, which did
  // get the like.
  expect(await tap()).toMatchObject({ liked: true, likeCount: 1 });

  community.losesAnswerTo = 'like';
  // Holds back the question that follows the second lost answer, so that two more taps come before
  // it is answered.
  community.onCall = (name) => (name ? 0 : 1000);
  await tap();
  community.onCall = () => 0;
  expect(await tap()).toMatchObject({ liked: false, likeCount: 0 });
  expect(await tap()).toMatchObject({ liked: true, likeCount: 1 });
  await clock.pass(2000);
  // The late answer has come by now. It is dropped, because the later taps have put another entry
  // in the place of the one it was to correct.
  expect(thread.state.comments[0]).toMatchObject({ liked: true, likeCount: 1 });
});

it('A page that was asked for before a like doesn’t take it back, and one after a deletion elsewhere does', async () => {
  const { community, thread, idOf } = open(2);
  await clock.pass(10);
  const [comment, other] = thread.state.comments;
  if (!comment || !other) throw new Error('There are two');
  community.onCall = (name) => (name ? 0 : 500);
  // Not awaited with `done`, which would let the page come before the like.
  void thread.refresh();
  await clock.pass(50);
  community.onCall = () => 0;
  await done(thread.toggleCommentLike(comment));
  // The page, asked for before the tap, comes without the like; the controller lays the likes made
  // since over it.
  expect(thread.state.comments[0]).toMatchObject({ liked: true, likeCount: 1 });

  // Gone from the service without the thread's knowledge. Deleting it is refused, but the refresh
  // that follows the failure takes it off the list.
  community.comments = community.comments.filter(({ id }) => id !== comment.commentId);
  await expect(done(thread.deleteComment(comment))).rejects.toThrow('已删除');
  expect([idOf(0), thread.state.comments.length]).toEqual([other.commentId, 1]);
});
