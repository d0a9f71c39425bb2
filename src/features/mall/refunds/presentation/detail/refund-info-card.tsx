/*
 * Draws the card that repeats what a buyer applied for, as labelled rows built from one refund and
 * nothing else. The refund comes in from the caller, and one test, whether goods go back, picks
 * the wording for the title and for the reason, amount and quantity rows. Rows for optional data
 * are left out when that data is empty. The last row hands the refund and the current screen to
 * the customer service flow, so the card loads and changes nothing itself.
 */
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvImageReader } from '@/uikit/common/image/mv-image-reader';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvCopyableLabel } from '@/uikit/common/label/mv-copyable-label';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { w } from '@/uikit/foundation/design-units';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import cards from '../../../shop/presentation/mall-card.module.css';
import {
  displayReason,
  isReturn,
  refundApplyTypeText,
  refundDisplayGoodsCount,
} from '../../domain/refund-texts';
import { askAboutRefund } from '../ask-about-refund';
import styles from './refund-cards.module.css';
import { DetailRow } from './refund-rows';

/** All that was asked for, and whom to ask. */
export function RefundInfoCard({ refund }: { refund: MallRefundSummary }) {
  const screen = useScreen();
  // Chooses between two sets of labels; the values beneath them come from the same fields either
  // way, so a new label needs both wordings.
  const withReturn = isReturn(refund);
  const count = refundDisplayGoodsCount(refund);
  // An empty order number falls back to the refund's own number, since || passes over an empty
  // string where ?? would keep it. With no order number and refundSn 'R7', the order row and the
  // after-sales row both read R7.
  const orderNumber = refund.orderNumber || refund.refundSn;
  // Numbers are compared with 0 before && because React would print a bare 0, whereas false draws
  // nothing. A maxRefundAmount of 12.5 appears as 12.50 through toFixed(2), and one of 0 leaves
  // the cap out. The phone number passes through maskMobile before it is drawn; keep it so if the
  // row is moved.
  return (
    <section className={cards.card}>
      <h2 className={cards.title}>
        {withReturn ? pick('退货信息', 'Return Info') : pick('退款信息', 'Refund Info')}
      </h2>
      <MvDivider thickness={1} />
      <DetailRow label={pick('售后方式', 'After-sales type')}>{refundApplyTypeText(refund)}</DetailRow>
      <DetailRow label={withReturn ? pick('退货原因', 'Return Reason') : pick('退款原因', 'Refund Reason')}>
        {displayReason(refund)}
      </DetailRow>
      {refund.buyerMobile && (
        <DetailRow label={pick('联系电话', 'Phone')}>{maskMobile(refund.buyerMobile)}</DetailRow>
      )}
      {refund.buyerDesc && <DetailRow label={pick('退款说明', 'Refund Note')}>{refund.buyerDesc}</DetailRow>}
      <DetailRow label={withReturn ? pick('退货金额', 'Return Amount') : pick('退款金额', 'Refund Amount')}>
        <MvPrice price={refund.refundAmount} style={AMOUNT} />
        {refund.maxRefundAmount > 0 && (
          <small>
            {pick('上限：¥', 'Max: ¥')}
            {refund.maxRefundAmount.toFixed(2)}
          </small>
        )}
      </DetailRow>
      <DetailRow label={pick('订单编号', 'Order Number')}>
        <MvCopyableLabel value={orderNumber} textAlign="end" />
      </DetailRow>
      <DetailRow label={pick('售后单号', 'After-sales No.')}>
        <MvCopyableLabel value={refund.refundSn} textAlign="end" />
      </DetailRow>
      {refund.applyTime && <DetailRow label={pick('申请时间', 'Applied At')}>{refund.applyTime}</DetailRow>}
      <DetailRow label={withReturn ? pick('退货件数', 'Returned Qty') : pick('退款件数', 'Refund Qty')}>
        {pick(`${count}件`, `${count} item(s)`)}
      </DetailRow>
      {refund.photoFiles.length > 0 && (
        <div className={styles.photos}>
          <MvImageReader
            images={refund.photoFiles}
            title={pick('快递照片', 'Courier Photos')}
            layout="horizontal"
            spacing={8}
            tileSize={w(72)}
            initiallyExpanded
            collapsible={false}
          />
        </div>
      )}
      {refund.refundTime && (
        <DetailRow label={pick('退款时间', 'Refunded At')}>{refund.refundTime}</DetailRow>
      )}
      {refund.rejectMessage && (
        <DetailRow label={pick('处理说明', 'Remark')}>{refund.rejectMessage}</DetailRow>
      )}
      <MvDivider thickness={1} />
      <MvTapSurface
        className={styles.service}
        role="button"
        onTap={() => void askAboutRefund(screen, refund)}
      >
        <MvSvg icon={AppSvgIcon.orderCustomerService} size={18} />
        {pick('联系客服', 'Contact Service')}
      </MvTapSurface>
    </section>
  );
}

/**
 * Stands below the component that uses it, which works because it is read at render time, when the
 * module has been evaluated.
 */
const AMOUNT = { ...mvText.h4, color: mvColor.textPrimary };
