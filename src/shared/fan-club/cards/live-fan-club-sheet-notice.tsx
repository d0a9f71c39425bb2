import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import styles from './live-fan-club-sheet-notice.module.css';

export interface LiveFanClubSheetNoticeProps {
  /** Null while the club is still being read. */
  readonly failure: string | null;
  /** Left out where reading it again can't help. */
  readonly onRetry?: (() => void) | undefined;
}

/** In place of a sheet's pages, while there is no club to show. */
export function LiveFanClubSheetNotice({ failure, onRetry }: LiveFanClubSheetNoticeProps) {
  return (
    <div className={styles.notice}>
      {failure === null ? (
        <MvLoadingIndicator />
      ) : (
        <MvStateView state="error" size="compact" message={failure} onAction={onRetry} />
      )}
    </div>
  );
}
