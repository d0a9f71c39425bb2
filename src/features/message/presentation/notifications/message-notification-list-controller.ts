import type {
  AppNotificationItem,
  MessageCenterCategory,
} from '@/core/network/api/notification/app-notification-item';
import type { AppNotificationInteractionType } from '@/core/network/api/notification/interaction-meta';
import { type ListPage, listPage, PagedList } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { appNotificationRepositoryProvider } from '@/shared/notifications/app-notification-repository';
import { resolveInteractionType } from '../../domain/interaction';

export interface NotificationList {
  readonly category: MessageCenterCategory;
  /** Which interactions; null for all of them. */
  readonly interactionType: AppNotificationInteractionType | null;
}

const PAGE = 20;
/** The service doesn't sort interactions, so there may be few of a kind on a page. */
const PAGE_OF_ALL_KINDS = 50;
const ENOUGH = 10;

/** What the service has told the user in one category, the newest first. */
export class MessageNotificationListController extends PagedList<AppNotificationItem> {
  protected override readonly failure = '消息通知列表加载失败';
  /** At which of the service's pages each of this list's pages begins. */
  private readonly starts = new Map([[1, 1]]);

  constructor(private readonly list: NotificationList) {
    super();
  }

  protected override async readPage(page: number): Promise<ListPage<AppNotificationItem>> {
    const { category, interactionType } = this.list;
    const repository = this.ref.container.read(appNotificationRepositoryProvider);
    const items: AppNotificationItem[] = [];
    for (let at = this.starts.get(page) ?? 1; ; at++) {
      const read = listPage(
        await repository.pageNotifications(category, at, interactionType ? PAGE_OF_ALL_KINDS : PAGE),
      );
      items.push(...read.items.filter((item) => isWanted(item, interactionType)));
      this.starts.set(page + 1, at + 1);
      // Whatever the service counts, nothing follows a page without anything on it.
      const hasMore = read.hasMore && read.items.length > 0;
      if (!hasMore || items.length >= ENOUGH) return { items, hasMore };
    }
  }

  protected override keyOf = ({ id }: AppNotificationItem) => id;

  /** What can't be marked still counts as new, and nobody is told. */
  async markNotificationReadSilently(notificationId: string): Promise<void> {
    const { container } = this.ref;
    await container.read(appNotificationRepositoryProvider).markNotificationRead(notificationId);
    if (this.ref.isCurrent)
      this.changeItems((items) =>
        items.map((item) =>
          item.id === notificationId && item.readStatus === 0 ? { ...item, readStatus: 1 } : item,
        ),
      );
    await container.handle(appNotificationOverviewControllerProvider).refreshSilently({ force: true });
  }
}

/** Replies are comments, too. */
function isWanted(item: AppNotificationItem, wanted: AppNotificationInteractionType | null): boolean {
  if (wanted === null) return true;
  const type = resolveInteractionType(item);
  return type === wanted || (wanted === 'COMMENT' && type === 'REPLY');
}

export const messageNotificationListControllerProvider = provideControllerFamily(
  'messageNotificationListControllerProvider',
  (list: NotificationList) => new MessageNotificationListController(list),
  { of: 'account' },
);
