import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import type { GiftFilmRequest } from '../../data/gift-film-cache';
import type { GiftEffect } from '../../domain/gift-effect';

/** What has to be fetched to play an effect; null for one whose film the app itself has, or that has none. */
export function filmRequestOf({ assetPath, resourceUrl, format }: GiftEffect): GiftFilmRequest | null {
  if (assetPath.trim() || !resourceUrl.trim() || format === 'unknown') return null;
  const url = resolveImageUrl(resourceUrl).trim();
  return /^https?:/i.test(url) ? { url, format } : null;
}
