/*
 * Draws one line with the carrier and the tracking number of a parcel, the number ready to be
 * copied, or nothing if there is nothing to tell.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import type { MallOrderDeliveryPackage } from '../../../shop/domain/parcel';
import styles from './parcels.module.css';

const NOTHING_TO_SEND = 3;

export interface ParcelHeaderProps {
  readonly parcel: Pick<MallOrderDeliveryPackage, 'deliveryType' | 'deliveryDto'>;
  /** For a parcel of which neither carrier nor number is known; else it has no header. */
  readonly unknown?: string;
}

/** Who carries a parcel, under which number. */
export function ParcelHeader({ parcel: { deliveryType, deliveryDto }, unknown = '' }: ParcelHeaderProps) {
  const carrier = deliveryDto?.companyName.trim() ?? '';
  const number = deliveryDto?.flowId ?? '';
  // A number outweighs the type: a parcel marked as needing no shipping still counts as sent when
  // it has one.
  const isSent = deliveryType !== NOTHING_TO_SEND || number !== '';
  const title = isSent ? carrier || unknown : pick('无需物流', 'No shipping required');
  if (!title && !number) return null;
  // Carrier "ABC" with number "123" gives "ABC:" and then the number. A number without a carrier
  // stands alone, and the title is used only where there is no number, so `unknown` never appears
  // beside one.
  return (
    <div className={styles.header}>
      <span className={styles.badge}>
        <MvSvg icon={AppSvgIcon.customerServiceProduct} size={14} />
      </span>
      {carrier && number ? `${carrier}:` : !number && title}
      {number && (
        <MvTypography
          text={number}
          size="bodySmall"
          ellipsis={{ maxLines: 1 }}
          copyable={{
            text: number,
            tooltip: pick('复制', 'Copy'),
            semanticsLabel: pick('复制快递单号', 'Copy the tracking number'),
            toastMessage: pick('已复制', 'Copied'),
          }}
        />
      )}
    </div>
  );
}
