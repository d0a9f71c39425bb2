import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { Container } from '@/core/state/container';
import { currentUserIdProvider } from '../../account/current-user-id';
import { communityRelationBlockChangeBusProvider } from './community-relation-block-changes';
import { communityRelationBlockStatusProvider } from './community-relation-block-status';

/** Blocks somebody, or no longer does, and tells everybody who shows them. Fails when the service doesn't take it. */
export async function operateBlock(container: Container, userId: string, isBlocked: boolean): Promise<void> {
  const viewerId = container.read(currentUserIdProvider);
  try {
    await container
      .read(communityApiProvider)
      .relation.operateBlock({ targetUserId: userId, status: isBlocked });
  } finally {
    // After a failure, too: it may have been the answer alone that got lost.
    container.invalidate(communityRelationBlockStatusProvider(userId));
  }
  // Whoever has signed in meanwhile has blocked nobody.
  if (container.read(currentUserIdProvider) !== viewerId) return;
  container.handle(communityRelationBlockChangeBusProvider).publish(isBlocked, userId);
}
