/*
 * Checks what remains of a known room when a later reading is laid over it. Both sides are built
 * from service-like JSON by `read`, so the parsing is tested along with withReading. Each case
 * changes a few fields against the shared `known` and names only the outcome it cares about.
 */
import { expect, it } from 'vitest';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { LiveRoomRuntimeStreamSnapshot } from './live-room-runtime-stream-snapshot';
import { withReading } from './runtime-reading';

const read = (info: object) =>
  LiveRoomRuntimeStreamSnapshot.fromAudienceBootstrap(
    LiveRoomNewInfoVO.fromJson({ roomId: 'r', ...info }),
    1,
  );

const known = read({
  liveRecordId: 'b1',
  currentSessionId: 's1',
  publisherSession: 'LIVING',
  roomState: 'LIVING',
  roomAvailability: 'AVAILABLE',
  audienceState: 'WATCHING',
  canChat: true,
  onlineCount: 9,
  metricsVersion: 3,
  roomStateVersion: 3,
  sessionVersion: 3,
});
/**
 * Raises three families above the 3 in `known`, or above none for the audience. Metrics are left
 * out, so a case about counts sets its own number.
 */
const newer = { roomStateVersion: 4, sessionVersion: 4, audienceStateVersion: 4 };

// The two cases about a nought differ only in metricsVersion: 3 against 3 is no news and keeps 9,
// while 4 against 3 lets the 0 through.
it.each<[string, object, Partial<LiveRoomRuntimeStreamSnapshot>]>([
  ['nothing of an older reading', { roomState: 'ENDED', roomStateVersion: 2 }, { publisherStatus: 'living' }],
  [
    'the reading where both are as new',
    { roomState: 'PAUSED', roomStateVersion: 3 },
    { publisherStatus: 'paused' },
  ],
  ['what it had where the reading is silent', newer, { availability: 'available', canChat: true }],
  [
    'the broadcast while the host is away',
    { ...newer, audienceState: 'ANCHOR_AWAY' },
    { recordId: 'b1', sessionId: 's1' },
  ],
  ['no broadcast that is over', { ...newer, audienceState: 'ENDED' }, { recordId: null, sessionId: null }],
  [
    'no states of a room that is said to be offline',
    { ...newer, liveRoom: { liveStatus: 0 } },
    { availability: 'unknown', sessionStatus: 'unknown', recordId: 'b1' },
  ],
  [
    'its count while the picture is away and nobody is counted',
    { ...newer, audienceState: 'RECOVERING', metricsVersion: 3, onlineCount: 0 },
    { metrics: { onlineCount: 9, peakOnlineCount: 0, totalViews: 0 } },
  ],
  [
    'a nought that is news',
    { ...newer, audienceState: 'RECOVERING', metricsVersion: 4, onlineCount: 0 },
    { metrics: { onlineCount: 0, peakOnlineCount: 0, totalViews: 0 } },
  ],
])('keeps %s', (_, info, expected) => {
  expect(withReading(known, read(info))).toMatchObject(expected);
});

it('trusts no reading that is of two rooms at once', () => {
  // The 9 comes out as 0, so this reading can't displace metrics already numbered 1 or more.
  expect(read({ liveRoom: { roomId: 'q' }, metricsVersion: 9 })).toMatchObject({
    stale: true,
    compensating: true,
    versions: { metricsVersion: 0 },
  });
  // A blank id names no second room.
  expect(read({ liveRoom: { roomId: ' ' }, metricsVersion: 9 }).stale).toBe(false);
});
