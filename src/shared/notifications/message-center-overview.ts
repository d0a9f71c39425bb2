import type { AppNotificationOverviewDto } from '@/core/network/api/notification/app-notification-api';
import {
  type MessageCenterCategory,
  messageCenterCategories,
} from '@/core/network/api/notification/app-notification-item';
import { type InteractionShortcutUnread, noShortcutUnread } from './interaction-shortcuts';

/** One category as the Messages tab knows it. */
export interface MessageCenterCard {
  readonly category: MessageCenterCategory;
  /** `failed`: the service couldn't be asked. */
  readonly status: 'available' | 'disabled' | 'failed';
  readonly unreadCount: number;
  readonly latestNotificationId: string | null;
  readonly latestTitle: string | null;
  readonly latestSummary: string | null;
  readonly latestTime: Date | null;
}

export interface MessageCenterOverview {
  /** One for each category, in their order. */
  readonly cards: readonly MessageCenterCard[];
  /** Parts of what is unread among the interactions. */
  readonly interactionShortcutUnread: InteractionShortcutUnread;
}

const nothingNew = {
  unreadCount: 0,
  latestNotificationId: null,
  latestTitle: null,
  latestSummary: null,
  latestTime: null,
};

/** A later summary of a category replaces an earlier one. Chats have a list of their own. */
export function cardsOf({ categories }: AppNotificationOverviewDto): readonly MessageCenterCard[] {
  return messageCenterCategories.map((category): MessageCenterCard => {
    const summary = categories.findLast((one) => one.category === category);
    if (category === 'CHAT') return { category, status: 'disabled', ...nothingNew };
    if (!summary) return { category, status: 'available', ...nothingNew };
    const { available, ...latest } = summary;
    return { ...latest, category, status: available ? 'available' : 'disabled' };
  });
}

export const emptyOverview: MessageCenterOverview = {
  cards: cardsOf({ categories: [] }),
  interactionShortcutUnread: noShortcutUnread,
};

/** The service couldn't be asked: what was known stays, and says that it may be old. */
export function failedOverview(known: MessageCenterOverview = emptyOverview): MessageCenterOverview {
  const asked: readonly MessageCenterCategory[] = ['SYSTEM', 'INTERACTION'];
  return {
    ...known,
    cards: known.cards.map((card) => (asked.includes(card.category) ? { ...card, status: 'failed' } : card)),
  };
}

/** What the tab's badge shows. */
export const totalUnreadCount = ({ cards }: MessageCenterOverview): number =>
  cards.reduce((sum, { unreadCount }) => sum + Math.max(unreadCount, 0), 0);

export const cardIn = (
  { cards }: MessageCenterOverview,
  category: MessageCenterCategory,
): MessageCenterCard | null => cards.find((card) => card.category === category) ?? null;
