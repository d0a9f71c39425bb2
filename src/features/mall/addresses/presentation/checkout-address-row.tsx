/*
 * Shows the address an order goes to and opens the address flow when tapped. The address comes
 * from the order itself if it has one, else from the checkout provider, whose changes redraw the
 * row. Without an address the provider's status decides between a spinner, an error text and an
 * invitation to add one.
 */
import { maskMobile } from '@/core/format/mask-mobile';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { mvAccent, mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { fullRegion, type MallShippingAddress } from '../../shop/domain/address';
import { checkoutAddressProvider } from '../data/checkout-address';
import styles from './checkout-address-row.module.css';
import { openMallCheckoutAddressFlow } from './open-mall-checkout-address-flow';

export interface CheckoutAddressRowProps {
  /**
   * Isn't used for drawing; it's handed on to the address flow.
   */
  readonly forBuyNowSheet?: boolean;
  /** Of an order that is on its way already, and goes there whatever is chosen since. */
  readonly orderedTo?: MallShippingAddress | null | undefined;
}

/** Where the order goes, and the way to change that. */
export function CheckoutAddressRow({ forBuyNowSheet = false, orderedTo }: CheckoutAddressRowProps) {
  const screen = useScreen();
  // `data` is looked at before `status`: if there is an address, it is shown even while the status
  // is loading or error.
  const { status, data: chosen } = useWatch(checkoutAddressProvider);
  // With null or undefined in `orderedTo` the row follows the choice and can be tapped; with an
  // address it is fixed and disabled.
  const address = orderedTo ?? chosen;
  // The conditions exclude one another, so one of address, spinner or text is drawn. Keep them so
  // when adding a status: whatever is neither loading nor error falls to the invitation. After an
  // error the row can still be tapped, which is what 查看 offers.
  return (
    <MvTapSurface
      className={styles.row}
      disabled={Boolean(orderedTo)}
      onTap={() => void openMallCheckoutAddressFlow(screen, { forBuyNowSheet })}
    >
      <MvSvg icon={MvSvgIcon.position} size={20} color={mvAccent} />
      {address && (
        <div className={styles.address}>
          <strong>
            {fullRegion(address)}
            {address.addr.trim()}
          </strong>
          <span>
            {address.receiver} {maskMobile(address.mobile)}
          </span>
        </div>
      )}
      {!address && status === 'loading' && (
        <div className={styles.address}>
          <MvSpinner size={16} color={mvColor.textTertiary} />
        </div>
      )}
      {!address && status !== 'loading' && (
        <>
          <span className={styles.address}>
            {status === 'error'
              ? pick('地址加载失败', 'Failed to load addresses')
              : pick('请先填写地址，用于商品配送', 'Add a shipping address for delivery')}
          </span>
          <span className={styles.act}>
            {status === 'error' ? pick('查看', 'View') : pick('填写地址', 'Add address')}
          </span>
        </>
      )}
      <MvSvg icon={MvSvgIcon.rightArrow} size={12} color={mvColor.textTertiary} />
    </MvTapSurface>
  );
}
