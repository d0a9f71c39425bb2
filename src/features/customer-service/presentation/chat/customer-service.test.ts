import { beforeEach, expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ChannelVoDto } from '@/core/network/api/im/im-channel-dto';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { ApiException } from '@/core/network/api-exception';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { Container, override } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MadeUpTalk, textOf } from '@/shared/chat/made-up-talk';
import { ChatTimeline } from '@/shared/chat/timeline/chat-timeline';
import { hasFailed } from '@/shared/chat/timeline/timeline-message';
import { fileOf } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { parseCustomerServiceMessageContent } from '../../data/parse-customer-service-message-content';
import { customerServiceProvider } from './customer-service-notifier';

const clock = testClock(1_700_000_000_000);
const STAFF = 'customer_service';
let talk: MadeUpTalk;

beforeEach(() => {
  // A fresh talk for each test, so no messages or cut lines carry over from the one before.
  talk = new MadeUpTalk();
});

/** A phone with the chat open on it, over a made-up service. */
function openPhone({ provider = 'tencent', preferences = new PreferencesStore() } = {}) {
  const line = talk.lineOf('u_1');
  const service = { calls: [] as string[], isMade: false, isHidden: false, hasGreeted: 0 };
  // The name is logged before the cut is checked, so a call that fails is in the log too. Being
  // async, it turns the throw into a rejection, as a real request would.
  const call = async <T>(name: string, answer: () => T): Promise<T> => {
    service.calls.push(name);
    if (line.isCut) throw new Error('cut');
    return answer();
  };
  // Built anew for each answer, so sendAutoReply carries the value of hasGreeted at that moment: 0
  // before the greeting, 1 after it.
  const channel = () =>
    ChannelVoDto.fromJson({
      channelId: '2_1_1_1',
      provider,
      shopStatus: 1,
      imChannel: { sendAutoReply: service.hasGreeted },
    });
  // A bare cast: whatever member the object lacks is undefined at run time, so code that begins to
  // use a further one needs it added here.
  const fake = <V>(value: object) => value as V;
  const container = new Container({
    account: currentUserIdProvider,
    overrides: [
      override(currentUserIdProvider, () => '1'),
      override(networkReachabilityFeedbackProvider as never, () => null),
      override(preferencesStoreProvider, () => preferences),
      override(deviceFilesProvider, () => fake({ write: async () => {}, delete: async () => {} })),
      override(uploadServiceProvider, () => fake({ uploadFile: () => call('upload', () => 'a.png') })),
      override(imServiceProvider, () => fake(line)),
      override(imSessionCoordinatorProvider, () =>
        fake({
          ensureUserSession: async () => ({ uid: 'u_1', userSig: 's', provider: null }),
          // A getter, so that it follows the line when a test cuts it later.
          get hasActiveUserSession() {
            return !line.isCut;
          },
          lastCredentials: null,
        }),
      ),
      override(wuKongImApiProvider, () =>
        fake({
          // A failed request and an absent channel both end as null, so the caller can't tell them
          // apart from this answer.
          getShopChannelInfo: () =>
            call('find', () => {
              const isThere = service.isMade && !service.isHidden;
              // Hides the channel for a single look; the next one finds it.
              service.isHidden = false;
              return isThere ? channel() : null;
            }).catch(() => null),
          createChannel: () =>
            call('make', () => {
              if (service.isMade) throw new ApiException('', 'A00001');
              service.isMade = true;
              return channel();
            }),
          updateChannel: () => call('serve', channel),
          // The sequence number is part of the logged name, which lets a test check how far was
          // read.
          setUnread: ({ maxSeq }: { maxSeq: number }) => call(`read ${maxSeq}`, () => null),
          sendAutoReply: () =>
            call('greet', () => {
              service.hasGreeted = 1;
            }),
        }),
      ),
    ],
  });
  const chat = container.handle(customerServiceProvider);
  // Set before the opening, so that messages arriving with it already count as seen. The opening
  // isn't awaited here; the tests let the clock pass instead.
  chat.look(true);
  void chat.initChat();
  return {
    container,
    line,
    service,
    preferences,
    chat,
    // The state has the newest first, so this gives the oldest first. map makes a new array, and
    // reverse therefore leaves the state alone.
    lines: () => chat.state.messages.map(({ type, content }) => `${type} ${content}`).reverse(),
  };
}

/** What whoever answers sees of the same conversation. */
function openDesk() {
  const desk = new ChatTimeline({
    im: talk.lineOf(STAFF) as Partial<ImService> as ImService,
    read: parseCustomerServiceMessageContent,
    hearsOther: () => true,
    markRead: async () => {},
    sendTimeOutMs: 1000,
    // Nothing needs to be told of changes, since lines() reads the timeline whenever it is asked.
    changed: () => {},
  });
  desk.open(new ImConversationScope(STAFF, 1, '0_1'));
  return { lines: () => desk.messages.map(({ type, content }) => `${type} ${content}`).reverse() };
}

test('whatever is on its way through 20 cuts stands once and in one order on both sides', async () => {
  const phone = openPhone();
  const { chat, line } = phone;
  const desk = openDesk();
  await clock.pass(1000);
  const product = JSON.stringify({ prodId: '5', prodName: '围巾', price: 9 });
  const order = JSON.stringify({ orderNumber: '77', title: '围巾' });
  const picture = fileOf('a.png', new Blob(['a']));
  for (let cut = 0; cut < 20; cut++) {
    const sending = [
      chat.sendText(`问 ${cut}`),
      chat.sendLocalImage(picture),
      chat.sendCard('product', product),
      chat.sendCard('order', order),
    ];
    // The three remainders mix the kinds of cut. Round 0 gets 50 ms before a cut of 4000 ms and
    // keeps its answers, round 1 is cut with no time passed, for 300 ms, and loses them, and round
    // 15 combines lost answers, 50 ms and the long cut.
    if (cut % 2) line.losesAnswers = true;
    await clock.pass(cut % 3 ? 0 : 50);
    line.isCut = true;
    await clock.pass(cut % 5 ? 300 : 4000);
    line.losesAnswers = false;
    line.isCut = false;
    talk.say(STAFF, 'u_1', textOf(`答 ${cut}`));
    await clock.pass(500);
    // 'accepted' means that the chat has taken the message over, not that it has arrived, so it
    // holds in spite of the cut.
    expect(await Promise.all(sending)).toEqual(Array(4).fill('accepted'));
  }
  // Longer than the notifier's 75,000 ms for sending, so what still hangs has run out of time and
  // counts as failed.
  await clock.pass(80_000);
  for (
    let lost = chat.state.messages.findLast(hasFailed);
    lost;
    lost = chat.state.messages.findLast(hasFailed)
  )
    await Promise.all([chat.retryMessage(lost.id), clock.pass(5000)]);
  while (chat.state.hasMore) await Promise.all([chat.loadMore(), clock.pass(100)]);
  // Each of the 20 rounds has four messages from the user and one answer: 20 × 5 = 100.
  expect(phone.lines()).toHaveLength(100);
  expect(phone.lines()).toEqual(desk.lines());
  // Pictures and cards read the same in each round, so doubles can be told by the numbered texts
  // alone: 20 questions and 20 answers make 40.
  expect(new Set(phone.lines().filter((text) => /[问答]/.test(text))).size).toBe(40);
});

test('what couldn’t be sent says so, is there after a restart without a network, and goes out later', async () => {
  const phone = openPhone();
  await clock.pass(1000);
  phone.line.isCut = true;
  const order = JSON.stringify({ orderNumber: '77' });
  await phone.chat.sendCard('order', order);
  await clock.pass(5000);
  phone.container.dispose();

  const again = openPhone({ preferences: phone.preferences });
  await clock.pass(1000);
  // The card comes from the shared preferences, as the line is still cut.
  expect(again.chat.state).toMatchObject({ phase: 'failed', messages: [{ content: order, sendStatus: 2 }] });
  // No channelId is known yet, but the kept card is on show, and findOther then answers with the
  // peer's id instead of null. That is why the text is taken although the phase is 'failed'.
  expect(await again.chat.sendText('还在吗')).toBe('accepted');
  await clock.pass(5000);
  // Both phones share this line. Once the connection is back, catchUp sees the phase 'failed' and
  // runs initChat again.
  phone.line.isCut = false;
  await clock.pass(1000);
  expect(again.chat.state.phase).toBe('open');
  // Retries the oldest first. The loop goes over a copy, as the state changes while messages go
  // out.
  for (const { id } of again.chat.state.messages.toReversed())
    await Promise.all([again.chat.retryMessage(id), clock.pass(5000)]);
  expect(again.chat.state.messages).toMatchObject([
    { type: 'text', sendStatus: 1 },
    { type: 'order', sendStatus: 1 },
  ]);
  // Two messages in the talk show that no retry has sent anything twice.
  expect(talk.said).toHaveLength(2);
});

test('without a network the last of what was said is still there', async () => {
  const line = talk.lineOf('u_1');
  talk.say(STAFF, 'u_1', textOf('在的'));
  await line.getOrSyncHistoryMessages({
    channelId: ImC2cPeerId.toBusinessPersonalChannelId(STAFF),
    channelType: 1,
    startOrderSeq: 0,
    onMessages: (messages) => {
      // Puts the synced history where the line keeps its messages, to be read once it is cut.
      line.kept = messages;
    },
  });
  line.isCut = true;
  const { chat } = openPhone();
  await clock.pass(1000);
  expect(chat.state).toMatchObject({ phase: 'failed', messages: [{ content: '在的' }] });
});

test('three messages in a row are greeted once, and the next ones not any more', async () => {
  const { chat, service } = openPhone();
  await clock.pass(1000);
  const greetings = () => service.calls.filter((name) => name === 'greet').length;
  // The messages go out at about 0, 2 and 4 s, and each restarts the 3 s wait. The greeting is due
  // at about 7 s, so there is none at 6 s and one by 8 s.
  for (const text of ['你好', '在吗', '想问一下']) {
    await chat.sendText(text);
    await clock.pass(2000);
  }
  expect(greetings()).toBe(0);
  await clock.pass(2000);
  // This one starts a wait as well, but by then the channel says that it has greeted, and the
  // count stays at 1.
  await chat.sendText('？');
  await clock.pass(5000);
  expect(greetings()).toBe(1);
});

test('nothing counts as read while the user looks elsewhere', async () => {
  const { chat, service } = openPhone();
  await clock.pass(1000);
  chat.look(false);
  talk.say(STAFF, 'u_1', textOf('在的'));
  await clock.pass(1000);
  const reads = () => service.calls.filter((name) => name.startsWith('read'));
  expect([chat.state.messages.length, reads()]).toEqual([1, []]);
  chat.look(true);
  await clock.pass(1000);
  expect(reads()).toEqual(['read 1']);
});

test('a line that was there and couldn’t be read is found after all', async () => {
  const { chat, service } = openPhone();
  // Setting these after openPhone is still in time, because the opening waits for the sign-in
  // before it looks for the channel.
  service.isMade = true;
  service.isHidden = true;
  await clock.pass(1000);
  // The first look finds nothing, making a channel fails with A00001 because there is one, and the
  // second look finds it.
  expect(service.calls).toEqual(['find', 'make', 'find', 'serve']);
  expect([chat.state.phase, chat.state.channelId]).toEqual(['open', '2_1_1_1']);
});

test('a cloud that this app doesn’t know takes nothing from the user', async () => {
  const { chat } = openPhone({ provider: 'other' });
  await clock.pass(1000);
  expect(chat.state.phase).toBe('failed');
  // The provider is checked before the channelId is stored. With no channel and no messages on
  // show, findOther ends with null and the text is refused.
  expect(await chat.sendText('hello')).toBe('rejected');
  expect([talk.said, chat.state.messages]).toEqual([[], []]);
});
