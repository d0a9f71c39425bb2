/*
 * Draws one footprint as a tile: picture, name and price, with layers over the picture for a
 * product that is gone, one being opened, and the selection mark. It holds no state; the page
 * decides what a tap means and passes the flags in.
 */
import { pick } from '@/core/l10n/pick';
import type { MallProdBrowseLogItemDto } from '@/core/network/api/mall/mall-browse-log-api';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { sp } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { SelectMark } from '../manage/select-mark';
import styles from './mall-footprint-cell.module.css';

const PRICE = { fontSize: sp(14), color: '#ff2741' };

interface MallFootprintCellProps {
  readonly footprint: MallProdBrowseLogItemDto;
  /**
   * Only lays words over the picture. The tile still takes taps, so the page can ask again and
   * clear the mark if the product is back.
   */
  readonly isGone: boolean;
  /** Whether it can still be bought is being found out. */
  readonly isOpening: boolean;
  /** Null while nothing is being selected. */
  readonly isSelected: boolean | null;
  readonly onTap: () => void;
}

/** A product that the user has looked at. */
export function MallFootprintCell({
  footprint: { pic, prodName, price },
  isGone,
  isOpening,
  isSelected,
  onTap,
}: MallFootprintCellProps) {
  // The checks are against null and not for truth: false means selectable but not selected, and
  // still needs the checkbox role and an empty mark.
  return (
    <MvTapSurface
      className={styles.cell}
      onTap={onTap}
      {...(isSelected !== null && { role: 'checkbox', 'aria-checked': isSelected })}
    >
      <div className={styles.picture}>
        <MvNetImage url={cardCover(pic)} width="100%" height="100%" />
        {isGone && <div className={styles.over}>{pick('已下架', 'Unavailable')}</div>}
        {isOpening && (
          <div className={`${styles.over} ${styles.opening}`}>
            <MvSpinner size={20} color="#fff" />
          </div>
        )}
        {isSelected !== null && (
          <div className={styles.mark}>
            <SelectMark isSelected={isSelected} color="#fff" />
          </div>
        )}
      </div>
      <div className={styles.name}>{prodName}</div>
      <MvPrice price={price} style={PRICE} />
    </MvTapSurface>
  );
}
