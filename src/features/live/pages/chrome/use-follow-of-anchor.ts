/*
 * Supplies the two callbacks that tie a follow button to the room around it. Both read the room
 * when they are called, not when the button is drawn, so they go by the state of that moment.
 */
import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { useContainer } from '@/core/state/react-binding';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { resolveLiveFollowRecordId } from '../../room/domain/live-follow-record-id';
import { anchorIdOf } from '../../room/domain/room-facts';
import { anchorFollowedSignal } from '../../room/signals/anchor-followed';
import { roomProvider } from '../../room/state/room';

/** For a follow button in a room: the broadcast gets the credit. `onNew` hears of a new follower of its host. */
export function useFollowOfAnchor(userId: string, onNew?: () => void) {
  const container = useContainer();
  return {
    liveRecordId: () => {
      const room = container.read(roomProvider);
      return resolveLiveFollowRecordId(room, userId, container.read(currentUserIdProvider)) ?? undefined;
    },
    onStatusChanged: (status: CommunityFollowStatus) => {
      const room = container.read(roomProvider);
      // A status for anybody but the present host must not change the room.
      if (anchorIdOf(room) !== userId) return;
      container.handle(roomProvider).change('follow changed', { following: status !== 'unfollowed' });
      // The room counts every status but 'unfollowed' as following, yet the signal and `onNew` are
      // kept for exactly 'following'. The room is changed first, so listeners already find it up
      // to date.
      if (status !== 'following') return;
      container.handle(anchorFollowedSignal).post();
      onNew?.();
    },
  };
}
