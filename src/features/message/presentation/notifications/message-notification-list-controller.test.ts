/** The lists and the counts of the message centre over a made-up service that knows what has been read. */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import {
  type AppNotificationApi,
  AppNotificationOverviewDto,
  AppNotificationPageDto,
  appNotificationApiProvider,
} from '@/core/network/api/notification/app-notification-api';
import { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { messageNotificationDetailControllerProvider } from '../detail/message-notification-detail';
import { messageControllerProvider } from '../messages/message-controller';
import {
  messageNotificationListControllerProvider,
  type NotificationList,
} from './message-notification-list-controller';

/**
 * The service's answers wait on timers, so each test has to move this clock before it can see a
 * result.
 */
const clock = testClock();

/** `count` interactions, of which every n-th is a comment and all others are likes; none has been read. */
class MadeUpService {
  /**
   * What has been asked, in order and by kind, so that tests can count requests.
   */
  readonly asked: string[] = [];
  /**
   * Read when an answer falls due, not when the question is put, so switching it off also fails
   * what is under way.
   */
  isReachable = true;
  /** Whether a page says which one it is. */
  numbersPages = true;
  /** Ids that can't be marked. */
  readonly stuck = new Set<string>();
  /**
   * The service's only memory. Tests change it directly, and the next answer reflects that.
   */
  readonly all: { id: string; sourceType: string; isRead: boolean }[];

  /**
   * With 300 and 30, the ids 30, 60 and so on to 300 are comments: 10 of them, beside 290 likes.
   * Left out, everyNth is infinite; a number modulo infinity is the number itself, never 0 here,
   * so all are likes.
   */
  constructor(count: number, everyNth = Number.POSITIVE_INFINITY) {
    this.all = Array.from({ length: count }, (_, at) => ({
      id: String(at + 1),
      sourceType: (at + 1) % everyNth ? 'COMMUNITY_LIKE' : 'COMMUNITY_COMMENT',
      isRead: false,
    }));
  }

  readonly api: AppNotificationApi = {
    overview: () =>
      this.answer('overview', () => {
        // Counted afresh for each answer, so the overview can't drift from what has been marked.
        const unreadCount = this.all.filter(({ isRead }) => !isRead).length;
        return AppNotificationOverviewDto.fromJson({
          categories: [{ category: 'INTERACTION', unreadCount }],
        });
      }),
    page: ({ pageNo, pageSize, readStatus }) =>
      this.answer(`page ${pageNo}`, () => {
        // Any readStatus that is given means unread only. The filter comes before the paging, so
        // marking items moves the later ones to earlier pages of an unread list.
        const wanted = this.all.filter(({ isRead }) => readStatus === undefined || !isRead);
        const records = wanted
          .slice((pageNo - 1) * pageSize, pageNo * pageSize)
          .map(({ isRead, ...item }) => ({ ...item, category: 'INTERACTION', readStatus: isRead ? 1 : 0 }));
        return AppNotificationPageDto.fromJson({
          records,
          total: wanted.length,
          ...(this.numbersPages && { current: pageNo }),
          size: pageSize,
        });
      }),
    detail: ({ notificationId }) =>
      this.answer('detail', () => AppNotificationItem.fromJson({ id: notificationId })),
    markRead: ({ notificationId }) =>
      this.answer('read', () => {
        const item = this.all.find(({ id }) => id === notificationId);
        // A stuck id stays unread and is answered with success false, not with an exception; the
        // caller has to look at the result.
        if (item && !this.stuck.has(notificationId)) item.isRead = true;
        return { success: !this.stuck.has(notificationId), affectedRows: 1 };
      }),
    markCategoryRead: () =>
      this.answer('read all', () => {
        // Pays no heed to stuck ids: marking a whole category also takes those that can't be
        // marked singly. The list is gathered first, so its length still tells how many were
        // unread.
        const unread = this.all.filter(({ isRead }) => !isRead);
        for (const item of unread) item.isRead = true;
        return { success: true, affectedRows: unread.length };
      }),
  };

  private async answer<T>(what: string, act: () => T): Promise<T> {
    // Noted before the wait, so requests that fail are counted as well.
    this.asked.push(what);
    await sleep(20);
    if (!this.isReachable) throw new NetworkException('No internet connection', null, 'connection');
    return act();
  }
}

/**
 * Signs in a test account over the given service and bundles what the tests look at. The counts
 * are functions because they have to be read anew after each step; a value taken here would go
 * stale.
 */
function open(service: MadeUpService) {
  const account = openTestAccount(anna, [override(appNotificationApiProvider, () => service.api)]);
  const { container } = account;
  const overview = () => container.read(appNotificationOverviewControllerProvider).data;
  return {
    ...account,
    counts: () => overview()?.interactionShortcutUnread,
    unread: () => overview()?.cards.find(({ category }) => category === 'INTERACTION')?.unreadCount,
    controller: container.handle(appNotificationOverviewControllerProvider),
    messages: container.read(messageControllerProvider),
    list(interactionType: NotificationList['interactionType']) {
      const provider = messageNotificationListControllerProvider({
        category: 'INTERACTION',
        interactionType,
      });
      // Subscribes with a listener that does nothing, as an open page would, before the state is
      // read.
      container.listen(provider, () => {});
      return { shown: () => container.read(provider), list: container.handle(provider) };
    },
  };
}

it('finds the comments among hundreds of likes, each once, also when something comes in meanwhile', async () => {
  const service = new MadeUpService(300, 30);
  const { list: openList } = open(service);
  const { shown } = openList('COMMENT');
  await clock.pass(1000);
  expect(shown()).toMatchObject({ status: 'ready', hasMore: false });
  // At 50 a page, the ten comments lie on six pages with 1, 2, 2, 1, 2 and 2 of them, so one load
  // has to read on to the last page.
  expect(shown().items).toHaveLength(10);

  const likes = openList('LIKE');
  await clock.pass(1000);
  // Pushes everything back by one place after the first 50 have been read. The second page then
  // begins with id 50 again, which must not be shown twice, and the new like lies on a page
  // already read, so 290 are expected and not 291.
  service.all.unshift({ id: 'new', sourceType: 'COMMUNITY_LIKE', isRead: false });
  while (likes.shown().hasMore) {
    void likes.list.loadMore();
    await clock.pass(1000);
  }
  const ids = likes.shown().items.map(({ id }) => id);
  expect([ids.length, new Set(ids).size]).toEqual([290, 290]);
});

it('ends its search where nothing more comes, whatever the service says of its pages', async () => {
  // Only the ids 30 and 60 are comments. Two finds never reach the ten at which a load may stop,
  // so the search has to notice by itself that the pages have run out.
  const service = new MadeUpService(60, 30);
  service.numbersPages = false;
  const { shown } = open(service).list('COMMENT');
  await clock.pass(1000);
  expect(shown()).toMatchObject({ status: 'ready', hasMore: false, items: { length: 2 } });
});

it('marks what stands behind a shortcut, and only that', async () => {
  const service = new MadeUpService(230, 10);
  service.stuck.add('7');
  const { messages, counts, unread } = open(service);
  await clock.pass(1000);
  expect(unread()).toBe(230);
  // Not awaited at once: the answers need the clock, which moves only in the next line. Even one
  // after another, 206 marks of 20 ms take 4120 ms, well within the ten seconds.
  const marking = messages.markInteractionShortcutRead('LIKE');
  await clock.pass(10_000);
  // Of 230 interactions 23 are comments and 207 likes; id 7 refuses, which leaves 206.
  expect(await marking).toBe(206);
  // The 23 comments and the one stuck like are still unread, 24 in all.
  expect([unread(), counts()]).toEqual([24, { LIKE: 1, FOLLOW: 0, COMMENT: 23 }]);
  const all = messages.markAllReadableCategoriesRead();
  await clock.pass(10_000);
  // All 24 go this time, the stuck one included, because the request for the whole category
  // doesn't look at single ids.
  expect([await all, unread()]).toEqual([24, 0]);
  // With nothing unread left, a second call must not reach the service, hence the single request
  // below.
  await messages.markAllReadableCategoriesRead();
  expect(service.asked.filter((what) => what === 'read all')).toHaveLength(1);
});

it('asks the service as seldom as it may, and keeps what it knew when there is no line', async () => {
  const service = new MadeUpService(3);
  const { controller, unread, signIn } = open(service);
  const asked = () => service.asked.filter((what) => what === 'overview').length;
  await clock.pass(1000);
  for (let caller = 0; caller < 3; caller++) void controller.refreshSilently();
  await clock.pass(9500);
  // The one request is that of the start. The three calls a second later add none, not even after
  // the 9.5 seconds that follow.
  expect(asked()).toBe(1);
  for (let caller = 0; caller < 3; caller++) void controller.refreshSilently();
  await clock.pass(1000);
  // At 10.5 seconds another is due, and three calls at once share it.
  expect(asked()).toBe(2);

  const signal = {
    notificationId: '9',
    category: 'INTERACTION',
    createdAt: new Date(),
    schemaVersion: 1,
  } as const;
  const said = { signalType: '', dedupeKey: null, sourceType: 'COMMUNITY_LIKE', title: null, summary: null };
  // The same signal twice, with no dedupeKey, may count only once: 3 becomes 4.
  for (let time = 0; time < 2; time++) controller.applyIncomingSignalHint({ ...said, ...signal });
  expect(unread()).toBe(4);
  service.isReachable = false;
  void controller.refreshSilently({ force: true });
  await clock.pass(1000);
  expect(unread()).toBe(4);
  void controller.refresh();
  await clock.pass(5000);
  // An open refresh that fails says so in the card's status, but the number stays at 4, as it did
  // after the silent one.
  expect([unread(), controller.state.data?.cards[0]?.status]).toEqual([4, 'failed']);

  service.isReachable = true;
  void controller.refresh();
  // Signs out while the refresh is still waiting for its answer. That answer arrives 20 ms later
  // and must not bring the old count back.
  signIn(null);
  await clock.pass(5000);
  expect(unread()).toBe(0);
});

it('shows whoever signs in next nothing of what the last one was told', async () => {
  const service = new MadeUpService(3);
  const { container, signIn, list: openList } = open(service);
  const { shown } = openList(null);
  const detail = messageNotificationDetailControllerProvider('1');
  container.listen(detail, () => {});
  await clock.pass(1000);
  expect([shown().items.length, container.read(detail).data?.id]).toEqual([3, '1']);
  // Cut off before the change of account, so the next user can load nothing, and anything still on
  // show would have to be the last one's.
  service.isReachable = false;
  signIn({ ...anna, id: 'ben' });
  await clock.pass(5000);
  expect([shown().items, container.read(detail).data]).toEqual([[], undefined]);
});

it('marks nothing of whoever has signed in since the tap', async () => {
  const service = new MadeUpService(3);
  // The message controller is fetched while the first account is signed in and used after the
  // change, like a tap that is carried out too late.
  const { messages, signIn, unread } = open(service);
  await clock.pass(1000);
  signIn({ ...anna, id: 'ben' });
  void messages.markCategoryRead('INTERACTION');
  void messages.markInteractionShortcutRead('LIKE');
  await clock.pass(5000);
  expect(unread()).toBe(3);
});
