/*
 * Draws one coupon as a ticket that can be tapped, with its worth, minimum spend, scope and
 * validity. The parent owns the selection: the card shows isSelected and reports taps through
 * onTap. The validity is worked out against the clock while drawing, so a coupon whose start
 * passes reads differently only after the next render.
 */
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { formatBackendDateTime } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductCouponBrief } from '../../../shop/domain/coupon';
import { shortAmount } from './format-mall-product-coupon-line';
import styles from './mall-product-coupon-card.module.css';

export interface MallProductCouponCardProps {
  readonly coupon: MallProductCouponBrief;
  readonly isSelected: boolean;
  readonly onTap: () => void;
}

/** A coupon as a ticket: what it gives, on what, and until when. */
export function MallProductCouponCard({ coupon, isSelected, onTap }: MallProductCouponCardProps) {
  // A shopId of '0' stands for the platform, and then no seller line is drawn, even if a name came
  // along.
  const isOfShop = coupon.shopId !== '0';
  const seller = coupon.shopName ?? coupon.stationName;
  const scope = scopeTitle(coupon);
  return (
    <MvTapSurface
      className={isSelected ? `${styles.card} ${styles.selected}` : styles.card}
      style={{ backgroundImage: `url("${AppLocalImageEnum.couponBg}")` }}
      role="button"
      aria-pressed={isSelected}
      onTap={onTap}
    >
      <div className={styles.worth}>
        <Worth value={coupon.value} />
        <div className={styles.from}>
          {pick(
            `满 ${shortAmount(coupon.cashCondition)} 元可用`,
            `Min. spend ¥${shortAmount(coupon.cashCondition)}`,
          )}
        </div>
      </div>
      <div className={styles.info}>
        <div className={styles.title}>
          <span className={styles.tag}>{isOfShop ? pick('店铺', 'Store') : pick('平台', 'Platform')}</span>
          <span className={styles.scope}>{scope}</span>
        </div>
        {isOfShop && seller && (
          <div className={styles.line}>
            {pick(`限购 [${seller}] ${scope}`, `Limit: [${seller}] ${scope}`)}
          </div>
        )}
        <div className={styles.line}>{timeLine(coupon)}</div>
      </div>
    </MvTapSurface>
  );
}

function Worth({ value }: Pick<MallProductCouponBrief, 'value'>) {
  // The value has either tenths or off, never both by its type, and this check is what lets the
  // code below read off.
  if ('tenths' in value)
    return (
      <div className={styles.amount}>
        {shortAmount(value.tenths)}
        <small>{pick('折', ' off')}</small>
      </div>
    );
  // toFixed(2) keeps two decimals even for whole amounts, so there is something to split: 20 gives
  // 20 and 00, 12.5 gives 12 and 50.
  const [whole, decimals] = value.off.toFixed(2).split('.');
  return (
    <div className={styles.amount}>
      <small>¥</small>
      {whole}
      <small>.{decimals}</small>
    </div>
  );
}

const scopeTitle = ({ suitableProdType }: MallProductCouponBrief) =>
  suitableProdType === 0
    ? pick('全场通用(特殊商品除外)', 'Store-wide (excl. special items)')
    : pick('指定商品', 'Selected items');

/** The service's texts are Beijing time; here they are what the user's clock says. */
function timeLine({ valid }: MallProductCouponBrief): string | null {
  // Such a coupon carries a number of days and no dates, so there is nothing to compare with the
  // clock.
  if ('days' in valid)
    return pick(
      `领券 ${valid.days} 天后失效`,
      `Expires ${valid.days} ${valid.days === 1 ? 'day' : 'days'} after claim`,
    );
  const [from, to] = [timeOf(valid.from), timeOf(valid.to)];
  // Only a start that could be parsed can be compared. This must come before the check of the end,
  // so that a coupon yet to start says so even without one.
  if (from?.at && from.at.getTime() > clock.now())
    return pick(`未开始：${from.text} 起用`, `Not started: from ${from.text}`);
  // With no end to name the line stays empty, whether or not a start is known.
  if (!to) return null;
  return from
    ? pick(`已开始：有效期至 ${to.text}`, `Active: valid until ${to.text}`)
    : pick(`有效期至 ${to.text}`, `Valid until ${to.text}`);
}

function timeOf(text: string | null) {
  if (!text) return null;
  // Slashes are replaced just for the parser. A text that still can't be read is shown as it came,
  // slashes included.
  const at = parseBackendDateTime(text.replaceAll('/', '-'));
  return { at, text: at ? formatBackendDateTime(at) : text };
}
