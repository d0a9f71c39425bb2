/*
 * Renders one tile with a checkbox for each payment method on offer, and reports a tap through
 * `onChanged`. It holds no selection of its own: the parent passes `selected` back in. What is on
 * offer follows from the parent's `methods` and from developer mode, which is watched, so the
 * balance row comes and goes with it.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { w } from '@/uikit/foundation/design-units';
import { developerModeProvider } from '../device/developer-switches';
import { type MallPayMethod, mallPayMethodLooks, mallPayMethods } from './mall-pay-method';

export interface PaymentListProps {
  /**
   * May name a method that isn't offered; then no row is checked.
   */
  readonly selected: MallPayMethod;
  readonly onChanged: (method: MallPayMethod) => void;
  /**
   * Only membership counts. Rows keep the order of `mallPayMethods`: with developer mode off,
   * `['balance', 'alipay', 'wechat']` gives WeChat Pay, then Alipay.
   */
  readonly methods: readonly MallPayMethod[];
}

/** The ways to pay for an order, one row each. */
export function PaymentList({ selected, onChanged, methods }: PaymentListProps) {
  const isDeveloperMode = useWatch(developerModeProvider);
  const isOffered = (method: MallPayMethod) =>
    methods.includes(method) && (method !== 'balance' || isDeveloperMode);
  return (
    <div style={{ background: 'var(--mv-color-surface)' }}>
      {mallPayMethods.filter(isOffered).map((method) => {
        const { zh, en, icon, color } = mallPayMethodLooks[method];
        // Shared by the tile and its checkbox, so a tap on either does the same.
        const choose = () => onChanged(method);
        return (
          <MvTile
            key={method}
            padding={`12px ${w(16)}`}
            gap={12}
            leading={<MvSvg icon={icon} {...(color && { color })} />}
            title={<MvTypography text={pick(zh, en)} size="bodyMedium" />}
            trailing={
              <MvSvgCheckbox
                value={method === selected}
                onChanged={choose}
                checkedIcon={MvSvgIcon.agreedTrueRed}
                semanticLabel={pick(zh, en)}
              />
            }
            onTap={choose}
          />
        );
      })}
    </div>
  );
}
