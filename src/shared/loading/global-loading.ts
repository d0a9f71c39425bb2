import { clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';

/**
 * Whether the loading card lies over every page. `show` and `hide` are one switch for everybody: the first who hides it
 * hides it for all who have shown it. Work that holds it is its own master.
 */
export class GlobalLoading extends Controller<boolean> {
  private isOn = false;
  private readonly holders = new Set<object>();

  protected override build(): boolean {
    return false;
  }

  show(): void {
    this.isOn = true;
    this.settle();
  }

  hide(): void {
    this.isOn = false;
    this.settle();
  }

  /** Keeps it there until the answered function is called. */
  hold(): () => void {
    const holder = {};
    this.holders.add(holder);
    this.settle();
    return () => {
      this.holders.delete(holder);
      this.settle();
    };
  }

  private settle(): void {
    this.state = this.isOn || this.holders.size > 0;
  }
}

export const globalLoadingProvider = provideController('globalLoadingProvider', () => new GlobalLoading(), {
  keep: 'app',
});

/** Longer than this, nobody waits without a sign. */
const PATIENCE_MS = 300;

/**
 * Shows the loading card while the work runs, but no longer than the screen is there that waits for it. For work that
 * is often short, it comes only when it has to, and doesn't flicker.
 */
export async function whileLoading<T>(
  screen: ScreenContext,
  work: () => Promise<T>,
  { isOftenShort = false } = {},
): Promise<T> {
  const loading = screen.container.handle(globalLoadingProvider);
  let release: () => void = isOftenShort
    ? clock.after(PATIENCE_MS, () => {
        release = loading.hold();
      })
    : loading.hold();
  const stopWatching = screen.navigator.subscribe(() => {
    if (!screen.isShown) release();
  });
  try {
    return await work();
  } finally {
    stopWatching();
    release();
  }
}
