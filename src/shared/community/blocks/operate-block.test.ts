/*
 * Runs operateBlock against a relation API whose block call rejects with a cut connection, so that
 * the status query alone decides the outcome. With `blockedByMe` true the call resolves and ben is
 * among the blocked ids; with false it rejects and the set stays empty.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { NetworkException } from '@/core/network/network-exception';
import { openTestCommunity } from '../open-test-community';
import { communityBlockedByMeUserIdsProvider } from './community-relation-block-changes';
import { operateBlock } from './operate-block';

testClock();

it.each([
  ['counts, though its answer got lost', true, ['ben']],
  ['that never arrived has failed', false, []],
])('A block %s', async (_, blockedByMe, blocked) => {
  const { container } = openTestCommunity();
  const relation = {
    operateBlock: vi.fn().mockRejectedValue(new NetworkException('cut')),
    fetchBlockStatus: async () => ({ blockedByMe, blockedMe: false }),
  };
  // This has to come before operateBlock, which picks `relation` out at its start.
  Object.assign(container.read(communityApiProvider), { relation });
  const act = operateBlock(container, 'ben', true);
  await (blockedByMe ? act : expect(act).rejects.toThrow('cut'));
  expect([...container.read(communityBlockedByMeUserIdsProvider)]).toEqual(blocked);
});
