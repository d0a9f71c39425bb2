/*
 * Shows one address with its region, street and receiver, and lets the user pick it, make it the
 * default, delete, copy or edit it. Changes go through the handle of the address list; the card
 * keeps no copy of the address and draws what it is given. Whether it can be picked, and whether
 * it shows a box for that, is up to the page around it through two separate props.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MallEditAddressRoute } from '@/shared/routes/mall-routes';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { fullAddressLine, fullRegion, type MallShippingAddress } from '../../../shop/domain/address';
import { addressListProvider } from '../../data/address-list';
import styles from './address-card.module.css';

export interface AddressCardProps {
  /**
   * The card draws from this object alone, so a change shows when the parent passes a new one.
   */
  readonly address: MallShippingAddress;
  /** Whether the next order goes there; null where that isn't shown. */
  readonly isCurrent: boolean | null;
  /**
   * Undefined where addresses are only kept and not chosen. The surface around the words and the
   * box get the same callback, so a tap on either does the same.
   */
  readonly onPick: (() => void) | undefined;
}

export function AddressCard({ address, isCurrent, onPick }: AddressCardProps) {
  const screen = useScreen();
  const list = useHandle(addressListProvider);
  const { addrId, receiver, mobile, addr } = address;
  // Exactly 1 marks the default address. The default one has its control disabled: the mark moves
  // by making another address the default, not by taking it off here.
  const isDefault = address.commonAddr === 1;
  // The busy flag is left out because nothing on the card shows it.
  const [, makeDefault] = useOneAtATime(() => list.makeDefault(addrId));
  // The question belongs to the guarded action, so the button counts as busy from the first tap
  // until the user has said no or the removal has ended.
  const [isRemoving, remove] = useOneAtATime(async () => {
    const isSure = await MvDialog.show(screen, pick('删除', 'Delete'), {
      variant: 'mallGradient',
      message: pick('确定删除该收货地址吗？', 'Delete this shipping address?'),
    });
    // Closing the question without a yes leaves the address alone. The card doesn't hide itself;
    // it goes when the list no longer holds the address.
    if (isSure) await list.remove(addrId);
  });
  // `as const` keeps the literal types of both words when the object is spread into the three
  // buttons; without it they would widen to string.
  const actions = { variant: 'outline', size: 'small' } as const;
  return (
    <div className={styles.card}>
      <MvTapSurface className={styles.address} onTap={onPick}>
        <div className={styles.words}>
          <span className={styles.region}>{fullRegion(address).trim()}</span>
          <strong className={styles.street}>{addr}</strong>
          <span className={styles.receiver}>
            {receiver} {mobile}
          </span>
        </div>
        {isCurrent !== null && (
          <MvSvgCheckbox
            value={isCurrent}
            onChanged={onPick}
            checkedIcon={MvSvgIcon.agreedTrueRed}
            semanticLabel={pick('送到这里', 'Send it here')}
          />
        )}
      </MvTapSurface>
      <MvDivider thickness={1} space={1} />
      <div className={styles.foot}>
        <MvTapSurface
          role="checkbox"
          aria-checked={isDefault}
          className={`${styles.default} ${isDefault ? styles.isDefault : ''}`}
          disabled={isDefault}
          onTap={() => void makeDefault()}
        >
          <MvSvg icon={isDefault ? MvSvgIcon.agreedTrueRed : MvSvgIcon.agreedFalse} size={16} />
          {isDefault ? pick('已设为默认', 'Default address') : pick('设为默认', 'Set as default')}
        </MvTapSurface>
        <div className={styles.acts}>
          <MvButton
            {...actions}
            label={pick('删除', 'Delete')}
            loading={isRemoving}
            onPressed={() => void remove()}
          />
          <MvButton
            {...actions}
            label={pick('复制', 'Copy')}
            onPressed={() =>
              void copyText(
                screen,
                `${receiver} ${mobile}\n${fullAddressLine(address)}`,
                pick('已复制', 'Copied'),
              )
            }
          />
          <MvButton
            {...actions}
            label={pick('修改', 'Edit')}
            onPressed={() => void screen.push(MallEditAddressRoute.to({ addrId }))}
          />
        </div>
      </div>
    </div>
  );
}
