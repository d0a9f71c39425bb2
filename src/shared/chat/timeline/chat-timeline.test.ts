/*
 * Plays a made-up conversation between two users against a ChatTimeline and checks what it shows,
 * sends and marks as read. The tests speak for either side through `talk`, and cut `line` or let
 * it lose answers to get a bad connection. Before each test the talk, line and timeline are made
 * anew, but the timeline is left unopened, so a test must open it first. Where sayAll counts from
 * 1 in an empty talk, a text is also its message's place in the history.
 */
import { beforeEach, expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import { MadeUpTalk, type TalkLine, textOf } from '../made-up-talk';
import { ChatTimeline } from './chat-timeline';
import { ChatSendStatus } from './timeline-message';

const ME = 'u_1';
const OTHER = 'u_2';
const scope = new ImConversationScope(ME, 1, '0_2');

const clock = testClock(1_700_000_000_000);
let talk: MadeUpTalk;
let line: TalkLine;
let timeline: ChatTimeline<{ text: string }>;
/**
 * Shared by all tests, so it has to be emptied before each one.
 */
const read: number[] = [];

beforeEach(() => {
  talk = new MadeUpTalk();
  line = talk.lineOf(ME);
  read.length = 0;
  timeline = new ChatTimeline({
    im: line,
    read: ({ payload }) => ({ text: ImMessageProtocolCodec.sessionListSummary(payload) }),
    hearsOther: () => true,
    markRead: async (seq) => void read.push(seq),
    sendTimeOutMs: 12_000,
    changed: () => {},
  });
});

/**
 * Oldest first, the reverse of how the timeline keeps them, so it compares directly with
 * `numbers`.
 */
const texts = () => timeline.messages.map(({ text }) => text).reverse();
const numbers = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, at) => String(from + at));
const sayAll = (from: number, to: number) => {
  for (const text of numbers(from, to)) {
    // Every third message is the user's own: 1 and 2 come from the other side, 3 from the user.
    const [from, to] = Number(text) % 3 ? [OTHER, ME] : [ME, OTHER];
    talk.say(from, to, textOf(text));
  }
};
const send = (text: string) => {
  const { id } = timeline.add({ text });
  // The text carries the id the timeline gave it, by which the copy from the cloud is matched to
  // the message shown.
  return { id, sent: timeline.transmit(id, () => line.sendTextPayload('0_2', 1, textOf(text, id))) };
};
const hear = (text: string, clientRef: string | null = null) => talk.say(OTHER, ME, textOf(text, clientRef));

test('what was missed while the line was cut comes back, without a hole', async () => {
  sayAll(1, 50);
  timeline.open(scope);
  await timeline.readNewest();
  // One page is 20 messages, hence 31 to 50 out of 50.
  expect(texts()).toEqual(numbers(31, 50));
  line.isCut = true;
  timeline.connectionLost();
  sayAll(51, 130);
  line.isCut = false;
  // The line is back before anybody reads what was missed.
  sayAll(131, 133);
  await timeline.readNewest();
  sayAll(134, 140);
  expect(texts()).toEqual(numbers(31, 140));
  await timeline.readOlder();
  await timeline.readOlder();
  expect(texts()).toEqual(numbers(1, 140));
  // The two pages brought 11 to 30 and then 1 to 10. The short page doesn't end the history yet;
  // the next read, which adds nothing, does.
  expect(timeline.hasMore).toBe(true);
  await timeline.readOlder();
  expect(timeline.hasMore).toBe(false);
});

test('what the device has kept meets what is new; too far back it goes and comes back by scrolling', async () => {
  sayAll(1, 30);
  await line.getOrSyncHistoryMessages({
    channelId: '0_2',
    channelType: 1,
    startOrderSeq: 0,
    onMessages: (messages) => {
      line.kept = messages;
    },
  });
  sayAll(31, 90);
  timeline.open(scope);
  await timeline.readNewest();
  expect(texts()).toEqual(numbers(11, 90));

  timeline.connectionLost();
  line.isCut = true;
  sayAll(91, 990);
  line.isCut = false;
  await timeline.readNewest();
  // 900 messages were missed, too many to close the gap. The newest 200 stay, the older ones are
  // dropped, and scrolling brings them back by 20.
  expect(texts()).toEqual(numbers(791, 990));
  await timeline.readOlder();
  expect(texts()).toEqual(numbers(771, 990));
});

test('a failed page is no end of the history', async () => {
  sayAll(1, 30);
  timeline.open(scope);
  await timeline.readNewest();
  line.isCut = true;
  await expect(timeline.readOlder()).rejects.toThrow('cut');
  expect(timeline.hasMore).toBe(true);

  // Opening the scope that is already shown does nothing, so it must be closed first to start from
  // an empty list.
  timeline.close();
  timeline.open(scope);
  await expect(timeline.readNewest()).rejects.toThrow('cut');
  line.isCut = false;
  await timeline.readOlder();
  expect(texts()).toEqual(numbers(11, 30));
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

test('what was written stays in its order while it arrives over a slow line', async () => {
  // The talk counts in seconds, and the timeline multiplies by 1000.
  talk.now = () => clock.now() / 1000;
  timeline.open(scope);
  await timeline.readNewest();
  // Written within a few milliseconds of each other, all four are older than the first one's
  // arrival 2000 ms later. Those still waiting must take over that arrival time, or 1 would jump
  // behind 2, 3 and 4.
  const written = numbers(1, 4).map((text) => timeline.add({ text }));
  timeline.fail(written[3]?.id ?? '');
  for (const { id, text } of written.slice(0, 3)) {
    await clock.pass(2000);
    await timeline.transmit(id, () => line.sendTextPayload('0_2', 1, textOf(text, id)));
    expect(texts()).toEqual(numbers(1, 4));
  }
});

test('a message that has arrived although nobody said so has not failed, and is not sent again', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  line.losesAnswers = true;
  const found = send('found');
  await clock.pass(12_000);
  expect(await found.sent).toBe(true);
  const arrived = send('arrived');
  // Cut only after sending, so the message is in the history but the look into it after the
  // time-out fails too.
  line.isCut = true;
  await clock.pass(12_000);
  line.losesAnswers = false;
  const lost = send('lost');
  expect(await Promise.all([arrived.sent, lost.sent])).toEqual([false, false]);
  line.isCut = false;
  expect(await timeline.beginRetry(arrived.id)).toBe(false);
  expect(await timeline.beginRetry(lost.id)).toBe(true);
  expect(timeline.messages.map(({ text, sendStatus }) => [text, sendStatus])).toEqual([
    ['lost', ChatSendStatus.sending],
    ['arrived', ChatSendStatus.sent],
    ['found', ChatSendStatus.sent],
  ]);
});

test('it is found as well when more than a page has come in before anybody looks', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  line.losesAnswers = true;
  const { sent } = send('mine');
  // `mine` is now 31 messages back from the end, beyond a single page of 20, so the search must
  // start from where the history was complete before sending.
  for (const text of numbers(1, 30)) hear(text);
  await clock.pass(12_000);
  expect(await sent).toBe(true);
  expect(texts()).toEqual(['mine', ...numbers(1, 30)]);
});

test('it is not sent again either when much has been said since', async () => {
  timeline.open(scope);
  const message = timeline.add({ text: 'once' });
  talk.say(ME, OTHER, textOf('once', message.id));
  await clock.pass(600_000);
  sayAll(1, 90);
  timeline.close();
  timeline.open(scope);
  // Puts back the copy from before the arrival, without a cloud id, as if the device had never
  // learned of it.
  timeline.put([message]);
  timeline.fail(message.id);
  expect(await timeline.beginRetry(message.id)).toBe(false);
  expect(texts()).toEqual(['once', ...numbers(1, 90)]);
});

test('nobody rewrites what was said, and another conversation hears nothing of this one', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  hear('I owe you 100', 'x');
  // The same sender and reference give the same id, and the copy with the higher seq is ignored.
  hear('I owe you nothing', 'x');
  expect(texts()).toEqual(['I owe you 100']);
  const { id } = send('mine');
  // The other side's references get the sender's uid in front, so this one can't touch `mine`.
  hear('not yours', id);
  expect(texts()).toEqual(['I owe you 100', 'mine', 'not yours']);

  // Not awaited, so that the conversation changes while the reading is still under way.
  const late = timeline.readNewest();
  timeline.open(new ImConversationScope(ME, 1, '0_3'));
  await late;
  hear('for the other one');
  expect(texts()).toEqual([]);
});

test('everything up to the newest message is marked as read, a burst of them once or twice', async () => {
  sayAll(1, 30);
  timeline.open(scope);
  await timeline.readNewest();
  sayAll(31, 80);
  await clock.pass(5000);
  // Only the other side's messages move the mark as they are heard; 80 is one of them, as it isn't
  // divisible by 3.
  expect(read.at(-1)).toBe(80);
  expect(read.length).toBeLessThan(4);

  // Without a connection it may have reached nobody.
  timeline.connectionLost();
  read.length = 0;
  await timeline.readNewest();
  await clock.pass(5000);
  // The mark hasn't moved, but losing the connection put it in doubt, so the next reading tells
  // the same number again.
  expect(read).toEqual([80]);
});

test('what comes while nobody looks is read when somebody does', async () => {
  timeline.open(scope);
  await timeline.readNewest();
  timeline.look(false);
  sayAll(1, 2);
  await clock.pass(5000);
  expect(read).toEqual([]);
  timeline.look(true);
  // Looking away and back adds nothing: the mark was told at the first look and none is waiting.
  timeline.look(false);
  timeline.look(true);
  await clock.pass(5000);
  expect(read).toEqual([2]);
});

test('a conversation that is open twice is heard by both', async () => {
  const texts: string[] = [];
  const other = new ChatTimeline<{ text: string }>({
    im: line,
    read: ({ payload }) => ({ text: ImMessageProtocolCodec.sessionListSummary(payload) }),
    hearsOther: () => true,
    markRead: async () => {},
    sendTimeOutMs: 12_000,
    changed: () => texts.splice(0, texts.length, ...other.messages.map(({ text }) => text)),
  });
  timeline.open(scope);
  other.open(scope);
  hear('both');
  other.close();
  hear('one');
  expect(timeline.messages.map(({ text }) => text)).toEqual(['one', 'both']);
  // Closing empties the list without calling `changed`, so the last texts reported remain here.
  expect(texts).toEqual(['both']);
});
