/*
 * Checks, against a running service with its seeded world, that the diamond totals reported about
 * tickets agree with the records behind them. The first test buys tickets through the app's own
 * calls and holds the anchor's statistics and buyer lists against the ledger. The second holds one
 * buyer's total against the list of what they gave. Both share the one service, so purchases of
 * the first are still there for the second.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { liveTestApp, testApp } from '../../test-app';
import { broadcasts } from '../../world/live/broadcasts';
import { tickets } from '../../world/live/tickets';
import { type Account, ledger } from '../../world/money/ledger';
import { people } from '../../world/people/people';

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

it('tells an anchor of exactly those diamonds that the ledger has taken from the buyers', async () => {
  const { world } = service;
  const [book, all] = [world.get(ledger), world.get(tickets)];
  const broadcast = world
    .get(broadcasts)
    .all()
    .find(({ room }) => all.settingOf(room).monthly);
  if (!broadcast) throw new Error('No seeded room sells both tickets');
  const { id: liveRecordId, room } = broadcast;
  const anchor = liveTestApp(service, room.anchorId).ticket;
  const { roomId } = { roomId: room.id };
  // A purchase is refused to whoever already has a ticket or free entry, so only people not yet
  // admitted can serve as buyers.
  const isNew = (id: string) => id !== room.anchorId && !all.admits(broadcast, id);
  const buyers = [...world.get(people).keys()].filter(isNew).slice(0, 60);

  for (const [at, personId] of buyers.entries()) {
    const wallet: Account = { personId, type: 'WALLET', asset: 'DIAMOND' };
    // Each buyer is given 1000 diamonds before buying, so that the ticket can be paid for.
    const moves = [{ from: null, to: wallet, amount: 1000 }];
    book.book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
    // Every fourth buyer, from the first on, takes the monthly ticket: of sixty, 15 buy MONTHLY
    // and 45 SINGLE.
    const ticketTypeCode = at % 4 ? 'SINGLE' : 'MONTHLY';
    await liveTestApp(service, personId).ticket.purchase({ roomId, liveRecordId, ticketTypeCode });
  }

  // Adds up what the ledger booked under each order's number, not the ticket's price. An order
  // without an entry counts as 0, so a priced ticket that was never charged makes the comparison
  // fail.
  const taken = (type: string) =>
    all.orders
      .filter((order) => order.recordId === liveRecordId && order.ticket.type === type)
      .map(({ no }) => book.entries.find((entry) => entry.bizType === 'ticket_buy' && entry.bizNo === no))
      .reduce((sum, entry) => sum + (entry?.moves[0]?.amount ?? 0), 0);
  // Sums pages 1 to 4, so all buyers of one kind must fit into four pages for the totals to match.
  const listed = async (read: typeof anchor.listSessionTicketPaidUsers) => {
    const pages = await Promise.all([1, 2, 3, 4].map((current) => read({ roomId, current })));
    return pages.flatMap(({ records }) => records).reduce((sum, buyer) => sum + buyer.payAssetAmount, 0);
  };
  const { ticketRevenue } = await anchor.getSessionTicketStatistics({ roomId });
  const { monthlyRevenue } = await anchor.getSessionMonthlyStatistics({ roomId });
  expect([ticketRevenue, await listed(anchor.listSessionTicketPaidUsers)]).toEqual([
    taken('SINGLE'),
    taken('SINGLE'),
  ]);
  expect([monthlyRevenue, await listed(anchor.listSessionMonthlyPaidUsers)]).toEqual([
    taken('MONTHLY'),
    taken('MONTHLY'),
  ]);
});

it('counts tickets in what somebody has given, as the list of it does', async () => {
  const userId = service.world.get(tickets).orders[0]?.buyerId ?? '';
  const { gift } = liveTestApp(service, userId);
  // Only one page is read, so the sum is complete only while this person's list has no more than
  // 100 entries.
  const asked = { current: 1, size: 100, startTime: null, endTime: null };
  const { records } = await gift.pageSendGiftRecords(asked);
  const given = records.reduce((sum, { price }) => sum + price, 0);
  expect((await testApp(service, userId).stats.queryUserStats({ userId }))?.sendDiamondTotal).toBe(given);
});
