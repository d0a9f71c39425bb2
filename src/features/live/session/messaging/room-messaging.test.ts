import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { roomChannelProvider } from '../../chat/room-channel/room-channel';
import { chatWantedSignal } from '../../room/signals/chat-wanted';
import { liveRecord, openTestRooms, testUserProvider } from '../../room/state/open-test-room';
import { attendanceBookProvider } from './attendance';
import { roomMessagingProvider } from './room-messaging';

const clock = testClock();

function open() {
  const channel = { bind: vi.fn(() => true), unbind: vi.fn() };
  const im = { addConnectionStatusListener() {}, removeConnectionStatusListener() {} };
  const book = { enter: async () => ({ runtimeSnapshot: null }), leave: vi.fn() };
  const rooms = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(roomChannelProvider, () => channel as never),
    override(imServiceProvider, () => im as never),
    override(imSessionCoordinatorProvider, () => ({ ensureLiveSession: async () => true }) as never),
    override(attendanceBookProvider, () => book as never),
  ]);
  return { ...rooms, channel, book };
}

it('lets an anchor hear why the broadcast is over, also when that was read first', async () => {
  const { container, enter, channel } = open();
  const room = enter('anchor');
  room.takeRecord(liveRecord, true);
  room.change('room entered');
  container.read(roomMessagingProvider);
  await clock.pass(100);
  expect(channel.bind).toHaveBeenCalled();

  room.takeRecord(null);
  expect(room.state.stage).toBe('anchorPreparing');
  await clock.pass(1000);
  expect(channel.unbind).not.toHaveBeenCalled();
  await clock.pass(5000);
  expect(channel.unbind).toHaveBeenCalledOnce();
});

it('tries long for an anchor, and again as soon as they have something to say', async () => {
  const { container, enter, book } = open();
  const tries = vi.spyOn(book, 'enter').mockRejectedValue(new Error('no line'));
  const room = enter('anchor');
  room.takeRecord(liveRecord, true);
  room.change('room entered');
  container.read(roomMessagingProvider);
  await clock.pass(11_000);
  expect(tries).toHaveBeenCalledTimes(4);
  await clock.pass(60_000);
  expect(tries).toHaveBeenCalledTimes(6);
  container.handle(chatWantedSignal).post();
  await clock.pass(100);
  expect(tries).toHaveBeenCalledTimes(7);
});

it('signs nobody off in the next user’s name', async () => {
  const { container, inside, channel, book } = open();
  const come = async () => {
    inside();
    container.read(roomMessagingProvider);
    await clock.pass(100);
  };
  await come();
  container.handle(testUserProvider).become('carl');
  expect(channel.unbind).toHaveBeenCalledOnce();
  expect(book.leave).not.toHaveBeenCalled();
  await come();
  inside();
  expect(book.leave.mock.calls).toMatchObject([[{ userId: 'carl' }]]);
});
