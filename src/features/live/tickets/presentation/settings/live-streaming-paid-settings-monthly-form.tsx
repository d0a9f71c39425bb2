import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { Diamonds } from './diamonds';
import styles from './live-streaming-paid-settings-monthly-form.module.css';

export interface LiveStreamingPaidSettingsMonthlyFormProps {
  /** Of each ticket that can be had, in diamonds. */
  readonly amounts: readonly number[];
  readonly selected: number | null;
  /** What viewers pay now, if there is anything to buy. */
  readonly current: number | null | undefined;
  /** Without it the tickets are only there to be seen. */
  readonly onVoucher: ((at: number) => void) | undefined;
}

export function LiveStreamingPaidSettingsMonthlyForm({
  amounts,
  selected,
  current,
  onVoucher,
}: LiveStreamingPaidSettingsMonthlyFormProps) {
  return (
    <>
      {current != null && (
        <>
          <h3 className={styles.heading}>{pick('当前月票价格', 'Current monthly price')}</h3>
          <div className={styles.current}>
            <Diamonds amount={current} />
            <div className={styles.configured}>
              <span className={styles.mark}>
                <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={w(9)} color="#fff" />
              </span>
              {pick('已设定', 'Configured')}
            </div>
          </div>
        </>
      )}
      <h3 className={styles.heading}>{pick('设置月票价格', 'Set monthly ticket price')}</h3>
      <div className={styles.grid}>
        {amounts.map((amount, at) => (
          <MvTapSurface
            // biome-ignore lint/suspicious/noArrayIndexKey: a ticket is its place among the others.
            key={at}
            role={onVoucher ? 'button' : 'img'}
            className={`${styles.voucher} ${at === selected ? styles.selected : ''}`}
            aria-label={pick(`${amount}钻 月票价格`, `${amount} dia Monthly price`)}
            aria-pressed={onVoucher && at === selected}
            onTap={onVoucher && (() => onVoucher(at))}
          >
            <Outline />
            <Diamonds amount={amount} />
            <span className={styles.unit}>{pick('月票价格', 'Monthly price')}</span>
          </MvTapSurface>
        ))}
      </div>
    </>
  );
}

/** A card with a bite out of either side, where it would be torn. */
function Outline() {
  return (
    <svg className={styles.outline} viewBox="0 0 109 66" preserveAspectRatio="none" aria-hidden="true">
      <path
        className={styles.paper}
        vectorEffect="non-scaling-stroke"
        d="M8 .5H101a7.5 7.5 0 0 1 7.5 7.5V36a5 5 0 0 0 0 10V58a7.5 7.5 0 0 1-7.5 7.5H8A7.5 7.5 0 0 1 .5 58V46a5 5 0 0 0 0-10V8A7.5 7.5 0 0 1 8 .5Z"
      />
      <path className={styles.tear} vectorEffect="non-scaling-stroke" d="M6 41H103" />
    </svg>
  );
}
