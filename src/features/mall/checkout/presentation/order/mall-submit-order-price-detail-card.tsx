/*
 * Breaks down the price of an order that is about to be placed, from the subtotal through
 * shipping, discounts and coupon to the amount due. The money rows take their figures from the
 * confirmation as they are; nothing is added up here. Tapping the coupon row opens a sheet for
 * choosing one, and the outcome goes to `onCoupon`. The card keeps no choice of its own, so
 * another coupon shows only when the parent passes it in.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import { pickMallProductCoupon } from '../../../goods/presentation/coupons/mall-product-coupon-sheet';
import { MallProductCouponStripRow } from '../../../goods/presentation/coupons/mall-product-coupon-strip-row';
import type { MallOrderConfirmation } from '../../../shop/domain/confirmation';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';
import { isSent } from '../../../shop/domain/product';
import { MallDiscountMoneyRow, MallMoneyRow } from '../../../shop/presentation/mall-price-rows';
import { CheckoutRow } from '../checkout-row';
import styles from './mall-submit-order-price-detail-card.module.css';

export interface MallSubmitOrderPriceDetailCardProps {
  readonly confirmation: MallOrderConfirmation;
  /**
   * Matters to the shipping row alone: 2 hides it. The discount rows don't look at this.
   */
  readonly deliveryType: number;
  /**
   * With null, the row tells how many coupons are available instead of showing the one in use.
   */
  readonly coupon: MallProductCouponBrief | null;
  readonly onCoupon: (coupon: MallProductCouponBrief | null) => void;
}

/** Fetched by the buyer. */
const FETCHED = 2;

/**
 * Keeps rows of 0.00 away. Amounts are floating-point numbers, and 0.1 + 0.2 - 0.3 leaves a tiny
 * rest above zero that a plain `> 0` would let through. One cent, 0.01, still counts; negative
 * amounts don't.
 */
const isSome = (amount: number) => amount > 0.009;

export function MallSubmitOrderPriceDetailCard({
  confirmation,
  deliveryType,
  coupon,
  onCoupon,
}: MallSubmitOrderPriceDetailCardProps) {
  const screen = useScreen();
  const { total, totalCount, totalTransFee, shopFreeTransFee, freeTransFee, orderShopReduce, actualTotal } =
    confirmation;
  const choose = async () => {
    // The sheet marks the current coupon by `couponId`, but its answer is compared by
    // `couponUserId`. With 5 in use, choosing 5 again passes null on and choosing 6 passes on 6.
    // Closing the sheet without a choice calls nothing, so the coupon stays.
    const chosen = await pickMallProductCoupon(screen, {
      coupons: confirmation.coupons,
      selectedId: coupon?.couponId ?? null,
    });
    // The one that is used already is kept for another time.
    if (chosen) onCoupon(chosen.couponUserId === coupon?.couponUserId ? null : chosen);
  };
  const coupons = pick('优惠券', 'Coupons');
  return (
    <section className={styles.card}>
      <h2>{pick('价格明细', 'Price details')}</h2>
      <MvDivider thickness={1} space={17} />
      <MallMoneyRow
        label={pick('商品总额', 'Subtotal')}
        subtitle={pick(`共 ${totalCount} 件`, totalCount === 1 ? '1 item' : `${totalCount} items`)}
        amount={total}
      />
      {isSent(confirmation) && deliveryType !== FETCHED && isSome(totalTransFee) && (
        <MallMoneyRow label={pick('应付运费', 'Shipping')} amount={totalTransFee} />
      )}
      {isSent(confirmation) && isSome(shopFreeTransFee) && (
        <MallDiscountMoneyRow
          label={pick('店铺运费减免', 'Shop shipping discount')}
          amount={shopFreeTransFee}
        />
      )}
      {isSome(freeTransFee) && (
        <MallDiscountMoneyRow label={pick('会员包邮', 'Member free shipping')} amount={freeTransFee} />
      )}
      {isSome(orderShopReduce) && (
        <MallDiscountMoneyRow label={pick('店铺优惠', 'Store savings')} amount={orderShopReduce} />
      )}
      {coupon ? (
        <MallProductCouponStripRow
          coupons={[coupon]}
          leadingLabel={coupons}
          leadingLabelStyle={mvText.bodyMedium}
          trailingText={pick('选择使用', 'Select')}
          onTap={() => void choose()}
          padding="10px 0"
        />
      ) : (
        <CheckoutRow
          label={coupons}
          value={
            confirmation.couponCount < 1
              ? pick('暂无可用', 'None available')
              : pick(`${confirmation.couponCount} 张可用`, `${confirmation.couponCount} available`)
          }
          onTap={() => void choose()}
        />
      )}
      <MallMoneyRow label={pick('实付款', 'Amount due')} amount={actualTotal} strong />
    </section>
  );
}
