/**
 * Keeps a viewer among the people of the room for as long as they are let in, and an anchor for as long as they are live:
 * signed in, on its channel, counted by the service. A guest is none of them and hears nothing; `watch-unheard-room.ts`
 * looks for news instead.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provide } from '@/core/state/provider';
import { hasSameContent } from '@/core/state/same-content';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';
import { roomChannelProvider } from '../../chat/room-channel/room-channel';
import { channelIdOf, recordIdOf } from '../../room/domain/room-facts';
import { isInRoom } from '../../room/domain/room-stages';
import type { RoomState } from '../../room/domain/room-state';
import { chatWantedSignal } from '../../room/signals/chat-wanted';
import { hear } from '../../room/signals/room-signal';
import { roomProvider } from '../../room/state/room';
import { roomLoginProvider } from '../../room/state/room-login';
import { roomMetricsProvider } from '../../room/state/room-metrics';
import { viewerPresentProvider } from '../viewer-present';
import { Membership, type OfVisit, type Place } from './membership';

const LISTENER = 'live_room_messaging';
/** An anchor's phone may read that the broadcast is over before it is told who has ended it, and why. */
const LAST_WORDS_MS = 3000;

export const roomMessagingProvider = provide(
  'roomMessaging',
  (ref) => {
    const { container } = ref;
    const userId = container.read(currentUserIdProvider);
    const im = ref.handle(imServiceProvider);
    const visit: OfVisit = {
      channel: ref.handle(roomChannelProvider),
      login: ref.handle(roomLoginProvider),
      counts: ref.handle(roomMetricsProvider),
    };
    let place: Place | null = null;
    let membership: Membership | null = null;

    const move = (next: Place | null) => {
      if (hasSameContent(place, next)) return;
      place = next;
      membership?.leave();
      membership = next && new Membership(container, visit, next);
    };
    const tryAgain = () => membership?.tryAgain();

    let cancelLeave: Cancel = () => {};
    const follow = (room: RoomState) => {
      cancelLeave();
      const next = userId ? placeOf(room, userId) : null;
      const isEndedByOthers = place?.role === 'anchor' && room.stage === 'anchorPreparing' && room.isOver;
      if (isEndedByOthers) cancelLeave = clock.after(LAST_WORDS_MS, () => move(next));
      else move(next);
    };
    ref.listen(roomProvider, follow, { immediate: true });
    ref.listen(viewerPresentProvider, (isPresent) => isPresent && tryAgain());
    ref.listen(networkReachabilityRecoveryProvider, tryAgain);
    ref.onDispose(hear(container, chatWantedSignal, tryAgain));
    im.addConnectionStatusListener(LISTENER, (status) => status === 'connected' && tryAgain());
    ref.onDispose(() => im.removeConnectionStatusListener(LISTENER));
    ref.onDispose(() => {
      cancelLeave();
      move(null);
    });
    return null;
  },
  { keep: 'visit' },
);

function placeOf(room: RoomState, userId: string): Place | null {
  const [roomId, liveRecordId, channelId] = [room.visit?.roomId, recordIdOf(room), channelIdOf(room)];
  const role = room.entered ? 'anchor' : 'audience';
  if (!(isInRoom(room.stage) || room.entered) || !roomId || !liveRecordId || !channelId) return null;
  return { role, roomId, liveRecordId, channelId, userId };
}
