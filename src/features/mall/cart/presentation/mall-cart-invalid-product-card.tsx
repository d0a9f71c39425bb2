/*
 * Draws a line that is no longer sold, with its picture, name and the reason, and offers to delete
 * it. It keeps no choice of its own: the tick comes in through the props and goes back through
 * onCheck, since its owner differs between expired lines and cart lines.
 */
import { pick } from '@/core/l10n/pick';
import { MvSwipeRow } from '@/uikit/data-display/swipe-row/mv-swipe-row';
import type { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import type { MallExpiredCartLine } from '../../shop/domain/cart';
import styles from './mall-cart-card.module.css';
import { MallCartLineRadio } from './mall-cart-line-radio';
import { MallCartPicture } from './mall-cart-picture';
import { useRemoval } from './use-removal';

export interface MallCartInvalidProductCardProps {
  /**
   * A cart line fits here too; the item card hands over its own when that isn't on sale.
   */
  readonly line: MallExpiredCartLine;
  /**
   * Swaps swiping for the radio, so a row is deleted either by itself or together with others, not
   * both ways at once.
   */
  readonly manages: boolean;
  readonly openRow: OpenRow;
  readonly checked: boolean;
  /**
   * Gets the new state, not a toggle.
   */
  readonly onCheck: (checked: boolean) => void;
}

/** Something that can't be bought any more. */
export function MallCartInvalidProductCard({
  line,
  manages,
  openRow,
  checked,
  onCheck,
}: MallCartInvalidProductCardProps) {
  const remove = useRemoval();
  return (
    <MvSwipeRow
      rowKey={line.basketId}
      openRow={openRow}
      enabled={!manages}
      borderRadius={12}
      actions={[{ label: pick('删除', 'Delete'), color: '#ff4d4f', onTap: () => void remove(line.basketId) }]}
    >
      <div className={`${styles.card} ${styles.invalid}`}>
        {manages && <MallCartLineRadio checked={checked} label={line.prodName} onChanged={onCheck} />}
        <div className={styles.gone}>
          <MallCartPicture url={line.pic} />
          <span>{pick('商品已下架', 'Product unavailable')}</span>
        </div>
        <div className={styles.words}>
          <strong className={styles.name}>{line.prodName}</strong>
          {line.specText && <span className={styles.spec}>{line.specText}</span>}
          <span className={styles.why}>
            {pick(
              '宝贝已下架，请删除该商品',
              'This item can’t be purchased. Remove it or save to favorites.',
            )}
          </span>
        </div>
      </div>
    </MvSwipeRow>
  );
}
