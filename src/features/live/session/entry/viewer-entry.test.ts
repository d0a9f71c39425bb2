/*
 * Sends viewers through `ViewerEntry` with prepared answers and checks the stage at which they end
 * up. `goTo` sets the account, opens the room and its page and runs the entry while the test clock
 * moves; the cases differ in account, record and whether the room can be read.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { liveRecord, openTestRooms, roomInfo, testUserProvider } from '../../room/state/open-test-room';
import { roomPageProvider } from '../leave-room';
import { recordPermissionProvider } from './record-permission';
import { viewerEntryProvider } from './viewer-entry';

const clock = testClock();

/**
 * The records build on each other: `paid` lets nobody watch without a ticket, `preview` adds 30
 * free seconds to it.
 */
const paid = { ...liveRecord, ticketEnabled: true, canWatch: false };
const preview = { ...paid, canWatch: true, previewRemainingSeconds: 30 };

/** Somebody on the page of a room that answers, or doesn't. */
async function goTo(record: typeof liveRecord, user: string | null, getRoomInfo = async () => roomInfo) {
  const { container, enter } = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(recordPermissionProvider, () => ({ status: 'data', data: true }) as never),
    override(liveRepositoryProvider, () => ({ getRoomInfo }) as never),
    override(liveRecordRuntimeRepositoryV2Provider, () => ({ getRoomSnapshot: async () => record }) as never),
  ]);
  // Comes before the entry, which reads the account when it decides who is admitted.
  container.handle(testUserProvider).become(user);
  const room = enter();
  const screen = { container, isShown: true } as ScreenContext;
  // `enterAgain` finds its screen through this provider; without a page there, the return of the
  // network would lead to nothing.
  container.handle(roomPageProvider).isOn(screen);
  // Both are started before either is awaited, so that whatever waits on the test clock during the
  // entry can go on.
  await Promise.all([container.handle(viewerEntryProvider).enter(screen), clock.pass(100)]);
  return { container, room };
}

// The second and third rows share one record and differ only in the account: 30 free seconds admit
// 'ben' but leave a guest at the gate.
it.each([
  ['somebody without a ticket', 'ben', paid, 'audienceTicketRequired'],
  ['somebody with free seconds', 'ben', preview, 'audienceWatching'],
  ['a guest, who has no free seconds', null, preview, 'audienceTicketRequired'],
  ['somebody with a ticket', 'ben', { ...paid, canWatch: true, ticketEntitled: true }, 'audienceWatching'],
])('leads %s to where they belong', async (_, user, record, stage) => {
  const { room } = await goTo(record, user);
  expect(room.state.stage).toBe(stage);
});

it('goes on by itself when the network is back', async () => {
  // Holds a single failure: the first reading pops it, and the next finds the array empty and
  // falls back to `roomInfo`.
  const answers = [Promise.reject(new NetworkException('No internet connection', null, 'connection'))];
  const { container, room } = await goTo(liveRecord, 'ben', async () => answers.pop() ?? roomInfo);
  // A lost line isn't an `ApiException`, so the entry stays open to another try instead of ending
  // as refused.
  expect(container.read(viewerEntryProvider)).toBe('unreachable');
  // The listener starts the second entry without handing back a promise, hence the clock is moved
  // on before the stage is checked.
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await clock.pass(100);
  expect(room.state.stage).toBe('audienceWatching');
});
