/*
 * Draws one radio tile for each payment method, or nothing when there are none. The choice lives
 * with the caller: a tap only reports the method through `onChanged`, and the mark moves when a
 * new `selected` comes in.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type MallPayMethod, mallPayMethodLooks } from '../payment/mall-pay-method';
import choice from './choice.module.css';
import styles from './mine-wallet-pay-method-section.module.css';

export interface MineWalletPayMethodSectionProps {
  /**
   * With null, no tile is marked.
   */
  readonly selected: MallPayMethod | null;
  /**
   * The tiles stand in this order. Each method may occur only once, because it is also the tile's
   * React key.
   */
  readonly methods: readonly MallPayMethod[];
  readonly onChanged: (method: MallPayMethod) => void;
}

/** The ways to pay for diamonds, side by side. */
export function MineWalletPayMethodSection({
  selected,
  methods,
  onChanged,
}: MineWalletPayMethodSectionProps) {
  if (methods.length === 0) return null;
  return (
    <div>
      <div className={styles.caption}>{pick('支付方式', 'Payment method')}</div>
      <div className={styles.methods} role="radiogroup">
        {methods.map((method) => {
          // The colour is passed on only if the method has one; otherwise the icon gets no `color`
          // prop at all.
          const { zh, en, icon, color } = mallPayMethodLooks[method];
          return (
            <MvTapSurface
              key={method}
              role="radio"
              aria-checked={method === selected}
              className={`${choice.tile} ${styles.method}`}
              onTap={() => onChanged(method)}
            >
              <MvSvg icon={icon} size={20} {...(color && { color })} />
              <span className={styles.name}>{pick(zh, en)}</span>
            </MvTapSurface>
          );
        })}
      </div>
    </div>
  );
}
