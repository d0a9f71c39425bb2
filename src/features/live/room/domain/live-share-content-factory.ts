/*
 * Builds the share card of a live room: the trimmed room id goes into the link, and the title and
 * description are trimmed as well.
 */
import { buildUri, parseUri } from '@/shared/navigation/protocol/uri';
import type { ShareContent } from '@/shared/share/share-content';

interface Shared {
  readonly roomId: string;
  readonly title: string;
  readonly description: string;
  readonly thumbnailUrl: string | null;
}

export const LiveShareContentFactory = {
  /** A card that leads into a room. */
  create({ roomId, title, description, thumbnailUrl }: Shared): ShareContent {
    // Null skips parsing, and an address that parses without a scheme is dropped below, so the
    // card then has no thumbnail.
    const thumbnail = thumbnailUrl === null ? null : parseUri(thumbnailUrl.trim());
    return {
      navigationUri: buildUri('mv', 'live', ['room', roomId.trim()], null),
      title: title.trim(),
      description: description.trim(),
      thumbnail: thumbnail?.scheme ? thumbnail : null,
    };
  },
};
