/*
 * Draws a neighbouring lesson as a still picture from its cover, title and description. It takes
 * no player, because the lessons share one and that belongs to the current page.
 */
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import type { YouthEducationVideo } from '../../domain/youth-education-video';
import styles from './youth-education-adjacent-preview.module.css';

/** The lesson before or after, while the finger drags it into sight. */
export function YouthEducationAdjacentPreview({ video }: { readonly video: YouthEducationVideo }) {
  // Trimmed first, so that a title of blanks such as '  ' becomes '' and draws no empty line.
  const [title, description] = [video.title.trim(), video.description.trim()];
  return (
    <div className={styles.preview}>
      {video.coverUrl.trim() && <MvNetImage url={video.coverUrl} width="100%" height="100%" />}
      <div className={styles.veil}>
        {title && <div className={styles.title}>{title}</div>}
        {description && <div>{description}</div>}
      </div>
    </div>
  );
}
