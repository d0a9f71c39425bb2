/*
 * Lays out the gifts of one tab as cells in a scroll view, or shows a short text when there are
 * none. It keeps no state: the selection and membership come from the parent, and taps and presses
 * go back to it.
 */
import { pick } from '@/core/l10n/pick';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { Gift } from '../../domain/gift';
import { asGivenBy, isGiftSelectable } from '../../domain/gift-selection';
import { LiveGiftSelectGiftCell } from './live-gift-select-gift-cell';
import styles from './live-gift-select-gift-grid.module.css';

export interface LiveGiftSelectGiftGridProps {
  readonly gifts: readonly Gift[];
  readonly isMember: boolean;
  /**
   * Null when nothing on this page is selected.
   */
  readonly selectedId: string | null;
  readonly onTap: (gift: Gift) => void;
  readonly onPressingChanged: (isPressing: boolean) => void;
}

/** One tab's gifts, four in a row. */
export function LiveGiftSelectGiftGrid(props: LiveGiftSelectGiftGridProps) {
  const { gifts, isMember, selectedId, onTap, onPressingChanged } = props;
  if (gifts.length === 0) return <div className={styles.empty}>{pick('暂无动态', 'No posts yet')}</div>;
  // The cell gets the gift as asGivenBy returns it, while the lock and the tap use the gift as it
  // was listed.
  return (
    <MvScrollView className={styles.scroller}>
      <div className={styles.grid}>
        {gifts.map((gift) => (
          <LiveGiftSelectGiftCell
            key={gift.id}
            gift={asGivenBy(gift, isMember)}
            isSelected={gift.id === selectedId}
            isLocked={!isGiftSelectable(gift, isMember)}
            onTap={() => onTap(gift)}
            onPressingChanged={onPressingChanged}
          />
        ))}
      </div>
    </MvScrollView>
  );
}
