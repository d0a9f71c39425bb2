/**
 * Opens, closes and drags a drawer from anywhere, and tells everybody where it is. Without a host that shows the drawer
 * it answers every call and does nothing.
 */
import { Observable } from '@/core/async/observable';
import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import type { Vector } from '@/uikit/gestures/vector';
import { drawerSides, type MvDrawerPlacement, openingPart, opensAfterPageDrag } from './drawer-geometry';

/** `dragging` while a finger moves it, and on its way by itself too. */
export type MvDrawerInteractiveState = 'closed' | 'dragging' | 'open';

/** Whatever shows the drawer. */
export interface DrawerHost {
  readonly placement: MvDrawerPlacement;
  /** The way of the panel from closed to open, in pixels. */
  readonly extent: () => number;
  /** It has fully opened. */
  readonly onOpened: () => void;
}

/** Tells changes of its progress and of its state. */
export class MvDrawerInteractiveController extends Observable {
  private readonly position = new AnimatedValue(0);
  private current: MvDrawerInteractiveState = 'closed';
  private host: DrawerHost | null = null;
  private hasToldOpened = false;

  constructor() {
    super();
    this.position.listen(() => this.become('dragging', true));
  }

  /** From 0, closed, to 1, open. */
  get progress(): number {
    return this.position.value;
  }

  get state(): MvDrawerInteractiveState {
    return this.current;
  }

  /** Ends when it is open, or when something else took over. */
  open(): Promise<void> {
    return this.settle(true);
  }

  close(): Promise<void> {
    return this.settle(false);
  }

  /** A finger takes hold, on the panel or on the page. */
  beginDrag(): void {
    if (!this.host) return;
    this.position.stop();
    this.become('dragging');
  }

  dragBy(delta: Vector): void {
    const extent = this.host?.extent() ?? 0;
    if (!this.host || extent <= 0) return;
    const moved = this.position.value + openingPart(this.host.placement, delta) / extent;
    this.position.set(Math.max(0, Math.min(1, moved)));
  }

  /** The finger let go of the page, at so many pixels a second; right and down are positive. */
  endDrag(velocity = 0): Promise<void> {
    if (!this.host) return Promise.resolve();
    const speed = velocity * -drawerSides[this.host.placement].out;
    return this.settle(opensAfterPageDrag(this.position.value, speed));
  }

  /** Lets it go where it belongs by itself. */
  async settle(opens: boolean): Promise<void> {
    const { host } = this;
    if (!host) return;
    const target = opens ? 1 : 0;
    if (this.position.value === target) {
      this.position.stop();
    } else {
      this.become('dragging');
      if (!(await this.position.animateTo(target, MvMotion.resolveDuration(mvMotion.overlayEnter)))) return;
    }
    this.become(opens ? 'open' : 'closed');
    const isNews = opens && !this.hasToldOpened;
    this.hasToldOpened = opens;
    if (isNews) host.onOpened();
  }

  /** Answers how to take the host away; the drawer is closed then. */
  attach(host: DrawerHost): () => void {
    this.host = host;
    return () => {
      if (this.host !== host) return;
      this.host = null;
      this.position.set(0);
      this.hasToldOpened = false;
      this.become('closed');
    };
  }

  private become(state: MvDrawerInteractiveState, hasMoved = false): void {
    if (state === this.current && !hasMoved) return;
    this.current = state;
    this.tellAll();
  }
}
