/**
 * Moves one bubble: in from the left edge, a knock with each gift that counts on, and out again. Everything follows from the
 * bubble's own times, so that one which is drawn anew goes on where it was, and no gift draws a component.
 */
import { clock } from '@/core/async/clock';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { ENTER_MS, EXIT_MS, type GiftPlaySlot } from '../../domain/gift-tracks';
import { springSteps } from './spring-steps';

const PULSE_MS = 400;
const REVIVE_MS = 150;
const entrySteps = springSteps(ENTER_MS / 1000, 0.7);
const pulseFrames = springSteps(PULSE_MS / 1000, 0.4).map((way) => ({ scale: `${1.5 - 0.5 * way}` }));

export interface BubbleElements {
  /** Comes in, and holds the one that goes out. */
  readonly entry: HTMLElement;
  readonly exit: HTMLElement;
  /** Hidden until there are two. */
  readonly count: HTMLElement;
  readonly number: HTMLElement;
}

export class BubbleMotion {
  private shown: GiftPlaySlot | null = null;
  private pulse: Animation | null = null;

  constructor(private readonly elements: BubbleElements) {}

  show(slot: GiftPlaySlot): void {
    const { entry, exit, count, number } = this.elements;
    const before = this.shown;
    this.shown = slot;
    if (!before)
      move(
        entry,
        slot.createdAt,
        ENTER_MS,
        entrySteps.map((way) => aside(1 - way, Math.min(1, way))),
      );
    if (before?.phase !== slot.phase) this.follow(exit, slot);
    if (before?.count !== slot.count) {
      number.textContent = String(slot.count);
      count.hidden = slot.count < 2;
    }
    if (slot.lastPulseAt !== null && before?.lastPulseAt !== slot.lastPulseAt)
      this.knock(number, slot.lastPulseAt);
  }

  /** Seven times a second for who holds the combo button: one animation that begins anew. */
  private knock(number: HTMLElement, since: number): void {
    const passed = clock.now() - since;
    // Of one that is over nothing is to be seen: it would begin anew.
    if (screenMetrics.value.reducedMotion || passed >= PULSE_MS) return;
    this.pulse ??= number.animate(pulseFrames, PULSE_MS);
    this.pulse.currentTime = passed;
    this.pulse.play();
  }

  private follow(exit: HTMLElement, { phase, phaseStartedAt, reviveExitProgress: gone }: GiftPlaySlot): void {
    if (phase === 'exiting')
      move(exit, phaseStartedAt, EXIT_MS, [aside(0, 1), aside(1, 0)], 'cubic-bezier(0.42, 0, 0.58, 1)');
    else if (gone > 0)
      move(
        exit,
        phaseStartedAt,
        REVIVE_MS,
        [aside(gone, 1 - gone), aside(0, 1)],
        'cubic-bezier(0, 0, 0.58, 1)',
      );
  }
}

/** `way`: how far out to the left, in widths of the screen. */
function aside(way: number, opacity: number): Keyframe {
  const { reducedMotion, width } = screenMetrics.value;
  return { opacity, transform: reducedMotion ? 'none' : `translateX(${-way * width}px)` };
}

/** Starts where the animation would be now. */
function move(
  element: HTMLElement,
  since: number,
  duration: number,
  frames: Keyframe[],
  easing = 'linear',
): void {
  const animation = element.animate(frames, { duration, easing, fill: 'both' });
  animation.currentTime = Math.max(0, clock.now() - since);
}
