/**
 * Flies a picture between its thumbnail and its page. Two rectangles move: the frame that is seen and the whole
 * picture behind it, so that a cropped, a letter-boxed or a round thumbnail opens without a jump.
 */
import { lerpRect, type Rect, rectWithin, type Size } from '@/uikit/flight/rect';
import type { Shuttle } from '@/uikit/flight/use-flight';
import { cssLength } from '@/uikit/foundation/length';
import type { BoxFit } from '../image/box-fit';
import type { GalleryViewerPageState } from './gallery-viewer-page-store';
import type { MvImagePreviewHeroTransition } from './mv-image-preview-item';

export interface GalleryViewerDisplayGeometry {
  readonly frameRect: Rect;
  readonly imageRect: Rect;
}

const AS_IT_COMES: MvImagePreviewHeroTransition = { shape: 'rectangle', fit: 'cover' };

/** Nothing for a picture that isn't here yet. */
export function galleryViewerHeroFlight(
  address: string,
  page: GalleryViewerPageState,
  heroTransition: MvImagePreviewHeroTransition = AS_IT_COMES,
  [thumbnail, stage, space]: readonly [HTMLElement, HTMLElement, HTMLElement],
): Shuttle | null {
  if (!page.imageSize) return null;
  const begin = fittedGeometry(heroTransition.fit, page.imageSize, rectWithin(thumbnail, space));
  const end = pageGeometry(page, rectWithin(stage, space));
  const { clientWidth, clientHeight } = space;

  const picture = new Image();
  picture.decoding = 'sync';
  picture.src = address;
  const { width, height } = end.imageRect;
  const place = 'position: absolute; top: 0; left: 0; will-change: transform; transform-origin: 0 0;';
  picture.style.cssText = `${place} width: ${width}px; height: ${height}px`;
  const element = document.createElement('div');
  element.style.cssText = 'position: absolute; inset: 0; pointer-events: none';
  element.append(picture);

  return {
    element,
    paint(progress) {
      const frame = lerpRect(begin.frameRect, end.frameRect, progress);
      const image = lerpRect(begin.imageRect, end.imageRect, progress);
      const right = clientWidth - frame.x - frame.width;
      const bottom = clientHeight - frame.y - frame.height;
      const corners = cornersAt(heroTransition, frame, progress);
      element.style.clipPath = `inset(${frame.y}px ${right}px ${bottom}px ${frame.x}px round ${corners})`;
      picture.style.transform = `translate(${image.x}px, ${image.y}px) scale(${image.width / width})`;
    },
  };
}

/** A picture as a thumbnail shows it. Nothing stretches: what fills its frame flies as if it were contained. */
export function fittedGeometry(fit: BoxFit, imageSize: Size, frameRect: Rect): GalleryViewerDisplayGeometry {
  const scale = scaleForFit(fit, imageSize, frameRect);
  const width = imageSize.width * scale;
  const height = imageSize.height * scale;
  const x = frameRect.x + (frameRect.width - width) / 2;
  const y = frameRect.y + (frameRect.height - height) / 2;
  return { frameRect, imageRect: { x, y, width, height } };
}

/** A page as it opened, however it was zoomed since; wherever a drag has left it. */
function pageGeometry(page: GalleryViewerPageState, frameRect: Rect): GalleryViewerDisplayGeometry {
  const { geometry, transform, userAdjusted, entryFocus } = page;
  const { x, y, width, height } = geometry.transformedBounds(
    userAdjusted ? geometry.initialTransform(entryFocus) : transform,
  );
  const scale = frameRect.width / geometry.viewportSize.width;
  return {
    frameRect,
    imageRect: {
      x: frameRect.x + x * scale,
      y: frameRect.y + y * scale,
      width: width * scale,
      height: height * scale,
    },
  };
}

function scaleForFit(fit: BoxFit, image: Size, box: Size): number {
  const [across, along] = [box.width / image.width, box.height / image.height];
  switch (fit) {
    case 'fill':
    case 'contain':
      return Math.min(across, along);
    case 'cover':
      return Math.max(across, along);
    case 'fitWidth':
      return across;
    case 'fitHeight':
      return along;
    case 'none':
      return 1;
    case 'scaleDown':
      return Math.min(across, along, 1);
  }
}

/** Those of the thumbnail at 0, square at 1. */
function cornersAt(
  { shape, borderRadius = 0 }: MvImagePreviewHeroTransition,
  frame: Size,
  progress: number,
): string {
  if (shape === 'rectangle') return '0px';
  if (shape === 'circle') return `${(Math.min(frame.width, frame.height) / 2) * (1 - progress)}px`;
  return `calc(${cssLength(borderRadius)} * ${1 - progress})`;
}
