import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { canWatch } from '../../room/domain/room-facts';
import { isAtDoor, isInRoom } from '../../room/domain/room-stages';
import type { RoomState } from '../../room/domain/room-state';
import { letInSignal } from '../../room/signals/let-in';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';
import { lookNowAndThen } from '../look-now-and-then';
import { viewerPresentProvider } from '../viewer-present';
import { viewerEntryProvider } from './viewer-entry';

/**
 * Whoever waits before a gate, isn't signed in or has lost the messaging cloud is told nothing of the room. So the room is
 * looked at now and then, and entered as soon as what the viewer waits for has happened.
 */
export const unheardRoomProvider = provide(
  'unheardRoom',
  (ref) => {
    const { container } = ref;
    const room = ref.handle(roomProvider);
    const record = ref.handle(recordRefreshProvider);
    const entry = ref.handle(viewerEntryProvider);
    const isUnheard = () => {
      const { stage, boundChannelId } = room.state;
      if (stage === 'audienceChecking' || !(isAtDoor(stage) || isInRoom(stage))) return false;
      return boundChannelId === null || !container.handle(imSessionCoordinatorProvider).hasActiveUserSession;
    };
    const letIn = async () => {
      // The viewer looks at the tickets, and may be paying for one: who shows them knows when to stop.
      if (room.state.stage === 'audiencePurchasing') container.handle(letInSignal).post();
      else await entry.enterAgain();
    };
    void lookNowAndThen(ref, async () => {
      if (!isUnheard() || !container.read(viewerPresentProvider)) return;
      await record.refreshLiveRuntimeV2FromDirty();
      const isGuest = container.read(currentUserIdProvider) === null;
      if (isUnheard() && isAtDoor(room.state.stage) && isOpen(room.state, isGuest)) await letIn();
    });
    return null;
  },
  { keep: 'visit' },
);

/** Only the gate at which the viewer stands. What else may be in the way, the entry finds out. */
function isOpen(room: RoomState, isGuest: boolean): boolean {
  const { stage, record } = room;
  if (stage === 'audiencePreparing') return record !== null && record.liveState !== 'PREPARING';
  // Free seconds are for those who have an account.
  return canWatch(room) && !(isGuest && record?.ticketEnabled);
}
