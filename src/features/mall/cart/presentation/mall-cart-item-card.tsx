/*
 * Draws one cart line and turns taps on it into edits. Ticks and quantities go to the shared cart
 * edits, deletion goes through the removal hook, and the spec opens the product sheet. A line that
 * isn't on sale is handed to the invalid card instead, with the same check function.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { openProductSheetProvider } from '@/shared/ports/mall';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvSwipeRow } from '@/uikit/data-display/swipe-row/mv-swipe-row';
import type { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { addFavourites } from '../../goods/presentation/favourites/add-favourites';
import { type MallCartLine, selectableForCheckout } from '../../shop/domain/cart';
import { cartEditsProvider, shownCartProvider } from '../data/cart';
import { linesCheckedWith, mallCartLineMaxPurchasableQty } from '../domain/cart-edits';
import styles from './mall-cart-card.module.css';
import { MallCartInvalidProductCard } from './mall-cart-invalid-product-card';
import { MallCartLineRadio } from './mall-cart-line-radio';
import { MallCartPicture } from './mall-cart-picture';
import { MallQuantityStepper } from './mall-quantity-stepper';
import { useRemoval } from './use-removal';

export interface MallCartItemCardProps {
  readonly line: MallCartLine;
  readonly manages: boolean;
  readonly openRow: OpenRow;
}

export function MallCartItemCard({ line, manages, openRow }: MallCartItemCardProps) {
  const screen = useScreen();
  const { container } = screen;
  const edits = useHandle(cartEditsProvider);
  const remove = useRemoval();
  // The stepper reports a new total, while step() wants the difference: from 3 to 4 it is given 1.
  // From 1 to 0 the line is removed instead, because step() ignores totals below 1.
  const { basketId, prodId, skuId, quantity, checked } = line;
  const [, keep] = useOneAtATime(async () => {
    await addFavourites(screen, [prodId]);
    // The favourite is saved either way; the toast is left out once the screen isn't shown.
    if (screen.isShown) MvToast.show(screen, pick('已移入收藏', 'Saved to favorites'));
  });
  // A quantity that can't be sent makes flush() throw, and then the sheet stays closed.
  const [, choose] = useOneAtATime(async () => {
    // The sheet and the cart speak of the same number.
    await edits.flush();
    await container.read(openProductSheetProvider)(screen, { prodId, offers: 'buy', skuId, quantity });
  });

  // Outside managing a combination is ticked as a whole: tapping one of three lines with the same
  // shop and comboId sends three ids in a single edit. While managing, or with no cart data, it is
  // this line alone.
  const check = (next: boolean) => {
    // Read at the tap rather than watched, so the card isn't drawn again whenever another line
    // changes.
    const cart = container.read(shownCartProvider).data;
    const lines = cart && !manages ? linesCheckedWith(line, cart) : [line];
    void edits.check(lines, next);
  };
  // Has to stay below the hooks, which React needs in the same order on every render, also when a
  // line goes off sale between two of them.
  if (!line.isOnSale)
    return (
      <MallCartInvalidProductCard
        line={line}
        manages={manages}
        openRow={openRow}
        checked={checked}
        onCheck={check}
      />
    );

  // While managing nothing is pale, since lines can be ticked there whether they are offered or
  // not.
  const looksOffered = line.isOffered || manages;
  return (
    <MvSwipeRow
      rowKey={basketId}
      openRow={openRow}
      enabled={!manages}
      borderRadius={12}
      actions={[
        { label: pick('移入收藏', 'Save'), color: '#ffb800', onTap: () => void keep() },
        { label: pick('删除', 'Delete'), color: '#ff4d4f', onTap: () => void remove(basketId) },
      ]}
    >
      <div className={styles.card}>
        <MallCartLineRadio
          checked={checked}
          label={line.prodName}
          onChanged={manages || selectableForCheckout(line) ? check : undefined}
        />
        <MvTapSurface
          aria-label={line.prodName}
          className={looksOffered ? undefined : styles.pale}
          onTap={() => void AppRouteFacade.pushMallProductDetail(screen, prodId)}
        >
          <MallCartPicture url={line.pic} />
        </MvTapSurface>
        <div className={styles.words}>
          <strong className={`${styles.name} ${looksOffered ? '' : styles.pale}`}>{line.prodName}</strong>
          {line.specText && (
            <MvTapSurface className={styles.spec} disabled={manages} onTap={() => void choose()}>
              <span>{line.specText}</span>
              <div className={styles.down}>
                <MvSvg icon={MvSvgIcon.rightArrow} size={9} />
              </div>
            </MvTapSurface>
          )}
          <div className={styles.foot}>
            <MvPrice price={line.unitPrice} />
            {line.isComboChild ? (
              <span className={styles.count}>×{quantity}</span>
            ) : (
              <MallQuantityStepper
                value={quantity}
                min={0}
                max={mallCartLineMaxPurchasableQty(line)}
                onChanged={(next) => (next < 1 ? void remove(basketId) : edits.step(line, next - quantity))}
              />
            )}
          </div>
        </div>
      </div>
    </MvSwipeRow>
  );
}
