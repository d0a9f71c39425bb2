import { type Cancel, clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import { UNSEEN_CARD_MS, WAITING_TIPS } from '../domain/room-limits';

/** About whom it is, or for a public notice what it says. */
export type LiveRoomSystemTip =
  | { readonly kind: 'supervisorGranted' | 'memberMuted' | 'memberUnmuted'; readonly name: string }
  | { readonly kind: 'moderationPublicNotice'; readonly text: string };

export type LiveRoomSystemTipOverlayEntry = LiveRoomSystemTip & { readonly id: number };

/** The tip that lies over the picture just now. The others follow in the order in which they came. */
export class LiveRoomSystemTipOverlay extends Controller<LiveRoomSystemTipOverlayEntry | null> {
  private pending: LiveRoomSystemTipOverlayEntry[] = [];
  private count = 0;
  private cancelEnd: Cancel = () => {};

  protected override build(): null {
    this.ref.onDispose(() => this.cancelEnd());
    return null;
  }

  enqueue(tip: LiveRoomSystemTip): void {
    const entry = { ...tip, id: ++this.count };
    if (!this.state) this.show(entry);
    // Each takes three seconds: after a burst, nobody cares for the oldest any more.
    else this.pending = [...this.pending, entry].slice(-WAITING_TIPS);
  }

  /** Its card has gone. */
  complete(id: number): void {
    if (this.state?.id === id) this.show(this.pending.shift() ?? null);
  }

  private show(entry: LiveRoomSystemTipOverlayEntry | null): void {
    this.cancelEnd();
    this.state = entry;
    if (entry) this.cancelEnd = clock.after(UNSEEN_CARD_MS, () => this.complete(entry.id));
  }
}

export const liveRoomSystemTipProvider = provideController(
  'liveRoomSystemTip',
  () => new LiveRoomSystemTipOverlay(),
  { keep: 'visit' },
);
