/**
 * The rules of a tap, for everything that can be tapped: spread what `tapTarget` gives onto the element.
 *
 * - The innermost enabled target that asks for a gesture gets it, and no other does.
 * - A press that moved away, scrolled or became a long press is no tap, not even of what lies around its target.
 * - Enter and Space tap what has the focus. A press leaves the focus where it is, so that a keyboard stays open until
 *   somebody closes it.
 */
import type { KeyboardEvent, MouseEvent, PointerEvent, SyntheticEvent } from 'react';
import { type Cancel, clock } from '@/core/async/clock';

const LONG_PRESS_MS = 500;
/** How far a finger may stray before its press is no tap. */
const SLOP_PX = 18;
/** A click comes right after its press. */
const CLICK_MS = 100;
/** These answer their own taps. */
const NATIVE_TARGETS = 'a[href], input, textarea, select';

export interface TapActions {
  readonly onTap?: (() => void) | undefined;
  readonly onLongPress?: (() => void) | undefined;
  /** How long it has to be held for that. */
  readonly longPressMs?: number | undefined;
  /** The finger is down and will probably tap: the time to fetch what the tap needs. */
  readonly onTapDown?: (() => void) | undefined;
  /** Still at work on the last tap: whoever taps again opens nothing, nor what lies around. */
  readonly busy?: boolean | undefined;
  readonly disabled?: boolean | undefined;
}

export function tapTarget({
  onTap,
  onLongPress,
  longPressMs = LONG_PRESS_MS,
  onTapDown,
  busy = false,
  disabled = false,
}: TapActions) {
  if (!onTap && !onLongPress) return {};
  const role = onTap && 'button';
  if (disabled) return { role, 'aria-disabled': true };
  return {
    role,
    'aria-disabled': busy || undefined,
    tabIndex: onTap && 0,
    onPointerDown(event: PointerEvent) {
      if (!event.isPrimary || event.button !== 0 || !isOwn(event)) return;
      const press = Press.of(event.nativeEvent);
      if (onTap && press.take('tap', event.currentTarget) && !busy) onTapDown?.();
      if (onLongPress && press.take('longPress', event.currentTarget)) press.onLong(onLongPress, longPressMs);
    },
    onMouseDown(event: MouseEvent) {
      if (isOwn(event)) event.preventDefault();
    },
    onClick(event: MouseEvent) {
      if (!onTap || taken.has(event.nativeEvent) || !isOwn(event)) return;
      taken.add(event.nativeEvent);
      if (!busy) onTap();
    },
    onKeyDown(event: KeyboardEvent) {
      if (!onTap || event.target !== event.currentTarget || event.repeat) return;
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      if (!busy) onTap();
    },
    onContextMenu(event: MouseEvent) {
      if (onLongPress) event.preventDefault();
    },
  };
}

/** The finger has begun to drag something: its press is neither a tap nor a long one. */
export function spoilPress(): void {
  Press.spoilCurrent();
}

/** Clicks that have found their target, or that are none. */
const taken = new WeakSet<Event>();

/** Not from a native control inside, nor from an overlay that only React counts as inside. */
function isOwn({ target, currentTarget }: SyntheticEvent): boolean {
  const surface = currentTarget as Element;
  if (!surface.contains(target as Node)) return false;
  const native = (target as Element).closest(NATIVE_TARGETS);
  return !native || native.contains(surface);
}

/** The press that goes on: the first finger's, or the mouse's. */
class Press {
  private static current: Press | null = null;

  static of(down: globalThis.PointerEvent): Press {
    if (Press.current?.down !== down) {
      Press.current?.end();
      Press.current = new Press(down);
    }
    return Press.current;
  }

  static spoilCurrent(): void {
    Press.current?.spoil();
  }

  private readonly owners = new Map<'tap' | 'longPress', Element>();
  private readonly listening = new AbortController();
  private isTap = true;
  private wasLong = false;
  private cancelTimer: Cancel = () => {};

  private constructor(private readonly down: globalThis.PointerEvent) {
    const how = { capture: true, signal: this.listening.signal };
    addEventListener(
      'pointermove',
      (move) => {
        if (move.pointerId !== down.pointerId) return;
        if (Math.hypot(move.clientX - down.clientX, move.clientY - down.clientY) > SLOP_PX) this.spoil();
      },
      how,
    );
    addEventListener('pointercancel', () => this.end(), how);
    addEventListener(
      'pointerup',
      () => {
        this.cancelTimer();
        this.cancelTimer = clock.after(CLICK_MS, () => this.end());
      },
      how,
    );
    addEventListener(
      'click',
      (click) => {
        // A mouse that is let go beside its target clicks what holds both places.
        const strayed = this.owners.get('tap')?.contains(click.target as Node) === false;
        if (!this.isTap || strayed) taken.add(click);
        // The finger that has opened something by holding lifts over it, and must not tap what came under it.
        if (this.wasLong) {
          click.stopPropagation();
          click.preventDefault();
        }
        this.end();
      },
      how,
    );
  }

  /** True for the first who asks, which is the innermost. */
  take(gesture: 'tap' | 'longPress', target: Element): boolean {
    if (this.owners.has(gesture)) return false;
    this.owners.set(gesture, target);
    return true;
  }

  onLong(run: () => void, ms: number): void {
    this.cancelTimer = clock.after(ms, () => {
      // A message taken back, a page that has closed: nobody asks for anything of them any more.
      if (!this.owners.get('longPress')?.isConnected) return;
      this.spoil();
      this.wasLong = true;
      run();
    });
  }

  private spoil(): void {
    this.isTap = false;
    this.cancelTimer();
  }

  private end(): void {
    this.cancelTimer();
    this.listening.abort();
  }
}
