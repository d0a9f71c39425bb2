/*
 * Pins down how status words, family names and whole messages are read into one runtime event,
 * whether they come as an enveloped event or as a bare command.
 */
import { expect, it } from 'vitest';
import { roomStateChangedBody } from '@/shared/im/live-room/im-live-room-event-envelope';
import { metricsEventOfCommand } from '@/shared/im/live-room/im-live-room-metrics-event';
import { familyOf, liveStatusOf, runtimeEventOf } from './runtime-event-of';

// A numeral passes through as its number, even 7, which no word here gives; an unknown word gives
// null, distinct from the 0 of "off".
it.each([
  ['LIVING', 1],
  [' resumed ', 1],
  ['anchor-away', 2],
  ['temporary_left', 2],
  ['RECOVERING', 2],
  ['closed', 3],
  ['off', 0],
  ['7', 7],
  ['x', null],
  ['', null],
])('takes "%s" for %s', (word, status) => expect(liveStatusOf(word)).toBe(status));

// Plain objects inherit "toString", so a bare lookup by key would find a function instead of null.
it.each([
  [' room_state_changed ', 'roomState'],
  ['heat', 'heat'],
  ['toString', null],
  [null, null],
])('knows the family of %s', (word, family) => expect(familyOf(word)).toBe(family));

it('reads the health of the picture as no state of the room', () => {
  const body = roomStateChangedBody.fromJson({
    state: 'DEGRADED',
    mediaHealth: 'DEGRADED',
    liveRecordId: 'b1',
  });
  const frame = { roomId: 'r', dedupeKey: 'k', sentAt: 5, kind: 'event', eventId: null } as const;
  const envelope = { ...body, ...frame, state: 'DEGRADED', eventFamily: 'media_health', eventVersion: 3 };
  // The time is the frame's sentAt of 5, not the 9 passed in, and "DEGRADED" must not surface as a
  // room state.
  expect(runtimeEventOf({ ...envelope, type: 'media_health_changed' }, 9)).toMatchObject({
    family: 'mediaHealth',
    version: 3,
    occurredAt: 5,
    mediaHealth: 'degraded',
    liveStatus: null,
    roomStateText: null,
    recordId: 'b1',
  });
});

it('reads commands without an envelope, by what they tell', () => {
  const told = (param: object) => {
    const event = metricsEventOfCommand({
      cmd: 'live_status',
      param: { roomId: 'r', ...param },
      fromUid: null,
    } as never);
    if (!event) throw new Error('Not a command of a room');
    return runtimeEventOf(event, 9);
  };
  expect(told({ status: 2, eventVersion: 4 })).toMatchObject({
    family: 'roomState',
    liveStatus: 2,
    version: 4,
  });
  // The cmd is the same as above, so the family follows from the params; without an eventVersion
  // the version is 0.
  expect(told({ onlineCount: 8 })).toMatchObject({ family: 'metrics', onlineCount: 8, version: 0 });
});
