import { pick } from '@/core/l10n/pick';
import { pictureInWidth } from '@/shared/pictures/card-cover';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';

export interface PreviewablePicture {
  readonly url: string;
  /** Names the element that it flies from. */
  readonly tag: string;
}

const IS_ON_THE_WEB = /^(?:https?:)?\/\//;

/**
 * Makes a document's pictures as wide as the screen, whatever it says of their sizes, and fetches them no larger than
 * that: long pictures at full size would take some hundred megabytes. The sizes that it gives stay, since they tell each
 * picture's shape before it has come.
 */
export function widenPictures(content: DocumentFragment, scope: string): void {
  content.querySelectorAll('img').forEach((picture, at) => {
    for (const length of ['width', 'height']) picture.style.removeProperty(length);
    const url = picture.getAttribute('src')?.trim() ?? '';
    if (!IS_ON_THE_WEB.test(url)) return;
    const own = Number(picture.getAttribute('width')) || Number.POSITIVE_INFINITY;
    if (!picture.closest('a')) {
      picture.tabIndex = 0;
      picture.role = 'button';
      picture.ariaLabel = pick('查看图片', 'View picture');
    }
    picture.dataset.source = url;
    picture.dataset.flight = `mall-product-detail-html-${scope}-${at}`;
    picture.src = pictureInWidth(url, Math.min(screenMetrics.value.width, own / devicePixelRatio));
  });
}

/** Each of them once, in the order in which they stand. */
export function previewablePictures(content: ParentNode): readonly PreviewablePicture[] {
  const all = [...content.querySelectorAll<HTMLImageElement>('img[data-source]')].map(({ dataset }) => ({
    url: dataset.source ?? '',
    tag: dataset.flight ?? '',
  }));
  return all.filter(({ url }, at) => all.findIndex((other) => other.url === url) === at);
}
