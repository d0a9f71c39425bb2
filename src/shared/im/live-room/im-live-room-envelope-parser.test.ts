/*
 * Feeds room texts to the envelope parser and checks what comes out: where an envelope is found,
 * which ones are refused, and how gifts and events are filled in. `frame` builds a valid event
 * header and `notice` turns it into a message; each case then changes or leaves out what it is
 * about.
 */
import { expect, it, test } from 'vitest';
import { ImLiveRoomEnvelopeParser } from './im-live-room-envelope-parser';
import { noticeForViewer } from './im-live-room-event-envelope';

/**
 * These two values are the fallbacks that show up in the results, as the key `im-1` and the sender
 * name `administrator`.
 */
const parse = (sent: unknown) =>
  ImLiveRoomEnvelopeParser.tryParse({ text: sent, dedupeKey: 'im-1', fromUid: 'administrator' });

/**
 * `more` is spread last, so that a case can overwrite any header field, such as `v` or `roomId`.
 */
const frame = (type: string, body: unknown, more: object = {}) => ({
  v: 1,
  scene: 'live_room',
  kind: 'event',
  type,
  roomId: 7,
  sentAt: 5,
  body,
  ...more,
});
const notice = (type: string, body: unknown, more: object = {}) =>
  frame(type, body, { kind: 'message', ...more });
const record = { liveRecordId: 'R' };

it.each([
  ['is in the text', (sent: object) => sent],
  ['is in the content', (sent: object) => ({ content: sent })],
  ['is a text in the content', (sent: object) => JSON.stringify({ content: JSON.stringify(sent) })],
])('finds an envelope that %s', (_, wrap) => {
  // The type `later` is unknown, so the fallback becomes a notice. The version ` 1 ` counts as 1
  // and the room number 7 becomes a text.
  expect(parse(wrap(notice('later', null, { v: ' 1 ', fallback: ' 开始了 ' })))).toMatchObject({
    type: 'system_notice',
    text: '开始了',
    roomId: '7',
    dedupeKey: 'im-1',
  });
});

// Each envelope has a single flaw. The one of a wrong family has a valid state but names no
// family, which a room state must.
it.each([
  ['of another version', notice('later', null, { v: 2, fallback: 'x' })],
  ['of no room', frame('metrics_updated', {}, { roomId: ' ' })],
  ['without a body', frame('anchor_preempted', null)],
  ['of a wrong family', frame('room_state_changed', { state: 'LIVE' })],
  ['of a wrong ticket family', frame('ticket_activated', {}, { eventFamily: 'live' })],
  ['about no session', frame('anchor_preempted', { reason: 'x' })],
  ['without its id', frame('LIVE_RUNTIME_DIRTY', { ...record, changedAt: 1 })],
  ['about nobody', notice('member_enter', record)],
  ['of an unknown kind', frame('gift', { ...record, giftId: 1 }, { kind: 'other' })],
])('an envelope %s is nothing, and no talk either', (_, sent) => {
  expect(parse(sent)).toBeNull();
});

test('a gift', () => {
  const effect = { type: 'SVGA', url: '' };
  // The count of -3 is raised to 1. Without a message id the trace id makes the key, and the type
  // alone marks the effect, as its address is empty.
  const sent = notice('gift', { ...record, giftId: 3, count: -3, sendTraceId: ' t9 ', effect });
  expect(parse({ ...sent, sender: { id: 1, userLevel: '12', themeColor: '#fff' } })).toMatchObject({
    liveRecordId: 'R',
    gift: {
      dedupeKey: 'gift_t9',
      giftId: '3',
      quantity: 1,
      senderName: 'administrator',
      senderLevel: 12,
      senderBadgeThemeColor: '#fff',
      effectTypes: [1],
    },
  });
});

test('events', () => {
  const health = frame(
    'media_health_changed',
    { state: 'DEGRADED', reason: 'r' },
    { eventFamily: 'media_health' },
  );
  expect(parse(health)).toMatchObject({
    state: 'DEGRADED',
    mediaHealth: 'DEGRADED',
    reason: null,
    pauseReason: 'r',
  });
  // The empty `activeSessionId` is passed over for `clientSessionId`. Without an event id the key
  // is put together from the header, with a gap where the family is missing.
  const preempted = frame(
    'anchor_preempted',
    { activeSessionId: '', clientSessionId: 's' },
    { eventVersion: '3' },
  );
  expect(parse(preempted)).toMatchObject({
    activeSessionId: 's',
    playbackRefreshRequired: true,
    eventVersion: 3,
    dedupeKey: '7||3|anchor_preempted|5',
  });
  // An object without a reason: the raw text stays as it is, while `yes` and `9` are still read
  // from it.
  const text = JSON.stringify({ permanent: 'yes', endTime: '9' });
  const muted = parse(frame('member_muted', { text, targetUserId: 1 }));
  expect(muted).toMatchObject({ text, permanent: true, endTime: 9, targetUserId: '1' });
  // The type check narrows the union, and it can't hide a failure: another type would give false
  // or undefined, not null.
  expect(muted?.type === 'member_muted' && noticeForViewer(muted, false)).toBeNull();
});
