import { type Cancel, clock } from '@/core/async/clock';

/** From its first picture on. `playback-retries.ts` relies on it. */
const STEADY_MS = 4000;

/** A stream has come back when it still flows some seconds after it first did. */
export class RecoveryConfirmation {
  private cancel: Cancel | null = null;
  private isSteady = false;

  /** It flows. Answers whether it has done so long enough. */
  confirm(): boolean {
    if (this.isSteady) {
      this.clear();
      return true;
    }
    this.cancel ??= clock.after(STEADY_MS, () => {
      this.isSteady = true;
    });
    return false;
  }

  clear(): void {
    this.cancel?.();
    this.cancel = null;
    this.isSteady = false;
  }
}
