/*
 * Turns an overview card into a list tile, with title and picture chosen by category, while a
 * failed status replaces the summary and hides the time.
 */
import { pick } from '@/core/l10n/pick';
import { formatFriendlyRelativeTime } from '@/core/time/relative-time';
import type { MessageCenterCard } from '@/shared/notifications/message-center-overview';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MessageSessionListTile } from './message-session-list-tile';

interface CategoryRowProps {
  readonly card: MessageCenterCard;
  readonly onTap: () => void;
}

/** What the service itself says, or customer service: always there, above the chats. */
export function CategoryRow({ card, onTap }: CategoryRowProps) {
  // Just this one category is told apart. Whatever else is passed in gets the title, picture and
  // empty text of the system messages.
  const isService = card.category === 'CUSTOMER_SERVICE';
  const hasFailed = card.status === 'failed';
  return (
    <MessageSessionListTile
      title={isService ? pick('客服信息', 'Customer Service') : pick('系统消息', 'System')}
      summary={hasFailed ? pick('消息加载失败，点击重试', 'Failed to load. Tap to retry') : summaryOf(card)}
      leadingImage={
        isService ? AppLocalImageEnum.icMessageCustomerService : AppLocalImageEnum.icMessageSystemEntry
      }
      time={hasFailed || !card.latestTime ? null : formatFriendlyRelativeTime(card.latestTime)}
      unreadCount={card.unreadCount}
      available={card.status !== 'disabled'}
      onTap={onTap}
    />
  );
}

function summaryOf({ category, latestSummary, latestTitle }: MessageCenterCard): string {
  // With || instead of ??, a text of nothing but blanks is passed over as well: summary '  ' and
  // title 'Update' give 'Update'.
  const latest = latestSummary?.trim() || latestTitle?.trim();
  if (latest) return latest;
  return category === 'CUSTOMER_SERVICE'
    ? pick('有问题可以随时联系客服', 'Contact customer service anytime')
    : pick('暂无消息', 'No messages yet');
}
