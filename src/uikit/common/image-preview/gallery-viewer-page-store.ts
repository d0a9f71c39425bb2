/**
 * The pages that the gallery holds ready: the current one and its neighbours. A page that is left forgets how it was
 * zoomed, and a zoomed one keeps what it shows when the screen turns or its picture's size becomes known.
 */
import type { Size } from '@/uikit/flight/rect';
import { GalleryViewerGeometry, type GalleryViewerTransform, isSize } from './gallery-viewer-geometry';
import type { MvImagePreviewEntryFocus } from './mv-image-preview-entry-focus';

export interface GalleryViewerPageState {
  readonly index: number;
  readonly geometry: GalleryViewerGeometry;
  readonly imageSize: Size | null;
  /** Only on the page that the gallery opened at. */
  readonly entryFocus: MvImagePreviewEntryFocus | null;
  readonly transform: GalleryViewerTransform;
  /** Somebody has zoomed or panned it since it was shown. */
  readonly userAdjusted: boolean;
}

export interface GalleryViewerPages {
  readonly count: number;
  readonly initialIndex: number;
  /** Of the first picture, if it was known before the gallery opened. */
  readonly initialImageSize: Size | null;
  readonly entryFocus: MvImagePreviewEntryFocus | null;
  readonly viewportSize: Size;
  readonly devicePixelRatio: number;
}

export class GalleryViewerPageStore {
  readonly count: number;
  currentIndex: number;
  private readonly pages = new Map<number, GalleryViewerPageState>();
  viewportSize: Size;
  private devicePixelRatio: number;

  constructor(private readonly initial: GalleryViewerPages) {
    this.count = initial.count;
    this.currentIndex = initial.initialIndex;
    this.viewportSize = initial.viewportSize;
    this.devicePixelRatio = initial.devicePixelRatio;
    this.refreshActiveWindow();
  }

  get activeIndexes(): readonly number[] {
    return [...this.pages.keys()];
  }

  has(index: number): boolean {
    return index >= 0 && index < this.count;
  }

  pageAt(index: number): GalleryViewerPageState {
    const page = this.pages.get(index);
    if (!page) throw new Error(`GalleryViewer page ${index} is outside the active window.`);
    return page;
  }

  /** Makes a page the current one. It and the one that is left start anew. */
  commitPage(index: number): void {
    if (!this.has(index)) return;
    this.reset(this.currentIndex);
    this.currentIndex = index;
    this.refreshActiveWindow();
    this.reset(index);
  }

  updateViewport(viewportSize: Size, devicePixelRatio: number): void {
    if (!isSize(viewportSize)) return;
    this.viewportSize = viewportSize;
    this.devicePixelRatio = devicePixelRatio;
    for (const index of this.pages.keys()) this.updateGeometry(index);
  }

  updateImageSize(index: number, imageSize: Size): void {
    if (isSize(imageSize) && this.pages.has(index)) this.updateGeometry(index, imageSize);
  }

  /** Zooms or pans a page, as far as its picture allows. */
  updateTransform(index: number, transform: GalleryViewerTransform): void {
    const page = this.pages.get(index);
    if (page) this.put({ ...page, transform: page.geometry.clamp(transform), userAdjusted: true });
  }

  private updateGeometry(index: number, imageSize = this.pageAt(index).imageSize): void {
    const page = this.pageAt(index);
    const geometry = this.resolve(imageSize);
    const centre = page.geometry.localPointAtViewportCenter(page.transform);
    const transform = page.userAdjusted
      ? geometry.transformKeepingLocalPoint(centre, page.transform.scale)
      : geometry.initialTransform(page.entryFocus);
    this.put({ ...page, geometry, imageSize, transform });
  }

  private refreshActiveWindow(): void {
    const { currentIndex } = this;
    const wanted = [currentIndex - 1, currentIndex, currentIndex + 1].filter((index) => this.has(index));
    for (const index of this.pages.keys()) if (!wanted.includes(index)) this.pages.delete(index);
    for (const index of wanted) if (!this.pages.has(index)) this.put(this.make(index));
  }

  private make(index: number): GalleryViewerPageState {
    const isFirst = index === this.initial.initialIndex;
    const imageSize = isFirst ? this.initial.initialImageSize : null;
    const entryFocus = isFirst ? this.initial.entryFocus : null;
    const geometry = this.resolve(imageSize);
    const transform = geometry.initialTransform(entryFocus);
    return { index, geometry, imageSize, entryFocus, transform, userAdjusted: false };
  }

  private reset(index: number): void {
    const page = this.pageAt(index);
    this.put({ ...page, transform: page.geometry.initialTransform(page.entryFocus), userAdjusted: false });
  }

  private resolve(imageSize: Size | null): GalleryViewerGeometry {
    return GalleryViewerGeometry.resolve(imageSize, this.viewportSize, this.devicePixelRatio);
  }

  private put(page: GalleryViewerPageState): void {
    this.pages.set(page.index, page);
  }
}
