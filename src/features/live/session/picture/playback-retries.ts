import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';

const WAITS_MS = [1000, 3000, 10_000, 20_000, 30_000] as const;
const LONGEST_MS = 30_000;
/**
 * A picture that doesn't come within this time has failed. It takes up to 3 s to be seen (`live-player.ts`), and 4 s more until
 * the stream counts as back (`recovery-confirmation.ts`).
 */
const PICTURE_MS = 8000;
/** One that stands this long has nothing to do with the failures before it. */
const STABLE_MS = 12_000;

interface Player {
  /** False while nobody could see the picture: then the retry waits. */
  readonly canPlay: () => boolean;
  /** `attempt` counts from 1. Answers whether a stream was started; its picture is still to come. */
  readonly retry: (attempt: number) => Promise<boolean>;
}

/** Brings back a picture that has stopped: after 1 second, then less and less often, for as long as it takes. */
export class PlaybackRetries {
  private attempts = 0;
  /** The next try, or the end of the wait for a picture. */
  private cancelTimer: Cancel = () => {};
  private cancelStable: Cancel = () => {};
  private state: 'idle' | 'scheduled' | 'trying' | 'awaiting picture' = 'idle';
  private hasFailedMeanwhile = false;
  private generation = 0;

  constructor(private readonly player: Player) {}

  /** A stream has been started. */
  awaitPicture(): void {
    if (this.state === 'scheduled' || this.state === 'trying') return;
    this.wait('awaiting picture', PICTURE_MS, () => this.fail());
  }

  fail(): void {
    this.cancelStable();
    if (this.state === 'trying') this.hasFailedMeanwhile = true;
    if (this.state === 'trying' || this.state === 'scheduled') return;
    this.schedule(WAITS_MS[this.attempts] ?? LONGEST_MS);
  }

  /** The viewer or the line has come back: nobody has to wait any longer. */
  hurry(): void {
    if (this.state === 'scheduled') this.schedule(0);
  }

  /** There is a picture. */
  succeed(): void {
    this.stop();
    this.cancelStable = clock.after(STABLE_MS, () => {
      this.attempts = 0;
    });
  }

  /** Another stream, or none: it begins with a clean record. */
  cancel(): void {
    this.stop();
    this.cancelStable();
    this.attempts = 0;
  }

  private stop(): void {
    this.generation++;
    this.cancelTimer();
    this.state = 'idle';
  }

  private schedule(ms: number): void {
    this.wait('scheduled', ms, () => {
      if (this.player.canPlay()) void this.try();
      else this.schedule(LONGEST_MS);
    });
  }

  private wait(state: typeof this.state, ms: number, then: () => void): void {
    this.cancelTimer();
    this.state = state;
    this.cancelTimer = clock.after(ms, () => {
      this.state = 'idle';
      then();
    });
  }

  private async try(): Promise<void> {
    const { generation } = this;
    this.state = 'trying';
    this.hasFailedMeanwhile = false;
    const isStarted = await this.player.retry(++this.attempts).catch((error) => {
      Log.e('[LiveController] 观众保帧恢复请求失败', error);
      return false;
    });
    if (generation !== this.generation) return;
    this.state = 'idle';
    if (isStarted && !this.hasFailedMeanwhile) this.awaitPicture();
    else this.fail();
  }
}
