/*
 * Draws the notifications that aren't interactions, in two looks: a plain row with title, source
 * and arrow, and a larger card for system messages. Both take their text from summaryOf, so a
 * deleted message reads the same in either. They hold no state: read and unread follow from the
 * item's readStatus, and a tap is passed on to the caller.
 */
import { pick } from '@/core/l10n/pick';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { formatAbsoluteDate, formatBackendDateTime } from '@/core/time/date-formats';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './message-list-item.module.css';

interface ItemProps {
  readonly item: AppNotificationItem;
  readonly onTap: () => void;
}

/**
 * A status of -1 stands for deleted and replaces the summary, whatever text the item still
 * carries; 0 is unread.
 */
const summaryOf = ({ readStatus, summary }: AppNotificationItem): string =>
  readStatus === -1 ? pick('内容已删除', 'This content has been deleted') : summary;

/** Whatever there is no look of its own for. */
export function MessageListItem({ item, onTap }: ItemProps) {
  // The dot stays in the row once the message is read and only changes its class, whereas the
  // system card below drops it.
  return (
    <MvTapSurface className={`${styles.card} ${styles.plain}`} onTap={onTap}>
      <i className={item.readStatus === 0 ? styles.dot : `${styles.dot} ${styles.read}`} />
      <div className={styles.words}>
        <div className={styles.line}>
          <b className={styles.title}>{item.title}</b>
          <time className={styles.time}>{formatBackendDateTime(item.createTime)}</time>
        </div>
        <p className={styles.summary}>{summaryOf(item)}</p>
        {item.sourceName && <p className={styles.source}>{item.sourceName}</p>}
      </div>
      <MvSvg icon={AppSvgIcon.rightArrow} size={12} />
    </MvTapSurface>
  );
}

/** What the service itself says. */
export function SystemMessageListItem({ item, onTap }: ItemProps) {
  const jumpType = item.jumpType?.trim().toUpperCase();
  // The jump type is trimmed and put in capitals first, so ' none ' counts as NONE. With that, a
  // missing or blank type, or a deleted message, the line about details is left out; the card
  // itself still takes taps.
  const leadsOn = item.readStatus !== -1 && jumpType && jumpType !== 'NONE';
  return (
    <MvTapSurface className={styles.card} onTap={onTap}>
      <div className={styles.line}>
        <b className={styles.title}>{item.title}</b>
        {item.readStatus === 0 && <i role="img" aria-label={pick('未读', 'Unread')} className={styles.dot} />}
      </div>
      <time className={styles.time}>{formatAbsoluteDate(item.createTime)}</time>
      <p className={`${styles.summary} ${styles.long}`}>{summaryOf(item)}</p>
      {leadsOn && (
        <div className={styles.more}>
          {pick('查看详情', 'View details')}
          <MvSvg icon={AppSvgIcon.rightArrow} size={12} />
        </div>
      )}
    </MvTapSurface>
  );
}
