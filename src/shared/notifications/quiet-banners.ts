import type { Cancel } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';

/** Its value is how many want it quiet: no notification slides in then. They are counted all the same. */
export class QuietBanners extends Controller<number> {
  protected override build(): number {
    return 0;
  }

  /** Until the answered function is called. */
  hold(): Cancel {
    this.update((holders) => holders + 1);
    let isHeld = true;
    return () => {
      if (isHeld) this.update((holders) => holders - 1);
      isHeld = false;
    };
  }
}

export const quietBannersProvider = provideController('quietBannersProvider', () => new QuietBanners(), {
  keep: 'app',
});
