import { type Cancel, clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';

const STORED_AS = 'chat_keyboard_inset_v1';
/** Whatever is lower is a bar above a keyboard of keys, or a keyboard on its way. */
const LEAST_PX = 150;
/** On its way the keyboard has many heights. */
const STEADY_MS = 300;
/** While no keyboard has been seen: this part of the screen, within limits. */
const GUESS = { part: 0.4, least: 280, most: 360 };

/** The device's keyboard: how much it covers now, and how high it is when it's up, which panels in its place copy. */
export class KeyboardService {
  /** Whether a keyboard came up when a field last took the focus. There is none where somebody types on keys. */
  comesWithFocus = false;
  private last: number;
  private stopWaiting: Cancel = () => {};

  constructor(private readonly storage: Pick<StorageService, 'getDouble' | 'setInt'>) {
    this.last = storage.getDouble(STORED_AS) ?? 0;
    this.follow();
    screenMetrics.listen(() => this.follow());
  }

  /** How far it covers the frame from below. */
  get inset(): number {
    return screenMetrics.value.keyboardInset;
  }

  /** As high as it was the last time, on this device, or as it probably is. */
  get usualHeight(): number {
    if (this.last >= LEAST_PX) return this.last;
    const guess = Math.round(screenMetrics.value.height * GUESS.part);
    return Math.min(GUESS.most, Math.max(GUESS.least, guess));
  }

  readonly listen = screenMetrics.listen;

  private follow(): void {
    const { inset } = this;
    this.stopWaiting();
    if (inset < LEAST_PX || inset === this.last) return;
    this.stopWaiting = clock.after(STEADY_MS, () => {
      this.last = inset;
      void this.storage.setInt(STORED_AS, inset);
    });
  }
}

export const keyboardServiceProvider = provide(
  'keyboardServiceProvider',
  (ref) => new KeyboardService(ref.handle(storageServiceProvider)),
  { keep: 'app' },
);
