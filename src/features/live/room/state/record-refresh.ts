/**
 * Reads the broadcast again for a viewer. Whoever hears that something may have changed (a notice, a return to the front, a picture
 * that ends) calls this and nothing else: what the service says then is the truth.
 */
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { provide } from '@/core/state/provider';
import { roomProvider } from './room';

export interface RecordRefresh {
  /** True when the room knows what the service says now. Never fails. */
  refreshLiveRuntimeV2FromDirty(): Promise<boolean>;
}

export const recordRefreshProvider = provide(
  'recordRefresh',
  (ref): RecordRefresh => {
    const room = ref.handle(roomProvider);
    const api = ref.handle(liveRecordRuntimeV2ApiProvider);
    const read = async () => {
      const { visit } = room.state;
      if (visit?.role !== 'audience' || !room.isCurrent) return false;
      const { roomId } = visit;
      try {
        room.takeRecord(await api.getRoomSnapshot({ roomId }));
        return room.isCurrent;
      } catch (error) {
        Log.w(`[LiveController] 拉取 Runtime v2 权威快照失败 roomId=${roomId}`, error);
        return false;
      }
    };
    return { refreshLiveRuntimeV2FromDirty: freshReadings(read) };
  },
  { keep: 'visit' },
);
