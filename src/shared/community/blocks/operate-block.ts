import { communityApiProvider } from '@/core/network/api/community/community-api';
import { unlessDone } from '@/core/network/unless-done';
import type { Container } from '@/core/state/container';
import { currentUserIdProvider } from '../../account/current-user-id';
import { communityRelationBlockChangeBusProvider } from './community-relation-block-changes';
import { communityRelationBlockStatusProvider } from './community-relation-block-status';

/** Blocks somebody, or no longer does, and tells everybody who shows them. Fails when the service doesn't take it. */
export async function operateBlock(container: Container, userId: string, isBlocked: boolean): Promise<void> {
  const viewerId = container.read(currentUserIdProvider);
  const { relation } = container.read(communityApiProvider);
  const target = { targetUserId: userId };
  const isDone = async () => (await relation.fetchBlockStatus(target))?.blockedByMe === isBlocked;
  try {
    await relation.operateBlock({ ...target, status: isBlocked }).catch(unlessDone(isDone));
  } finally {
    // After a failure, too: it may have been the answer alone that got lost.
    container.invalidate(communityRelationBlockStatusProvider(userId));
  }
  // Whoever has signed in meanwhile has blocked nobody.
  if (container.read(currentUserIdProvider) !== viewerId) return;
  container.handle(communityRelationBlockChangeBusProvider).publish(isBlocked, userId);
}
