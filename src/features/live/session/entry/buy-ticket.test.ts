/*
 * Tries `buyTicket` on a room with tickets and 30 free seconds left, with a repository that can do
 * nothing but list offers. One case asks twice while that list is still pending, the other asks
 * first from a covered page and then from one on top.
 */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { liveTicketRepositoryProvider } from '../../tickets/data/live-ticket-repository';
import { buyTicket } from './buy-ticket';

function openPaidRoom(listConfigs: () => Promise<unknown>) {
  const { container, inside } = openTestRooms([
    override(currentUserIdProvider, () => 'ben'),
    override(liveTicketRepositoryProvider, () => ({ listConfigs }) as never),
    override(liveRecordRuntimeV2ApiProvider, () => ({}) as never),
  ]);
  return { container, room: inside({ ...liveRecord, ticketEnabled: true, previewRemainingSeconds: 30 }) };
}

it('offers the tickets once, though the preview ends while its viewer looks at them', async () => {
  // Stays unanswered until the test rejects it, so the second call is sure to come while the first
  // is running.
  const asked = deferred<never>();
  const listConfigs = vi.fn(() => asked.promise);
  const { container, room } = openPaidRoom(listConfigs);
  const screen = { container, isShown: true } as ScreenContext;
  const fromCard = buyTicket(screen);
  room.change('free seconds over');
  const atGate = buyTicket(screen);
  await expect.poll(() => listConfigs).toHaveBeenCalled();
  asked.reject(new Error('no line'));
  // The failed list becomes null in `offer`, which gives 'dismissed', and both callers receive
  // that one outcome.
  expect([await fromCard, await atGate]).toEqual(['dismissed', 'dismissed']);
  expect(listConfigs).toHaveBeenCalledTimes(1);
  expect(room.state.stage).toBe('audienceTicketRequired');
});

it('doesn’t offer them over what the viewer of a preview has gone on to', async () => {
  const offer = { id: 't1', ticketTypeCode: 'SINGLE', payAssetAmount: 10, payAssetCode: 'DIAMOND' };
  const { container } = openPaidRoom(async () => [offer]);
  const open = vi.fn(async () => undefined);
  const offered = async (isOnTop: boolean) => {
    await buyTicket({ container, isShown: true, isOnTop, open } as unknown as ScreenContext);
    return open.mock.calls.length;
  };
  // The elements are evaluated in order and the count is a running total: 0 after the covered
  // page, 1 once the page on top has opened the sheet.
  expect([await offered(false), await offered(true)]).toEqual([0, 1]);
});
