import { mvUIKitConfig, resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';

/** Screens that are nearly as wide take the same pictures. */
const STEP = 60;

/**
 * The address of a picture in the size in which a card shows it, where two stand side by side: a feed that is flung
 * would otherwise decode four times what can be seen.
 */
export function cardCover(url: string): string {
  return pictureInWidth(url, screenMetrics.value.width / 2);
}

/** The same for any width, in pixels of the page. Only our own server makes sizes. */
export function pictureInWidth(url: string, width: number): string {
  const address = resolveImageUrl(url);
  const { imageBaseUrl } = mvUIKitConfig();
  const hasSizes = imageBaseUrl !== '' && address.startsWith(`${imageBaseUrl}pictures/`);
  if (!hasSizes || address.includes('?')) return address;
  return `${address}?width=${Math.ceil((width * devicePixelRatio) / STEP) * STEP}`;
}
