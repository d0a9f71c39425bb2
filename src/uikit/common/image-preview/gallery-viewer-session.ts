/**
 * One open gallery: its pages, and what the fingers, the keys and the animations do to them. It needs no browser; the
 * screen draws what stands here whenever it is told.
 *
 * Whatever interrupts a drag (a second finger, the browser, another drag), once nothing touches the screen the pages
 * come to rest where they belong.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Observable } from '@/core/async/observable';
import { AnimatedValue } from '@/core/motion/animated-value';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import type { Size } from '@/uikit/flight/rect';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import type { Vector } from '@/uikit/gestures/vector';
import { type GalleryViewerTransform, WHOLE } from './gallery-viewer-geometry';
import {
  DOUBLE_TAP_MS,
  type GalleryViewerGestureAction,
  type GalleryViewerGestureContext,
  GalleryViewerGestureMachine,
  type GalleryViewerPointerSample,
} from './gallery-viewer-gesture-machine';
import {
  type GalleryViewerPageState,
  GalleryViewerPageStore,
  type GalleryViewerPages,
} from './gallery-viewer-page-store';

export type GalleryViewerPointerEvent = 'down' | 'move' | 'up' | 'cancel';

/** Beyond this scale a page counts as zoomed. */
const OVERVIEW_SCALE = 1.01;
const EDGE_TOLERANCE = 0.5;
/** The part of the viewport's height that a page is pulled to vanish. */
const DISMISS_REACH = 0.35;
const DISMISS_SHRINK = 0.12;

const SETTLE_MS = 200;
const SETTLE_CURVE = cubicBezier(0.215, 0.61, 0.355, 1);
/** How steeply that curve begins, so that a glide starts at the finger's speed. */
const SETTLE_SLOPE = 0.61 / 0.215;
const GLIDE_SPEED = 180;

export class GalleryViewerSession extends Observable {
  private readonly pages: GalleryViewerPageStore;
  private readonly gestures = new GalleryViewerGestureMachine();
  /** The page in the middle of the viewport, between two while they move. */
  private readonly position: AnimatedValue;
  /** Where the position goes to become the current page. */
  private nextIndex: number | null = null;
  /** Where the position was when the drag began. */
  private dragStart = 0;
  private readonly dismissal = new AnimatedValue(0);
  private readonly zoom = new AnimatedValue(0);
  private zoomFrom = WHOLE;
  private zoomTo = WHOLE;
  private pinch: { readonly distance: number; readonly scale: number; readonly focalPoint: Vector } | null =
    null;
  private cancelTapClose: Cancel = () => {};
  private isClosing = false;

  constructor(
    initial: GalleryViewerPages,
    private readonly onRequestClose: () => void,
  ) {
    super();
    this.pages = new GalleryViewerPageStore(initial);
    this.position = new AnimatedValue(initial.initialIndex);
    this.position.listen(this.notify);
    this.dismissal.listen(this.notify);
    this.zoom.listen((progress) => this.applyZoom(progress));
  }

  // ── looking ───────────────────────────────────────────────────────────────────────────────────────────────────

  get currentIndex(): number {
    return this.pages.currentIndex;
  }

  get activeIndexes(): readonly number[] {
    return this.pages.activeIndexes;
  }

  pageAt(index: number): GalleryViewerPageState {
    return this.pages.pageAt(index);
  }

  /** In pages; a fraction while they move. */
  get pagePosition(): number {
    return this.position.value;
  }

  get dismissOffset(): number {
    return this.dismissal.value;
  }

  /** From 0, as ever, to 1, as good as gone. */
  get dismissProgress(): number {
    return Math.min(1, Math.abs(this.dismissOffset) / this.dismissReach);
  }

  get dismissScale(): number {
    return 1 - DISMISS_SHRINK * this.dismissProgress;
  }

  get isOverview(): boolean {
    return this.currentPage.transform.scale <= OVERVIEW_SCALE;
  }

  /** Something moves or is held. */
  get isMoving(): boolean {
    return !this.isIdle || [this.position, this.dismissal, this.zoom].some(({ isMoving }) => isMoving);
  }

  // ── commands ──────────────────────────────────────────────────────────────────────────────────────────────────

  updateViewport(viewportSize: Size, devicePixelRatio: number): void {
    this.pages.updateViewport(viewportSize, devicePixelRatio);
    this.notify();
  }

  updateImageSize(index: number, imageSize: Size): void {
    this.pages.updateImageSize(index, imageSize);
    this.notify();
  }

  close(): void {
    if (this.isClosing) return;
    this.stop();
    this.onRequestClose();
  }

  /** The gallery is on its way out: everything stays as it is. */
  stop(): void {
    this.isClosing = true;
    this.cancelTapClose();
    for (const value of [this.position, this.dismissal, this.zoom]) value.stop();
  }

  moveToNext(): void {
    this.moveBy(1);
  }

  moveToPrevious(): void {
    this.moveBy(-1);
  }

  resetCurrentScale(): void {
    if (!this.isClosing && !this.isOverview) this.animateTransform(WHOLE);
  }

  handlePointerEvent(event: GalleryViewerPointerEvent, sample: GalleryViewerPointerSample): void {
    if (this.isClosing) return;
    if (this.isIdle) {
      if (event !== 'down' || this.dismissal.isMoving) return;
      this.zoom.stop();
      this.arrive();
      this.position.stop();
      this.dragStart = this.position.value;
    }
    if (event === 'cancel') this.gestures.cancel();
    else this.apply(this.gestures[event](sample, this.gestureContext), sample);
    if (event === 'up') this.holdOn();
    if (this.isIdle) this.settle();
    this.notify();
  }

  // ── what the fingers do ───────────────────────────────────────────────────────────────────────────────────────

  private get gestureContext(): GalleryViewerGestureContext {
    const { geometry, transform } = this.currentPage;
    const { x, width } = geometry.transformedBounds(transform);
    return {
      viewportSize: this.pages.viewportSize,
      isOverview: this.isOverview,
      // A zoomed picture that is still narrower than the screen has nothing further to show either.
      atLeftEdge: x >= -EDGE_TOLERANCE,
      atRightEdge: x + width <= this.pages.viewportSize.width + EDGE_TOLERANCE,
      hasPrevious: this.pages.has(this.currentIndex - 1),
      hasNext: this.pages.has(this.currentIndex + 1),
    };
  }

  private apply(
    actions: readonly GalleryViewerGestureAction[],
    { position }: GalleryViewerPointerSample,
  ): void {
    const { lastDelta } = this.gestures;
    for (const action of actions) {
      switch (action) {
        case 'cancelTapCandidate':
          this.cancelTapClose();
          break;
        case 'tapCandidate':
          this.scheduleTapClose();
          break;
        case 'doubleTap':
          this.cancelTapClose();
          this.toggleDoubleTapZoom(position);
          break;
        case 'pinchStart':
          this.beginPinch();
          break;
        case 'pinchUpdate':
          this.updatePinch();
          break;
        case 'imagePan':
          this.panImage(lastDelta, actions.includes('edgeHandoff'));
          break;
        case 'overviewPageDrag':
        case 'edgeHandoff':
          this.dragPages();
          break;
        case 'dismissDrag':
          this.pullBy(lastDelta.y);
          break;
        case 'settleImageWithInertia':
          this.glide();
          break;
        case 'settlePage':
          this.goToPage(this.currentIndex);
          break;
        case 'commitNextPage':
          this.goToPage(this.currentIndex + 1);
          break;
        case 'commitPreviousPage':
          this.goToPage(this.currentIndex - 1);
          break;
        case 'commitDismiss':
          this.close();
          break;
        case 'settleDismiss':
          this.settle();
          break;
      }
    }
  }

  /** A single tap closes, unless another comes in time. */
  private scheduleTapClose(): void {
    this.cancelTapClose();
    this.cancelTapClose = clock.after(DOUBLE_TAP_MS, () => this.close());
  }

  /** Zooms to the tapped point, or back to the whole picture. */
  private toggleDoubleTapZoom(position: Vector): void {
    const { geometry, transform } = this.currentPage;
    const point = geometry.localPointAt(position, transform);
    this.animateTransform(
      this.isOverview ? geometry.transformKeepingLocalPoint(point, geometry.scaleLevels.base) : WHOLE,
    );
  }

  private beginPinch(): void {
    this.settle();
    const { distance, middle } = this.firstTwo();
    const { geometry, transform } = this.currentPage;
    this.pinch = { distance, scale: transform.scale, focalPoint: geometry.localPointAt(middle, transform) };
  }

  /** The point between the fingers comes to the middle of the screen as they part. */
  private updatePinch(): void {
    if (!this.pinch || this.pinch.distance <= 0) return;
    const scale = this.pinch.scale * (this.firstTwo().distance / this.pinch.distance);
    this.transformCurrent(this.currentPage.geometry.transformKeepingLocalPoint(this.pinch.focalPoint, scale));
  }

  /** Of more than two fingers one has gone: the others keep the picture as it is. */
  private holdOn(): void {
    if (!this.pinch || this.gestures.activePointers.length < 2) return;
    const { scale } = this.currentPage.transform;
    this.pinch = { ...this.pinch, distance: this.firstTwo().distance, scale };
  }

  private firstTwo(): { distance: number; middle: Vector } {
    const [a, b] = this.gestures.activePointers.map(({ position }) => position) as [Vector, Vector];
    return {
      distance: Math.hypot(a.x - b.x, a.y - b.y),
      middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 },
    };
  }

  /** Past the picture's edge it is the pages that go sideways. */
  private panImage({ x, y }: Vector, isPastEdge: boolean): void {
    const { geometry, transform } = this.currentPage;
    this.transformCurrent(geometry.translate(transform, { x: isPastEdge ? 0 : x, y }));
    if (!isPastEdge) this.settle();
  }

  private dragPages(): void {
    const wanted = this.dragStart - this.gestures.pageDistance / this.pages.viewportSize.width;
    this.position.set(Math.min(this.pages.count - 1, Math.max(0, wanted)));
  }

  /** The further the pages are pulled already, the less they follow. */
  private pullBy(movement: number): void {
    this.settlePages();
    const { dismissOffset, dismissReach } = this;
    this.dismissal.set(dismissOffset + movement / (Math.abs(dismissOffset) / dismissReach + 1));
  }

  // ── coming to rest ────────────────────────────────────────────────────────────────────────────────────────────

  /** Brings back what a drag has moved and nothing else is moving. */
  private settle(): void {
    if (this.isClosing) return;
    this.settlePages();
    if (!this.dismissal.isMoving) void this.moveTo(this.dismissal, 0);
  }

  private settlePages(): void {
    if (!this.position.isMoving) void this.moveTo(this.position, this.nextIndex ?? this.currentIndex);
  }

  private moveBy(step: number): void {
    if (this.isClosing || !this.isIdle) return;
    this.arrive();
    const index = this.currentIndex + step;
    if (this.isOverview && this.pages.has(index)) this.goToPage(index);
  }

  private goToPage(index: number): void {
    this.nextIndex = index;
    void this.moveTo(this.position, index).then((isThere) => isThere && this.arrive());
  }

  /** The page that the position is on its way to is the current one from now on. */
  private arrive(): void {
    if (this.nextIndex === null || this.isClosing) return;
    this.zoom.stop();
    this.pages.commitPage(this.nextIndex);
    this.nextIndex = null;
    this.notify();
  }

  /** Lets a pan run out. */
  private glide(): void {
    const { x, y } = this.gestures.releasedVelocity;
    const seconds = MvMotion.resolveDuration(SETTLE_MS) / 1000 / SETTLE_SLOPE;
    if (Math.hypot(x, y) < GLIDE_SPEED || seconds === 0) return;
    const { geometry, transform } = this.currentPage;
    this.animateTransform(geometry.translate(transform, { x: x * seconds, y: y * seconds }));
  }

  private animateTransform(target: GalleryViewerTransform): void {
    this.zoom.stop();
    this.zoomFrom = this.currentPage.transform;
    this.zoomTo = target;
    this.zoom.set(0);
    void this.moveTo(this.zoom, 1);
  }

  private applyZoom(progress: number): void {
    const { zoomFrom: from, zoomTo: to } = this;
    const between = (a: number, b: number) => a + (b - a) * progress;
    this.transformCurrent({
      scale: between(from.scale, to.scale),
      pan: { x: between(from.pan.x, to.pan.x), y: between(from.pan.y, to.pan.y) },
    });
  }

  private moveTo(value: AnimatedValue, target: number): Promise<boolean> {
    return value.animateTo(target, MvMotion.resolveDuration(SETTLE_MS), SETTLE_CURVE);
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Nothing touches the screen. */
  private get isIdle(): boolean {
    return this.gestures.activePointers.length === 0;
  }

  private get currentPage(): GalleryViewerPageState {
    return this.pages.pageAt(this.currentIndex);
  }

  private get dismissReach(): number {
    return Math.max(1, DISMISS_REACH * this.pages.viewportSize.height);
  }

  private transformCurrent(transform: GalleryViewerTransform): void {
    this.pages.updateTransform(this.currentIndex, transform);
    this.notify();
  }

  private readonly notify = () => {
    this.tellAll();
  };
}
