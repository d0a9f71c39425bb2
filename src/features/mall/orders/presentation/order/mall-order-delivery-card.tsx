/*
 * Draws the delivery of an order as one card: the state of the parcel above, the receiver and the
 * address below. `parcelSummary` works out the words from the parcel and the order together, and
 * this component just places them. The whole card is one tap surface.
 */
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { fullAddress, type MallOrderDetail, type MallOrderDetailAddress } from '../../../shop/domain/order';
import type { MallOrderDeliveryPackage } from '../../../shop/domain/parcel';
import cards from '../../../shop/presentation/mall-card.module.css';
import { parcelSummary } from '../../domain/parcel-timeline';
import styles from './order-cards.module.css';

export interface MallOrderDeliveryCardProps {
  readonly order: MallOrderDetail;
  /**
   * May be null; `parcelSummary` then still has the order to go by.
   */
  readonly parcel: MallOrderDeliveryPackage | null;
  /**
   * Null leaves out the lower row. Within it, an empty receiver is filtered out, so the masked
   * number stands there without a leading blank.
   */
  readonly address: MallOrderDetailAddress | null;
  /**
   * The arrow is drawn only if this is given, so a card that leads nowhere does not look as if it
   * did.
   */
  readonly onTap?: () => void;
}

/** Where an order is, and where it goes. */
export function MallOrderDeliveryCard({ order, parcel, address, onTap }: MallOrderDeliveryCardProps) {
  // An empty `summary` leaves the status standing alone, without an empty paragraph.
  const { status, summary } = parcelSummary(parcel, order);
  return (
    <MvTapSurface className={cards.card} onTap={onTap}>
      <div className={styles.row}>
        <MvSvg icon={AppSvgIcon.mallOrder} size={20} />
        <div className={styles.column}>
          <span>
            {pick('物流状态', 'Logistics Status')} <b>{status}</b>
          </span>
          {summary && <p>{summary}</p>}
        </div>
        {onTap && <MvSvg icon={MvSvgIcon.rightArrow} size={16} color={mvColor.textTertiary} />}
      </div>
      {address && (
        <div className={styles.row}>
          <MvSvg icon={MvSvgIcon.position} size={20} />
          <div className={styles.column}>
            <span>{[address.receiver, maskMobile(address.mobile)].filter(Boolean).join(' ')}</span>
            {fullAddress(address) && (
              <p>
                {pick('地址：', 'Address: ')}
                {fullAddress(address)}
              </p>
            )}
          </div>
        </div>
      )}
    </MvTapSurface>
  );
}
