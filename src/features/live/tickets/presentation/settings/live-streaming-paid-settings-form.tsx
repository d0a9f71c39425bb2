/*
 * Draws the controls for the price of one broadcast: a switch, a grid of price tiles and two rows
 * that lead elsewhere. It holds no state of its own: what is shown comes in as props and taps go
 * out through callbacks, so a tile looks chosen only once the owner has passed the new tierId back
 * in. The function that names a tier serves screen readers on every tile, and the eye where a tier
 * has no amount to show.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { LiveTicketPriceTierOption } from '../../domain/price-tiers';
import { TICKET_COLOR } from './action-bars';
import { Diamonds } from './diamonds';
import styles from './live-streaming-paid-settings-form.module.css';

export interface LiveStreamingPaidSettingsFormProps {
  readonly isPaid: boolean;
  readonly tiers: readonly LiveTicketPriceTierOption[];
  /**
   * Null marks no tile, since it equals no tier's id.
   */
  readonly tierId: string | null;
  readonly previewSeconds: number;
  readonly onPaidChanged: (isPaid: boolean) => void;
  readonly onTier: (id: string) => void;
  readonly onPreview: () => void;
  readonly onFreeUsers: () => void;
}

/** Whether a broadcast costs something, how much, and who looks on for nothing. */
export function LiveStreamingPaidSettingsForm(props: LiveStreamingPaidSettingsFormProps) {
  const { isPaid, tiers, tierId, previewSeconds, onPaidChanged, onTier, onPreview, onFreeUsers } = props;
  // Shown as text and also read out for the switch, so both say the same.
  const status = pick('付费状态', 'Paid status');
  return (
    <div className={styles.form}>
      <section className={styles.card}>
        <div className={styles.status}>
          <span className={styles.name}>{status}</span>
          <span className={styles.state}>{isPaid ? pick('开启', 'On') : pick('关闭', 'Off')}</span>
          <MvSwitch
            value={isPaid}
            onChanged={onPaidChanged}
            semanticLabel={status}
            activeColor={TICKET_COLOR}
          />
        </div>
        <h3 className={styles.title}>{pick('选择门票价格', 'Select ticket price')}</h3>
        <LiveStreamingPaidSettingsPriceGrid tiers={tiers} tierId={tierId} onTier={onTier} />
      </section>
      <Row
        title={pick('免费观看时长', 'Free watch duration')}
        value={pick(`${previewSeconds}秒`, `${previewSeconds}s`)}
        onTap={onPreview}
      />
      <Row
        title={pick('免费用户设置', 'Free user settings')}
        value={pick('请选择用户', 'Select users')}
        onTap={onFreeUsers}
      />
    </div>
  );
}

/** What names a tier. */
export function formatPaidSettingsPriceLabel({ id, label, amount }: LiveTicketPriceTierOption): string {
  // An amount of 1 or more wins over the label: 30 gives "30 dia" in English, whatever the label
  // says. Below that the trimmed label counts, and the id if nothing is left of it: id "3" with
  // label " " and amount 0 gives "3".
  return amount >= 1 ? pick(`${amount}钻`, `${amount} dia`) : label.trim() || id;
}

type PriceGridProps = Pick<LiveStreamingPaidSettingsFormProps, 'tiers' | 'tierId' | 'onTier'>;

function LiveStreamingPaidSettingsPriceGrid({ tiers, tierId, onTier }: PriceGridProps) {
  return (
    <div className={styles.grid}>
      {tiers.map((tier) => {
        // At most one tile is marked as long as the ids differ; they are the React keys as well.
        const isSelected = tier.id === tierId;
        // A tap on the chosen tile does nothing, so a price can be swapped here but not taken
        // away; that is left to the switch. The test for an amount of 1 or more must stay the same
        // as in formatPaidSettingsPriceLabel, or the eye and the screen reader would get different
        // names.
        return (
          <MvTapSurface
            key={tier.id}
            role="button"
            className={`${styles.tile} ${isSelected ? styles.selected : ''}`}
            aria-label={formatPaidSettingsPriceLabel(tier)}
            aria-pressed={isSelected}
            onTap={() => !isSelected && onTier(tier.id)}
          >
            {tier.amount >= 1 ? (
              <Diamonds amount={tier.amount} />
            ) : (
              <span className={styles.label}>{formatPaidSettingsPriceLabel(tier)}</span>
            )}
            {isSelected && (
              <span className={styles.badge}>
                <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={w(9)} color="#fff" />
              </span>
            )}
          </MvTapSurface>
        );
      })}
    </div>
  );
}

interface RowProps {
  readonly title: string;
  readonly value: string;
  readonly onTap: () => void;
}

function Row({ title, value, onTap }: RowProps) {
  return (
    <MvTapSurface className={`${styles.card} ${styles.row}`} onTap={onTap}>
      <span className={styles.rowTitle}>{title}</span>
      <span className={styles.value}>{value}</span>
      <MvSvg icon={AppSvgIcon.rightArrow} size={w(12)} color="var(--mv-color-text-tertiary)" />
    </MvTapSurface>
  );
}
