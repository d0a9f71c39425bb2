/** The interactions stand behind three shortcuts: likes, new followers, and comments with everything else. */
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import {
  type AppNotificationInteractionType,
  interactionTypeOfSource,
} from '@/core/network/api/notification/interaction-meta';
import type { MessageCenterCard } from './message-center-overview';

export type InteractionShortcut = 'LIKE' | 'FOLLOW' | 'COMMENT';
export type InteractionShortcutUnread = Readonly<Record<InteractionShortcut, number>>;

export const noShortcutUnread: InteractionShortcutUnread = { LIKE: 0, FOLLOW: 0, COMMENT: 0 };

/** What a notification may say of itself. */
type Said = {
  readonly title?: string | null;
  readonly summary?: string | null;
  readonly sourceType?: string | null;
};

/** By its source, or else by its words. */
export function inferType({ title, summary, sourceType }: Said): AppNotificationInteractionType {
  const type = interactionTypeOfSource(sourceType);
  if (type !== 'UNKNOWN') return type;
  const words = `${title ?? ''} ${summary ?? ''}`.toLowerCase();
  if (/赞|like/.test(words)) return 'LIKE';
  if (/关注|follow/.test(words)) return 'FOLLOW';
  return /评论|回复|comment|reply/.test(words) ? 'COMMENT' : 'UNKNOWN';
}

export const shortcutFor = (type: AppNotificationInteractionType): InteractionShortcut =>
  type === 'LIKE' || type === 'FOLLOW' ? type : 'COMMENT';

export function shortcutOf(item: AppNotificationItem): InteractionShortcut {
  const type = item.interactionMeta?.type ?? 'UNKNOWN';
  return shortcutFor(type === 'UNKNOWN' ? inferType(item) : type);
}

export const withUnread = (
  counts: InteractionShortcutUnread,
  shortcut: InteractionShortcut,
  count: number,
): InteractionShortcutUnread => ({ ...counts, [shortcut]: counts[shortcut] + count });

export const sumOf = ({ LIKE, FOLLOW, COMMENT }: InteractionShortcutUnread): number =>
  LIKE + FOLLOW + COMMENT;

/** Neither what has been read nor what is gone counts. */
export const unreadIn = (items: readonly AppNotificationItem[]): InteractionShortcutUnread =>
  items
    .filter(({ readStatus }) => readStatus === 0)
    .reduce((counts, item) => withUnread(counts, shortcutOf(item), 1), noShortcutUnread);

/** Where only the card is known, everything is taken for what its latest one is. */
export function unreadByCard(card: MessageCenterCard | null): InteractionShortcutUnread {
  if (!card || card.unreadCount < 1) return noShortcutUnread;
  const type = inferType({ title: card.latestTitle, summary: card.latestSummary });
  return withUnread(noShortcutUnread, shortcutFor(type), card.unreadCount);
}
