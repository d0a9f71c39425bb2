/*
 * Serves each person's list of notifications and the marks of what they have read. The store keeps
 * what happened and when it was read; the wording, the category and whether the subject is gone
 * are worked out anew by noticeOf for each request. Overview, page and marking a category start
 * from all of a person's notifications paired with their notices, while detail and read look up a
 * single one. Marking changes the stored object itself and then tells happenings.
 */
import { clock } from '@/core/async/clock';
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import {
  type MessageCenterCategory,
  messageCenterCategories,
} from '@/core/network/api/notification/app-notification-item';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { happenings } from '../../world/happenings';
import { type Notification, notifications } from '../../world/messaging/notifications';
import type { Person } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';
import type { World } from '../../world/world';
import { type Notice, noticeOf } from './notices';

const categoryNames: Record<MessageCenterCategory, string> = {
  SYSTEM: '系统消息',
  CUSTOMER_SERVICE: '客服信息',
  CHAT: '聊天记录',
  INTERACTION: '互动消息',
};
/**
 * Holds for pageSize alone: asking for 500 gives 100, and the answer's size says 100 too.
 */
const LARGEST_PAGE = 100;

type Read = readonly [Notification, Notice];

/**
 * Gone outranks read: -1 whatever readAt says, then 0 for unread and 1 for read. So an unread
 * notification leaves the unread count once its subject is deleted.
 */
const readOf = ([{ readAt }, { isGone }]: Read): number => (isGone ? -1 : readAt === null ? 0 : 1);

function record(read: Read) {
  // isGone is taken out because the app learns of it through readStatus; jumpPayload and ext
  // because objects have to leave as JSON text.
  const [{ id, at, readAt }, { isGone, jumpPayload, ext, ...notice }] = read;
  return {
    ...notice,
    id,
    categoryName: categoryNames[notice.category],
    jumpPayload: typeof jumpPayload === 'object' ? JSON.stringify(jumpPayload) : jumpPayload,
    ext: ext && JSON.stringify(ext),
    readStatus: readOf(read),
    createTime: beijingTime(at),
    readTime: beijingTime(readAt) || null,
  };
}

/** The newest first. */
const everythingFor = (world: World, personId: string): readonly Read[] =>
  world
    .get(notifications)
    .of(personId)
    .map((one) => [one, noticeOf(world, one)]);

const allOf = (world: World, personId: string, category: string): readonly Read[] =>
  everythingFor(world, personId).filter(([, notice]) => notice.category === category);

function page({ world, user, body }: Call<Person>) {
  const [size, current] = [numberIn(body, 'pageSize', 20), numberIn(body, 'pageNo', 1)];
  const wanted = body.intOrNull('readStatus');
  const found = allOf(world, user.id, body.string('category')).filter(
    (read) => wanted === null || readOf(read) === wanted,
  );
  // With size 20, page 3 takes entries 40 to 59; a page past the end is empty while total stays
  // the full count.
  const records = found.slice((current - 1) * size, current * size).map(record);
  return { records, total: found.length, current, size };
}

/**
 * A pageNo of 0 or less becomes 1, as slice would count negative bounds from the end of the list.
 */
const numberIn = (body: JsonObjectReader, name: string, usual: number) =>
  Math.min(Math.max(body.intValue(name, usual), 1), name === 'pageSize' ? LARGEST_PAGE : Infinity);

function find({ world, user, body }: Call<Person>): Notification {
  const found = world.get(notifications).find(user.id, body.string('notificationId'));
  if (!found) throw new BusinessError('404', '消息不存在');
  return found;
}

/** Answers how many hadn't been read. */
function markRead({ world, user }: Call<Person>, all: readonly Notification[]) {
  // Looks at readAt instead of readOf, so gone ones are marked and counted too. Those read before
  // keep their time, and a second call affects 0 rows.
  const unread = all.filter(({ readAt }) => readAt === null);
  for (const one of unread) one.readAt = clock.now();
  if (unread.length > 0) world.get(happenings).tell('notificationsRead', user.id);
  return { success: true, affectedRows: unread.length };
}

/** What the service tells people, sorted into categories. */
export const appNotification: Family = {
  digits: ['id'],
  endpoints: [
    post('/p/app-notification/overview', 'user', ({ world, user }) => {
      const everything = everythingFor(world, user.id);
      const categories = messageCenterCategories.map((category) => {
        const all = everything.filter(([, notice]) => notice.category === category);
        // The head is the latest, as the list is newest first; an empty category leaves the latest
        // fields undefined.
        const [latest] = all;
        return {
          category,
          unreadCount: all.filter((read) => readOf(read) === 0).length,
          available: category !== 'CHAT',
          latestNotificationId: latest?.[0].id,
          latestTitle: latest?.[1].title,
          latestSummary: latest?.[1].summary,
          latestTime: latest && beijingTime(latest[0].at),
        };
      });
      return { categories };
    }),
    post('/p/app-notification/page', 'user', page),
    post('/p/app-notification/detail', 'user', (call) => {
      const found = find(call);
      if (call.body.boolValue('markRead')) markRead(call, [found]);
      // Built after markRead, which writes to this same object, so the answer already carries the
      // new readTime.
      return record([found, noticeOf(call.world, found)]);
    }),
    post('/p/app-notification/read', 'user', (call) => markRead(call, [find(call)])),
    post('/p/app-notification/read/category', 'user', (call) => {
      const all = allOf(call.world, call.user.id, call.body.string('category'));
      return markRead(
        call,
        all.map(([one]) => one),
      );
    }),

    /** For the workbench: the operators tell whoever is signed in on a phone something, whatever it holds. */
    post('/dev/devices/:device/notifications', 'anybody', ({ world, path, body }) => {
      const personId = world.get(sessions).personOn(path.device);
      if (!personId) throw new BusinessError('404', 'Nobody is signed in there', 404);
      // map loses the length of the list, so the cast restores the five-part tuple; the names must
      // stay in the order of the variables.
      const [title, summary, content, jumpType, jumpPayload] = [
        'title',
        'summary',
        'content',
        'jumpType',
        'jumpPayload',
      ].map((name) => body.string(name)) as [string, string, string, string, string];
      const announcement = { personId, title, summary, content, jumpType, jumpPayload };
      world.get(happenings).tell('announced', announcement);
    }),
  ],
};
