/**
 * How one picture lies in the gallery: where it is at scale 1, how far it may be zoomed, and how it is framed when
 * its page opens. An ordinary photo is shown whole; a long one fills the screen's short side and begins at its top or
 * left end, so that it can be read.
 *
 * Lengths are logical pixels from the viewport's top left corner, sizes of pictures are their own pixels.
 */
import type { Rect, Size } from '@/uikit/flight/rect';
import type { Vector } from '@/uikit/gestures/vector';
import { MvImagePreviewEntryFocus } from './mv-image-preview-entry-focus';

export interface GalleryViewerTransform {
  /** 1 shows the whole picture. */
  readonly scale: number;
  /**
   * Where the zoomed picture sits, each way from -1 (its left or top edge on the viewport's) to 1 (its right or bottom
   * edge). It stays true when the viewport changes, and means nothing where the picture is no larger than that.
   */
  readonly pan: Vector;
}

export interface GalleryViewerScaleLevels {
  readonly min: number;
  /** What a double tap zooms to. */
  readonly base: number;
  readonly max: number;
}

export type GalleryViewerEntryMode = 'overview' | 'tallReading' | 'wideReading';

/** The whole picture, in the middle. */
export const WHOLE: GalleryViewerTransform = { scale: 1, pan: { x: 0, y: 0 } };

/** So many times longer than wide, and a picture is there to be read. */
const LONG = 2.4;
const PHOTO_BASE = 3;
const LARGEST_SCALE = 64;

type Side = readonly [axis: 'x' | 'y', length: 'width' | 'height'];

export class GalleryViewerGeometry {
  private constructor(
    readonly viewportSize: Size,
    /** The picture at scale 1: as large as fits, centred. */
    readonly imageRect: Rect,
    readonly scaleLevels: GalleryViewerScaleLevels,
    /** Without it, the picture is taken to have the viewport's shape. */
    readonly hasImageSize: boolean,
    readonly entryMode: GalleryViewerEntryMode,
  ) {}

  static resolve(
    imageSize: Size | null,
    viewportSize: Size,
    devicePixelRatio: number,
  ): GalleryViewerGeometry {
    const viewport = {
      width: viewportSize.width > 0 ? viewportSize.width : 1,
      height: viewportSize.height > 0 ? viewportSize.height : 1,
    };
    const hasImageSize = imageSize !== null && isSize(imageSize);
    const image = hasImageSize ? imageSize : viewport;
    const fitted = containSize(viewport, image);
    const isTall = image.height >= image.width;
    const ratio = isTall ? image.height / image.width : image.width / image.height;
    const entryMode = !hasImageSize || ratio < LONG ? 'overview' : isTall ? 'tallReading' : 'wideReading';
    const fill = isTall ? viewport.width / fitted.width : viewport.height / fitted.height;
    const base = entryMode === 'overview' ? PHOTO_BASE : Math.max(1, fill);
    // Here one pixel of the picture covers one of the screen.
    const native = image.width / (fitted.width * (devicePixelRatio > 0 ? devicePixelRatio : 1));
    const max = Math.max(base, Math.min(LARGEST_SCALE, Math.max(2 * base, native)));
    return new GalleryViewerGeometry(
      viewport,
      {
        x: (viewport.width - fitted.width) / 2,
        y: (viewport.height - fitted.height) / 2,
        ...fitted,
      },
      { min: 1, base, max },
      hasImageSize,
      entryMode,
    );
  }

  clamp({ scale, pan }: GalleryViewerTransform): GalleryViewerTransform {
    const { min, max } = this.scaleLevels;
    return {
      scale: clamp(scale, min, max),
      pan: { x: clamp(pan.x, -1, 1), y: clamp(pan.y, -1, 1) },
    };
  }

  /** Where the picture is drawn. */
  transformedBounds(transform: GalleryViewerTransform): Rect {
    const { scale, pan } = this.clamp(transform);
    const start = ([axis, length]: Side) =>
      (this.viewportSize[length] - this.imageRect[length] * scale) / 2 -
      pan[axis] * this.overflow(length, scale);
    return {
      ...eachWay(start),
      width: this.imageRect.width * scale,
      height: this.imageRect.height * scale,
    };
  }

  /** The point of the picture that lies under a point of the viewport, in fractions; the nearest one beside it. */
  localPointAt(point: Vector, transform: GalleryViewerTransform): Vector {
    const bounds = this.transformedBounds(transform);
    return eachWay(([axis, length]) => clamp((point[axis] - bounds[axis]) / bounds[length], 0, 1));
  }

  localPointAtViewportCenter(transform: GalleryViewerTransform): Vector {
    const { width, height } = this.viewportSize;
    return this.localPointAt({ x: width / 2, y: height / 2 }, transform);
  }

  /** Brings a point of the picture to the middle, as far as its edges allow. */
  transformKeepingLocalPoint(point: Vector, wantedScale: number): GalleryViewerTransform {
    const scale = clamp(wantedScale, this.scaleLevels.min, this.scaleLevels.max);
    const pan = eachWay(([axis, length]) => {
      const overflow = this.overflow(length, scale);
      return overflow > 0 ? (scale * this.imageRect[length] * (point[axis] - 0.5)) / overflow : 0;
    });
    return this.clamp({ scale, pan });
  }

  /** Moves the picture with the finger, up to its edges. */
  translate(transform: GalleryViewerTransform, movement: Vector): GalleryViewerTransform {
    const { scale, pan } = this.clamp(transform);
    const moved = eachWay(([axis, length]) => {
      const overflow = this.overflow(length, scale);
      return overflow > 0 ? pan[axis] - movement[axis] / overflow : 0;
    });
    return this.clamp({ scale, pan: moved });
  }

  /** How the page opens. Only of a long picture does it matter where the user was looking. */
  initialTransform(entryFocus: MvImagePreviewEntryFocus | null = null): GalleryViewerTransform {
    if (this.entryMode === 'overview') return WHOLE;
    const isTall = this.entryMode === 'tallReading';
    const { base } = this.scaleLevels;
    if (entryFocus && MvImagePreviewEntryFocus.isValid(entryFocus)) {
      const { x, y } = entryFocus.point;
      return this.transformKeepingLocalPoint(isTall ? { x: 0.5, y } : { x, y: 0.5 }, base);
    }
    return this.clamp({ scale: base, pan: isTall ? { x: 0, y: -1 } : { x: -1, y: 0 } });
  }

  /** How far the zoomed picture reaches over each end of the viewport when it is centred. */
  private overflow(length: Side[1], scale: number): number {
    return Math.max(0, (this.imageRect[length] * scale - this.viewportSize[length]) / 2);
  }
}

export function isSize({ width, height }: Size): boolean {
  return width > 0 && height > 0;
}

/** The largest size of the content's shape that fits the box. */
function containSize(box: Size, content: Size): Size {
  const scale = Math.min(box.width / content.width, box.height / content.height);
  return { width: content.width * scale, height: content.height * scale };
}

function eachWay(value: (side: Side) => number): Vector {
  return { x: value(['x', 'width']), y: value(['y', 'height']) };
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}
