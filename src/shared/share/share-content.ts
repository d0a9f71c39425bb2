import type { Uri } from '../navigation/protocol/uri';

/** Something to share, as a card with a picture and two texts. */
export interface ShareContent {
  /** The link into the app that the card leads to. */
  readonly navigationUri: Uri;
  readonly title: string;
  readonly description: string;
  /** Without one the card has the app's own picture. */
  readonly thumbnail?: Uri | null;
}

export type ShareContentValidationFailure =
  'emptyTitle' | 'emptyDescription' | 'invalidNavigationUri' | 'invalidThumbnailUri';

/** What makes it unfit to be shared; null when nothing does. */
export function validationFailure({
  title,
  description,
  navigationUri,
  thumbnail,
}: ShareContent): ShareContentValidationFailure | null {
  if (!title.trim()) return 'emptyTitle';
  if (!description.trim()) return 'emptyDescription';
  const { scheme, host, fragment } = navigationUri;
  if (scheme !== 'mv' || !host.trim() || fragment !== null) return 'invalidNavigationUri';
  if (thumbnail && !(/^https?$/.test(thumbnail.scheme) && thumbnail.host)) return 'invalidThumbnailUri';
  return null;
}
