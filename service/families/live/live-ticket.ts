/*
 * Sells tickets to live rooms, answers who may watch and for how long, and lets an anchor admit
 * people for free. Viewers' requests about watching or buying name a room and a record and work on
 * the broadcast running there, while the anchor's requests go by their own user id or room. A
 * purchase passes all its checks before the ledger is handed over for payment. Free entry is
 * changed first and told to the room afterwards, so that whoever asks again on hearing it meets
 * the new state. Buyer lists and revenue are drawn from the same selection of orders and therefore
 * agree.
 */
import { clock } from '@/core/async/clock';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, del, type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { follows } from '../../world/community/follows';
import { broadcasts } from '../../world/live/broadcasts';
import { fanClubs } from '../../world/live/fan-clubs';
import { sentGifts } from '../../world/live/gifts';
import { moderation } from '../../world/live/moderation';
import { findRoom, ownRoomOf } from '../../world/live/rooms';
import { type FreeEntry, type Ticket, type TicketOrder, tickets } from '../../world/live/tickets';
import { ledger } from '../../world/money/ledger';
import { type Person, people } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import { tellDirty, tellTickets } from './live-room-news';
import { personRecord, punishmentFlags, soldIn, ticketRecord } from './live-room-record';

type Asked = Call<Person>['query'];

/**
 * The room and record ids are in the query when reading and in the body when buying, so the caller
 * hands in whichever carries them.
 */
const runningFor = ({ world }: Pick<Call<Person>, 'world'>, asked: Asked) =>
  world.get(broadcasts).running(asked.string('roomId'), asked.string('liveRecordId'));

/** The kinds that exist, or what one room sells of them. */
function configs({ world, query }: Call<Person>) {
  const all = world.get(tickets);
  const roomId = query.string('roomId');
  const type = query.string('ticketTypeCode');
  const offered = roomId ? soldIn(all.settingOf(findRoom(world, roomId))) : all.catalogue;
  // Without a type everything offered is kept. The sortOrder is the place after filtering, so a
  // request for MONTHLY alone numbers its first ticket 0, even if it stood second before.
  return offered
    .filter((ticket) => !type || ticket.type === type)
    .map((ticket, at) => ({
      ...ticketRecord(ticket),
      id: ticket.id,
      payAssetName: '钻石',
      description: ticket.type === 'MONTHLY' ? '30天内付费直播免费看' : '本场直播正常观看',
      status: 1,
      sortOrder: at,
    }));
}

/**
 * Refusals come in order: the person's standing, the ticket's availability and version, then what
 * the person already holds. Only after all of them does buy get the ledger. The answer is an order
 * number, either new or that of the purchase being repeated.
 */
function purchase(call: Call<Person>) {
  const { world, user, body } = call;
  const broadcast = runningFor(call, body);
  const { kickedOut, black } = punishmentFlags(world, broadcast.room, user.id);
  if (kickedOut || black) throw new BusinessError('1019002038', '您已被踢出本场直播间');
  const all = world.get(tickets);
  const setting = all.settingOf(broadcast.room);
  const [configId, type] = [body.string('configId'), body.string('ticketTypeCode')];
  // A configId decides alone when there is one; the type code counts only without it.
  const isWanted = (ticket: Ticket) => (configId ? ticket.id === configId : ticket.type === type);
  const ticket = soldIn(setting).find(isWanted);
  if (!ticket) throw new BusinessError('404', '门票已下架，请刷新后重试');
  const version = body.intOrNull('monthlyTicketVersion');
  // A buyer may send the version of the monthly setting they saw. If they saw 3 and the anchor has
  // since moved it to 4, they get the 409 before paying. No version sent means no check.
  if (ticket.type === 'MONTHLY' && version !== null && version !== setting.monthlyVersion)
    throw new BusinessError('409', '月票设置已变更，请刷新后重试');
  // The held order may stem from another broadcast, hence the comparison of record ids below. The
  // ticket is compared by identity, so the repeat is recognised only while the setting still holds
  // the very object that the order holds. Anything else held ends in the 409.
  const held = all.ticketOf(broadcast, user.id);
  // Whoever never heard that it was sold asks again, and pays once.
  if (held?.recordId === broadcast.id && held.ticket === ticket) return held.no;
  if (held) throw new BusinessError('409', '你已经有门票了');
  if (all.isFree(broadcast, user.id)) throw new BusinessError('409', '主播已为你免票，无需购买');
  return all.buy(broadcast, user.id, ticket, world.get(ledger)).no;
}

/** Whoever has given an anchor anything, or follows them. */
function candidates({ world, user }: Call<Person>, source: string): readonly string[] {
  if (source === 'FAN')
    return world
      .get(follows)
      .followersOf(user.id)
      .map(([id]) => id);
  if (source !== 'CONSUME') throw new BusinessError('400', '未知的候选类型');
  // An empty array from flatMap drops a gift meant for another anchor, while a sender's id is kept
  // whole. The same goes for ticket orders.
  const givers = world.get(sentGifts).flatMap((sent) => (sent.anchorId === user.id ? sent.senderId : []));
  const buyers = world.get(tickets).orders.flatMap((one) => (one.anchorId === user.id ? one.buyerId : []));
  // Somebody with three gifts and one ticket would stand here four times; the set leaves them
  // once, at their first place, givers before buyers.
  return [...new Set([...givers, ...buyers])];
}

/**
 * Turns ids into people in the order given, dropping ids that lead to nobody, and keeps those
 * whose searchable words include the trimmed keyword.
 */
function peopleBy({ world }: Call<Person>, ids: readonly string[], keyword: string): readonly Person[] {
  return ids
    .flatMap((id) => world.get(people).get(id) ?? [])
    .filter((person) => world.get(prettyNumbers).wordsFor(person).includes(keyword.trim()));
}

function freeUserRecord({ world }: Call<Person>, entry: FreeEntry) {
  const person = world.get(people).get(entry.personId);
  return {
    ...(person && personRecord(world, person)),
    grantSource: entry.source,
    freeDurationOptionId: entry.duration.id,
    grantVersion: 1,
    period: entry.duration.code,
    periodLabel: entry.duration.label,
    periodStart: beijingTime(entry.from),
    periodEnd: beijingTime(entry.until),
    status: 1,
  };
}

/** Lets people in and tells the room: one person by name, more of them all together. */
function letIn(call: Call<Person>, ids: readonly string[], source: string): void {
  const { world, user, body } = call;
  // Looked up once ahead of the loop, so everybody in a batch gets the same duration.
  const duration = world.get(tickets).duration(body.string('freeDurationOptionId'));
  for (const id of ids) world.get(tickets).letIn(user.id, id, duration, source);
  tellGrant(call, ids);
}

/**
 * Serves both letting in and shutting out, after the change is made. An empty list stops at once
 * and the room hears nothing. With one id the news carries it as userId; with two or more userId
 * stays undefined, and the news stands for the whole room.
 */
function tellGrant(call: Call<Person>, ids: readonly string[]): void {
  const [only] = ids;
  if (only === undefined) return;
  const room = ownRoomOf(call.world, call.user.id);
  tellTickets(call, room, 'ticket_free_grant_changed', {
    userId: ids.length === 1 ? only : undefined,
    playbackRefreshRequired: true,
  });
  const broadcast = call.world.get(broadcasts).of(room.id);
  // Only a running broadcast has figures on show that could be out of date.
  if (broadcast) tellDirty(call, broadcast);
}

/**
 * Request values come untyped. Anything but an array counts as an empty list, and the elements
 * become strings because ids are compared as strings: [12, "34"] gives ["12", "34"].
 */
function listIn(value: unknown): readonly string[] {
  return Array.isArray(value) ? value.map(String) : [];
}

/** What was bought in the broadcast that runs, the last one first. */
function soldNow({ world, user, query }: Call<Person>, type: Ticket['type']) {
  const room = findRoom(world, query.string('roomId'));
  // Sales are shown to the room's anchor alone. Lists and statistics both pass through here, so
  // this one check covers them all.
  if (room.anchorId !== user.id) throw new BusinessError('403', '这不是你的直播间');
  const recordId = world.get(broadcasts).of(room.id)?.id ?? '';
  const isSold = (order: TicketOrder) => order.recordId === recordId && order.ticket.type === type;
  // The filter makes a new array, which may be reversed in place. Reversing the orders directly
  // would turn round the list the whole world shares.
  const sold = world.get(tickets).orders.filter(isSold).reverse();
  return { recordId, sold, revenue: sold.reduce((sum, { ticket }) => sum + ticket.price, 0) };
}

/**
 * An order whose buyer can't be found is still listed, without personal fields, so the amounts
 * keep adding up to the revenue.
 */
const paidUsers = (type: Ticket['type']) => (call: Call<Person>) =>
  pageOf(soldNow(call, type).sold, call.query, (order) => {
    const buyer = call.world.get(people).get(order.buyerId);
    return {
      ...(buyer && personRecord(call.world, buyer)),
      orderId: order.id,
      payAssetCode: 'DIAMOND',
      payAssetName: '钻石',
      payAssetAmount: order.ticket.price,
      payTime: beijingTime(order.at),
    };
  });

export const liveTicket: Family = {
  digits: ['orderId'],
  endpoints: [
    get('/p/app/live/ticket/current-preview-duration', 'user', (call) => {
      const broadcast = runningFor(call, call.query);
      const all = call.world.get(tickets);
      const { single, previewSeconds } = all.settingOf(broadcast.room);
      // Whoever is admitted gets 0 remaining seconds below, as they need no preview. A 0 alone
      // therefore doesn't mean that the preview is used up; hasPermission has to be read with it.
      const hasPermission = all.admits(broadcast, call.user.id);
      return {
        roomId: broadcast.room.id,
        recordId: broadcast.id,
        living: true,
        ticketEnabled: single !== null,
        hasPermission,
        previewDurationSeconds: previewSeconds,
        remainingPreviewSeconds: hasPermission ? 0 : all.previewLeft(broadcast, call.user.id),
      };
    }),
    get('/p/app/live/ticket/permission', 'user', (call) => {
      const broadcast = runningFor(call, call.query);
      const all = call.world.get(tickets);
      // Somebody can be admitted without an order, through free entry for one. They get
      // hasPermission without type, number or remaining time. Otherwise the remaining time is
      // rounded down to whole seconds: 90,500 ms left gives 90.
      const order = all.ticketOf(broadcast, call.user.id);
      return {
        hasPermission: all.admits(broadcast, call.user.id),
        typeCode: order?.ticket.type,
        orderNo: order?.no,
        startTime: beijingTime(order?.at),
        expireTime: beijingTime(order?.until),
        remainingSeconds: order && Math.floor((order.until - clock.now()) / 1000),
      };
    }),
    post('/p/app/live/ticket/purchase', 'user', purchase),
    get('/p/app/live/ticket/configs', 'user', configs),
    get('/p/app/live/ticket/room-setting', 'user', ({ world, query }) => {
      const room = findRoom(world, query.string('roomId'));
      // In the answer the room's id stands after the spread ticket, so it wins over any id in
      // there. The ticketEnabled flag follows the single ticket alone; the monthly one has fields
      // of its own.
      const setting = world.get(tickets).settingOf(room);
      return {
        ...(setting.single && { ...ticketRecord(setting.single), typeCode: setting.single.type }),
        id: room.id,
        roomId: room.id,
        ticketEnabled: setting.single ? 1 : 0,
        ticketConfigId: setting.single?.id,
        customPrice: 0,
        allowCustomPrice: 0,
        ticketOptions: soldIn(setting).map(ticketRecord),
        monthlyTicketConfigId: setting.monthly?.id,
        monthlyTicketVersion: setting.monthlyVersion,
        previewDurationSeconds: setting.previewSeconds,
      };
    }),

    get('/p/app/live/ticket/free-duration-options', 'user', ({ world }) =>
      world.get(tickets).durations.map(({ id, code, label }) => ({ id, dictCode: code, dictLabel: label })),
    ),
    get('/p/app/live/ticket/free-user-candidates', 'user', (call) => {
      const { world, user, query } = call;
      const room = ownRoomOf(world, user.id);
      // Collected once as a set, so that marking each person on the page needs no search through
      // all the free entries.
      const free = new Set(
        world
          .get(tickets)
          .freeOf(user.id)
          .map(({ personId }) => personId),
      );
      const ids = candidates(call, query.string('candidateType'));
      return pageOf(peopleBy(call, ids, query.string('keyword')), query, (person) => ({
        ...personRecord(world, person),
        isFansTeam: world.get(fanClubs).memberOf(user.id, person.id) !== null,
        isSupervisor: world.get(moderation).supervisorsOf(room).has(person.id),
        freeGranted: free.has(person.id),
      }));
    }),
    get('/p/app/live/ticket/free-users', 'user', (call) => {
      const { world, user, query } = call;
      const entries = world.get(tickets).freeOf(user.id);
      const ids = entries.map(({ personId }) => personId);
      // The keyword is matched against people, but the page shows entries with their periods, so
      // the matches are carried back by id. An entry whose person is gone drops out here.
      const shown = new Set(peopleBy(call, ids, query.string('keyword')).map(({ id }) => id));
      return pageOf(
        entries.filter(({ personId }) => shown.has(personId)),
        query,
        (entry) => freeUserRecord(call, entry),
      );
    }),
    post('/p/app/live/ticket/free-user', 'user', (call) => {
      const userId = call.body.string('userId');
      // Anchors can't admit themselves; they get the same answer as for an unknown id. Unlike the
      // batch, this doesn't look whether the person is free already and grants again.
      if (!call.world.get(people).has(userId) || userId === call.user.id)
        throw new BusinessError('404', '用户不存在');
      letIn(call, [userId], 'FAN');
    }),
    /** Whoever is in already, or isn't there, is passed over. */
    post('/p/app/live/ticket/free-user/batch', 'user', (call) => {
      const { world, user, body } = call;
      const source = body.string('candidateType');
      const chosen = listIn(body.value('userIds'));
      // With a candidateType, everybody of that source who matches the keyword joins the ids sent
      // by hand. Without one, only those ids count.
      const matching = source
        ? peopleBy(call, candidates(call, source), body.string('keyword')).map(({ id }) => id)
        : [];
      const free = new Set(
        world
          .get(tickets)
          .freeOf(user.id)
          .map(({ personId }) => personId),
      );
      const skipped: { userId: string; reason: string }[] = [];
      // The filter also fills skipped as it goes. With userIds 5, 5 and 9, where 9 is free
      // already, the set leaves 5 and 9, then 5 is granted, 9 is skipped with its reason, and
      // successCount is 1.
      const granted = [...new Set([...chosen, ...matching])].filter((userId) => {
        const isUnknown = !world.get(people).has(userId) || userId === user.id;
        if (isUnknown) skipped.push({ userId, reason: '用户不存在' });
        else if (free.has(userId)) skipped.push({ userId, reason: '已是免费用户' });
        return !isUnknown && !free.has(userId);
      });
      // Runs even if nobody is left; the loop then does nothing and the room isn't told.
      letIn(call, granted, source || 'FAN');
      return { successCount: granted.length, skipped };
    }),
    del('/p/app/live/ticket/free-user', 'user', (call) => {
      const ids = listIn(call.body.value('userIds'));
      call.world.get(tickets).shutOut(call.user.id, ids);
      tellGrant(call, ids);
    }),

    get('/p/app/live/ticket/session-ticket-paid-users', 'user', paidUsers('SINGLE')),
    get('/p/app/live/ticket/session-monthly-paid-users', 'user', paidUsers('MONTHLY')),
    get('/p/app/live/ticket/session-ticket-statistics', 'user', (call) => {
      const { recordId, sold, revenue } = soldNow(call, 'SINGLE');
      return { recordId, ticketBuyerCount: sold.length, ticketRevenue: revenue };
    }),
    get('/p/app/live/ticket/session-monthly-statistics', 'user', (call) => {
      const { recordId, sold, revenue } = soldNow(call, 'MONTHLY');
      const broadcast = call.world.get(broadcasts).of(call.query.string('roomId'));
      // Counts whoever is watching now on a monthly ticket, including one bought in an earlier
      // broadcast, whereas monthlyBuyerCount takes only orders of this broadcast. Either can be
      // the larger: old holders raise the first, and buyers who have left lower it.
      const isMonthly = (id: string) =>
        broadcast !== null && call.world.get(tickets).ticketOf(broadcast, id)?.ticket.type === 'MONTHLY';
      return {
        recordId,
        monthlyViewerCount: [...(broadcast?.audience.keys() ?? [])].filter(isMonthly).length,
        monthlyBuyerCount: sold.length,
        monthlyRevenue: revenue,
      };
    }),
  ],
};
