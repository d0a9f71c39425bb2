/*
 * Draws one saved product with its picture, name, price and number sold. Whether it is on sale and
 * whether the list is being managed together decide what a tap does and how the card looks; the
 * selection itself belongs to the parent, which hears of taps through the two callbacks.
 */
import { pick } from '@/core/l10n/pick';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { isOnSale } from '../../domain/product-choice';
import { SelectMark } from '../manage/select-mark';
import styles from './mall-collect-product-card.module.css';

const PRICE = { fontSize: sp(16), color: '#ff2741' };

interface MallCollectProductCardProps {
  readonly product: MallProductListItemDto;
  readonly isManaging: boolean;
  readonly isSelected: boolean;
  readonly onToggle: () => void;
  /**
   * Not called for a product that is off sale, nor while managing.
   */
  readonly onOpen: () => void;
}

/** A favourite: opened by a tap, or selected while the list is being tidied up. */
export function MallCollectProductCard({
  product,
  isManaging,
  isSelected,
  onToggle,
  onOpen,
}: MallCollectProductCardProps) {
  const isThere = isOnSale(product);
  // Managing comes first, so a product that is off sale can still be selected and removed. Outside
  // managing such a card has no tap at all, as there is nothing to buy behind it.
  const tap = isManaging ? onToggle : isThere ? onOpen : undefined;
  return (
    <MvTapSurface
      className={isThere ? styles.card : `${styles.card} ${styles.gone}`}
      onTap={tap}
      {...(isManaging && { role: 'checkbox', 'aria-checked': isSelected })}
    >
      {isManaging && <SelectMark isSelected={isSelected} />}
      <div className={styles.picture}>
        {product.pic && <MvNetImage url={cardCover(product.pic)} width={w(88)} height={w(88)} />}
        {!isThere && <div className={styles.strip}>{pick('商品已下架', 'Product unavailable')}</div>}
      </div>
      <div className={styles.words}>
        <div className={styles.title}>{product.prodName.trim() || product.brief}</div>
        <div className={styles.line}>
          <MvPrice price={product.price} style={PRICE} />
          <span className={styles.sold}>{pick(`已售${product.soldNum}`, `Sold ${product.soldNum}`)}</span>
        </div>
      </div>
    </MvTapSurface>
  );
}
