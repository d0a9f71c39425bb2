/**
 * What is known of the visited room, from each reading and message on. It is read anew when a message shows that others
 * were missed, or when somebody asks; never twice at once, and less and less often while that fails.
 */
import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { ImLoginRuntimeSnapshotDto } from '@/core/network/api/im/im-login-dto';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import type { LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideController } from '@/core/state/provider';
import type { LiveRoomRuntimeEvent } from '../domain/live-room-runtime-event';
import {
  type LiveRoomRuntimeReduceResult,
  LiveRoomRuntimeReducer,
  type LiveRoomRuntimeSyncReason,
} from '../domain/live-room-runtime-reducer';
import { LiveRoomRuntimeStreamSnapshot } from '../domain/live-room-runtime-stream-snapshot';
import { hasSnapshotIdentityConflict } from '../domain/room-info';
import { type RuntimeMessage, runtimeEventOf } from '../domain/runtime-event-of';
import { withReading } from '../domain/runtime-reading';
import { liveRepositoryProvider } from './live-repository';

const SAME_REASON_WINDOW_MS = 3000;
const FIRST_BACK_OFF_MS = 2000;
const LONGEST_BACK_OFF_MS = 30_000;
/** Readings that may fail in a row before a room is left alone. */
const MOST_ATTEMPTS = 3;

type Snapshot = LiveRoomRuntimeStreamSnapshot | null;

/** All that belongs to one room. Another room has a new one, and what comes late for the old one finds nobody. */
interface Session {
  readonly roomId: string;
  attempts: number;
  failures: number;
  /** No reading begins before. */
  allowedAt: number;
  readonly askedAt: Map<LiveRoomRuntimeSyncReason, number>;
  reading: Promise<Snapshot> | null;
  /** Asked for while a reading was under way. */
  waiting: { readonly reason: LiveRoomRuntimeSyncReason; readonly isUrgent: boolean } | null;
}

export class LiveRoomRuntimeStreamHost extends Controller<Snapshot> {
  private session = sessionOf('');
  /** Ahead of the state by what waits for the next frame. */
  private newest: Snapshot = null;
  private readonly publish = perFrame<Snapshot>((snapshot) => {
    this.state = snapshot;
  });

  protected override build(): Snapshot {
    this.ref.onDispose(this.publish.cancel);
    return null;
  }

  // ── what arrives ──────────────────────────────────────────────────────────────────────────────────────────────

  startFromAudienceBootstrap(info: LiveRoomNewInfoVO): Snapshot {
    const snapshot = this.accept(LiveRoomRuntimeStreamSnapshot.fromAudienceBootstrap(info, clock.now()));
    if (info.roomId && hasSnapshotIdentityConflict(info))
      void this.requestCompensation('contractFieldMissing', info.roomId);
    return snapshot;
  }

  startFromAnchorRoom(room: LiveRoomInfo): Snapshot {
    return this.accept(LiveRoomRuntimeStreamSnapshot.fromAnchorRoom(room, clock.now()));
  }

  /** As the messaging login of the room brings it. */
  startFromRuntimeSnapshot(login: ImLoginRuntimeSnapshotDto): Snapshot {
    return this.accept(LiveRoomRuntimeStreamSnapshot.fromLogin(login, clock.now()));
  }

  ingest(message: RuntimeMessage): LiveRoomRuntimeReduceResult {
    const event = runtimeEventOf(message, clock.now());
    const result = LiveRoomRuntimeReducer.reduce(this.newest, event);
    this.log(event, result);
    if (!result.accepted) return result;
    // Counts change all the time; everything else is news.
    this.show(result.snapshot, event.family === 'metrics');
    if (result.syncReason) void this.requestCompensation(result.syncReason, event.roomId);
    return result;
  }

  // ── reading anew ──────────────────────────────────────────────────────────────────────────────────────────────

  /** Ends with what is known after it, whether or not there was a reading. */
  async requestCompensation(
    reason: LiveRoomRuntimeSyncReason,
    id: string,
    { isUrgent = false } = {},
  ): Promise<Snapshot> {
    const roomId = id.trim();
    if (!roomId) return this.newest;
    if (this.session.roomId !== roomId) this.session = sessionOf(roomId);
    const { session } = this;
    if (session.reading) {
      Log.d(`[LiveRoomRuntimeStreamHost] 补偿同步 in-flight 合并 roomId=${roomId} reason=${reason}`);
      session.waiting = { reason, isUrgent };
      return session.reading;
    }
    const refusal = refusalOf(session, reason, isUrgent);
    if (refusal) {
      Log.d(`[LiveRoomRuntimeStreamHost] ${refusal}`);
      return this.newest;
    }
    session.attempts++;
    session.askedAt.set(reason, clock.now());
    if (this.newest) this.show({ ...this.newest, compensating: true });
    session.reading = this.read(session, reason);
    return session.reading;
  }

  /** Something was missed for certain: the reading waits for nothing but the end of one that is under way. */
  markStaleAndCompensate(reason: LiveRoomRuntimeSyncReason, roomId: string): Promise<Snapshot> {
    if (this.newest?.roomId === roomId.trim()) this.show({ ...this.newest, stale: true });
    return this.requestCompensation(reason, roomId, { isUrgent: true });
  }

  private async read(session: Session, reason: LiveRoomRuntimeSyncReason): Promise<Snapshot> {
    const { roomId } = session;
    const isCurrent = () => this.ref.isCurrent && this.session === session;
    const versions = this.newest?.versions;
    const hasVersions = versions && Object.values(versions).some((version) => version > 0);
    Log.d(`[LiveRoomRuntimeStreamHost] 开始补偿同步 roomId=${roomId} reason=${reason}`);
    try {
      const info = await this.ref.handle(liveRepositoryProvider).getRoomInfo({
        roomId,
        ...(hasVersions && { versions }),
        skipHttpRetry: true,
        silent: true,
      });
      if (isCurrent()) {
        session.attempts = 0;
        session.failures = 0;
        this.accept(LiveRoomRuntimeStreamSnapshot.fromAudienceBootstrap(info, clock.now()));
        Log.d(`[LiveRoomRuntimeStreamHost] 补偿同步完成 roomId=${roomId}`);
      } else Log.d(`[LiveRoomRuntimeStreamHost] 丢弃晚到补偿结果 roomId=${roomId}`);
    } catch (error) {
      session.failures++;
      session.allowedAt = clock.now() + backOff(session.failures);
      if (isCurrent() && this.newest) this.show({ ...this.newest, compensating: false });
      Log.w(
        `[LiveRoomRuntimeStreamHost] 补偿同步失败 roomId=${roomId} failureCount=${session.failures}`,
        error,
      );
    }
    session.reading = null;
    const { waiting } = session;
    session.waiting = null;
    if (waiting && isCurrent()) void this.requestCompensation(waiting.reason, roomId, waiting);
    return this.newest;
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  private accept(reading: LiveRoomRuntimeStreamSnapshot): Snapshot {
    if (!reading.roomId) return reading;
    if (this.session.roomId !== reading.roomId) this.session = sessionOf(reading.roomId);
    const isSameRoom = this.newest?.roomId === reading.roomId;
    this.show(isSameRoom && this.newest ? withReading(this.newest, reading) : reading);
    return this.newest;
  }

  private show(snapshot: Snapshot, canWait = false): void {
    this.newest = snapshot;
    this.publish(snapshot);
    if (!canWait) this.publish.flush();
  }

  private log({ roomId, family, version }: LiveRoomRuntimeEvent, result: LiveRoomRuntimeReduceResult): void {
    const { accepted, versionGap, dropReason } = result;
    const outcome = accepted
      ? `接受运行时事件 versionGap=${versionGap}`
      : `丢弃运行时事件 reason=${dropReason}`;
    Log.d(`[LiveRoomRuntimeStreamHost] ${outcome} roomId=${roomId} family=${family} version=${version}`);
  }
}

function sessionOf(roomId: string): Session {
  const askedAt = new Map<LiveRoomRuntimeSyncReason, number>();
  return { roomId, attempts: 0, failures: 0, allowedAt: 0, askedAt, reading: null, waiting: null };
}

function backOff(failures: number): number {
  return Math.min(FIRST_BACK_OFF_MS * 2 ** (failures - 1), LONGEST_BACK_OFF_MS);
}

/** Why no reading begins now, for the log. Urgent ones only stop at the limit. */
function refusalOf(session: Session, reason: LiveRoomRuntimeSyncReason, isUrgent: boolean): string | null {
  const { roomId, attempts, allowedAt, askedAt } = session;
  const now = clock.now();
  const about = `roomId=${roomId} reason=${reason}`;
  if (attempts >= MOST_ATTEMPTS)
    return `补偿同步已达会话上限 ${about} attemptCount=${attempts} maxAttempts=${MOST_ATTEMPTS}`;
  if (isUrgent) return null;
  if (now < allowedAt) return `补偿同步命中退避 ${about} nextAllowedAt=${allowedAt}`;
  const last = askedAt.get(reason) ?? Number.NEGATIVE_INFINITY;
  return now - last < SAME_REASON_WINDOW_MS ? `补偿同步同原因去重 ${about}` : null;
}

export const liveRoomRuntimeStreamHostProvider = provideController(
  'liveRoomRuntimeStreamHostProvider',
  () => new LiveRoomRuntimeStreamHost(),
  { keep: 'visit' },
);
