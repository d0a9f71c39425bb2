/**
 * Opens the gallery: pictures that fill the screen, to look at closely. Its code comes when somebody first needs it.
 */
import { createElement } from 'react';
import { withTimeOut } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { mvUIKitConfig, resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { loadPicture } from '../image/load-picture';
import type { MvImagePreviewEntryFocus } from './mv-image-preview-entry-focus';
import type { MvImagePreviewHeroTransition, MvImagePreviewItem } from './mv-image-preview-item';

export interface MvImagePreviewOptions {
  readonly initialIndex?: number;
  /** One for each picture: those of the elements that carry them (`flightTag`) fly into the gallery and back. */
  readonly heroTags?: readonly string[] | undefined;
  readonly heroTransitions?: readonly MvImagePreviewHeroTransition[] | undefined;
  readonly entryFocus?: MvImagePreviewEntryFocus | null;
}

const TRANSITION_MS = 300;
/** With its size the first picture opens in its own shape; longer than this nobody is kept waiting for it. */
const LONGEST_WAIT_MS = 300;

const loadViewer = () => import('./gallery-viewer');
let isOpening = false;

export const MvImagePreview = {
  /** Fetches the gallery's code, as soon as a finger touches what opens it. */
  prepare(): void {
    loadViewer().catch(() => {});
  },

  /** Spread onto a picture that a tap opens in the gallery. */
  opener(open: () => void) {
    return {
      'aria-label': pick('查看图片', 'View picture'),
      ...tapTarget({ onTap: open, onTapDown: MvImagePreview.prepare }),
    };
  },

  /** Ends when the gallery has closed. While one is about to open, no other does. */
  async show(
    screen: ScreenContext,
    images: readonly MvImagePreviewItem[],
    { initialIndex = 0, heroTags, heroTransitions, entryFocus = null }: MvImagePreviewOptions = {},
  ): Promise<void> {
    if (images.length === 0 || isOpening) return;
    const index = Math.min(images.length - 1, Math.max(0, initialIndex));
    const { top } = screen.navigator.view;
    isOpening = true;
    const [{ GalleryViewer }, imageSize] = await Promise.all([
      loadViewer(),
      withTimeOut(loadPicture(previewAddress(images[index])), LONGEST_WAIT_MS).catch(() => null),
    ]).finally(() => {
      isOpening = false;
    });
    // Meanwhile the user may have gone on, to a sheet too, or closed the one that the picture was on.
    if (screen.navigator.view.top !== top || !screen.isShown) return;

    const systemUi = mvUIKitConfig()
      .hostAdapter.enterImagePreviewSystemUi()
      .catch((error) => {
        Log.w('[MvImagePreview] The system bars stayed as they were', error);
        return null;
      });
    const forEach = <T>(list: readonly T[] | undefined) => (list?.length === images.length ? list : []);
    const viewer = createElement(GalleryViewer, {
      images,
      initialIndex: index,
      initialImageSize: imageSize,
      entryFocus,
      heroTags: forEach(heroTags),
      heroTransitions: forEach(heroTransitions),
    });
    const ms = MvMotion.resolveDuration(TRANSITION_MS);
    await screen.open({ enterMs: ms, exitMs: ms, draw: () => viewer });
    void systemUi.then((handle) => handle?.release());
  },
};

/** Empty when there is nothing to load. */
export function previewAddress(item: MvImagePreviewItem | undefined): string {
  if (item?.sourceType === 'local') return item.localImage ?? '';
  return resolveImageUrl(item?.url ?? '', item?.resolveAgainstBase);
}
