// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { CommunityPostDto } from '@/core/network/api/community/community-post-dto';
import { ApiException } from '@/core/network/api-exception';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { mountInTest } from '@/uikit/mount-in-test';
import { nextMoment } from '../moments';
import { openTestCommunity } from '../open-test-community';
import { seedPostSnapshots } from '../reactions/community-target-snapshot-seeds';
import type { CommunityPost } from './community-post';
import { usePostReactions } from './use-post-reactions';

const clock = testClock();

/**
 * One entry for each draw of a card, as `postId:likeCount`, so a needless draw shows up too.
 */
const drawn: string[] = [];
const likes = new Map<string, () => Promise<boolean>>();

/**
 * Shows nothing and only records what the hook returns. Two cards of one post share a key in
 * `likes`, where the later draw replaces the function of the earlier.
 */
function Card({ post }: { readonly post: CommunityPost }) {
  const { likeCount, like } = usePostReactions(post);
  likes.set(post.postId, like);
  drawn.push(`${post.postId}:${likeCount}`);
  return null;
}

it('A like draws the cards of that post and no other, and may fail unheard', async () => {
  const { container, community } = openTestCommunity();
  const posts = ['1', '2', '3'].map((postId) => CommunityPostDto.fromJson({ postId, liked: false }));
  seedPostSnapshots(container, posts, nextMoment());
  const screen = { container, isShown: true };
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={{ screen } as unknown as Entry}>
        {[...posts, ...posts].map((post, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: Each post has two cards.
          <Card key={at} post={post} />
        ))}
      </EntryContext>
    </ContainerScope>,
  );
  // The first draws of all six cards would otherwise count as caused by the like.
  drawn.length = 0;
  await act(async () => {
    void likes.get('2')?.();
    await clock.pass(100);
  });
  // The set folds the equal draws of the post's two cards into one. `2:0` is a draw before the
  // count has changed, `2:1` one after it; an entry for 1 or 3 would fail the test.
  expect(new Set(drawn)).toEqual(new Set(['2:0', '2:1']));

  // From here on the service refuses, so the like of 3 fails where that of 2 went through.
  community.onCall = () => {
    throw new ApiException('不行');
  };
  await act(async () => {
    const liking = likes.get('3')?.();
    await clock.pass(100);
    // `like` passes the failure on to its caller, with `isTold` set on the error.
    await expect(liking).rejects.toMatchObject({ message: '不行', isTold: true });
  });
});
