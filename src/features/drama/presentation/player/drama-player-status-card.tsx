/*
 * Draws a status box with a hint icon and a title, to which a message and a retry button are added
 * only when they are given.
 */
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import styles from './drama-player-status-card.module.css';

interface DramaPlayerStatusCardProps {
  readonly title: string;
  /**
   * An empty string leaves the line out.
   */
  readonly message: string;
  /**
   * Without it no button is drawn, so leave it out where trying again makes no sense.
   */
  readonly onRetry?: (() => void) | undefined;
}

/** Why an episode doesn't play. */
export function DramaPlayerStatusCard({ title, message, onRetry }: DramaPlayerStatusCardProps) {
  return (
    <div className={styles.card} role="status">
      <MvSvg icon={AppSvgIcon.hint} size={28} color="#fff" />
      <div className={styles.title}>{title}</div>
      {message && <div className={styles.message}>{message}</div>}
      {onRetry && <MvButton size="small" label={pick('重试', 'Retry')} onPressed={onRetry} />}
    </div>
  );
}
