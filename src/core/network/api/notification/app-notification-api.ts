/*
 * Asks the service for notifications and tells it which have been read. Each row pairs a path with
 * the body to send and a DTO to read the answer with; objectOr puts the same check for an object
 * in front of all of them. The provider at the end turns the rows into the API that the app uses.
 */
import { int, intOr, many, type RecordOf, record, textOrNull } from '../../../json/record';
import { provide } from '../../../state/provider';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, post } from '../endpoint';
import { AppNotificationItem, categoryOf, type MessageCenterCategory } from './app-notification-item';

/**
 * An unknown category stays null here, whereas AppNotificationItem files it under SYSTEM. So an
 * entry of the overview can be skipped, but a single notification still has a place to appear.
 * `available` is false only for a literal false: a missing value leaves the category switched on.
 */
export const AppNotificationCategorySummaryDto = record({
  /** Null for one that this app doesn't know. */
  category: categoryOf,
  unreadCount: int,
  /** False while the service has it switched off. */
  available: (value) => value !== false,
  latestNotificationId: textOrNull,
  latestTitle: textOrNull,
  latestSummary: textOrNull,
  latestTime: parseBackendDateTime,
});
export type AppNotificationCategorySummaryDto = RecordOf<typeof AppNotificationCategorySummaryDto>;

export const AppNotificationOverviewDto = record({ categories: many(AppNotificationCategorySummaryDto) });
export type AppNotificationOverviewDto = RecordOf<typeof AppNotificationOverviewDto>;

/**
 * current and size fall back to 1 and 20, not to the page that was asked for.
 */
export const AppNotificationPageDto = record({
  records: many(AppNotificationItem),
  total: int,
  current: intOr(1),
  size: intOr(20),
});
export type AppNotificationPageDto = RecordOf<typeof AppNotificationPageDto>;

/**
 * Stricter than `available` above: only a literal true is a success, so a missing value, 1 or
 * 'true' counts as a failure.
 */
export const AppNotificationMarkReadDto = record({ success: (value) => value === true, affectedRows: int });
export type AppNotificationMarkReadDto = RecordOf<typeof AppNotificationMarkReadDto>;

interface PageAsked {
  readonly category: MessageCenterCategory;
  readonly pageNo: number;
  readonly pageSize: number;
  /** 0 for the unread ones only. */
  readonly readStatus?: number;
}
/**
 * Says that the notification data is empty or not an object.
 */
const NO_OBJECT = '通知数据为空或不是对象';

/** What the service tells the user, sorted into categories. */
const rows = {
  overview: post('/p/app-notification/overview', { read: objectOr(NO_OBJECT, AppNotificationOverviewDto) }),
  /** The newest first. */
  page: post('/p/app-notification/page', {
    // Without a readStatus the field is undefined and drops out of the JSON, so read and unread
    // ones are both asked for; 0 is kept.
    body: ({ category, pageNo, pageSize, readStatus }: PageAsked) => ({
      category,
      pageNo,
      pageSize,
      readStatus,
    }),
    read: objectOr(NO_OBJECT, AppNotificationPageDto),
  }),
  detail: post('/p/app-notification/detail', {
    // Fetching can mark as read in the same call, so `markRead` has to be chosen each time.
    body: ({ notificationId, markRead }: { notificationId: string; markRead: boolean }) => ({
      notificationId,
      markRead,
    }),
    read: objectOr(NO_OBJECT, AppNotificationItem),
  }),
  markRead: post('/p/app-notification/read', {
    // The id goes out as a quoted text, with no `digits` as in the cart.
    body: ({ notificationId }: { notificationId: string }) => ({ notificationId }),
    read: objectOr(NO_OBJECT, AppNotificationMarkReadDto),
  }),
  markCategoryRead: post('/p/app-notification/read/category', {
    body: ({ category }: { category: MessageCenterCategory }) => ({ category }),
    read: objectOr(NO_OBJECT, AppNotificationMarkReadDto),
  }),
};

export type AppNotificationApi = ApiOf<typeof rows>;

export const appNotificationApiProvider = provide(
  'appNotificationApiProvider',
  (ref): AppNotificationApi => apiOf(ref, rows),
  { keep: 'app' },
);
