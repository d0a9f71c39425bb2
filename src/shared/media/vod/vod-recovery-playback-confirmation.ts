/*
 * Brings the possible ends of a recovery, a signal from the player, a cancel or 6 seconds without
 * either, together in one promise. The timer starts with the object, and `settle` and `cancel`
 * stop it before they resolve `result`; a failure arrives as a failed result and not as a
 * rejection.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import { failed, succeeded, type VodNativeSession, type VodOperationResult } from './vod-viewing';

const MOST_MS = 6000;

/** A film that came back has to show it within some seconds. */
export class VodRecoveryPlaybackConfirmation {
  private readonly end = deferred<VodOperationResult>();
  private readonly cancelTimer: Cancel;
  private readonly serial: number;
  private readonly name: string;

  constructor(
    token: { readonly name: string },
    private readonly session: VodNativeSession,
    onTimeOut: () => void,
  ) {
    // Copied, because the session object stays the same while its serial goes up with later films;
    // `isFor` needs the number of this one.
    this.serial = session.serial;
    this.name = `token=${token.name} serial=${session.serial}`;
    this.cancelTimer = clock.after(MOST_MS, () => {
      Log.w(`[VodService] 保帧恢复起播确认超时 ${this.name} current=${this.isFor(session)}`);
      // Comes before the result, so that the state is already changed when whoever waits wakes up.
      onTimeOut();
      this.end.resolve(failed('点播恢复等待当前会话起播确认超时'));
    });
  }

  get result(): Promise<VodOperationResult> {
    return this.end.promise;
  }

  isFor(session: VodNativeSession | null): boolean {
    return session === this.session && session.serial === this.serial;
  }

  /** `failure`: why the film didn't come back. */
  settle(signal: string, failure: string | null): void {
    this.cancelTimer();
    Log.d(`[VodService] 保帧恢复收到起播确认 ${this.name} signal=${signal} success=${!failure}`);
    this.end.resolve(failure ? failed(failure) : succeeded);
  }

  cancel(reason: string): void {
    this.cancelTimer();
    Log.d(`[VodService] 保帧恢复起播确认已取消 ${this.name} reason=${reason}`);
    this.end.resolve(failed(`点播恢复已取消: ${reason}`));
  }
}
