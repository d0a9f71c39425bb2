/*
 * Takes three readings of the broadcast through their possible ends: a failure, a new record, and
 * an answer that comes after the viewer has gone to another room. The test holds each answer back
 * and settles it by hand, so it decides what happens while a request is open.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import {
  type LiveRuntimeSnapshotV2,
  liveRecordRuntimeV2ApiProvider,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { liveRecord, openTestRooms } from './open-test-room';
import { recordRefreshProvider } from './record-refresh';
import { roomProvider } from './room';

const clock = testClock();
afterEach(() => {
  vi.restoreAllMocks();
});

it('takes in what the service says, and nothing for a visit that is over', async () => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
  // One entry for each request, in the order of asking, so the index picks the reading to settle.
  const answers: Deferred<LiveRuntimeSnapshotV2 | null>[] = [];
  const getRoomSnapshot = vi.fn(() => {
    const answer = deferred<LiveRuntimeSnapshotV2 | null>();
    answers.push(answer);
    return answer.promise;
  });
  const rooms = openTestRooms([
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
  ]);
  const room = rooms.inside();
  const refresh = () => rooms.container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();

  const first = refresh();
  answers[0]?.reject(new Error('no line'));
  expect(await first).toBe(false);
  const second = refresh();
  // Lets the second request go out first; without an entry in the list, the optional call below
  // would settle nothing.
  await clock.pass(0);
  answers[1]?.resolve({ ...liveRecord, title: 'Later songs' });
  expect(await second).toBe(true);
  expect(room.state.record?.title).toBe('Later songs');

  const late = refresh();
  await clock.pass(2000);
  // The visit to room '8' begins while the third request is open, so the old room is no longer
  // current and the reading answers false.
  rooms.enter('audience', '8');
  answers[2]?.resolve(null);
  expect(await late).toBe(false);
  // The late null leaves the old room's stage alone, and the new room has no record.
  expect([room.state.stage, rooms.container.read(roomProvider).record]).toEqual(['audienceWatching', null]);
});
