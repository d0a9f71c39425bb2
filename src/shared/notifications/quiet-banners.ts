import type { Cancel } from '@/core/async/clock';
import { Observable } from '@/core/async/observable';
import { provide } from '@/core/state/provider';

/** While somebody wants it quiet, no notification slides in. It is counted all the same. Tells when somebody does. */
export class QuietBanners extends Observable {
  private readonly holders = new Set<object>();

  get isQuiet(): boolean {
    return this.holders.size > 0;
  }

  /** Until the answered function is called. */
  hold(): Cancel {
    const holder = {};
    this.holders.add(holder);
    this.tellAll();
    return () => this.holders.delete(holder);
  }
}

export const inAppNotificationBannerSuppressedProvider = provide(
  'inAppNotificationBannerSuppressedProvider',
  () => new QuietBanners(),
  { keep: 'app' },
);
