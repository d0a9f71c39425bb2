/*
 * Shows the address held by an order, with the mobile masked, or a prompt to choose one when there
 * is none.
 */
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import { displayArea, type MallOrderDetailAddress } from '../../shop/domain/order';
import styles from './receipt-address-section.module.css';

/** Where an order went, as it stands in the order. */
export function ReceiptAddressSection({ address }: { address: MallOrderDetailAddress | null }) {
  if (!address)
    return <p className={styles.none}>{pick('点击选择收货地址', 'Tap to select shipping address')}</p>;
  const area = displayArea(address);
  // A blank street lets the area move up into the strong line, and the small area line is then
  // left out so that it doesn't stand there twice.
  const street = address.addr.trim();
  // Trimmed after joining, so an empty receiver and mobile leave nothing and the line isn't drawn.
  const contact = `${address.receiver} ${maskMobile(address.mobile)}`.trim();
  return (
    <address className={styles.address}>
      {area && street && <span className={styles.area}>{area}</span>}
      <strong>{street || area}</strong>
      {contact && <span className={styles.contact}>{contact}</span>}
    </address>
  );
}
