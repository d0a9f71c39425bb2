/*
 * Checks that a viewer's room is read again when its channel is bound or the line comes back, and
 * that the list of moderators survives a change made while it is being read. `open` builds a room
 * over a made-up messaging service and a made-up repository, then reads the provider under test so
 * that it begins to listen. The tests change the room or the line by hand and poll until the
 * answers have arrived.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { liveRecord, openTestRooms, roomInfo } from '../../room/state/open-test-room';
import { ownStandingProvider } from '../../room/state/own-standing';
import { roomKeepersProvider } from '../../room/state/room-keepers';
import { roomCatchUpProvider } from './room-catch-up';

/** A viewer in the room, and what their line does. */
function open(getRoomSnapshot: () => Promise<unknown>, repository = {}) {
  // Does nothing until a connection listener is added, which then takes its place. `line` calls
  // whichever listener was added last.
  let follow = (_: ImConnectionStatus, _code: null) => {};
  const im: Partial<ImService> = {
    addMessageListener: () => {},
    removeMessageListener: () => {},
    addCommandListener: () => {},
    removeCommandListener: () => {},
    addConnectionStatusListener: (_, listener) => {
      follow = listener;
    },
    removeConnectionStatusListener: () => {},
  };
  const { container, inside } = openTestRooms([
    override(imServiceProvider, () => im as ImService),
    override(currentUserIdProvider, () => 'ben'),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
    override(liveRepositoryProvider, () => repository as never),
  ]);
  const room = inside();
  // Reading the provider is what builds it; without this nothing would listen to the room or the
  // line.
  container.read(roomCatchUpProvider);
  return { container, room, line: (status: ImConnectionStatus) => follow(status, null) };
}

test('a viewer learns that the host went away before the room’s channel was joined', async () => {
  const away = { ...liveRecord, liveState: 'PREPARING', canWatch: false };
  const { room } = open(async () => away);
  // The room still shows the stage it was opened with. The snapshot that says otherwise is asked
  // for only when a channel id appears.
  expect(room.state.stage).toBe('audienceWatching');
  room.change('channel bound', { boundChannelId: 'g7' });
  await expect.poll(() => room.state.stage).toBe('audienceAnchorAway');
});

test('a viewer who was made a moderator, or no longer is one, while the line was cut learns of it', async () => {
  let keepers: { userId: string }[] = [];
  const { container, line } = open(async () => liveRecord, {
    getRoomKeepers: async () => keepers,
    getPunishStatus: async () => null,
    getRoomInfo: async () => roomInfo,
  });
  for (const isKeeper of [true, false]) {
    keepers = isKeeper ? [{ userId: 'ben' }] : [];
    // The line goes up, down and up again, so the last step is a return and not a first
    // connection. The second round does the same with an empty list, which must take the role
    // away.
    for (const status of ['connected', 'connecting', 'connected'] as const) line(status);
    const own = () => container.read(ownStandingProvider).isSupervisor;
    await expect.poll(own).toBe(isKeeper);
  }
});

test('a moderator who is chosen while the list of them is on its way stays one', async () => {
  const answers: Deferred<{ userId: string }[]>[] = [];
  const { container } = open(async () => liveRecord, {
    getRoomKeepers: () => {
      // Each reading gets an answer of its own, so the test decides when and with what each one
      // ends.
      const answer = deferred<{ userId: string }[]>();
      answers.push(answer);
      return answer.promise;
    },
  });
  const keepers = container.handle(roomKeepersProvider);
  const reading = keepers.readAgain();
  keepers.appoint('ben', true);
  // This answer was asked for before the appointment and doesn't know of it. It must not dismiss
  // ben: the list is asked for a second time, and he stays a moderator while that is on its way.
  answers[0]?.resolve([]);
  await expect.poll(() => answers.length).toBe(2);
  expect(keepers.has('ben')).toBe(true);
  answers[1]?.resolve([{ userId: 'ben' }]);
  await reading;
  expect(keepers.has('ben')).toBe(true);
});
