/*
 * Renders a post's text as a heading, a paragraph and a date, leaving out whichever of them is
 * empty.
 */
import { formatMonthAndDay } from '@/core/time/date-formats';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import styles from './post-body-section.module.css';
import { communityPostDetailImageUrls, splitCommunityPostContent } from './post-layout';

/** What the post says, and when it was said. */
export function PostBodySection({ post }: { readonly post: CommunityPost }) {
  const { title, body } = splitCommunityPostContent(post.content);
  // Dots are drawn only for two or more pictures. With one or none, the text gets the spaced class
  // as well.
  const isBeneathDots = communityPostDetailImageUrls(post).length > 1;
  return (
    <div className={isBeneathDots ? styles.body : `${styles.body} ${styles.spaced}`}>
      {title && <h1 className={styles.title}>{title}</h1>}
      {body && <p className={styles.text}>{body}</p>}
      {post.createdAt && <div className={styles.date}>{formatMonthAndDay(post.createdAt)}</div>}
    </div>
  );
}
