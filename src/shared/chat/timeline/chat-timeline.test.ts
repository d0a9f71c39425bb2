import { afterEach, beforeEach, expect, test } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import type { ImRawMessage } from '@/shared/im/im-message';
import type { ImHistoryRequest } from '@/shared/im/im-service';
import { ChatTimeline } from './chat-timeline';
import { ChatSendStatus } from './timeline-message';

const ME = 'u_1';
const OTHER = 'u_2';
const scope = new ImConversationScope(ME, 1, '0_2');
const PAGE = 20;

/** What was said between two, and a phone's line to it, which may be cut. */
class Cloud {
  readonly said: ImRawMessage[] = [];
  isCut = false;
  /** What the phone has kept from before. */
  kept: readonly ImRawMessage[] = [];
  private readonly listeners = new Map<string, (message: ImRawMessage) => void>();
  private readonly seconds = 1_700_000_000;

  say(fromUid: string, text: string, clientRef: string | null = null): ImRawMessage {
    const messageSeq = this.said.length + 1;
    const said = { kind: 'text', text, format: 'plain', fallback: null, scene: 'private' } as const;
    const message = {
      messageId: `m${messageSeq}`,
      messageSeq,
      orderSeq: messageSeq,
      timestamp: this.seconds + Math.floor(messageSeq / 10),
      fromUid,
      channelId: '0_2',
      channelType: 1,
      payload: ImMessageProtocolCodec.encode(said, clientRef),
      isDeleted: false,
    } as ImRawMessage;
    this.said.push(message);
    if (!this.isCut) for (const hear of this.listeners.values()) hear(message);
    return message;
  }

  async getOrSyncHistoryMessages({ startOrderSeq, onMessages }: ImHistoryRequest): Promise<void> {
    if (startOrderSeq === 0 && this.kept.length > 0) onMessages(this.kept);
    await Promise.resolve();
    if (this.isCut) throw new Error('cut');
    const before = startOrderSeq === 0 ? this.said : this.said.slice(0, startOrderSeq - 1);
    onMessages(before.slice(-PAGE).reverse());
  }
  addOnMsgInsertedListener = (key: string, hear: (message: ImRawMessage) => void) =>
    void this.listeners.set(key, hear);
  removeOnMsgInsertedListener = (key: string) => void this.listeners.delete(key);
}

let clock: ReturnType<typeof FakeClock.install>;
let cloud: Cloud;
let timeline: ChatTimeline<{ text: string }>;
const read: number[] = [];

beforeEach(() => {
  clock = FakeClock.install(1_700_000_000_000);
  cloud = new Cloud();
  read.length = 0;
  timeline = new ChatTimeline({
    im: cloud,
    read: ({ payload }) => ({ text: ImMessageProtocolCodec.sessionListSummary(payload) }),
    hearsOther: () => true,
    markRead: async (seq) => void read.push(seq),
    sendTimeOutMs: 12_000,
    changed: () => {},
  });
});
afterEach(() => clock.restore());

const texts = () => timeline.messages.map(({ text }) => text).reverse();
const numbers = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, at) => String(from + at));
const sayAll = (from: number, to: number) => {
  for (const text of numbers(from, to)) cloud.say(Number(text) % 3 ? OTHER : ME, text);
};
const send = (text: string, arrives = true) => {
  const { id } = timeline.add({ text });
  const sent = timeline.transmit(id, async () => {
    if (arrives) cloud.say(ME, text, id);
    if (cloud.isCut) await new Promise(() => {});
  });
  return { id, sent };
};

test('what was missed while the line was cut comes back, without a hole', async () => {
  sayAll(1, 50);
  timeline.open(scope);
  await timeline.readNewest();
  expect(texts()).toEqual(numbers(31, 50));
  cloud.isCut = true;
  timeline.connectionLost();
  sayAll(51, 130);
  cloud.isCut = false;
  // The line is back before anybody reads what was missed.
  sayAll(131, 133);
  await timeline.readNewest();
  sayAll(134, 140);
  expect(texts()).toEqual(numbers(31, 140));
  await timeline.readOlder();
  await timeline.readOlder();
  expect(texts()).toEqual(numbers(1, 140));
  expect(timeline.hasMore).toBe(true);
  await timeline.readOlder();
  expect(timeline.hasMore).toBe(false);
});

test('what the device has kept meets what is new; too far back it goes and comes back by scrolling', async () => {
  sayAll(1, 30);
  cloud.kept = cloud.said.slice(10).reverse();
  sayAll(31, 90);
  timeline.open(scope);
  await timeline.readNewest();
  expect(texts()).toEqual(numbers(11, 90));

  timeline.connectionLost();
  cloud.isCut = true;
  sayAll(91, 990);
  cloud.isCut = false;
  await timeline.readNewest();
  expect(texts()).toEqual(numbers(791, 990));
  await timeline.readOlder();
  expect(texts()).toEqual(numbers(771, 990));
});

test('a failed page is no end of the history', async () => {
  sayAll(1, 30);
  timeline.open(scope);
  await timeline.readNewest();
  cloud.isCut = true;
  await expect(timeline.readOlder()).rejects.toThrow('cut');
  expect(timeline.hasMore).toBe(true);
});

test('equal texts in a row are messages of their own, each once', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  await Promise.all([send('ok').sent, send('ok').sent, send('ok').sent]);
  await timeline.readNewest();
  expect(timeline.messages.map(({ text, sendStatus }) => [text, sendStatus])).toEqual(
    Array(3).fill(['ok', ChatSendStatus.sent]),
  );
});

test('a message that has arrived although nobody said so is not sent again', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  cloud.isCut = true;
  const arrived = send('arrived');
  const lost = send('lost', false);
  await clock.pass(12_000);
  expect(await Promise.all([arrived.sent, lost.sent])).toEqual([false, false]);
  cloud.isCut = false;
  expect(await timeline.beginRetry(arrived.id)).toBe(false);
  expect(await timeline.beginRetry(lost.id)).toBe(true);
  expect(timeline.messages.map(({ text, sendStatus }) => [text, sendStatus])).toEqual([
    ['lost', ChatSendStatus.sending],
    ['arrived', ChatSendStatus.sent],
  ]);
});

test('nobody rewrites what was said, and another conversation hears nothing of this one', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  cloud.say(OTHER, 'I owe you 100', 'x');
  cloud.say(OTHER, 'I owe you nothing', 'x');
  expect(texts()).toEqual(['I owe you 100']);
  const { id } = send('mine');
  cloud.say(OTHER, 'not yours', id);
  expect(texts()).toEqual(['I owe you 100', 'mine', 'not yours']);

  const late = timeline.readNewest();
  timeline.open(new ImConversationScope(ME, 1, '0_3'));
  await late;
  cloud.say(OTHER, 'for the other one');
  expect(texts()).toEqual([]);
});

test('everything up to the newest message is marked as read, a burst of them once or twice', async () => {
  sayAll(1, 30);
  timeline.open(scope);
  await timeline.readNewest();
  sayAll(31, 80);
  await clock.pass(5000);
  expect(read.at(-1)).toBe(80);
  expect(read.length).toBeLessThan(4);
});
