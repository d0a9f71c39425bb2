/**
 * How many are in the room and how it does, at a pace that can be read. Each word on it is numbered: an older one changes
 * nothing, and a gap says that some were missed, so that the room is asked.
 */
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../data/live-repository';
import { said } from '../domain/said';
import { onNextBroadcast } from './next-broadcast';
import { roomProvider } from './room';

export interface TopUser {
  readonly userId: string;
  readonly nickName: string | null;
  readonly avatarUrl: string | null;
}

export interface RoomMetrics {
  readonly onlineCount: number;
  readonly peakOnlineCount: number;
  readonly totalViews: number;
  readonly heat: number;
  /** Those in the room who have given most. */
  readonly topUsers: readonly TopUser[];
}

/** What a message tells; null where it says nothing. */
export type ToldMetrics = { readonly [Name in keyof RoomMetrics]: RoomMetrics[Name] | null };

interface Reading {
  readonly onlineCount: number;
  readonly peakOnlineCount: number;
  readonly totalViews: number;
  readonly displayHeat: number;
  readonly topOnlineUsers?: readonly TopUser[];
  readonly metricsVersion: number;
}

/** Nobody reads counts that change more often. */
const EVERY_MS = 250;
const none: RoomMetrics = { onlineCount: 0, peakOnlineCount: 0, totalViews: 0, heat: 0, topUsers: [] };

export class RoomCounts extends Controller<RoomMetrics> {
  private newest = none;
  private version = 0;
  private readonly publish = perFrame<RoomMetrics>((metrics) => this.ref.set(metrics), { every: EVERY_MS });
  /** For whoever may have missed something. */
  readonly readAgain = freshReadings(() => this.read());

  protected override build(): RoomMetrics {
    const { container } = this.ref;
    // First, since the same news may bring the next one's counts.
    onNextBroadcast(this.ref, () => {
      this.version = 0;
      this.newest = none;
      this.publish(none);
    });
    const takeInfo = container.listen(
      roomProvider,
      ({ info }) => info,
      (info) => info && this.take(info),
      { immediate: true },
    );
    this.ref.onDispose(takeInfo);
    this.ref.onDispose(this.publish.cancel);
    return none;
  }

  take({ displayHeat: heat, topOnlineUsers, metricsVersion, ...counts }: Reading): void {
    if (metricsVersion < this.version) return;
    // While the picture is away the service may count nobody, although everybody is still there.
    if (metricsVersion === this.version && counts.onlineCount === 0 && this.newest.onlineCount > 0) return;
    const { onlineCount, peakOnlineCount, totalViews } = counts;
    this.show(
      { onlineCount, peakOnlineCount, totalViews, heat, topUsers: topOnlineUsers ?? null },
      metricsVersion,
    );
  }

  hear(told: ToldMetrics, version: number): void {
    if (version <= this.version) return;
    if (this.version > 0 && version > this.version + 1) void this.readAgain();
    this.show(told, version);
  }

  private show({ topUsers, ...told }: ToldMetrics, version: number): void {
    this.version = version;
    this.newest = { ...this.newest, ...said(told) };
    // Those on top stay until there are others to show, or nobody is left.
    if (this.newest.onlineCount === 0) this.newest = { ...this.newest, topUsers: [] };
    else if (topUsers?.some(({ avatarUrl }) => avatarUrl?.trim())) this.newest = { ...this.newest, topUsers };
    this.publish(this.newest);
  }

  private async read(): Promise<void> {
    const roomId = this.ref.container.read(roomProvider).visit?.roomId;
    if (!roomId) return;
    try {
      this.take(await this.ref.handle(liveRepositoryProvider).getRoomInfo({ roomId, silent: true }));
    } catch (error) {
      Log.w(`[RoomCounts] roomId=${roomId} can’t be counted`, error);
    }
  }
}

export const roomMetricsProvider = provideController('roomMetrics', () => new RoomCounts(), {
  keep: 'visit',
});
