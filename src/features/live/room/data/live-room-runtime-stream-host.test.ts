/*
 * Drives the room host through a container in which a fake `getRoomInfo` stands in for the
 * service. Every reading stays open until its test resolves or rejects it, and time moves only
 * with the test clock, so each test decides what comes first. Failures, gaps and late answers are
 * played out this way and checked by what the host shows and by how many readings it began.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { type LiveApi, liveApiProvider } from '@/core/network/api/live/live-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { Container, override } from '@/core/state/container';
import { metricsUpdatedBody } from '@/shared/im/live-room/im-live-room-event-envelope';
import { liveRoomRuntimeStreamHostProvider } from './live-room-runtime-stream-host';

const clock = testClock();
// Failed readings are part of these tests, and the host warns of each one.
beforeEach(() => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});

const info = (roomId: string, onlineCount: number, metricsVersion: number) =>
  LiveRoomNewInfoVO.fromJson({ roomId, onlineCount, metricsVersion });

function open() {
  const readings: (Deferred<LiveRoomNewInfoVO> & { readonly roomId: string })[] = [];
  // Kept in the order they began, so `readings.length` counts calls that reached the service and
  // `readings.at(-1)` is the newest.
  const getRoomInfo: LiveApi['getRoomInfo'] = ({ roomId }) => {
    const reading = { ...deferred<LiveRoomNewInfoVO>(), roomId };
    readings.push(reading);
    return reading.promise;
  };
  const container = new Container({
    overrides: [override(liveApiProvider, () => ({ getRoomInfo }) as LiveApi)],
  });
  const host = container.handle(liveRoomRuntimeStreamHostProvider);
  // Sends a count for room a; the version also makes the dedupe key, so different versions have
  // different keys.
  const count = (onlineCount: number, eventVersion: number) =>
    host.ingest({
      ...metricsUpdatedBody.fromJson({ onlineCount }),
      roomId: 'a',
      kind: 'event',
      type: 'metrics_updated',
      eventFamily: 'metrics',
      eventVersion,
      eventId: null,
      dedupeKey: `${eventVersion}`,
      sentAt: clock.now(),
    });
  return { container, host, readings, count, counted: () => host.state?.metrics.onlineCount };
}

it('draws the last of many counts with the next frame', async () => {
  const { host, count, counted } = open();
  host.startFromAudienceBootstrap(info('a', 5, 1));
  for (let version = 2; version < 9; version++) count(version * 10, version);
  // Versions 2 to 8 follow without a gap, and counts are published without a flush, so the state
  // still has the bootstrap's 5.
  expect(counted()).toBe(5);
  await clock.pass(20);
  expect(counted()).toBe(80);
});

it('reads again after a gap, and takes no count from a reading that is older than what it has', async () => {
  const { host, readings, count, counted } = open();
  host.startFromAudienceBootstrap(info('a', 5, 1));
  count(30, 3);
  count(50, 5);
  // Version 3 after 1 began the reading; the gap before 5 came while it was open and joined it.
  expect(readings).toHaveLength(1);
  readings[0]?.resolve(info('a', 40, 4));
  await clock.pass(20);
  expect(counted()).toBe(50);
});

it('leaves a room alone after three failures, but not after any number of readings that went well', async () => {
  const { host, readings } = open();
  host.startFromAudienceBootstrap(info('a', 1, 1));
  for (let time = 0; time < 6; time++) {
    // Urgent, so the back-off of the failure before doesn't stop it; only the limit of attempts
    // could.
    void host.markStaleAndCompensate('imReconnect', 'a');
    readings.at(-1)?.reject(new Error('offline'));
    await clock.pass(10);
    void host.markStaleAndCompensate('imReconnect', 'a');
    readings.at(-1)?.resolve(info('a', time, time + 2));
    await clock.pass(10);
  }
  // Each round fails once and then succeeds, which sets the attempts back to 0: 6 × 2 = 12
  // readings, the last with count 5.
  expect([readings.length, host.state?.stale, host.state?.metrics.onlineCount]).toEqual([12, false, 5]);

  for (let time = 0; time < 6; time++) {
    void host.markStaleAndCompensate('imReconnect', 'a');
    readings.at(-1)?.reject(new Error('offline'));
    await clock.pass(10);
  }
  // Three more begin, 12 + 3 = 15, and the other three asks are refused.
  expect([readings.length, host.state?.stale, host.state?.compensating]).toEqual([15, true, false]);
});

it('waits longer after each failure, unless a reading can’t wait', async () => {
  const { host, readings } = open();
  const ask = async (after: number) => {
    await clock.pass(after);
    void host.requestCompensation('manual', 'a');
    readings.at(-1)?.reject(new Error('offline'));
    await clock.pass(0);
    return readings.length;
  };
  // At 2999 ms the back-off of 2000 is over, but the same reason waits 3000. The second failure
  // doubles the back-off to 4000, so 6999 is too early and 7000 isn't.
  expect([await ask(0), await ask(2999), await ask(1), await ask(3999), await ask(1)]).toEqual([
    1, 1, 2, 2, 3,
  ]);
});

it('reads once more for whoever asked during a reading', async () => {
  const { host, readings } = open();
  void host.requestCompensation('versionGap', 'a');
  const joined = host.requestCompensation('imReconnect', 'a');
  // Takes the place of `imReconnect` as the one that waits, so three asks make two readings.
  void host.requestCompensation('foregroundResume', 'a');
  readings[0]?.resolve(info('a', 7, 1));
  expect((await joined)?.metrics.onlineCount).toBe(7);
  await clock.pass(0);
  expect(readings).toHaveLength(2);
});

it('lets a late answer about the former room change nothing in the next', async () => {
  const { host, readings } = open();
  host.startFromAudienceBootstrap(info('a', 1, 1));
  void host.requestCompensation('manual', 'a');
  host.startFromAudienceBootstrap(info('b', 2, 1));
  void host.requestCompensation('manual', 'b');
  readings[0]?.resolve(info('a', 99, 9));
  await clock.pass(0);
  expect(host.state).toMatchObject({ roomId: 'b', metrics: { onlineCount: 2 }, compensating: true });

  // Joins the open reading of b, which the end of a's reading has left in place.
  void host.requestCompensation('imReconnect', 'b');
  expect(readings.map(({ roomId }) => roomId)).toEqual(['a', 'b']);
  readings[1]?.resolve(info('b', 3, 2));
  await clock.pass(0);
  expect(host.state?.metrics.onlineCount).toBe(3);
});
