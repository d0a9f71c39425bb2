import { perFrame } from '@/core/state/per-frame';
import { provide } from '@/core/state/provider';
import { liveRoomRuntimeStreamHostProvider } from '../data/live-room-runtime-stream-host';
import type { LiveRoomRuntimeStreamSnapshot } from '../domain/live-room-runtime-stream-snapshot';

export type RoomMetrics = LiveRoomRuntimeStreamSnapshot['metrics'] &
  Pick<LiveRoomRuntimeStreamSnapshot, 'heat' | 'topUsers'>;

/** Nobody reads counts that change more often. */
const EVERY_MS = 250;

const none: RoomMetrics = { onlineCount: 0, peakOnlineCount: 0, totalViews: 0, heat: 0, topUsers: [] };
const metricsOf = (now: LiveRoomRuntimeStreamSnapshot | null): RoomMetrics =>
  now ? { ...now.metrics, heat: now.heat, topUsers: now.topUsers } : none;

/** How many are in the room and how it does, at a pace that can be read. */
export const roomMetricsProvider = provide<RoomMetrics>(
  'roomMetrics',
  (ref) => {
    const write = perFrame((metrics: RoomMetrics) => ref.set(metrics), { every: EVERY_MS });
    ref.onDispose(write.cancel);
    ref.listen(liveRoomRuntimeStreamHostProvider, (now) => write(metricsOf(now)));
    return metricsOf(ref.container.read(liveRoomRuntimeStreamHostProvider));
  },
  { keep: 'visit' },
);
