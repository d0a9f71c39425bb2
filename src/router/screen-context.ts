import type { Container } from '../core/state/container';
import type { BackGuard, Drawing, Entry } from './entry';
import type { PageStack } from './page-stack';
import type { Destination } from './typed-route';

/** Something shown over its page: a dialog, a sheet, a menu. Times are those of its way in and out. */
export interface Overlay {
  readonly draw: Drawing;
  readonly enterMs: number;
  readonly exitMs: number;
}

/**
 * What code that waits keeps of the screen it works for, in place of a component: whether the screen is still there,
 * and the ways on from it. The context without an entry serves code that belongs to no screen.
 */
export class ScreenContext {
  constructor(
    readonly navigator: PageStack,
    private readonly entry: Entry | null,
  ) {}

  get container(): Container {
    return this.navigator.container;
  }

  /** Still in the stack, covered or not. Ask after every wait. */
  get isShown(): boolean {
    return this.entry === null || this.navigator.has(this.entry);
  }

  /** Another page lies over it, or another tab is open: a good time to rest. */
  get isCovered(): boolean {
    return this.entry !== null && this.navigator.isCovered(this.entry);
  }

  /**
   * Nothing lies over it, no sheet and no dialog either. Ask after a wait before something opens: whoever has gone on to
   * something else isn't called back, and two impatient taps open one thing.
   */
  get isOnTop(): boolean {
    return this.entry !== null && this.navigator.view.top === this.entry;
  }

  /** It can be closed: something lies beneath it, whatever lies above. */
  get canPop(): boolean {
    return this.entry !== null && !this.navigator.isLowest(this.entry);
  }

  /** The location of the page that this screen is or belongs to. */
  get location(): string | null {
    return (this.entry?.owner ?? this.entry)?.location?.text ?? null;
  }

  /** A page that lies on top already, from a first tap or somebody else's wish, is waited for and opened no second time. */
  push<R = unknown>(destination: string | Destination<R>): Promise<R | undefined> {
    const { top } = this.navigator.view;
    const location = typeof destination === 'string' ? destination : destination.location;
    const isThere = top !== null && top !== this.entry && top.location?.text === location;
    return isThere ? (top.done.promise as Promise<R | undefined>) : this.navigator.push(destination);
  }

  /** Shows an overlay over this screen's page; it goes when the page goes. Ends with what it was closed with. */
  open<R = unknown>(overlay: Overlay): Promise<R | undefined> {
    return this.navigator.openOverlay(overlay, this.entry) as Promise<R | undefined>;
  }

  /** Takes exactly this screen away, wherever it lies, and hands `result` to whoever opened it. */
  close(result?: unknown): void {
    if (this.entry) this.navigator.remove(this.entry, result);
  }

  /** Closes this sheet or dialog and goes on from the page beneath it, if that is still there. */
  async closeAndGoOn(result?: unknown): Promise<ScreenContext | null> {
    const beneath = this.entry?.owner ?? null;
    this.close(result);
    await Promise.resolve();
    return beneath?.screen.isShown ? beneath.screen : null;
  }

  /** Closes everything that lies above this screen's page. */
  closeAbove(): void {
    if (this.entry) this.navigator.closeAbove(this.entry.owner ?? this.entry);
  }

  /** Has a say when the user presses back, or in every way of theirs that closes this screen. Answers how to stop. */
  guardBack(mayGo: BackGuard, guardsLoss = false): () => void {
    const guards = this.entry?.guards;
    if (!guards) return () => {};
    const guard = { mayGo, guardsLoss };
    guards.push(guard);
    this.navigator.changed();
    return () => {
      const at = guards.indexOf(guard);
      if (at >= 0) guards.splice(at, 1);
      this.navigator.changed();
    };
  }
}
