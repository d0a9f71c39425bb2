import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';

export type MineFollowListType = 'mutual' | 'following' | 'followers';

/** What a row's button says of the viewer and the row's user, and what a tap on it does. */
export type RelationLook = 'following' | 'mutual' | 'follow' | 'followBack';

/**
 * `status`: what the viewer is to the user. `listed`: what the list said of them. A fan is followed back, and whom the
 * viewer follows among their fans is a friend.
 */
export function relationLook(
  list: MineFollowListType,
  status: CommunityFollowStatus,
  listed: CommunityFollowStatus,
): RelationLook {
  if (status === 'unfollowed') return list === 'followers' ? 'followBack' : 'follow';
  const isOneWay = list === 'following' && status === 'following' && listed !== 'mutual';
  return isOneWay ? 'following' : 'mutual';
}
