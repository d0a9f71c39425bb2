import { expect, it } from 'vitest';
import { EventStream } from '@/core/async/event-stream';
import { FakeClock } from '@/core/async/fake-clock';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { type LiveService, liveServiceProvider } from '@/shared/media/live/live-service';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { viewerPresentProvider } from '../viewer-present';
import { viewerPictureProvider } from './viewer-picture';

it('a phone whose clock is fast doesn’t ask for a new address without end', async () => {
  const clock = FakeClock.install(Date.UTC(2026, 0, 1));
  const expired = Math.floor(Date.UTC(2025, 11, 31) / 1000).toString(16);
  let readings = 0;
  const getRoomSnapshot = async () => {
    if (++readings > 50) throw new Error('enough');
    return { ...liveRecord, playbackUrl: `http://media/s1?txSecret=${readings}&txTime=${expired}` };
  };
  const done = async () => ({ success: true, message: null });
  const player: Partial<LiveService> = {
    startAudiencePull: done,
    restartAudiencePullFromEdge: done,
    stopAudiencePull: done,
    updateAudiencePullCredential: () => true,
    setAudiencePullLifecycleCallback: (hear) => hear?.('playing', null),
    audienceVideoFrameChanges: new EventStream<boolean>(),
  };
  const { container, inside } = openTestRooms([
    override(viewerPresentProvider, () => true),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
    override(liveServiceProvider, () => player as LiveService),
  ]);
  inside(await getRoomSnapshot());
  container.read(viewerPictureProvider);
  await clock.pass(100_000);
  expect(readings).toBeLessThan(15);
  clock.restore();
});
