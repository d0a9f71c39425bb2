/*
 * Checks that a comment whose first sending failed goes out under a new `callNumber` once a
 * deletion has come in between. The faked API notes the number of each attempt, and a switch
 * decides whether the answer gets lost.
 */
import { expect, it } from 'vitest';
import { type CommunityApi, communityApiProvider } from '@/core/network/api/community/community-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { communityCommentRepositoryProvider } from './community-comment-repository';

it('a comment that seemed not to be sent and was deleted can be sent anew', async () => {
  // A set, so a number used twice would leave its size at 1.
  const numbers = new Set<string | undefined>();
  let isCut = true;
  const comment = {
    publishComment: async ({ callNumber }: { callNumber?: string }) => {
      // Noted before the throw, or the failed attempt would leave no trace.
      numbers.add(callNumber);
      if (isCut) throw new NetworkException('The answer was lost');
      return {};
    },
    deleteComment: async () => ({}),
  };
  const container = new Container({
    overrides: [override(communityApiProvider, () => ({ comment }) as never as CommunityApi)],
  });
  const comments = container.read(communityCommentRepositoryProvider);
  const target = { type: 'post', targetId: '1' } as const;
  const morning = { target, content: '早', rootId: '0', parentId: '0', replyToActorId: '0' };
  await expect(comments.publishComment(morning)).rejects.toThrow('lost');
  await comments.deleteComment('7');
  isCut = false;
  await comments.publishComment(morning);
  expect(numbers.size).toBe(2);
});
