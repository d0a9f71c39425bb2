/*
 * Draws one radio tile for each recharge package, with the number of diamonds above the price. It
 * neither sorts nor selects: the tiles follow the order of `packages`, a tap reports the id
 * through `onSelect`, and the marked tile changes when the caller passes another `selectedId`.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { mallProductCardPriceDecimalDigits } from '../mall/mall-product-card-price-decimal-digits';
import choice from './choice.module.css';
import type { MineWalletRechargePackage } from './mine-wallet-controller';
import styles from './mine-wallet-recharge-package-grid.module.css';

export interface MineWalletRechargePackageGridProps {
  readonly packages: readonly MineWalletRechargePackage[];
  /**
   * Null, or an id that isn't among the packages, marks no tile.
   */
  readonly selectedId: string | null;
  readonly onSelect: (id: string) => void;
}

/** Diamonds for sale, with what comes on top counted in. */
export function MineWalletRechargePackageGrid({
  packages,
  selectedId,
  onSelect,
}: MineWalletRechargePackageGridProps) {
  // A package with `amount` 60 and `giftAmount` 6 is written as one sum of 66, so the gift isn't
  // shown apart. The ids serve as React keys and must differ from each other.
  return (
    <div className={styles.grid} role="radiogroup">
      {packages.map(({ id, amount, giftAmount, price }) => (
        <MvTapSurface
          key={id}
          role="radio"
          aria-checked={id === selectedId}
          className={`${choice.tile} ${styles.tile}`}
          onTap={() => onSelect(id)}
        >
          <div className={styles.diamonds}>
            <MvLocalImage image={AppLocalImageEnum.diamond} width={16} height={16} />
            {AmountFormatter.amount(amount + giftAmount)}
          </div>
          <MvPrice
            price={price}
            symbol="rmbFullwidth"
            decimals={mallProductCardPriceDecimalDigits(price)}
            exactStyles
            style={{ fontSize: 12, color: '#a6a6a6' }}
            symbolStyle={{ fontSize: 9 }}
          />
        </MvTapSurface>
      ))}
    </div>
  );
}
