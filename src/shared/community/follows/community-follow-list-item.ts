import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import type { CommunityUserDisplayDto } from '@/core/network/api/community/community-user-display-dto';

/** A row of a list of people who follow or are followed. */
export interface CommunityFollowListItem {
  readonly followerId: string;
  readonly followeeId: string;
  /** Whom the row shows. */
  readonly userId: string;
  /** What the viewer is to them. */
  readonly status: CommunityFollowStatus;
  readonly user: CommunityUserDisplayDto | null;
  readonly createdAt: Date | null;
  readonly updatedAt: Date | null;
}
