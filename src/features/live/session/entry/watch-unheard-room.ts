import { type Cancel, clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { canWatch } from '../../room/domain/room-facts';
import { isAtDoor, isInRoom } from '../../room/domain/room-stages';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';
import { viewerPresentProvider } from '../viewer-present';
import { entitlementOf } from './entitlement';
import { viewerEntryProvider } from './viewer-entry';

const EVERY_MS = 5000;

/**
 * Whoever waits before a gate, and whoever isn't signed in, is told nothing of the room. So the room is looked at now and
 * then, and entered as soon as nothing stands in the way any more.
 */
export const unheardRoomProvider = provide(
  'unheardRoom',
  (ref) => {
    const room = ref.handle(roomProvider);
    const record = ref.handle(recordRefreshProvider);
    const entry = ref.handle(viewerEntryProvider);
    const isUnheard = () => {
      const { stage, boundChannelId } = room.state;
      if (stage === 'audienceChecking' || stage === 'audiencePurchasing') return false;
      return boundChannelId === null && (isAtDoor(stage) || isInRoom(stage));
    };
    const look = async () => {
      if (isUnheard() && ref.container.read(viewerPresentProvider)) {
        await record.refreshLiveRuntimeV2FromDirty();
        const { state } = room;
        const isOpen = canWatch(state) && entitlementOf(ref.container, state).isAdmitted;
        if (isUnheard() && isAtDoor(state.stage) && isOpen) await entry.enterAgain();
      }
      if (ref.isCurrent) wait();
    };
    let cancel: Cancel = () => {};
    const wait = () => {
      cancel = clock.after(EVERY_MS, () => void look());
    };
    wait();
    ref.onDispose(() => cancel());
    return null;
  },
  { keep: 'visit' },
);
