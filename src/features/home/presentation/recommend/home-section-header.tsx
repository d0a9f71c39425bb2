/*
 * Draws a section's title with a tappable action beside it. It holds no state and leaves it to the
 * caller's callback where the action leads.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-section-header.module.css';

interface HomeSectionHeaderProps {
  readonly title: string;
  readonly actionText: string;
  readonly onAction: () => void;
}

/** Stands above a few of many, and leads to all of them. */
export function HomeSectionHeader({ title, actionText, onAction }: HomeSectionHeaderProps) {
  // The label joins both texts, as in 'All: Hot Live', because several headers on one page may
  // show the same action text.
  return (
    <div className={styles.header}>
      <h2 className={styles.title}>{title}</h2>
      <MvTapSurface className={styles.action} aria-label={`${actionText}: ${title}`} onTap={onAction}>
        {actionText}
        <MvSvg icon={AppSvgIcon.right} size={w(12)} color="currentColor" />
      </MvTapSurface>
    </div>
  );
}
