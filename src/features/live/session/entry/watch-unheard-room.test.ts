/*
 * Puts a viewer before a gate or inside a room, changes the record that the faked snapshot call
 * answers with, and lets the watcher take one look on the test clock. What came of it is read from
 * the count of entries, the let-in signals or the room's stage. Record, count and messaging
 * session are shared within one `waitAt`, so each step builds on the ones before it.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { letInSignal } from '../../room/signals/let-in';
import { liveRecord, openTestRooms, roomInfo, testUserProvider } from '../../room/state/open-test-room';
import { viewerPresentProvider } from '../viewer-present';
import { viewerEntryProvider } from './viewer-entry';
import { unheardRoomProvider } from './watch-unheard-room';

const clock = testClock();

const paid = { ...liveRecord, ticketEnabled: true, canWatch: false };
const preparing = { ...liveRecord, liveState: 'PREPARING', canWatch: false } as const;

/** A viewer who has been stopped at a gate, or let in, before a room that may change. */
function waitAt(gate: 'host not ready' | 'ticket wanted' | 'admitted', found: typeof liveRecord) {
  let record: typeof liveRecord | null = found;
  let entries = 0;
  // The override hands out this same object, so a test can end the session midway by setting the
  // flag.
  const messaging = { hasActiveUserSession: true };
  const { container, enter } = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(viewerPresentProvider, () => true),
    override(imSessionCoordinatorProvider, () => messaging as never),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot: async () => record }) as never),
    override(viewerEntryProvider, () => ({ enterAgain: async () => void entries++ }) as never),
  ]);
  const room = enter();
  room.takeInfo({ ...roomInfo, ticketEnabled: found.ticketEnabled ? 1 : 0 });
  room.takeRecord(found);
  room.change(gate);
  container.read(unheardRoomProvider);
  // Looks come 5000 ms apart, so each call covers one: those at 5, 10 and 15 s fall into calls
  // ending at 5.1, 10.2 and 15.3 s. The record is replaced before the clock moves, or the look
  // would still find the old one. The answer is the total of entries so far.
  const become = async (next: typeof liveRecord | null) => {
    record = next;
    await clock.pass(5100);
    return entries;
  };
  return { container, room, messaging, become };
}

// In the second case `canWatch` stays false and the viewer enters all the same: at the first gate
// `isOpen` asks only whether `liveState` has left PREPARING.
it.each([
  ['the host begins', 'host not ready', preparing, liveRecord],
  ['the host begins, and sells tickets', 'host not ready', preparing, paid],
  ['the host begins anew', 'host not ready', preparing, { ...liveRecord, liveRecordId: 'r2' }],
  ['the room becomes free', 'ticket wanted', paid, liveRecord],
  [
    'the host lets the viewer in',
    'ticket wanted',
    paid,
    { ...paid, canWatch: true, ticketWhitelisted: true },
  ],
] as const)('enters again when %s', async (_, gate, found, next) => {
  const { become } = waitAt(gate, found);
  // An unchanged record must not lead to an entry, so the 1 below can only come from the change.
  expect(await become(found)).toBe(0);
  expect(await become(next)).toBe(1);
});

it('leaves it to the tickets on the screen to close', async () => {
  const { container, room, become } = waitAt('ticket wanted', paid);
  room.change('buying begun');
  expect(await become(paid)).toBe(0);
  expect(container.read(letInSignal)).toHaveLength(0);
  expect(await become(liveRecord)).toBe(0);
  expect(container.read(letInSignal)).toHaveLength(1);
});

it('sees the end of a broadcast whose chat can be heard no more', async () => {
  const { room, messaging, become } = waitAt('admitted', liveRecord);
  room.change('channel bound', { boundChannelId: 'g7' });
  // With a bound channel and a live session the room counts as heard. The look returns before it
  // fetches, and the null record stays unread.
  await become(null);
  expect(room.state.stage).toBe('audienceWatching');
  messaging.hasActiveUserSession = false;
  await become(null);
  expect(room.state.stage).toBe('audienceClosed');
});
