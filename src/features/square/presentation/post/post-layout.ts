/** What a post's page shows of it, and how much room that takes. */
import type { CommunityPost } from '@/shared/community/posts/community-post';

/** The pictures; the page shows no videos. */
export function communityPostDetailImageUrls({ mediaList }: CommunityPost): readonly string[] {
  return mediaList
    .filter(({ mediaType }) => mediaType === 'image')
    .map(({ coverUrl, url }) => coverUrl.trim() || url.trim())
    .filter(Boolean);
}

/** A first paragraph is the title, if more follows. */
export function splitCommunityPostContent(content: string): {
  readonly title: string;
  readonly body: string;
} {
  const text = content.trim();
  const end = text.indexOf('\n\n');
  return end < 0
    ? { title: '', body: text }
    : { title: text.slice(0, end).trim(), body: text.slice(end + 2).trim() };
}

/** Width ÷ height of the room for the pictures: that of the first, neither too flat nor too tall. */
export function mediaAspectRatio({ mediaList: [first] }: CommunityPost): number {
  const tallest = 375 / 500;
  if (!first) return tallest;
  const ratio = first.width > 0 && first.height > 0 ? first.width / first.height : 0.75;
  return Math.min(1.4, Math.max(tallest, ratio));
}
