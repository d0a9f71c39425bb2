/** How the rest of the app hears that the viewer has blocked somebody, or no longer does. */
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '../../account/current-user-id';
import { communityAuthorFollowSeedProvider } from '../follows/community-author-follow-seeds';
import { communityPostFeedFreshnessOperationProvider } from '../posts/community-post-repository';

export interface CommunityRelationBlockChange {
  readonly userId: string;
  readonly blocked: boolean;
  /** Counts the changes, so that two equal ones in a row are both heard. */
  readonly sequence: number;
}

/** Whoever sends a block to the service publishes it here. The value is the last change. */
export class CommunityRelationBlockChangeBus extends Controller<CommunityRelationBlockChange | null> {
  protected override build(): CommunityRelationBlockChange | null {
    return null;
  }

  publish(blocked: boolean, userId: string): void {
    const id = userId.trim();
    if (!id) return;
    this.update((last) => ({ userId: id, blocked, sequence: (last?.sequence ?? 0) + 1 }));
    const { container } = this.ref;
    // The device has kept posts of before.
    const viewerId = container.read(currentUserIdProvider);
    if (viewerId) void container.read(communityPostFeedFreshnessOperationProvider)(viewerId);
    container.handle(communityBlockedByMeUserIdsProvider).apply(blocked, id);
    // Whom somebody blocks they no longer follow.
    if (blocked) void container.handle(communityAuthorFollowSeedProvider(id)).renew();
  }
}

export const communityRelationBlockChangeBusProvider = provideController(
  'communityRelationBlockChangeBusProvider',
  () => new CommunityRelationBlockChangeBus(),
  { keep: 'app' },
);

class CommunityBlockedByMeUserIds extends Controller<ReadonlySet<string>> {
  protected override build(): ReadonlySet<string> {
    return new Set();
  }

  /** For the bus alone. */
  apply(blocked: boolean, userId: string): void {
    if (this.state.has(userId) === blocked) return;
    const next = new Set(this.state);
    if (blocked) next.add(userId);
    else next.delete(userId);
    this.state = next;
  }
}

/** Whom the signed-in viewer has blocked in this run; the service leaves the others out by itself. */
export const communityBlockedByMeUserIdsProvider = provideController(
  'communityBlockedByMeUserIdsProvider',
  () => new CommunityBlockedByMeUserIds(),
  { keep: 'account' },
);
