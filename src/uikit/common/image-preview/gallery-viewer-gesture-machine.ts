/**
 * What the fingers on the gallery mean: a tap, a double tap, a pinch, a pan of a zoomed picture, a drag to another
 * page, or a drag up or down that closes. Places and times go in, actions come out; it knows nothing else of the
 * gallery and changes nothing there.
 *
 * A drag of an unzoomed page goes one way, chosen once. While its way isn't clear yet (a slow diagonal), it still
 * counts as a tap.
 */
import type { Size } from '@/uikit/flight/rect';
import type { Vector } from '@/uikit/gestures/vector';

export interface GalleryViewerPointerSample {
  readonly pointer: number;
  readonly position: Vector;
  /** Milliseconds. */
  readonly timeStamp: number;
}

/** How the current page lies at this moment. */
export interface GalleryViewerGestureContext {
  readonly viewportSize: Size;
  readonly isOverview: boolean;
  readonly atLeftEdge: boolean;
  readonly atRightEdge: boolean;
  readonly hasPrevious: boolean;
  readonly hasNext: boolean;
}

export type GalleryViewerGestureAction =
  /** A single tap ended: it closes the gallery unless another follows. */
  | 'tapCandidate'
  | 'cancelTapCandidate'
  | 'doubleTap'
  | 'pinchStart'
  | 'pinchUpdate'
  | 'imagePan'
  | 'overviewPageDrag'
  /** A pan that reached the picture's edge drags the pages on. */
  | 'edgeHandoff'
  | 'dismissDrag'
  | 'settleImageWithInertia'
  | 'settlePage'
  | 'settleDismiss'
  | 'commitDismiss'
  | 'commitNextPage'
  | 'commitPreviousPage';

/** From here on a movement is a drag and not a shaky tap. */
const SLOP = 8;
/** So many times longer one way than the other, and a drag goes that way. */
const CLEARLY = 1.5;
/** How far a pan must press on at the picture's edge before the pages follow. */
export const EDGE_RESISTANCE = 24;
export const DOUBLE_TAP_MS = 280;
const DOUBLE_TAP_DISTANCE = 24;
/** Parts of the viewport, and pixels a second. */
const PAGE_DISTANCE = 0.25;
const PAGE_SPEED = 800;
const DISMISS_DISTANCE = 0.2;
const DISMISS_SPEED = 1000;

type Phase = 'pendingSingle' | 'pinching' | 'imagePan' | 'overviewPageDrag' | 'edgeHandoff' | 'dismissDrag';

/** From the first finger down to the last one up. */
interface Gesture {
  readonly start: GalleryViewerPointerSample;
  phase: Phase;
  axis: 'horizontal' | 'vertical' | null;
  hasPinched: boolean;
  hasPassedSlop: boolean;
  /** Along the way of the drag. */
  dragDistance: number;
  edgeDistance: number;
  velocity: Vector;
}

const NOWHERE: Vector = { x: 0, y: 0 };

export class GalleryViewerGestureMachine {
  private readonly pointers = new Map<number, GalleryViewerPointerSample>();
  private gesture: Gesture | null = null;
  private lastTap: GalleryViewerPointerSample | null = null;
  /** The movement of the latest event. */
  lastDelta = NOWHERE;
  /** Pixels a second when the latest pan was let go. */
  releasedVelocity = NOWHERE;

  /** The fingers that are down, in the order in which they came. */
  get activePointers(): readonly GalleryViewerPointerSample[] {
    return [...this.pointers.values()];
  }

  /** How far the drag that goes on has moved the pages. */
  get pageDistance(): number {
    const { gesture } = this;
    if (gesture?.phase !== 'edgeHandoff') return gesture?.dragDistance ?? 0;
    // The way that it took to get over the edge doesn't count, or the pages would jump.
    return gesture.edgeDistance - Math.sign(gesture.edgeDistance) * EDGE_RESISTANCE;
  }

  down(sample: GalleryViewerPointerSample): GalleryViewerGestureAction[] {
    this.pointers.set(sample.pointer, sample);
    if (!this.gesture || this.pointers.size === 1) {
      this.gesture = {
        start: sample,
        phase: 'pendingSingle',
        axis: null,
        hasPinched: false,
        hasPassedSlop: false,
        dragDistance: 0,
        edgeDistance: 0,
        velocity: NOWHERE,
      };
      this.lastDelta = NOWHERE;
      this.releasedVelocity = NOWHERE;
      return [];
    }
    if (this.pointers.size > 2) return ['pinchUpdate'];
    const begun = {
      phase: 'pinching',
      axis: null,
      hasPinched: true,
      dragDistance: 0,
      edgeDistance: 0,
    } as const;
    Object.assign(this.gesture, begun);
    this.lastTap = null;
    return ['cancelTapCandidate', 'pinchStart'];
  }

  move(
    sample: GalleryViewerPointerSample,
    context: GalleryViewerGestureContext,
  ): GalleryViewerGestureAction[] {
    const gesture = this.follow(sample);
    if (!gesture) return [];
    this.pointers.set(sample.pointer, sample);
    if (this.pointers.size > 1) {
      gesture.phase = 'pinching';
      return ['pinchUpdate'];
    }
    if (sample.pointer !== gesture.start.pointer) return [];
    if (gesture.hasPinched) return context.isOverview ? [] : ['imagePan'];

    const total = between(gesture.start, sample);
    const isCrossing = !gesture.hasPassedSlop && Math.hypot(total.x, total.y) > SLOP;
    if (isCrossing) {
      gesture.hasPassedSlop = true;
      this.lastTap = null;
    }
    if (!gesture.hasPassedSlop) return [];
    const actions = context.isOverview
      ? this.moveOverview(gesture, total)
      : this.moveZoomed(gesture, total, context);
    return isCrossing ? ['cancelTapCandidate', ...actions] : actions;
  }

  up(sample: GalleryViewerPointerSample, context: GalleryViewerGestureContext): GalleryViewerGestureAction[] {
    const gesture = this.follow(sample);
    if (!gesture) return [];
    this.pointers.delete(sample.pointer);
    if (this.pointers.size > 0) return [];
    this.gesture = null;
    return gesture.hasPinched ? [] : this.complete(gesture, sample, context);
  }

  /** The browser took the fingers away. */
  cancel(): void {
    this.pointers.clear();
    this.gesture = null;
  }

  /** Takes note of how far and how fast a finger went. Nothing, if it isn't down. */
  private follow(sample: GalleryViewerPointerSample): Gesture | null {
    const before = this.pointers.get(sample.pointer);
    if (!before || !this.gesture) return null;
    const { x, y } = between(before, sample);
    this.lastDelta = { x, y };
    const seconds = (sample.timeStamp - before.timeStamp) / 1000;
    if (seconds > 0 && (x !== 0 || y !== 0)) this.gesture.velocity = { x: x / seconds, y: y / seconds };
    return this.gesture;
  }

  private moveOverview(gesture: Gesture, total: Vector): GalleryViewerGestureAction[] {
    gesture.axis ??= clearAxis(total);
    if (gesture.axis === null) return [];
    const isSideways = gesture.axis === 'horizontal';
    gesture.phase = isSideways ? 'overviewPageDrag' : 'dismissDrag';
    gesture.dragDistance += isSideways ? this.lastDelta.x : this.lastDelta.y;
    return [gesture.phase];
  }

  private moveZoomed(
    gesture: Gesture,
    total: Vector,
    context: GalleryViewerGestureContext,
  ): GalleryViewerGestureAction[] {
    gesture.phase = 'imagePan';
    gesture.dragDistance += this.lastDelta.x;
    const pressesOn =
      total.x < 0 ? context.atRightEdge && context.hasNext : context.atLeftEdge && context.hasPrevious;
    if (clearAxis(total) !== 'horizontal' || !pressesOn) return ['imagePan'];
    gesture.edgeDistance += this.lastDelta.x;
    if (Math.abs(gesture.edgeDistance) < EDGE_RESISTANCE) return ['imagePan'];
    gesture.phase = 'edgeHandoff';
    return ['imagePan', 'edgeHandoff'];
  }

  private complete(
    gesture: Gesture,
    release: GalleryViewerPointerSample,
    context: GalleryViewerGestureContext,
  ): GalleryViewerGestureAction[] {
    switch (gesture.phase) {
      case 'pendingSingle':
        return [this.completeTap(release)];
      case 'imagePan':
        this.releasedVelocity = gesture.velocity;
        return ['settleImageWithInertia'];
      case 'overviewPageDrag':
        return [completePageDrag(gesture.dragDistance, gesture.velocity, context)];
      case 'edgeHandoff':
        return [completePageDrag(gesture.edgeDistance, gesture.velocity, context)];
      case 'dismissDrag': {
        const isFar = Math.abs(gesture.dragDistance) >= DISMISS_DISTANCE * context.viewportSize.height;
        const isFast = Math.abs(gesture.velocity.y) >= DISMISS_SPEED;
        return [isFar || isFast ? 'commitDismiss' : 'settleDismiss'];
      }
      case 'pinching':
        return [];
    }
  }

  private completeTap(release: GalleryViewerPointerSample): GalleryViewerGestureAction {
    const previous = this.lastTap;
    this.lastTap = release;
    if (!previous || release.timeStamp - previous.timeStamp > DOUBLE_TAP_MS) return 'tapCandidate';
    const { x, y } = between(previous, release);
    if (Math.hypot(x, y) > DOUBLE_TAP_DISTANCE) return 'tapCandidate';
    this.lastTap = null;
    return 'doubleTap';
  }
}

/** The direction is where the finger stands, whatever it did last. */
function completePageDrag(
  distance: number,
  velocity: Vector,
  { viewportSize, hasNext, hasPrevious }: GalleryViewerGestureContext,
): GalleryViewerGestureAction {
  if (Math.abs(distance) < PAGE_DISTANCE * viewportSize.width && Math.abs(velocity.x) < PAGE_SPEED)
    return 'settlePage';
  if (distance < 0) return hasNext ? 'commitNextPage' : 'settlePage';
  return hasPrevious ? 'commitPreviousPage' : 'settlePage';
}

function clearAxis({ x, y }: Vector): Gesture['axis'] {
  const [across, along] = [Math.abs(x), Math.abs(y)];
  if (across > CLEARLY * along) return 'horizontal';
  return along > CLEARLY * across ? 'vertical' : null;
}

function between(from: GalleryViewerPointerSample, to: GalleryViewerPointerSample): Vector {
  return { x: to.position.x - from.position.x, y: to.position.y - from.position.y };
}
