/*
 * Shows the order that is about to be made and carries it through to payment. `useCheckout` gives
 * the checkout and its state by id; the body follows from that state, and the cards pass changes
 * back to the checkout, whose new state draws the page again. Goods, lines and coupon can be
 * changed while the stage is 'choosing' and are locked afterwards. When the checkout is done with,
 * the callback decides which page comes next.
 */
import { useEffect } from 'react';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallCartRoute } from '@/shared/routes/mall-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { CheckoutAddressRow } from '../../../addresses/presentation/checkout-address-row';
import { isPricing } from '../../domain/checkout-state';
import { canHaveInvoice, orderLineCards } from '../../domain/order-lines';
import { PaymentCard } from '../pay/payment-card';
import { payAct } from '../pay-act';
import { useCheckout } from '../use-checkout';
import styles from './mall-submit-order-page.module.css';
import { MallSubmitOrderPageSkeleton } from './mall-submit-order-page-skeleton';
import { MallSubmitOrderPriceDetailCard } from './mall-submit-order-price-detail-card';
import { MallSubmitOrderShopCard } from './mall-submit-order-shop-card';

/** What is about to be ordered, and what it costs. `extra` is the checkout's id. */
export function MallSubmitOrderPage({ extra = '' }: Pick<PageProps<unknown, string>, 'extra'>) {
  const screen = useScreen();
  // With `unpaid` this page is replaced by that location, so going back doesn't lead to a checkout
  // that is over. Without it the buyer ends at the cart.
  const shown = useCheckout(
    extra,
    (unpaid) => {
      // Whatever lies over this page was opened from it.
      screen.closeAbove();
      const cart = MallCartRoute.at();
      // Once the pages above are closed, this one is last and -2 is the one beneath. The query is
      // cut off so that a cart opened with parameters still matches; with no page beneath, this is
      // false.
      const cameFromCart = screen.navigator.pages.at(-2)?.location.split('?')[0] === cart;
      // Closing uncovers the cart that is already there; replacing would put a second one on top
      // of it.
      if (!unpaid && cameFromCart) screen.close();
      else screen.navigator.replace(unpaid ?? cart);
    },
    { showsNoPrice: true },
  );
  const { checkout, state } = shown;
  const { price, question, failure, stage } = state;
  // Missing until a price has come. The bottom bar waits for it too, so nothing can be ordered
  // before its cost is on show.
  const confirmation = price?.confirmation;
  // Who left now would find an empty cart, and no word of the order.
  useEffect(() => (stage === 'ordering' ? screen.guardBack(() => false) : undefined), [screen, stage]);
  // The order of the cases matters: without goods there is nothing to load, so that comes before
  // the error. An error shows only if there is no confirmation and none is on its way; a failure
  // beside a confirmation leaves the page standing. The payment card lies outside the `inert`
  // part, so it can still be used after ordering. The invoice belongs to the whole order and is
  // therefore shown on the first card alone.
  return (
    <MvAppScaffold
      title={pick('确认订单', 'Confirm order')}
      onBack={() => void screen.navigator.back()}
      backgroundMode="mallOrder"
      bottomBar={confirmation && <MainActBar {...payAct(shown)} />}
      body={
        !question.goods ? (
          // Another account has signed in meanwhile.
          <EmptyView message={pick('暂无可结算商品', 'No items to checkout')} />
        ) : !confirmation && !isPricing(state) ? (
          <MvStateView
            state="error"
            message={userWordsOf(failure) ?? pick('结算信息加载失败', 'Failed to load checkout')}
            onAction={() => void checkout.reload()}
          />
        ) : (
          <MvPullToRefreshHost onRefresh={() => checkout.reload()}>
            <MvScrollView className={styles.page}>
              <div className={styles.address}>
                <CheckoutAddressRow orderedTo={stage === 'choosing' ? null : question.address} />
              </div>
              {confirmation ? (
                <>
                  <div className={styles.choices} inert={stage !== 'choosing'}>
                    {orderLineCards(confirmation).map((card, at) => (
                      <MallSubmitOrderShopCard
                        key={`${card.line.basketId}_${card.line.skuId}`}
                        {...card}
                        checkout={checkout}
                        state={state}
                        showsInvoice={at === 0 && canHaveInvoice(confirmation)}
                      />
                    ))}
                    <MallSubmitOrderPriceDetailCard
                      confirmation={confirmation}
                      deliveryType={
                        question.goods && 'dvyType' in question.goods ? question.goods.dvyType : 1
                      }
                      coupon={question.coupon}
                      onCoupon={(coupon) => checkout.chooseCoupon(coupon)}
                    />
                  </div>
                  <PaymentCard />
                </>
              ) : (
                <MallSubmitOrderPageSkeleton />
              )}
            </MvScrollView>
          </MvPullToRefreshHost>
        )
      }
    />
  );
}
