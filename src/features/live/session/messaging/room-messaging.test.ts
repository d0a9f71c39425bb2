import { expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { roomChannelProvider } from '../../chat/room-channel/room-channel';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { attendanceBookProvider } from './attendance';
import { roomMessagingProvider } from './room-messaging';

it('lets an anchor hear why the broadcast is over, also when that was read first', async () => {
  const clock = FakeClock.install();
  const channel = { bind: vi.fn(() => true), unbind: vi.fn() };
  const im = { addConnectionStatusListener() {}, removeConnectionStatusListener() {} };
  const book = { enter: async () => ({ runtimeSnapshot: null }), leave() {} };
  const { container, enter } = openTestRooms([
    override(currentUserIdProvider, () => '7'),
    override(roomChannelProvider, () => channel as never),
    override(imServiceProvider, () => im as never),
    override(imSessionCoordinatorProvider, () => ({ ensureLiveSession: async () => true }) as never),
    override(attendanceBookProvider, () => book as never),
  ]);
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
  clock.restore();
});
