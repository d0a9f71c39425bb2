import { expect, test, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import type { ImRawMessage } from '../im-message';
import type { ImHistoryRequest, ImService } from '../im-service';
import { MessageDoor } from '../tencent/message-door';
import { ImRoomChannelChat } from './im-room-channel-chat';

const clock = testClock();

const door = new MessageDoor((uid) => uid === 'administrator');
/**
 * Shared by the whole file: it gives each message its own id, by which repeats are known, and a
 * later timestamp than the one before.
 */
let count = 0;

/** As the cloud tells it of the room's group. */
const message = (sender: string, sent: object): ImRawMessage => {
  const data = JSON.stringify(sent);
  const id = String(++count);
  const told = {
    id,
    timestamp: count,
    sender,
    groupId: 'G',
    elementType: 2,
    data,
    sequence: id,
    isSelf: false,
  };
  return door.read({ ...told, status: 2 } as ImSdkMessage);
};
const text = (content: string, more: object = { liveRecordId: 'R' }) =>
  message('u_7', { content, type: 1001, ...more });
/**
 * Sent 1 ms after now, so it is later than a binding made at this moment and counts as news even
 * while the join window is open.
 */
const event = (type: string, more: object = {}) =>
  message('administrator', {
    v: 1,
    scene: 'live_room',
    kind: 'event',
    type,
    roomId: 'room',
    body: {},
    sentAt: clock.now() + 1,
    ...more,
  });

const gift = (giftId: string, sentAt: number) => {
  const body = { giftId, giftName: 'Rose', count: 1, liveRecordId: 'R' };
  return event('gift', { kind: 'message', messageId: giftId, sender: { id: '8' }, body, sentAt });
};

function open() {
  const listeners = new Map<string, (message: ImRawMessage) => void>();
  const histories: ImHistoryRequest[] = [];
  const im: Partial<ImService> = {
    addOnMsgInsertedListener: (key, hear) => void listeners.set(key, hear),
    removeOnMsgInsertedListener: (key) => void listeners.delete(key),
    // Waits until the test resolves `held`, then answers with the newer text first, so that the
    // order in `heard` shows the chat's own sorting by time.
    async getOrSyncHistoryMessages(request) {
      histories.push(request);
      await held.promise;
      const [first, second] = [text('first'), text('second')];
      request.onMessages([second, first]);
    },
  };
  const held = deferred<void>();
  const chat = new ImRoomChannelChat(im as ImService);
  const heard: unknown[] = [];
  const bind = (liveRecordId = 'R') =>
    chat.attach({
      channelId: 'G',
      liveRecordId,
      listenerKey: 'chat',
      roomIds: ['room'],
      // A live text is kept as a plain string and a batch as an array, which tells the two ways
      // apart.
      onText: (one) => heard.push(one.text),
      onHistoryBatch: (texts) => heard.push(texts.map((one) => one.text)),
      onEnvelope: ({ type }) => heard.push(type),
      onGift: ({ giftId }) => heard.push(giftId),
    });
  bind();
  const say = (...messages: ImRawMessage[]) => {
    for (const one of messages) for (const hear of listeners.values()) hear(one);
  };
  return { chat, bind, say, heard, held, listeners };
}

test('what a group pushes on entry is history, but for news since then', async () => {
  const { say, heard } = open();
  const entry = event('member_kicked', { sentAt: clock.now() - 1 });
  // The window is open: the texts wait for their batch, the kick and the old gift date from before
  // the binding and are dropped, and the mute is told at once.
  say(text('old'), entry, gift('old rose', clock.now() - 1), event('member_muted'), text('older'));
  say(gift('rose', clock.now() + 1));
  expect(heard).toEqual(['member_muted', 'rose']);
  await clock.pass(300);
  expect(heard).toEqual(['member_muted', 'rose', ['old', 'older']]);
  // It comes without a pause, but not for ever.
  for (let at = 0; at < 17; at++) {
    // A gap of 500 ms is shorter than the 800 ms by which each message extends the window, so only
    // the 8000 ms limit can end it. The last text comes at 300 + 17 × 500 = 8800 ms and is told
    // singly, not in a batch.
    await clock.pass(500);
    say(text(`${at}`));
  }
  expect(heard.at(-1)).toBe('16');
});

test('what is said after the entry comes after what was said before it', () => {
  const { chat, say, heard } = open();
  say(text('before'));
  chat.endJoinPersistSuppression();
  // The first live text flushes the waiting batch before it is told itself, without the 300 ms of
  // quiet.
  say(text('after'));
  expect(heard).toEqual([['before'], 'after']);
});

test('each thing is told once, of this broadcast only, and none after a newer one', () => {
  const { chat, say, heard } = open();
  chat.endJoinPersistSuppression();
  const hello = text('hello');
  say(hello, hello, text('elsewhere', { liveRecordId: 'Q' }), text('nowhere', {}));
  const staff = { sender_role: 'staff' };
  // The role counts only with a service account as its sender: the same claim from `u_7` is
  // dropped, as neither text names a broadcast.
  say(text('no staff', staff), message('administrator', { content: 'staff', type: 1001, ...staff }));
  // Of 5, 7, 6, 7, 8 the chat tells 5, 7 and 8: a version must be higher than the last one told.
  const versions = [5, 7, 6, 7, 8].map((eventVersion) =>
    event('metrics_updated', { eventVersion, eventId: `${eventVersion}` }),
  );
  say(...versions, event('member_muted', { eventId: 'a' }), event('member_muted', { eventId: 'b' }));
  say(event('member_muted', { eventId: 'b' }), event('member_muted', { roomId: 'other' }));
  expect(heard).toEqual([
    'hello',
    'staff',
    ...Array(3).fill('metrics_updated'),
    'member_muted',
    'member_muted',
  ]);
});

test('a room tells what was said before, in its order; one that was left tells nothing', async () => {
  const { chat, bind, heard, held, listeners } = open();
  const late = chat.replayJoinedRoomHistory();
  // The new binding replaces the one for which the history was asked, so the late answer finds
  // another `bound` and is ignored.
  bind('Q');
  held.resolve();
  expect([await late, heard]).toEqual([0, []]);
  bind('R');
  expect([await chat.replayJoinedRoomHistory(), heard]).toEqual([2, [['first', 'second']]]);
  chat.detach();
  // Neither the batch timer nor the history's time limit may outlive the room.
  expect([listeners.size, clock.waiting]).toEqual([0, 0]);
});

test('a message is decoded once, however many listen', () => {
  const phones = Array.from({ length: 5 }, open);
  const sent = event('metrics_updated', { eventVersion: 1, sentAt: clock.now() + 77 });
  const parse = vi.spyOn(JSON, 'parse');
  // `sent` was read before the spy was set, so the one parse allowed is the reading of `fresh`;
  // five chats then hear both without another.
  const fresh = event('metrics_updated', { eventVersion: 2, sentAt: clock.now() + 78 });
  for (const { say } of phones) say(sent, fresh);
  expect(phones.map(({ heard }) => heard.length)).toEqual(Array(5).fill(2));
  expect(parse).toHaveBeenCalledOnce();
  parse.mockRestore();
});
