import type { Length } from '@/uikit/foundation/length';
import type { BoxFit } from '../image/box-fit';
import type { MvLocalImageSource } from '../image/mv-local-image';

/** One picture of the gallery. */
export interface MvImagePreviewItem {
  readonly sourceType: MvImagePreviewSourceType;
  /** Of a `network` picture, as the caller has it. */
  readonly url?: string;
  readonly localImage?: MvLocalImageSource;
  /** False says that the address is final. */
  readonly resolveAgainstBase?: boolean;
}

export type MvImagePreviewSourceType = 'network' | 'local';

/** How the thumbnail that a picture flies from is drawn, so that the flight begins and ends in its shape. */
export interface MvImagePreviewHeroTransition {
  readonly shape: MvImagePreviewHeroSourceShape;
  /** Of all corners of a `roundedRectangle`. */
  readonly borderRadius?: Length;
  readonly fit: BoxFit;
}

export type MvImagePreviewHeroSourceShape = 'rectangle' | 'roundedRectangle' | 'circle';
