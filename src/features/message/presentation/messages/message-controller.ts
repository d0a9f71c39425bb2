/*
 * Marks notifications as read through the repository and afterwards renews the shared overview,
 * from which the counts come. The marking methods pass their work to thenCount, which does the
 * renewing whether that work succeeds or throws. Before a request goes out, the ref must still be
 * current; otherwise the answer is 0.
 */
import type { MessageCenterCategory } from '@/core/network/api/notification/app-notification-item';
import { provide, type Ref } from '@/core/state/provider';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { appNotificationRepositoryProvider } from '@/shared/notifications/app-notification-repository';
import type { InteractionShortcut } from '@/shared/notifications/interaction-shortcuts';
import type {
  MessageCenterCard,
  MessageCenterOverview,
} from '@/shared/notifications/message-center-overview';

/** What can be marked as read: chats have a way of their own. */
const isReadable = ({ status, unreadCount, category }: MessageCenterCard): boolean =>
  status === 'available' && unreadCount > 0 && category !== 'CHAT';

/**
 * False while there is no overview. Cards of chats don't count, whatever their number of unread
 * messages.
 */
export const hasUnread = (overview: MessageCenterOverview | undefined): boolean =>
  overview?.cards.some(isReadable) ?? false;

/**
 * What the Messages tab does to one user's notifications. The counts follow from the service each time, also after a
 * failure.
 */
export class MessageController {
  constructor(private readonly ref: Ref) {}

  refresh(): Promise<void> {
    return this.ref.container.handle(appNotificationOverviewControllerProvider).refresh();
  }

  markCategoryRead(category: MessageCenterCategory): Promise<number> {
    return this.thenCount(() => this.markAll(category));
  }

  markInteractionShortcutRead(shortcut: InteractionShortcut): Promise<number> {
    return this.thenCount(async () =>
      this.ref.isCurrent ? this.repository.markInteractionShortcutRead(shortcut) : 0,
    );
  }

  /** Answers how many notifications there were. */
  async markAllReadableCategoriesRead(): Promise<number> {
    // Goes by the awaited overview, not by data that a caller looked at before asking the user.
    const { cards } = await this.ref.container.future(appNotificationOverviewControllerProvider);
    const readable = cards.filter(isReadable);
    if (readable.length === 0) return 0;
    return this.thenCount(async () => {
      let count = 0;
      // One category after the other: 2 and 3 marked give 5. A failure ends the loop and is passed
      // on, while what has been marked before it stays marked.
      for (const { category } of readable) count += await this.markAll(category);
      return count;
    });
  }

  /** Whoever has signed in since the tap has read nothing yet. */
  private async markAll(category: MessageCenterCategory): Promise<number> {
    // Checked for each category in turn, so when the account changes in mid-loop, the remaining
    // ones add 0 without a request.
    return this.ref.isCurrent ? this.repository.markCategoryRead(category) : 0;
  }

  private get repository() {
    return this.ref.container.read(appNotificationRepositoryProvider);
  }

  private async thenCount<T>(mark: () => Promise<T>): Promise<T> {
    try {
      return await mark();
    } finally {
      const overview = this.ref.container.handle(appNotificationOverviewControllerProvider);
      // Awaited, so callers go on only after the renewal. An error from mark is still thrown
      // afterwards.
      await overview.refreshSilently({ force: true });
    }
  }
}

export const messageControllerProvider = provide(
  'messageControllerProvider',
  (ref) => new MessageController(ref),
  { keep: 'account' },
);
