import {
  type AppNotificationApi,
  type AppNotificationMarkReadDto,
  type AppNotificationPageDto,
  appNotificationApiProvider,
} from '@/core/network/api/notification/app-notification-api';
import type {
  AppNotificationItem,
  MessageCenterCategory,
} from '@/core/network/api/notification/app-notification-item';
import { ApiException } from '@/core/network/api-exception';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import {
  type InteractionShortcut,
  type InteractionShortcutUnread,
  noShortcutUnread,
  shortcutOf,
  sumOf,
  unreadByCard,
  unreadIn,
} from './interaction-shortcuts';
import {
  cardIn,
  cardsOf,
  emptyOverview,
  type MessageCenterCard,
  type MessageCenterOverview,
} from './message-center-overview';

const LARGEST_PAGE = 100;
const MOST_PAGES = 50;
/** Each is a call of its own, and they wait for nobody. */
const AT_ONCE = 4;

/** The way to everything that the service has told the user. Whoever asks says what a failure means to them. */
export class AppNotificationRepositoryImpl {
  constructor(
    private readonly api: AppNotificationApi,
    private readonly calls: ServiceCalls,
  ) {}

  async getOverview(): Promise<MessageCenterOverview> {
    const cards = cardsOf(
      await this.calls.make({ name: '通知概览', empty: '通知概览为空' }, () => this.api.overview()),
    );
    const interactionShortcutUnread = await this.unreadBehind(
      cardIn({ ...emptyOverview, cards }, 'INTERACTION'),
    );
    return { cards, interactionShortcutUnread };
  }

  /** `readStatus` 0 for the unread ones only. */
  pageNotifications(
    category: MessageCenterCategory,
    pageNo: number,
    pageSize: number,
    readStatus?: number,
  ): Promise<AppNotificationPageDto> {
    return this.calls.make({ name: '通知列表', empty: '通知列表为空' }, () =>
      this.api.page({ category, pageNo, pageSize, ...(readStatus !== undefined && { readStatus }) }),
    );
  }

  getNotificationDetail(notificationId: string, { markRead = true } = {}): Promise<AppNotificationItem> {
    return this.calls.make({ name: '通知详情', empty: '通知详情为空' }, () =>
      this.api.detail({ notificationId, markRead }),
    );
  }

  /** Answers how many there were. */
  async markCategoryRead(category: MessageCenterCategory): Promise<number> {
    const failure = '通知全部已读失败';
    const { affectedRows } = await this.mark(failure, () => this.api.markCategoryRead({ category }));
    return affectedRows;
  }

  async markNotificationRead(notificationId: string): Promise<void> {
    await this.mark('通知已读失败', () => this.api.markRead({ notificationId }));
  }

  /** The service knows no shortcuts: each notification is marked by itself. Answers how many could be. */
  async markInteractionShortcutRead(shortcut: InteractionShortcut): Promise<number> {
    const waiting = [...(await this.unreadIdsOf(shortcut))];
    let count = 0;
    const markSome = async () => {
      for (let id = waiting.shift(); id; id = waiting.shift()) {
        await this.markNotificationRead(id).then(
          () => count++,
          () => {},
        );
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, markSome));
    return count;
  }

  private async unreadIdsOf(shortcut: InteractionShortcut): Promise<ReadonlySet<string>> {
    const ids = new Set<string>();
    for (let pageNo = 1; pageNo <= MOST_PAGES; pageNo++) {
      const { records } = await this.pageNotifications('INTERACTION', pageNo, LARGEST_PAGE, 0);
      for (const item of records)
        if (shortcutOf(item) === shortcut && item.id.trim()) ids.add(item.id.trim());
      if (records.length < LARGEST_PAGE) break;
    }
    return ids;
  }

  private async unreadBehind(card: MessageCenterCard | null): Promise<InteractionShortcutUnread> {
    if (!card || card.unreadCount < 1 || card.status !== 'available') return noShortcutUnread;
    const newest = await this.pageNotifications('INTERACTION', 1, LARGEST_PAGE, 0).catch(() => null);
    const counts = unreadIn(newest?.records ?? []);
    return sumOf(counts) > 0 ? counts : unreadByCard(card);
  }

  private mark(
    failure: string,
    ask: () => Promise<AppNotificationMarkReadDto | null>,
  ): Promise<AppNotificationMarkReadDto> {
    return this.calls.make({ name: '标记通知已读', empty: failure }, async () => {
      const answer = await ask();
      if (answer && !answer.success) throw new ApiException(failure);
      return answer;
    });
  }
}

export const appNotificationRepositoryProvider = provide(
  'appNotificationRepositoryProvider',
  (ref) => new AppNotificationRepositoryImpl(ref.handle(appNotificationApiProvider), new ServiceCalls(ref)),
  { keep: 'app' },
);
