/*
 * Plays a free preview through on a test clock and measures the second at which the ticket gate
 * closes. The room starts with 10 promised seconds, then the faked service answers each reading
 * according to the seconds gone by, or fails.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { override } from '@/core/state/container';
import { freeSecondsProvider } from './free-seconds';
import { liveRecord, openTestRooms } from './open-test-room';

const time = testClock();
beforeEach(() => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * With 0 seconds left canWatch is false too; with 1 or more it is true.
 */
const preview = (previewRemainingSeconds: number) => ({
  ...liveRecord,
  ticketEnabled: true,
  canWatch: previewRemainingSeconds > 0,
  previewRemainingSeconds,
});

/** When the gate closes for somebody who was promised 10 seconds; `left` is what the service says when it is asked. */
async function gateAfter(left: (second: number) => number | null): Promise<number> {
  const begun = time.now();
  const second = () => Math.round((time.now() - begun) / 1000);
  const getRoomSnapshot = async () => {
    const seconds = left(second());
    if (seconds === null) throw new Error('no line');
    return preview(seconds);
  };
  const { container, inside } = openTestRooms([
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
  ]);
  const room = inside(preview(10));
  // Reading the provider starts its countdown; without this nothing would ask the service when the
  // seconds run out.
  container.read(freeSecondsProvider);
  // The limit of 100 ends the loop when the gate never closes, and the expectation then fails with
  // 100.
  while (room.state.stage !== 'audienceTicketRequired' && second() < 100) await time.pass(1000);
  return second();
}

it.each<[string, (second: number) => number | null, number]>([
  ['when the service says so', (second) => Math.max(0, 10 - second), 10],
  ['later, when the service has begun to count later', (second) => Math.max(0, 34 - second), 34],
  ['at the time that was said, when nobody answers', () => null, 10],
])('ends a preview %s', async (_, left, second) => {
  expect(await gateAfter(left)).toBe(second);
});
