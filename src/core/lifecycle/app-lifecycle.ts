import { Controller, provideController } from '../state/provider';

export type AppLifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached';

/**
 * Whether the app is in front. A page that can be seen is resumed, whatever has the focus, so that two windows side by
 * side both run; one that can't be seen is paused. The host knows more (another app may lie above the page) and says
 * so with `report`. The state is null until anybody knows it.
 */
export class AppLifecycle extends Controller<AppLifecycleState | null> {
  private reported: AppLifecycleState | null = null;

  protected override build(): AppLifecycleState | null {
    const page = globalThis.document;
    const follow = () => this.settle();
    page?.addEventListener('visibilitychange', follow);
    this.ref.onDispose(() => page?.removeEventListener('visibilitychange', follow));
    return this.current();
  }

  /** The door of the host, or of what stands in for it. */
  report(state: AppLifecycleState): void {
    this.reported = state;
    this.settle();
  }

  private settle(): void {
    this.state = this.current();
  }

  private current(): AppLifecycleState | null {
    const page = globalThis.document;
    if (page?.hidden && this.reported !== 'detached') return 'paused';
    return this.reported ?? (page ? 'resumed' : null);
  }
}

export const appLifecycleProvider = provideController('appLifecycleProvider', () => new AppLifecycle(), {
  keep: 'app',
});
