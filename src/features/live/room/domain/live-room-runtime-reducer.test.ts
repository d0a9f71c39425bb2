/*
 * Puts messages to the reducer and checks its verdict and the room that results. Single messages
 * are judged against one fixed room, each built by overriding a message that says nothing. The
 * long test keeps a true state, tells each change of it late, sometimes twice and out of order,
 * mixes in whole readings, and expects the reduced room to catch up with the truth each time the
 * queue is empty.
 */
import { expect, it } from 'vitest';
import type { LiveRoomRuntimeEvent, LiveRoomRuntimeEventFamily } from './live-room-runtime-event';
import { LiveRoomRuntimeReducer } from './live-room-runtime-reducer';
import { LiveRoomRuntimeStreamSnapshot } from './live-room-runtime-stream-snapshot';
import { runtimeFamilies, runtimeFamilyNames } from './runtime-families';
import { withReading } from './runtime-reading';

/**
 * The base of the messages here. Its version 1 is already stale for the `roomState` of `room`,
 * which stands at 3, so cases of that family bring their own number.
 */
const silent: LiveRoomRuntimeEvent = {
  roomId: 'r',
  family: 'roomState',
  version: 1,
  occurredAt: 1,
  recordId: null,
  sessionId: null,
  generation: null,
  pushAttemptId: null,
  credentialVersion: null,
  onlineCount: null,
  peakOnlineCount: null,
  totalViews: null,
  heat: null,
  topUsers: null,
  liveStatus: null,
  roomStateText: null,
  pauseReason: null,
  sessionStatus: null,
  mediaHealth: null,
  availability: null,
  endConfirmation: null,
  ingestType: null,
  audienceState: null,
  canWatch: null,
  canChat: null,
  resumeAvailable: null,
  resumeDeadline: null,
  playbackSourceVersion: null,
};

/**
 * Bound to a broadcast, a sender and an attempt. Only `roomState` has been counted so far; the
 * other families stand at 0, so their first message shows no gap whatever its number.
 */
const room: LiveRoomRuntimeStreamSnapshot = {
  ...LiveRoomRuntimeStreamSnapshot.of('r'),
  recordId: 'b1',
  sessionId: 's8',
  generation: 8,
  pushAttemptId: 'p1',
  credentialVersion: 4,
  versions: { ...LiveRoomRuntimeStreamSnapshot.of('r').versions, roomStateVersion: 3 },
};
/**
 * Names the room's own broadcast and sender, and 4 follows directly on its 3. Most cases depart
 * from this.
 */
const fenced = { recordId: 'b1', sessionId: 's8', generation: 8, version: 4 };

// After the name come the changes, the reason for dropping and the reason for reading again. The
// two are independent: version 5 after 3 is accepted and still asks for a reading, while a
// repeated 3 is dropped without one. Another attempt passes with credential 5, which is above the
// room's 4, but not with 4.
it.each<[string, Partial<LiveRoomRuntimeEvent>, string | null, string | null]>([
  ['the next', fenced, null, null],
  ['one after a gap', { ...fenced, version: 5 }, null, 'versionGap'],
  ['the same again', { ...fenced, version: 3 }, 'stale_version', null],
  ['one without a number', { ...fenced, version: 0 }, 'missing_event_version', null],
  ['one of no room', { ...fenced, roomId: ' ' }, 'empty_room_id', null],
  ['one of another room', { ...fenced, roomId: 'q' }, 'room_mismatch', null],
  ['another broadcast', { ...fenced, recordId: 'b2' }, 'record_mismatch', 'roomStateUnknown'],
  ['a former sender', { ...fenced, generation: 7 }, 'stale_generation', 'roomStateUnknown'],
  ['two senders at once', { ...fenced, sessionId: 's9' }, 'session_mismatch', 'roomStateUnknown'],
  ['a new sender', { ...fenced, sessionId: 's9', generation: 9 }, null, null],
  [
    'another attempt',
    { ...fenced, pushAttemptId: 'p2', credentialVersion: 4 },
    'stale_push_attempt',
    'roomStateUnknown',
  ],
  ['a new attempt', { ...fenced, pushAttemptId: 'p2', credentialVersion: 5 }, null, null],
  ['an old credential', { ...fenced, credentialVersion: 3 }, 'stale_credential_version', 'roomStateUnknown'],
  ['one of no broadcast', { version: 4 }, null, 'roomStateUnknown'],
  [
    'the end of no broadcast',
    { version: 4, audienceState: 'ended' },
    'missing_event_fence',
    'roomStateUnknown',
  ],
  ['heat, which has no broadcast', { family: 'heat', heat: 5 }, null, null],
  ['health that isn’t said', { ...fenced, family: 'mediaHealth' }, null, 'contractFieldMissing'],
])('judges %s', (_, event, dropReason, syncReason) => {
  const result = LiveRoomRuntimeReducer.reduce(room, { ...silent, ...event });
  expect(result).toMatchObject({ accepted: dropReason === null, dropReason, syncReason });
  // The very same object, not an equal one: a dropped message leaves the room untouched.
  if (dropReason) expect(result.snapshot).toBe(room);
});

it('leaves nothing of an ended broadcast to take up', () => {
  // The message itself says `canWatch: true`, which must lose against the end of the broadcast.
  const event = {
    ...silent,
    ...fenced,
    family: 'audienceState',
    audienceState: 'ended',
    canWatch: true,
  } as const;
  expect(LiveRoomRuntimeReducer.reduce({ ...room, canWatch: true }, event).snapshot).toMatchObject({
    publisherStatus: 'ended',
    canWatch: false,
    recordId: null,
    sessionId: null,
    generation: null,
  });
});

it('ends where the newest of each family says, however late, often and disordered it was told', () => {
  // A fixed seed gives the same run each time, so a failure can be repeated.
  const random = seeded(20_260_401);
  // A whole number from 0 to `count` - 1.
  const below = (count: number) => Math.floor(random() * count);
  const oneOf = <T>(...values: readonly T[]) => values[below(values.length)] as T;

  let time = 1;
  let truth: LiveRoomRuntimeStreamSnapshot = { ...room, pushAttemptId: null, credentialVersion: null };
  let deliveries: {
    readonly at: number;
    readonly told: LiveRoomRuntimeEvent | LiveRoomRuntimeStreamSnapshot;
  }[] = [];
  // The key is the place in the queue plus 0 to 39. The message at place 10 gets 10 to 49, so it
  // can arrive after the one at 48 but not after the one at 49, as equal keys keep their order.
  const deliver = (told: (typeof deliveries)[number]['told']) =>
    deliveries.push({ at: deliveries.length + below(40), told });

  // The truth changes first and is told afterwards, so the message carries the new values. The
  // family's number rises by exactly 1, while the time may stand still. About one message in five
  // is queued twice, and the second must change nothing.
  const change = (family: LiveRoomRuntimeEventFamily, part: Partial<LiveRoomRuntimeStreamSnapshot>) => {
    const key = `${family}Version` as const;
    truth = { ...truth, ...part, versions: { ...truth.versions, [key]: truth.versions[key] + 1 } };
    time += below(3);
    const event = { ...eventOf(truth, family), version: truth.versions[key], occurredAt: time };
    deliver(event);
    if (below(5) === 0) deliver(event);
  };
  const changes: (() => void)[] = [
    () =>
      change('metrics', { metrics: { onlineCount: 1 + below(99), peakOnlineCount: 99, totalViews: time } }),
    () => change('heat', { heat: below(1e6) }),
    () =>
      change('roomState', {
        publisherStatus: oneOf('living', 'paused'),
        availability: oneOf('available', 'unavailable'),
      }),
    () => change('mediaHealth', { mediaHealth: oneOf('healthy', 'degraded', 'interrupted') }),
    () =>
      change('audienceState', {
        audienceState: oneOf('watching', 'weakNetwork', 'anchorAway'),
        canWatch: oneOf(true, false),
      }),
    () => change('playbackSource', { playbackSourceVersion: (truth.playbackSourceVersion ?? 0) + 1 }),
    () => {
      // Drawn as often as the others, but it acts only one time in twenty, so that a sender lasts
      // for a while.
      if (below(20) > 0) return;
      // Messages of the former sender that are still in the queue now have a lower generation and
      // must be dropped when they come in later.
      const generation = (truth.generation ?? 0) + 1;
      change('session', {
        generation,
        sessionId: `s${generation}`,
        sessionStatus: oneOf('living', 'paused'),
      });
      // Another sender is another picture, of which everything is told anew.
      for (const family of ['roomState', 'mediaHealth', 'audienceState', 'playbackSource'] as const)
        change(family, {});
    },
    () => below(4) === 0 && deliver({ ...truth, receivedAt: time }),
  ];

  // Carried over from round to round, so an early mistake isn't wiped out by a fresh start.
  let state: LiveRoomRuntimeStreamSnapshot = truth;
  // Each value stands beside its field's name, so a failure shows which field is wrong. Only
  // fields that some family speaks for are compared.
  const said = (of: LiveRoomRuntimeStreamSnapshot) =>
    runtimeFamilyNames.map((family) => runtimeFamilies[family].speaksFor.map((field) => [field, of[field]]));
  // All has come in 200 times on the way, and each time the room must be right.
  for (let count = 0; count < 10_000; count += deliveries.length) {
    // Emptied before the changes run, since `deliver` pushes into whatever list this variable
    // holds. A round may exceed 50, as a new sender queues several messages at once.
    deliveries = [];
    while (deliveries.length < 50) oneOf(...changes)();
    for (const { told } of deliveries.sort((a, b) => a.at - b.at)) {
      state =
        'family' in told
          ? (LiveRoomRuntimeReducer.reduce(state, told).snapshot ?? state)
          : withReading(state, told);
    }
    // Compared only once the whole queue is in; before that the room may rightly lag behind.
    expect([said(state), state.versions]).toEqual([said(truth), truth.versions]);
  }
});

/** A message tells more than its own family's fields, as the service's do. */
function eventOf(
  truth: LiveRoomRuntimeStreamSnapshot,
  family: LiveRoomRuntimeEventFamily,
): LiveRoomRuntimeEvent {
  const { metrics, heat, publisherStatus, ...facts } = truth;
  // Metrics and heat go out without naming a broadcast, which the reducer accepts from these two
  // families even when the room is bound to one.
  if (family === 'metrics') return { ...silent, family, ...metrics, heat, topUsers: [] };
  if (family === 'heat') return { ...silent, family, heat };
  const { recordId, sessionId, generation, sessionStatus, mediaHealth, availability } = facts;
  const { audienceState, canWatch, playbackSourceVersion } = facts;
  const fence = { recordId, sessionId, generation };
  const watching = { audienceState, canWatch, playbackSourceVersion };
  const roomStateText = publisherStatus.toUpperCase();
  return {
    ...silent,
    ...fence,
    ...watching,
    family,
    sessionStatus,
    mediaHealth,
    availability,
    roomStateText,
  };
}

/**
 * A linear congruential generator. `Math.imul` keeps the low 32 bits, `>>> 0` makes the sum an
 * unsigned 32-bit number, and the division brings it to 0 or more and below 1.
 */
function seeded(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
}
