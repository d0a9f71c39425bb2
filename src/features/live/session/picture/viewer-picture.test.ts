/*
 * Runs the viewer's picture against a player that logs starts, restarts, stops and suspensions.
 * `watch` opens a test room and reads viewerPictureProvider, which starts the controller. The
 * tests then pass time or hand the room new records, and judge by the number of readings or by the
 * order of the player's calls.
 */
import { expect, it } from 'vitest';
import { EventStream } from '@/core/async/event-stream';
import { testClock } from '@/core/async/test-clock';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { type LiveService, liveServiceProvider } from '@/shared/media/live/live-service';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { viewerPresentProvider } from '../viewer-present';
import { viewerPictureProvider } from './viewer-picture';

const clock = testClock(Date.UTC(2026, 0, 1));

/** Somebody watches a broadcast that plays at once. */
async function watch(getRoomSnapshot = async () => liveRecord) {
  const calls: string[] = [];
  const done = (name: string) => async () => {
    calls.push(name);
    return { success: true, message: null };
  };
  const player: Partial<LiveService> = {
    startAudiencePull: done('start'),
    restartAudiencePullFromEdge: done('restart'),
    stopAudiencePull: done('stop'),
    suspendAudiencePullPreservingFrame: done('suspend'),
    updateAudiencePullCredential: () => true,
    setAudiencePullLifecycleCallback: (hear) => hear?.('playing', null),
    audienceVideoFrameChanges: new EventStream<boolean>(),
  };
  const { container, inside } = openTestRooms([
    override(viewerPresentProvider, () => true),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
    override(liveServiceProvider, () => player as LiveService),
  ]);
  const room = inside(await getRoomSnapshot());
  // The room has to be open by now: without a visit the controller's `start` returns at once.
  container.read(viewerPictureProvider);
  return { container, room, calls };
}

it('a phone whose clock is fast doesn’t ask for a new address without end', async () => {
  const expired = Math.floor(Date.UTC(2025, 11, 31) / 1000).toString(16);
  let readings = 0;
  await watch(async () => {
    if (++readings > 50) throw new Error('enough');
    return { ...liveRecord, playbackUrl: `http://media/s1?txSecret=${readings}&txTime=${expired}` };
  });
  // The address ran out a day ago, so the wait is the larger of 30 s and a negative number: about
  // three renewals in 100 s. Without that floor each new address would ask for the next one at
  // once.
  await clock.pass(100_000);
  expect(readings).toBeLessThan(15);
});

it.each(['the broadcast ends', 'the viewer leaves'])(
  'the last picture of a host who is away stands until %s',
  async (end) => {
    const { container, room, calls } = await watch();
    room.takeRecord({ ...liveRecord, liveState: 'PREPARING', canWatch: false });
    expect(calls).toEqual(['start', 'suspend']);
    if (end === 'the broadcast ends') room.takeRecord(null);
    else container.handle(currentVisitProvider).begin('audience', '8');
    // Both ways end in `letGo`. On disposal `follow(null)` comes after it but finds no address to
    // give up, so `stop` is logged once.
    expect(calls).toEqual(['start', 'suspend', 'stop']);
  },
);
