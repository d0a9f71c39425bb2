/*
 * Tests the publish controller over a fake repository whose answers are held back, refused or
 * lost. The cases follow a post through the places where it could go out twice or for the wrong
 * user: a second publish during the first, a retry after a lost answer, and a change of account
 * during a retry.
 */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { globalErrorProvider } from '@/core/errors/global-error';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import {
  communityPostFeedFreshnessOperationProvider,
  communityPostRepositoryProvider,
} from '@/shared/community/posts/community-post-repository';
import { squarePostPublishControllerProvider } from './square-post-publish-controller';

it('sends one post at a time, and has the feeds read anew once it is out', async () => {
  // One answer for each call: the mock counts its own calls, so the first publish waits for the
  // first answer and the next for the second.
  const answers = [deferred<void>(), deferred<void>()];
  const publishPost = vi.fn(() => answers[publishPost.mock.calls.length - 1]?.promise);
  const markStale = vi.fn(async () => {});
  const { container } = openTestAccount(anna, [
    override(communityPostRepositoryProvider, () => ({ publishPost }) as never),
    override(communityPostFeedFreshnessOperationProvider, () => markStale),
  ]);
  container.listen(squarePostPublishControllerProvider, () => {});
  const publisher = container.handle(squarePostPublishControllerProvider);

  const first = publisher.publish('a', ['/1']);
  // Turned away before it reaches the repository, so it uses up no answer and two calls are
  // counted at the end, not three.
  await expect(publisher.publish('b', [])).rejects.toThrow('社区动态正在发布中');
  answers[0]?.reject(new Error('refused'));
  await expect(first).rejects.toThrow('refused');
  // A refused post frees the controller for the next one and leaves the feeds as they are.
  expect([publisher.state, markStale.mock.calls]).toEqual([false, []]);

  const second = publisher.publish('a', ['/1']);
  answers[1]?.resolve();
  await second;
  expect(publishPost).toHaveBeenCalledTimes(2);
  expect(markStale).toHaveBeenCalledWith('anna');
});

it('publishes a post once, however often its answer is lost', async () => {
  const out: { content: string; mediaList: { url: string }[]; createdAt: Date }[] = [];
  const lose = () => Promise.reject(new NetworkException('timeout'));
  // While this is true the look at the user's posts fails too, so nobody can find out whether the
  // post got through.
  let isLineCut = false;
  const publishPost = vi.fn(async (content: string, urls: readonly string[]) => {
    // Stored before the answer is lost, which is when blind sending again would double the post.
    // The addresses get a host in front, so they can only be matched by their ends.
    out.push({
      content,
      mediaList: urls.map((url) => ({ url: `https://cdn${url}` })),
      createdAt: new Date(),
    });
    return lose();
  });
  const pageUserPosts = () => (isLineCut ? lose() : out);
  const { container } = openTestAccount(anna, [
    override(communityPostRepositoryProvider, () => ({ publishPost, pageUserPosts }) as never),
    override(communityPostFeedFreshnessOperationProvider, () => async () => {}),
  ]);
  const publish = (content: string, urls: readonly string[]) =>
    container.handle(squarePostPublishControllerProvider).publish(content, urls);

  // Pictures and text alone are recognized by different rules: without pictures, a found post must
  // also be recent.
  for (const urls of [['/1', '/2'], []]) {
    out.length = 0;
    isLineCut = true;
    await expect(publish('morning', urls)).rejects.toThrow('timeout');
    await expect(publish('morning', urls)).rejects.toThrow('timeout');
    isLineCut = false;
    // Trimmed, this is the same post. Now the look succeeds and finds it, so nothing is sent.
    await publish(' morning ', urls);
    expect(out).toHaveLength(1);
    // That has been said. Whoever says it again is heard again, and here the line is back before the user is told.
    await publish('morning', urls);
    expect(out).toHaveLength(2);
  }
});

it('neither sends a post for who has signed in since, nor tells them of it', async () => {
  const publishPost = vi.fn(() => Promise.reject(new NetworkException('timeout')));
  // Each look waits for its own answer, which lets the test put a sign-in between question and
  // answer.
  const looks = [deferred<never[]>(), deferred<never[]>()];
  const pageUserPosts = vi.fn(() => looks[pageUserPosts.mock.calls.length - 1]?.promise);
  const { container, signIn } = openTestAccount(anna, [
    override(communityPostRepositoryProvider, () => ({ publishPost, pageUserPosts }) as never),
  ]);
  const publish = () => container.handle(squarePostPublishControllerProvider).publish('morning', []);
  const told = () => container.read(globalErrorProvider).length;
  const first = publish();
  // An empty list means the post isn't out, so the timeout is passed on to the caller.
  looks[0]?.resolve([]);
  await expect(first).rejects.toThrow('timeout');
  expect(told()).toBe(1);
  const again = publish();
  signIn({ ...anna, id: 'ben' });
  looks[1]?.resolve([]);
  await expect(again).rejects.toThrow('cancelled');
  // Still one call and one message: the retry ended at its look, before sending, and the new user
  // isn't told of it.
  expect([publishPost.mock.calls.length, told()]).toEqual([1, 1]);
});
