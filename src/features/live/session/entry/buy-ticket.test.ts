import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { liveTicketRepositoryProvider } from '../../tickets/data/live-ticket-repository';
import { buyTicket } from './buy-ticket';

it('offers the tickets once, though the preview ends while its viewer looks at them', async () => {
  const asked = deferred<never>();
  const listConfigs = vi.fn(() => asked.promise);
  const { container, inside } = openTestRooms([
    override(currentUserIdProvider, () => 'ben'),
    override(liveTicketRepositoryProvider, () => ({ listConfigs }) as never),
  ]);
  const room = inside({ ...liveRecord, ticketEnabled: true, previewRemainingSeconds: 30 });
  const screen = { container, isShown: true } as ScreenContext;
  const fromCard = buyTicket(screen);
  room.change('free seconds over');
  const atGate = buyTicket(screen);
  await expect.poll(() => listConfigs).toHaveBeenCalled();
  asked.reject(new Error('no line'));
  expect([await fromCard, await atGate]).toEqual(['dismissed', 'dismissed']);
  expect(listConfigs).toHaveBeenCalledTimes(1);
  expect(room.state.stage).toBe('audienceTicketRequired');
});
