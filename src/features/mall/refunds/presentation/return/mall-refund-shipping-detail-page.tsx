/*
 * Shows the return parcel of one refund from the record handed over as the route's `extra`; the
 * refund itself isn't fetched here. The delivery becomes a headline, a courier header and a
 * timeline, while the rest of the record fills a goods card and a card with both addresses and the
 * order's data. A missing delivery is allowed and leaves an empty timeline under a general
 * headline, but without a record the page renders nothing. The goods card closes this screen.
 */
import { useRef } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvCopyableLabel } from '@/uikit/common/label/mv-copyable-label';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { GuessYouLikeSliver } from '../../../goods/presentation/guess-you-like/guess-you-like-sliver';
import { formatLogisticsTime } from '../../../orders/domain/format-logistics-time';
import { mallOrderLogisticsStatusText } from '../../../orders/domain/parcel-status';
import { ParcelHeader } from '../../../orders/presentation/parcels/parcel-header';
import { ParcelTimeline } from '../../../orders/presentation/parcels/parcel-timeline-list';
import { parcelStatus } from '../../../shop/domain/parcel';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import { refundDisplayGoodsCount } from '../../domain/refund-texts';
import refundCards from '../detail/refund-cards.module.css';
import { DetailRow } from '../detail/refund-rows';
import styles from './return.module.css';

/** The parcel that goes back to the shop. */
export function MallRefundShippingDetailPage({ extra: refund }: PageProps<object, MallRefundSummary>) {
  // Both hooks stand above the early return, since React needs the same hooks in the same order on
  // each render. Put a new hook here, not below the check for `refund`.
  const screen = useScreen();
  const scroller = useRef<HTMLDivElement>(null);
  // A location alone carries no `extra`. The route's redirect deals with that too, so this mostly
  // serves the type: below it `refund` is known to be there.
  if (!refund) return null;
  const { delivery } = refund;
  const count = refundDisplayGoodsCount(refund);
  // No items gives undefined and a blank address gives an empty text. Both are falsy, so the card
  // shows the placeholder in either case.
  const picture = refund.items[0]?.pic.trim();
  // The order of the traces is kept and the first one is marked as current, so this relies on the
  // delivery listing its latest trace first. With traces A, B, C only A gets `isCurrent`. No
  // delivery, or one without traces, gives an empty list.
  const road = (delivery?.traces ?? []).map(({ acceptStation, acceptTime }, at) => ({
    kind: 'trace' as const,
    title: acceptStation.trim(),
    subtitle: '',
    time: formatLogisticsTime(acceptTime),
    isCurrent: at === 0,
  }));
  // Collapsing the timeline makes the page shorter, so the scroll to the top is put off through
  // `afterFrame` instead of running in the same step. The scroller may be gone by then, hence the
  // `?.`. Further down, `||` lets an empty order number give way to `refundSn`, which `??` would
  // not do.
  return (
    <MvAppScaffold
      title={pick('寄件详情', 'Shipping Detail')}
      backgroundMode="mallOrder"
      backgroundColor="#f5f5f5"
      body={
        <MvScrollView ref={scroller}>
          <header className={refundCards.hero}>
            <h2>{headline(delivery?.status)}</h2>
            <p>
              {pick(
                '若物流状态异常可联系快递公司处理',
                'If logistics looks abnormal, contact the courier company',
              )}
            </p>
          </header>
          <section className={cards.card}>
            <ParcelHeader
              parcel={{ deliveryType: 1, deliveryDto: delivery }}
              unknown={pick('快递公司', 'Courier')}
            />
            <ParcelTimeline
              entries={road}
              onCollapse={() => afterFrame(() => scroller.current?.scrollTo(0, 0))}
            />
          </section>
          <MvTapSurface className={`${cards.card} ${styles.goods}`} onTap={() => screen.close()}>
            {picture ? (
              <MvNetImage url={picture} width={w(44)} height={w(44)} borderRadius={8} />
            ) : (
              <span className={styles.noPicture} />
            )}
            <strong>{pick(`墨凡退货 | ${count}件`, `Morvane return | ${count} pcs`)}</strong>
            <span className={styles.link}>
              {pick('查看退货商品详情', 'View returned item details')}
              <MvSvg icon={AppSvgIcon.right} size={14} color="currentColor" />
            </span>
          </MvTapSurface>
          <section className={cards.card}>
            <Address badge={pick('寄', 'S')} color="#ff3c93" address={refund.buyerContact} />
            <Address badge={pick('收', 'R')} color="#ff8b24" address={refund.returnAddress} />
            <DetailRow label={pick('订单编号', 'Order Number')}>
              <MvCopyableLabel value={refund.orderNumber || refund.refundSn} textAlign="end" />
            </DetailRow>
            {refund.orderPayTime && (
              <DetailRow label={pick('下单时间', 'Order Time')}>{refund.orderPayTime}</DetailRow>
            )}
          </section>
          <GuessYouLikeSliver />
        </MvScrollView>
      }
    />
  );
}

/**
 * Only a missing status gets the general text. The check is against undefined and not for
 * falsiness, so a status of 0 still goes on to `mallOrderLogisticsStatusText`. The two signed
 * states are worded here because this parcel arrives at the seller, not at the buyer.
 */
function headline(status: number | undefined): string {
  if (status === undefined) return pick('寄件物流进行中', 'Return shipment in transit');
  return status === parcelStatus.signed || status === parcelStatus.returnSigned
    ? pick('包裹已送达商家', 'Package delivered to seller')
    : mallOrderLogisticsStatusText(status);
}

/**
 * One type serves both ends of the way: the buyer's contact must fit the type of `returnAddress`,
 * absence included.
 */
interface AddressProps {
  readonly badge: string;
  readonly color: string;
  readonly address: MallRefundSummary['returnAddress'];
}

/**
 * An absent address shows a dash. One that is there but has only blank fields shows neither a dash
 * nor an empty line, just its badge.
 */
function Address({ badge, color, address }: AddressProps) {
  // Empty parts are dropped before joining, so a blank name leaves the masked number alone,
  // without a space before it. An absent address stays falsy and is never read.
  const contact = address && [address.name.trim(), maskMobile(address.mobile)].filter(Boolean).join(' ');
  return (
    <div className={styles.address}>
      <b style={{ background: color }}>{badge}</b>
      <div>
        {address ? (
          <>
            {contact && <span>{contact}</span>}
            {address.addr.trim() && <strong>{address.addr.trim()}</strong>}
          </>
        ) : (
          <span>-</span>
        )}
      </div>
    </div>
  );
}
