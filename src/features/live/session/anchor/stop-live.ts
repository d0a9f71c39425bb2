import { clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { StopLiveRecordResultV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { ApiException } from '@/core/network/api-exception';
import { Controller, provideController } from '@/core/state/provider';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { roomProvider } from '../../room/state/room';
import { ownBroadcastProvider } from './own-broadcast';
import { liveStartProvider } from './start-live';

/** What a broadcast has come to. */
export interface LiveStopSummary {
  readonly startedAt: Date | null;
  readonly endedAt: Date | null;
  readonly durationMinutes: number;
  readonly viewerCount: number;
  readonly newFollowers: number;
  readonly gifterCount: number;
  readonly giftIncome: number;
}

export interface LiveStopState {
  readonly isStopping: boolean;
  readonly summary: LiveStopSummary | null;
}

/** The end of the anchor's broadcast. Until the service has said yes, it is asked again whenever it can be reached. */
export class LiveStop extends Controller<LiveStopState> {
  private readonly room = this.ref.handle(roomProvider);
  private readonly ownBroadcast = this.ref.handle(ownBroadcastProvider);
  private readonly repository = this.ref.handle(liveRecordRuntimeRepositoryV2Provider);
  private readonly liveStart = this.ref.handle(liveStartProvider);
  /** A stop that has failed is tried again by itself: one word of it is enough. */
  private isFailureTold = false;

  protected override build(): LiveStopState {
    return { isStopping: false, summary: null };
  }

  /** `isForced`: the service has ended it already, and only its figures are wanted. */
  async stop({ isForced = false } = {}): Promise<void> {
    if (this.state.isStopping) return Log.w('[LiveController] stopLive 忽略：已有停播请求进行中');
    if (this.liveStart.stop() && !isForced) return;
    this.isFailureTold = false;
    await this.alone(async () => {
      const { room } = this;
      // Its end may have been read before anybody said why.
      if (isForced) return this.end(room.state.record?.liveRecordId ?? this.repository.endedRecordId);
      if (!room.state.record && !(await this.ownBroadcast.readAgain())) {
        this.report(
          pick('直播状态确认失败，请稍后重试', 'Couldn’t check your live stream. Please try again.'),
        );
        return;
      }
      const id = room.state.record?.liveRecordId;
      if (!id) return Log.w('[LiveController] stopLive 忽略：服务端不存在未结束记录');
      const pending = await this.repository.readPendingControl().catch(unreadable);
      if (pending?.liveRecordId === id) await this.cancelTakeover(id);
      else await this.end(id);
    });
  }

  /** A stop whose outcome isn't known is given once more. Answers whether the anchor has to wait for it. */
  async finish(): Promise<boolean> {
    const { room } = this;
    const id = await this.repository.readPendingStopRecordId().catch(unreadable);
    if (!room.isCurrent || (!id && room.state.stage !== 'anchorStopping')) return false;
    if (this.state.isStopping) return true;
    if (!(await this.ownBroadcast.readAgain())) {
      room.change('stop begun');
      return true;
    }
    const { record, stage } = room.state;
    const isWaiting = stage === 'anchorStopping';
    // A stop that the service has refused is forgotten, and the anchor still waits for it.
    const wanted = id ?? (isWaiting ? record?.liveRecordId : null);
    // The service has ended it, and the anchor still waits for the figures.
    const isUncounted = !record && this.repository.endedRecordId === wanted && isWaiting;
    if (wanted && (this.isHeld(wanted) || isUncounted)) {
      const isUnseen = record?.liveState === 'PREPARING' && !isWaiting;
      await this.alone(() => (isUnseen ? this.endUnseen(wanted) : this.end(wanted)));
      return !isUnseen;
    }
    await this.repository.clearPendingStopRecordId();
    this.leaveUncounted();
    return false;
  }

  private async alone(work: () => Promise<void>): Promise<void> {
    this.patch({ isStopping: true });
    try {
      await work();
    } finally {
      this.patch({ isStopping: false });
    }
  }

  private async end(id: string): Promise<void> {
    const { room } = this;
    this.ownBroadcast.overtake();
    room.change('stop begun');
    try {
      const result = await this.repository.stop(id);
      if (result.liveRecordId !== id)
        throw new Error(`Runtime v2 下播响应场次不匹配: expected=${id} actual=${result.liveRecordId}`);
      this.state = { isStopping: true, summary: summaryOf(result) };
      this.settle();
      Log.i(`[LiveController] Runtime v2 下播完成 recordId=${id}`);
    } catch (error) {
      const isRefused = error instanceof ApiException && Boolean(error.code?.trim());
      if (isRefused && (await this.ownBroadcast.readAgain()) && !this.isHeld(id))
        return this.leaveUncounted();
      Log.e('[LiveController] Runtime v2 下播结果未知，保留原记录与幂等意图用于重试', error);
      if (this.isFailureTold) return;
      this.isFailureTold = true;
      this.report(pick('直播收尾失败，请稍后重试', 'Couldn’t finish ending the stream. Please try again.'));
    }
  }

  /** A start was stopped when the service couldn't be reached. Nobody has seen anything that could be counted. */
  private async endUnseen(id: string): Promise<void> {
    try {
      await this.repository.stop(id);
      this.ownBroadcast.overtake();
      this.room.takeRecord(null);
    } catch (error) {
      Log.w('[LiveController] Runtime v2 待定下播重试失败，保留原意图', error);
    }
    this.ownBroadcast.offer();
  }

  /** It runs, and this phone may end it. */
  private isHeld(id: string): boolean {
    const { record, control } = this.room.state;
    return record?.liveRecordId === id && control?.status === 'ACTIVE';
  }

  /** This phone has nothing to end: either nobody has, and there are no figures, or another device goes on. */
  private leaveUncounted(): void {
    const { record, stage } = this.room.state;
    if (!record) return this.room.change('stop counted');
    this.room.change('summary left');
    // Whoever wanted to end it is told why it goes on.
    if (stage === 'anchorStopping') this.room.change('preempted');
    else this.ownBroadcast.offer();
  }

  private settle(): void {
    this.ownBroadcast.overtake();
    this.room.takeRecord(null);
    this.room.change('stop counted');
  }

  /** The other phone goes on as if nothing had been. */
  private async cancelTakeover(id: string): Promise<void> {
    try {
      const { cancelled } = await this.repository.cancelTakeover(id);
      if (cancelled) this.room.change('countdown stopped');
      await this.ownBroadcast.readAgain();
      if (cancelled || this.room.state.control?.status !== 'ACTIVE') return;
      this.report(
        pick(
          '接管已经生效，如需下播请再次确认',
          'This phone has taken over. Confirm again to end the stream.',
        ),
      );
      // The start may have been broken off, and the other phone sends nothing any more.
      const { liveStart } = this;
      if (!this.room.state.entered || liveStart.state.isStarting)
        void liveStart.cleared().then(() => liveStart.goOn());
    } catch (error) {
      Log.w('[LiveController] Runtime v2 取消候选接管失败，保留候选上下文', error);
      this.report(pick('取消接管失败，请稍后重试', 'Couldn’t cancel taking over. Please try again.'));
    }
  }

  /** Also to who has left meanwhile. Without the error: a bad line alone is never told. */
  private report(words: string): void {
    this.ref.container.handle(globalErrorProvider).reportError(words);
  }
}

/** A phone that can't read its secrets still lets the anchor in, and out again. */
function unreadable(error: unknown): null {
  Log.w('[LiveController] Runtime v2 本地控制上下文读取失败', error);
  return null;
}

function summaryOf({ summary, endedAt }: StopLiveRecordResultV2): LiveStopSummary {
  const { publishedAt, liveDurationSeconds, ...figures } = summary;
  return {
    ...figures,
    startedAt: parseBackendDateTime(publishedAt),
    endedAt: parseBackendDateTime(endedAt) ?? new Date(clock.now()),
    durationMinutes: Math.floor(liveDurationSeconds / 60),
  };
}

export const liveStopProvider = provideController('liveStop', () => new LiveStop(), { keep: 'visit' });
