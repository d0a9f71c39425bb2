/** What there is to choose before money is asked back: of what, and in which way. */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MallApplyRefundRoute } from '@/shared/routes/mall-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MallRefundEntryFlow } from '../../../orders/presentation/acts/mall-refund-entry-flow';
import { MallOrderPaymentCommodityCard } from '../../../orders/presentation/order/mall-order-payment-commodity-card';
import { displayRefundableAmount, type MallRefundApplyRouteExtra } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import styles from './refund-choice-pages.module.css';
import { RefundGoods } from './refund-goods';

/**
 * Both pages get the same extra and hand it on with one thing changed: the item on the first, the
 * way on the second.
 */
type Props = PageProps<object, MallRefundApplyRouteExtra>;

/** The whole order, or one thing of it. */
export function MallRefundProductSelectPage({ extra }: Props) {
  const screen = useScreen();
  // Stands after useScreen because hooks must run on every render; without extra there is nothing
  // to choose from.
  if (!extra) return null;
  const { orderDetail: order } = extra;
  // A null item stands for the whole order. The amount shown and the flow opened both use this
  // object, so an item that came along in extra can't slip into either.
  const whole = { ...extra, item: null };
  return (
    <Frame title={pick('选择售后商品', 'Select after-sales item')}>
      {order.canAllRefund && (
        <Choice
          title={pick('整单退款', 'Refund entire order')}
          words={pick('退回当前订单内全部可售后商品', 'Return all eligible items in this order.')}
          onTap={() => void MallRefundEntryFlow.openFromRouteExtra(screen, whole)}
        >
          <MvPrice price={displayRefundableAmount(whole)} style={AMOUNT} />
        </Choice>
      )}
      <h2 className={styles.heading}>{pick('商品售后', 'Item after-sales')}</h2>
      {order.orderItemDtos.map((line) => {
        // A number that isn't blank means this line already has a refund. It is trimmed once here,
        // and the trimmed number is the one opened.
        const refundSn = line.refundSn.trim();
        // Both are needed: the order must still allow refunds, and something must have been paid
        // for this line. A gift with an actualTotal of 0 can't be applied for.
        const canApply = order.canRefund && line.actualTotal > 0;
        // An existing refund comes before a new application. Its button stays even when canRefund
        // is false, so the buyer can still look at it.
        const action = refundSn
          ? {
              label: pick('查看售后', 'View after-sales'),
              act: () => MallRefundEntryFlow.openRefundDetail(screen, refundSn),
            }
          : {
              label: pick('申请退款', 'Apply Refund'),
              // Replaces the item with the tapped line and keeps the rest of extra for the pages
              // that follow.
              act: () => MallRefundEntryFlow.openFromRouteExtra(screen, { ...extra, item: line }),
            };
        // The card shows what was paid for the line in place of its list price. A line with
        // neither a refund nor the right to one gets no button, a different look and the word
        // 'Unavailable'.
        return (
          <div key={line.orderItemId} className={refundSn || canApply ? '' : styles.unavailable}>
            <MallOrderPaymentCommodityCard
              line={{ ...line, price: line.actualTotal }}
              action={refundSn || canApply ? action : null}
            />
            {!refundSn && !canApply && <p className={styles.heading}>{pick('暂不可申请', 'Unavailable')}</p>}
          </div>
        );
      })}
    </Frame>
  );
}

/** Only the money, or the goods for the money. */
export function MallRefundChooseWayPage({ extra }: Props) {
  const screen = useScreen();
  if (!extra) return null;
  // Adds the way to what was chosen before and opens the application, where 'goods' is shown as
  // Return & Refund and 'money' as Refund Only. Nothing is sent to the service yet.
  const apply = (way: MallRefundApplyRouteExtra['way']) =>
    void screen.push(MallApplyRefundRoute.to({}, { ...extra, way }));
  return (
    <Frame title={pick('选择退款方式', 'Refund method')}>
      <RefundGoods extra={extra} />
      <Choice
        title={pick('仅退款', 'Refund Only')}
        words={pick(
          '适用于未收到货或无需退回商品的场景',
          'Use this when you have not received the item or no return is needed.',
        )}
        onTap={() => apply('money')}
      />
      <Choice
        title={pick('退货退款', 'Return & Refund')}
        words={pick(
          '适用于已收到货且需要退回商品的场景',
          'Use this when you have received the item and need to send it back.',
        )}
        onTap={() => apply('goods')}
      />
    </Frame>
  );
}

/**
 * The look shared by both pages, with the content in one scrolling column.
 */
function Frame({ title, children }: { title: string; children: ReactNode }) {
  return (
    <MvAppScaffold
      title={title}
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      body={<MvScrollView>{children}</MvScrollView>}
    />
  );
}

interface ChoiceProps {
  readonly title: string;
  readonly words: string;
  readonly onTap: () => void;
  /**
   * Sits between the words and the arrow; the whole order uses it for its amount, the two ways
   * leave it out.
   */
  readonly children?: ReactNode;
}

/**
 * The whole card is the button, so what is passed as children shouldn't have taps of its own.
 */
function Choice({ title, words, onTap, children }: ChoiceProps) {
  return (
    <MvTapSurface className={`${cards.card} ${styles.choice}`} role="button" onTap={onTap}>
      <div>
        <strong>{title}</strong>
        <p>{words}</p>
      </div>
      {children}
      <MvSvg icon={AppSvgIcon.right} size={16} color={mvColor.textTertiary} />
    </MvTapSurface>
  );
}

/**
 * color comes after the spread so that it replaces any color of the text style, and the price
 * takes that of the card around it.
 */
const AMOUNT = { ...mvText.bodyMedium, color: 'inherit' };
