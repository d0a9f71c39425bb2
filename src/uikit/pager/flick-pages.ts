/**
 * Pages of a screen's height, one above the other, turned one at a time by a short flick: films, and whatever else is
 * watched with one thumb. `FlickPager` draws them; this says where they stand, and outlives what is drawn.
 */
import { AnimatedValue } from '@/core/motion/animated-value';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';

export interface FlickReader {
  /** The page that is watched, of how many. */
  readonly where: () => { readonly at: number; readonly count: number };
  /** The finger has let go, and the pages begin to run to this one: time to have it ready when it arrives. */
  readonly lift?: (to: number) => void;
  /** It has arrived, and is the one that is watched from now on. */
  readonly turn: (to: number) => void;
  /** Somebody wants to go on before the first page (-1) or after the last (1). Told once for each drag. */
  readonly end?: (way: 1 | -1) => void;
  /** False while a finger on the page means something else. */
  readonly canTurn?: () => boolean;
}

/** Pixels a second: a flick, however short. */
const FLICK = 600;
const SETTLE_MS = 180;
const easeOut = cubicBezier(0.25, 0.6, 0.35, 1);
/** So far somebody drags who means it. */
const PAST_END_PX = 48;

export class FlickPages {
  /** Where the pages stand, in pages. Pictures that lie beneath them follow it as they do (`FlickPage`). */
  readonly position: AnimatedValue;
  /** Where they run to, while they run. */
  private heading: number | null = null;
  private isHeld = false;
  /** Where they were told to go while a finger held them: they do when it lets go, unless it turns them itself. */
  private postponed: number | null = null;

  constructor(
    private readonly reader: FlickReader,
    initial = 0,
  ) {
    this.position = new AnimatedValue(initial);
  }

  /** Without a finger: by a key, or at the end of a film. */
  turnTo(to: number): Promise<void> {
    if (!this.isHeld) this.arrive();
    const { count } = this.reader.where();
    if (to < 0 || to >= count) this.reader.end?.(to < 0 ? -1 : 1);
    else if (this.isHeld) this.postponed = to;
    else return this.settle(to);
    return Promise.resolve();
  }

  /** Another page is watched, and nothing runs there. */
  jumpTo(index: number): void {
    this.heading = null;
    this.position.set(index);
  }

  /** Lets a finger turn the pages. Answers how to stop. */
  follow(root: HTMLElement): () => void {
    const { position, reader } = this;
    let height = 1;
    let past = 0;
    let told = 0;
    return followPan(root, {
      axis: 'y',
      begin: () => {
        if (reader.canTurn?.() === false) return false;
        // The next flick doesn't wait until the pages have come to rest.
        this.arrive();
        position.stop();
        this.isHeld = true;
        height = Math.max(1, root.clientHeight);
        past = 0;
        told = 0;
        return true;
      },
      move: ({ y }) => {
        const { at, count } = reader.where();
        const wanted = position.value - y / height;
        const shown = Math.max(0, at - 1, Math.min(count - 1, at + 1, wanted));
        position.set(shown);
        const way = Math.sign(wanted - shown) as 0 | 1 | -1;
        const isOver = way !== 0 && (way < 0 ? at === 0 : at === count - 1);
        past = isOver ? past + Math.abs(y) : 0;
        if (!isOver || past < PAST_END_PX || told === way) return;
        told = way;
        reader.end?.(way);
      },
      end: ({ y }) => {
        const { at, count } = reader.where();
        const off = position.value - at;
        const way = Math.abs(y) >= FLICK ? -Math.sign(y) : Math.abs(off) >= 0.5 ? Math.sign(off) : 0;
        this.letGo(Math.max(0, Math.min(count - 1, at + way)));
      },
      cancel: () => this.letGo(reader.where().at),
    });
  }

  private letGo(to: number): void {
    const { postponed } = this;
    this.isHeld = false;
    this.postponed = null;
    void this.settle(to === this.reader.where().at ? (postponed ?? to) : to);
  }

  private async settle(to: number): Promise<void> {
    this.heading = to;
    if (to !== this.reader.where().at) this.reader.lift?.(to);
    const hasArrived = await this.position.animateTo(to, MvMotion.resolveDuration(SETTLE_MS), easeOut);
    if (hasArrived) this.arrive();
  }

  private arrive(): void {
    const { heading } = this;
    this.heading = null;
    if (heading !== null && heading !== this.reader.where().at) this.reader.turn(heading);
  }
}
