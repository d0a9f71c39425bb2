import { type Cancel, clock } from '@/core/async/clock';
import { deferred } from '@/core/async/deferred';
import { type AppLifecycleState, appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import type { Container } from '@/core/state/container';

const RESUME_DELAY_MS = 3000;

/**
 * Bounds the wait for a payment app, which may never answer: once the user has been away and is back for three seconds,
 * the fallback stands for the answer. Made for one call, and disposed when that has ended.
 */
export class ThirdPartyPaymentLifecycleGuard<T> {
  private readonly end = deferred<T>();
  private readonly stopListening: () => void;
  private cancelTimer: Cancel = () => {};
  private wentToBackground = false;

  constructor(
    container: Container,
    private readonly fallback: T,
  ) {
    // At once: whoever has left before the payment app was to open is away too.
    this.stopListening = container.listen(
      appLifecycleProvider,
      (state) => this.didChangeAppLifecycleState(state),
      { immediate: true },
    );
  }

  get result(): Promise<T> {
    return this.end.promise;
  }

  private didChangeAppLifecycleState(state: AppLifecycleState | null): void {
    // Something of the system's may lie above the app without it ever having been left.
    if (state === 'inactive' || state === null) return;
    this.cancelTimer();
    if (state !== 'resumed') this.wentToBackground = true;
    else if (this.wentToBackground)
      this.cancelTimer = clock.after(RESUME_DELAY_MS, () => this.end.resolve(this.fallback));
  }

  dispose(): void {
    this.stopListening();
    this.cancelTimer();
  }
}
