/*
 * Checks that the counts of one broadcast don't outlive it, once for an anchor and once for a
 * viewer. Both tests give the room a first broadcast with 9 people, move it on to 'r2', and look
 * at the counts after a second on the test clock.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { liveRecord, openTestRooms } from './open-test-room';
import { roomMetricsProvider } from './room-metrics';

const clock = testClock();

function open(role: 'anchor' | 'audience') {
  const { container, enter } = openTestRooms();
  const room = enter(role);
  const counts = container.handle(roomMetricsProvider);
  return { container, room, counts };
}

const crowd = { onlineCount: 9, peakOnlineCount: 12, totalViews: 30, heat: 4, topUsers: null };
const nobody = { onlineCount: 0, peakOnlineCount: 0, totalViews: 0, displayHeat: 4, metricsVersion: 5 };

test('an anchor’s next broadcast begins without the last one’s viewers', async () => {
  const { room, counts } = open('anchor');
  room.takeRecord(liveRecord, true);
  counts.hear(crowd, 5);
  await clock.pass(1000);
  expect(counts.state).toMatchObject({ onlineCount: 9, totalViews: 30 });
  // The new liveRecordId is what makes this another broadcast. The room learns of it before the
  // zeros arrive, which then have to replace 9 and 30.
  room.takeRecord({ ...liveRecord, liveRecordId: 'r2' }, true);
  counts.take(nobody);
  await clock.pass(1000);
  expect(counts.state).toMatchObject({ onlineCount: 0, totalViews: 0 });
});

test('a viewer’s next broadcast has the counts that came with it', async () => {
  const { room, counts } = open('audience');
  const info = (liveRecordId: string, onlineCount: number, metricsVersion: number) =>
    room.takeInfo(LiveRoomNewInfoVO.fromJson({ roomId: '7', liveRecordId, onlineCount, metricsVersion }));
  info('r1', 9, 5);
  room.change('broadcast over');
  room.change('entering');
  // The second broadcast comes with metricsVersion 1, lower than the 5 of the first. Its count of
  // 2 has to show all the same, so versions can't be compared across broadcasts.
  info('r2', 2, 1);
  await clock.pass(1000);
  expect(counts.state.onlineCount).toBe(2);
});
