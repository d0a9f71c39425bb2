/*
 * Draws one refund of a list as a card that can be tapped to open its detail, with the buyer's
 * actions beneath. A refund of one line gets picture, name and type; one of several lines gets a
 * row of pictures instead. Texts and the right to ship come from the domain helpers, so the card
 * decides on layout and destinations alone. Taps lead to the detail page, the return logistics
 * page or customer service.
 */
import { memo } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { pictureInWidth } from '@/shared/pictures/card-cover';
import { ListPicture } from '@/shared/pictures/list-picture';
import { MallRefundReturnLogisticsRoute } from '@/shared/routes/mall-routes';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MallOrderActionButton } from '../../../orders/presentation/acts/mall-order-action-button';
import { MallRefundEntryFlow } from '../../../orders/presentation/acts/mall-refund-entry-flow';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import {
  canShip,
  refundApplyTypeText,
  refundCardStatus,
  refundDisplayGoodsCount,
  refundLineText,
  shipLabel,
} from '../../domain/refund-texts';
import { askAboutRefund } from '../ask-about-refund';
import styles from './mall-refund-card.module.css';

/**
 * A limit on pictures, not on lines: a refund of seven lines shows five pictures, while its
 * quantity is still worked out from the whole refund.
 */
const MOST_PICTURES = 5;

/** One refund in a list: of what, how far it is, and what the buyer can do. */
export const MallRefundCard = memo(function MallRefundCard({ refund }: { refund: MallRefundSummary }) {
  // Hooks must run in the same order on each render, so this one stands before the early return
  // below.
  const screen = useScreen();
  // Undefined for a refund without lines, for which the card draws nothing. Past that check, the
  // layout for a single line can read its fields freely.
  const [first] = refund.items;
  if (!first) return null;
  const status = refundCardStatus(refund);
  // Shared by the card's body and the detail button, so both lead to the same place.
  const open = () => MallRefundEntryFlow.openRefundDetail(screen, refund.refundSn);
  // The buttons are siblings of the tappable body, not children, so a tap on one does not bubble
  // into it and open the detail as well. Shipping and detail use void, so their acts finish
  // without waiting for the page they open; the service act passes its promise on.
  return (
    <article className={styles.card}>
      <MvTapSurface className={styles.body} onTap={() => void open()}>
        {refund.items.length === 1 ? (
          <div className={styles.line}>
            <Picture url={first.pic} />
            <div className={styles.words}>
              <div className={styles.head}>
                <span className={styles.name}>{first.prodName}</span>
                <MvTag
                  label={refundApplyTypeText(refund)}
                  padding="2px 6px"
                  backgroundColor="#fff1f0"
                  foregroundColor="#c3272b"
                />
              </div>
              <span className={styles.small}>{refundLineText(first)}</span>
              <Payment refund={refund} />
            </div>
          </div>
        ) : (
          <>
            <div className={styles.pictures}>
              {refund.items.slice(0, MOST_PICTURES).map((line, at) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: A refund's lines stay as they are.
                <Picture key={at} url={line.pic} />
              ))}
            </div>
            <Payment refund={refund} />
          </>
        )}
        <div className={styles.status}>
          <strong>{status.title}</strong>
          <span>{status.words}</span>
          <b>
            {pick('退款', 'Refund')}: <MvPrice price={refund.refundAmount} style={SUM} />
          </b>
        </div>
      </MvTapSurface>
      <div className={styles.acts}>
        {canShip(refund) && (
          <MallOrderActionButton
            label={shipLabel(refund)}
            look="highlighted"
            act={async () =>
              void screen.push(MallRefundReturnLogisticsRoute.to({ refundSn: refund.refundSn }))
            }
          />
        )}
        <MallOrderActionButton
          label={pick('联系客服', 'Contact Service')}
          act={() => askAboutRefund(screen, refund)}
        />
        <MallOrderActionButton label={pick('查看详情', 'View Detail')} act={async () => void open()} />
      </div>
    </article>
  );
});

/**
 * An empty url is passed on as it is, without asking for a resized picture.
 */
function Picture({ url }: { url: string }) {
  return (
    <ListPicture className={styles.picture} url={url && pictureInWidth(url, PICTURE_PX)} instead={null} />
  );
}

/**
 * Shows what was paid for the order, which is a different field from the refund sum in the status
 * line. Both layouts use it.
 */
function Payment({ refund }: { refund: MallRefundSummary }) {
  return (
    <div className={styles.payment}>
      <span>
        {pick('申请数量', 'Requested Qty')}:{refundDisplayGoodsCount(refund)}
      </span>
      <span>
        {pick('付款', 'Payment')}: <MvPrice price={refund.orderAmount} style={AMOUNT} />
      </span>
    </div>
  );
}

/**
 * The width asked of pictureInWidth; the size on screen is set by the stylesheet class.
 */
const PICTURE_PX = 88;
/**
 * The colour follows the spread on purpose of order: placed before it, a colour in the text style
 * would win over the inherited one.
 */
const AMOUNT = { ...mvText.bodySmall, color: 'inherit' };
const SUM = { ...mvText.bodyMedium, color: 'inherit' };
