import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { provide } from '@/core/state/provider';
import { liveRepositoryProvider } from '../data/live-repository';
import { roomProvider } from './room';

export interface InfoRefresh {
  /** What the room says, also when the visit has ended meanwhile; null when it can't be read. */
  readAgain(): Promise<LiveRoomNewInfoVO | null>;
}

/**
 * Reads the room again for a viewer: only the room knows of monthly passes and bans. What was asked before the newest change
 * tells nothing any more: it would put somebody before the ticket gate who has just paid.
 */
export const infoRefreshProvider = provide(
  'infoRefresh',
  (ref): InfoRefresh => {
    const room = ref.handle(roomProvider);
    const readings = new Generations();
    const readAgain = async () => {
      const { visit } = room.state;
      if (!visit) return null;
      const reading = readings.next();
      try {
        const info = await ref.container
          .handle(liveRepositoryProvider)
          .getRoomInfo({ roomId: visit.roomId, silent: true });
        if (reading.isCurrent) room.takeInfo(info);
        return info;
      } catch (error) {
        Log.w(`[LiveController] 刷新 getRoomInfo 失败 roomId=${visit.roomId}`, error);
        return null;
      }
    };
    return { readAgain };
  },
  { keep: 'visit' },
);
