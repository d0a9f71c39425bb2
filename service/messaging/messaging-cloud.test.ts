/*
 * Runs phones against one running service and checks what the messaging cloud carries between
 * them: messages over lines that are cut, histories, forged news, and sign-ins that overlap. The
 * service and its three people are shared, so what one test says is still there for the next.
 * signedIn opens a phone and waits for its session; delivered waits until the phones have heard
 * what was sent. Where a test needs the service's own voice, sendOverCloud speaks without the
 * checks that a phone's message has to pass.
 */
import { once } from 'node:events';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { sleep } from '@/core/async/sleep';
import { imSdkChannel } from '@/host/channels/im-sdk';
import { hostBridgeProvider } from '@/host/host-bridge';
import { ChatHistory } from '@/shared/chat/timeline/chat-history';
import { ImConversationScope } from '@/shared/im/chat/im-conversation-scope';
import type { ImRawMessage } from '@/shared/im/im-message';
import { ImLiveRoomMetricsSync } from '@/shared/im/live-room/im-live-room-metrics-sync';
import { ImRoomChannelChat } from '@/shared/im/live-room/im-room-channel-chat';
import { type RunningService, startService } from '../start-service';
import { follows } from '../world/community/follows';
import { broadcasts } from '../world/live/broadcasts';
import { textPayload } from '../world/messaging/conversations';
import { people } from '../world/people/people';
import { cloudIdOf } from './cloud-ids';
import { cloudSessionsOf } from './cloud-session';
import { cloudMessage, sendOverCloud } from './messaging-cloud';
import { openMessagingPhone, standInAPage } from './messaging-phone';
import { signatureOf } from './signatures';

let service: RunningService;
let annaId: string;
let benId: string;
let malloryId: string;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  standInAPage(service);
  // The first three people of the world. Mallory is the one who tries what isn't allowed.
  [annaId = '', benId = '', malloryId = ''] = service.world.get(people).keys();
  // Friends needn't wait for an answer.
  service.world.get(follows).follow(benId, annaId);
});
afterAll(() => service.stop());

async function signedIn(personId: string) {
  const phone = openMessagingPhone(service);
  // Has to be set before a session is asked for, as it says whom the phone signs in.
  phone.personId = personId;
  await phone.session.ensureUserSession();
  expect(phone.session.hasActiveUserSession).toBe(true);
  return phone;
}

/** Ends when the phones have heard whatever the cloud has sent them until now. */
async function delivered(): Promise<void> {
  const lines = cloudSessionsOf(service.hub, 'a').map(async ({ line }) => {
    // Along with what was still being collected.
    line.send([]);
    // A socket keeps its order, so the pong shows that the phone has received everything sent
    // before the ping.
    line.socket.ping();
    const listening = new AbortController();
    const { signal } = listening;
    // A line that is cut meanwhile never sends its pong, so its closing ends the wait too.
    await Promise.race(['pong', 'close'].map((event) => once(line.socket, event, { signal })));
    // Takes off the listener that lost the race. Its promise rejects, but the race has already
    // taken charge of that, so no unhandled rejection comes of it.
    listening.abort();
  });
  await Promise.all(lines);
  // The SDK tells what has come in tasks of its own, each at least one thing.
  for (let task = 0; task < 5; task++) await sleep(0);
}

/**
 * Reads what textPayload writes. A payload without a body makes it throw.
 */
const textOf = ({ payload }: ImRawMessage) => JSON.parse(payload).body.text as string;

it('loses, doubles and mixes up nothing, however often the line is cut', async () => {
  const [anna, ben] = [await signedIn(annaId), await signedIn(benId)];
  const heard: ImRawMessage[] = [];
  ben.im.addOnMsgInsertedListener('test', (message) => heard.push(message));
  // One cut at a random place in each fifty messages: the first somewhere from 0 to 49, the second
  // from 50 to 99, twenty in all.
  const cuts = new Set(Array.from({ length: 20 }, (_, at) => at * 50 + Math.floor(Math.random() * 50)));

  const accepted: string[] = [];
  const sending: Promise<unknown>[] = [];
  for (let at = 0; at < 1000; at++) {
    const text = `cut ${at}`;
    // Not awaited here, so that several messages are under way when a line goes.
    sending.push(
      anna.im.sendTextPayload(`0_${benId}`, 1, textPayload(text, 'private')).then(() => accepted.push(text)),
    );
    // Lets the sockets work in between. Otherwise they would get no turn until the poll at the end
    // of each fifty.
    if (at % 5 === 0) await sleep(2);
    if (cuts.has(at)) {
      const lines = cloudSessionsOf(service.hub, 'a').map(({ line }) => line);
      // Undefined if no line is open just now, and then nothing is cut.
      const line = lines[Math.floor(Math.random() * lines.length)];
      // terminate drops the socket without a closing handshake. For an odd number that happens at
      // once. For an even one it takes the place of send, so the line breaks when the service next
      // wants to say something, such as the answer to a message that it has already taken in.
      const cut = () => line?.socket.terminate();
      // Half of them happen between a message's coming and its answer.
      if (at % 2) cut();
      else Object.assign(line ?? {}, { send: cut });
    }
    // What comes next is said while there is no line, or on the next one.
    if (at % 50 === 49)
      await expect.poll(() => [anna, ben].every(({ session }) => session.hasActiveUserSession)).toBe(true);
  }
  await Promise.all(sending);

  expect(accepted).toHaveLength(1000);
  // What is heard live may have gaps, since a phone without a line isn't told. But nothing may
  // come twice or out of order. Whether all is there is checked in the history below.
  expect(new Set(heard.map(({ messageId }) => messageId)).size).toBe(heard.length);
  expect(heard.map(({ messageSeq }) => messageSeq)).toEqual(
    heard.map(({ messageSeq }) => messageSeq).toSorted((a, b) => a - b),
  );

  // By their ids: the newest page comes twice, as the phone has kept it and as it is.
  const kept = new Map<string, ImRawMessage>();
  let oldest = 0;
  // Goes back page by page until oldest no longer moves. Starting from -1, which differs from 0,
  // lets the first round run, and 0 then asks for the newest page.
  for (let from = -1; from !== oldest; ) {
    from = oldest;
    const onMessages = (page: readonly ImRawMessage[]) => {
      for (const message of page) kept.set(message.messageId, message);
      // Pages come newest first, so the last message is the oldest. An empty page leaves the place
      // as it was, which ends the loop.
      oldest = page.at(-1)?.orderSeq ?? from;
    };
    const which = { channelId: `0_${annaId}`, channelType: 1, startOrderSeq: from };
    await ben.im.getOrSyncHistoryMessages({ ...which, onMessages });
  }
  const inOrder = [...kept.values()].sort((a, b) => a.orderSeq - b.orderSeq);
  // The conversation may hold other talk, so only this test's texts are compared.
  const cutTexts = inOrder.map(textOf).filter((text) => text.startsWith('cut '));
  // The whole list shows all three faults: a text that is missing, one that was stored twice under
  // two ids, and a wrong order.
  expect(cutTexts).toEqual(Array.from({ length: 1000 }, (_, at) => `cut ${at}`));
  // Whoever hears nothing gets nothing wrong either.
  expect(heard.length).toBeGreaterThan(100);
});

it('finds what a phone has missed, also when it has heard something since', async () => {
  const [anna, ben] = [await signedIn(annaId), await signedIn(benId)];
  const say = (count: number) =>
    Promise.all(
      Array.from({ length: count }, () =>
        anna.im.sendTextPayload(`0_${benId}`, 1, textPayload('hello', 'private')),
      ),
    );
  // Neither the cut nor the new sign-in happens at once, so this waits until the session has
  // followed the switch.
  const turn = (line: 'cut' | 'works') => {
    ben.standIn.switches.set('messaging.line', line);
    return expect.poll(() => ben.session.hasActiveUserSession).toBe(line === 'works');
  };
  // Starts from nothing, so that the sum at the end is this test's alone: 20 + 40 + 1 = 61.
  await ben.im.clearChannelMessages(`0_${annaId}`, 1);
  await say(20);
  await delivered();
  await turn('cut');
  // Said while Ben has no line, so these forty can reach the phone only through the history.
  await say(40);
  await turn('works');
  // Heard live, this one lies on top of the gap. A history that took everything below the newest
  // message for known would miss the forty.
  await say(1);
  await delivered();

  // A set of ids, as the same message may come both from the phone and from the service.
  const found = new Set<string>();
  const history = new ChatHistory(new ImConversationScope(cloudIdOf(benId), 1, `0_${annaId}`), ben.im, {
    found: (page) => {
      for (const { messageId } of page) found.add(messageId);
    },
    heard: () => {},
    lost: () => {},
  });
  await history.readNewest();
  while (history.hasOlder) await history.readOlder();
  expect(found.size).toBe(61);
});

it('lets each side read and delete for itself alone', async () => {
  const [anna, mallory] = [await signedIn(annaId), await signedIn(malloryId)];
  const [withMallory, withAnna] = [`0_${malloryId}`, `0_${annaId}`];
  // What one phone finds in a conversation, newest first. onMessages may be called more than once
  // for one question, so the messages are gathered by id.
  const said = async ({ im }: typeof anna, channelId: string, startOrderSeq = 0) => {
    const found = new Map<string, ImRawMessage>();
    const onMessages = (page: readonly ImRawMessage[]) => {
      for (const message of page) found.set(message.messageId, message);
    };
    await im.getOrSyncHistoryMessages({ channelId, channelType: 1, startOrderSeq, onMessages });
    return [...found.values()];
  };
  // Clearing counts for one side only, so both have to do it.
  await anna.im.clearChannelMessages(withMallory, 1);
  await mallory.im.clearChannelMessages(withAnna, 1);
  for (const text of ['1', '2', '3'])
    await anna.im.sendTextPayload(withMallory, 1, textPayload(text, 'private'));
  expect((await mallory.im.getConversation(withAnna, 1))?.unreadCount).toBe(3);
  await mallory.im.updateConversationRedDot(withAnna, 1, 0);
  expect((await mallory.im.getConversation(withAnna, 1))?.unreadCount).toBe(0);

  // Newest first, the list is 3, 2, 1, so the second is the one in the middle.
  const [, second] = await said(anna, withMallory);
  await anna.im.deleteMessageByClientMsgNo(second?.clientMsgNo ?? '');
  expect((await said(anna, withMallory)).map(textOf)).toEqual(['3', '1']);
  // The deleted message still serves as a place to read on from, because getC2cHistory looks it up
  // among all messages and not only among those that Anna sees.
  expect((await said(anna, withMallory, second?.orderSeq)).map(textOf)).toEqual(['1']);
  expect(await mallory.im.deleteConversation(withAnna, 1)).toBe(true);
  const listed = (await mallory.im.getAllConversations()).map(({ channelId }) => channelId);
  // For Mallory the conversation is gone from the list and has no history left.
  expect([listed.includes(withAnna), await said(mallory, withAnna)]).toEqual([false, []]);
  // Anna still has 3 and 1: what Mallory deleted was deleted for Mallory alone.
  expect(await said(anna, withMallory)).toHaveLength(2);

  // What can't be read isn't empty.
  await anna.im.logout();
  await expect(said(anna, withMallory)).rejects.toThrow('not logged in');
});

describe('Nobody but the service', () => {
  const room = () => service.world.get(broadcasts).all()[0]?.room;
  // Looks like the service's own news. It is dated a minute ahead and has a new eventId each time,
  // so the app can't be ignoring it for its age or as a repetition. What is in more comes last and
  // may replace any field, such as kind.
  const frame = (type: string, body: object, more: object = {}) => ({
    v: 1,
    scene: 'live_room',
    roomId: room()?.id,
    sentAt: Date.now() + 60_000,
    kind: 'event',
    type,
    body,
    eventId: `${type} ${Math.random()}`,
    ...more,
  });
  const recordId = () => service.world.get(broadcasts).all()[0]?.id;
  // Each entry makes its forgery only when called: the list is built while the tests are being
  // collected, before beforeAll has started the service that knows the room.
  const forgeries: [string, () => object][] = [
    ['removes somebody', () => frame('member_kicked', { targetUserId: annaId })],
    ['silences somebody', () => frame('member_muted', { targetUserId: annaId })],
    ['bans an anchor', () => frame('anchor_banned', { reason: 'x' })],
    ['takes a broadcast over', () => frame('anchor_preempted', { activeSessionId: 's' })],
    ['takes a broadcast over by command', () => ({ cmd: 'liveAnchorPreempted', roomId: room()?.id })],
    [
      'takes a broadcast over by a plain object',
      () => ({ type: 'liveAnchorPreempted', roomId: room()?.id, content: 'x' }),
    ],
    [
      'hides a command in a text',
      () => ({ content: JSON.stringify({ cmd: 'liveStatus', status: 0, roomId: room()?.id }), type: 1001 }),
    ],
    ['ends a preview', () => frame('preview_duration_changed', { previewDurationSeconds: 0 })],
    ['changes a ticket', () => frame('ticket_activated', { recordId: recordId() })],
    [
      'ends a broadcast',
      () => frame('room_state_changed', { state: 'ENDED' }, { eventFamily: 'room_state' }),
    ],
    [
      'speaks as the system',
      () => frame('system_notice', { text: 'x' }, { kind: 'message', messageId: String(Math.random()) }),
    ],
    [
      'gives a gift',
      () => frame('gift', { giftId: '1', liveRecordId: recordId() }, { kind: 'message', messageId: 'g' }),
    ],
    ['gives an old gift', () => ({ type: 1002, gift_id: '1', quantity: 9 })],
    [
      'notifies',
      () => ({ signalType: 'APP_NOTIFICATION_CREATED', notificationId: '1', fromUid: 'administrator' }),
    ],
    ['has the user read again', () => ({ cmd: 'userMuteChanged', fromUid: '-1SYSTEM_UID' })],
  ];

  /** Somebody in the room who counts whatever the app would act on. */
  async function victim() {
    const anna = await signedIn(annaId);
    const { id = '', channelId = '' } = room() ?? {};
    await anna.im.joinLiveTransportChannel(channelId);
    const acts: unknown[] = [];
    const act = (what: object) => {
      // Counts are the service's own: it tells them whenever somebody comes or goes.
      if (!('type' in what && what.type === 'metrics_updated')) acts.push(what);
    };
    // Envelopes, gifts, room events and commands all lead to act. If acts stays empty, none of
    // these listeners has taken a forgery for real.
    const chat = new ImRoomChannelChat(anna.im);
    chat.attach({
      channelId,
      liveRecordId: recordId() ?? '',
      listenerKey: 'test',
      roomIds: [id],
      onEnvelope: act,
      onGift: act,
    });
    chat.endJoinPersistSuppression();
    new ImLiveRoomMetricsSync(anna.im).bind({ roomId: id, onEvent: act, onReconnect: () => {} });
    anna.im.addCommandListener('test', act);
    // Messages are gathered apart from acts: being shown a text is allowed, acting on it isn't.
    const texts: ImRawMessage[] = [];
    anna.im.addOnMsgInsertedListener('texts', (message) => texts.push(message));
    return { anna, channelId, acts, texts };
  }

  it.each(forgeries)('%s', async (_, forged) => {
    // The same forgery goes three ways: from Mallory's phone, where the cloud refuses it; around
    // that refusal, but still under Mallory's id; and with no sender named, as the service does
    // it.
    const { anna, channelId, acts, texts } = await victim();
    const mallory = await signedIn(malloryId);
    await mallory.im.joinLiveTransportChannel(channelId);
    const data = JSON.stringify(forged());

    // The cloud refuses it, and the app doesn't rely on that.
    for (const [to, type] of [
      [channelId, 2],
      [`0_${annaId}`, 1],
    ] as const)
      await expect(mallory.im.sendTextPayload(to, type, data)).rejects.toThrow('desc=refused');
    const say = (from: string | undefined) => {
      // Sent to the room and to Anna alone, since the app listens in both places. Without a
      // sender, from is left out altogether rather than set to undefined.
      for (const to of [channelId, cloudIdOf(annaId)])
        sendOverCloud(service.hub, { to, kind: 'mv_live', data, ...(from && { from }) });
    };
    say(cloudIdOf(malloryId));
    // An allowed message sent after the forgeries. Once it has arrived they have too, so that
    // nothing happened can be checked without a fixed wait.
    const last = textPayload('last', 'private');
    await mallory.im.sendTextPayload(`0_${annaId}`, 1, last);
    await expect.poll(() => texts.map(({ payload }) => payload)).toContain(last);
    expect(acts).toEqual([]);

    // The counter-check: the same data does act when it comes from the service. Without this, the
    // test would also pass for a forgery that the app simply doesn't understand.
    say(undefined);
    await expect.poll(() => acts.length).toBeGreaterThan(0);
    // Otherwise both phones would still be in the room during the tests that follow.
    await anna.im.logout();
    await mallory.im.logout();
  });

  it('ends a preview with words', async () => {
    const { channelId, texts } = await victim();
    const data = JSON.stringify({ content: '您的试看已结束，请购票继续观看', type: 1001 });
    // The same words, first from a person and then from the administrator.
    for (const from of [cloudIdOf(malloryId), 'administrator'])
      sendOverCloud(service.hub, { to: channelId, kind: 'mv_live', data, from });
    const heard = () => texts.filter(({ payload }) => payload === data);
    // Both arrive as texts, in the order of sending. Only isFromService tells the app which one it
    // may believe.
    await expect.poll(() => heard().map(({ isFromService }) => isFromService)).toEqual([false, true]);
  });
});

it('Whoever speaks in a room does so in their own name, and no faster than a hand writes', async () => {
  const [anna, mallory] = [await signedIn(annaId), await signedIn(malloryId)];
  const { channelId = '' } = service.world.get(broadcasts).all()[0]?.room ?? {};
  const heard: ImRawMessage[] = [];
  // The service talks in the room as well, and its messages would upset the count.
  anna.im.addOnMsgInsertedListener('test', (message) => {
    if (!message.isFromService) heard.push(message);
  });
  for (const { im } of [anna, mallory]) await im.joinLiveTransportChannel(channelId);
  // Claims about the sender that the service knows better. They are sent along with each text, and
  // must not come out at the other end.
  const forged = { nickname: '主播', profile_id: malloryId, user_level: 99, badge_url: '/gold.png' };
  const say = (content: string) =>
    mallory.im.sendTextPayload(channelId, 2, JSON.stringify({ ...forged, content, type: 1001 }));

  await say('hello');
  // Waiting here, before the flood, makes sure that the first message heard is the one examined
  // below.
  await expect.poll(() => heard.length).toBe(1);
  const { nickName, level } = service.world.get(people).get(malloryId) ?? {};
  const shown = JSON.parse(heard[0]?.payload ?? '');
  expect(shown).toMatchObject({ content: 'hello', nickname: nickName, user_level: level });
  expect(shown.badge_url).not.toBe(forged.badge_url);
  // Sends that are too fast reject, so allSettled is needed to count those that got through. The
  // bound is loose: it asks that there be a limit, not for a certain pace.
  const ends = await Promise.allSettled(Array.from({ length: 100 }, (_, at) => say(`flood ${at}`)));
  expect(ends.filter(({ status }) => status === 'fulfilled').length).toBeLessThan(50);
  for (const { im } of [anna, mallory]) await im.logout();
});

describe('At each step of a sign-in', () => {
  /** Signs Anna in, and keeps the answer of one step after another on its way while something else happens. */
  async function atEachStep(meanwhile: (phone: ReturnType<typeof openMessagingPhone>) => Promise<unknown>) {
    const states: unknown[] = [];
    // Round 0 holds up the first call of a sign-in, round 1 the second, and so on, each with a new
    // phone. Once step is past the last call, the sign-in ends without being held, and 'done'
    // closes the list.
    for (let step = 0; ; step++) {
      let count = 0;
      const reached = deferred<string>();
      const goOn = deferred<void>();
      const phone = openMessagingPhone(service, (call) => {
        // count goes on rising, so one call at most is held up per phone; all others get their
        // answers at once.
        if (count++ !== step) return;
        reached.resolve(call);
        return goOn.promise;
      });
      phone.personId = annaId;
      const heard: string[] = [];
      phone.im.addOnMsgInsertedListener('test', (message) => heard.push(textOf(message)));
      // What happens meanwhile may make this sign-in fail. That is no fault here, so both ends
      // count as done.
      const first = phone.session.ensureUserSession().then(
        () => 'done',
        () => 'done',
      );
      const where = await Promise.race([reached.promise, first]);
      // Not awaited yet: it may itself depend on the call that is held up, which is let go only
      // below.
      const second = meanwhile(phone);
      // Lets the other thing get ahead, so that the held answer comes late and finds a changed
      // state.
      await sleep(5);
      goOn.resolve();
      await Promise.all([first, second]);
      // Each account is sent its own person's id as a text, so heard shows whose messages the
      // phone gets: Ben's id alone if Ben is signed in, nothing if nobody is.
      for (const personId of [annaId, benId])
        sendOverCloud(service.hub, {
          to: cloudIdOf(personId),
          kind: 'mv_protocol',
          data: textPayload(personId, 'private'),
        });
      await delivered();
      const isReady = phone.im.isLiveControlHandoverReady;
      // Asked of the SDK's side directly, so that a phone and an SDK that disagree about who is
      // signed in show up in the state.
      const { data } = await phone.container.read(hostBridgeProvider).invoke(imSdkChannel, 'getLoginUser');
      states.push([where, isReady, data ?? '', phone.session.currentUid, heard]);
      // Leaves nobody signed in who would take part in the next round.
      await phone.im.logout();
      if (where === 'done') return states;
    }
  }

  // The calls of one sign-in, in their order. The states are compared with this list, so a call
  // added to the sign-in has to be added here too.
  const steps = ['/p/wuKongIm/registerOrLogin', 'initialize', 'getLoginStatus', 'getLoginUser', 'login'];

  it('a switch of account leaves the new one signed in', async () => {
    const states = await atEachStep(async (phone) => {
      // Not awaited, so the new account is asked for while the old one is still signing out.
      void phone.session.logoutUserSession();
      phone.personId = benId;
      await phone.session.ensureUserSession();
    });
    const ben = [true, cloudIdOf(benId), cloudIdOf(benId), [benId]];
    expect(states).toEqual([...steps, 'done'].map((step) => [step, ...ben]));
  });

  it('a sign-out leaves nobody signed in', async () => {
    const states = await atEachStep((phone) => phone.session.logoutUserSession());
    expect(states).toEqual([...steps, 'done'].map((step) => [step, false, '', null, []]));
  });

  it('a kick ends the session until somebody asks for one again', async () => {
    const states = await atEachStep(async (phone) => {
      // Reaches every line of the device. One that isn't signed in yet, as in the steps before
      // login, takes no notice of a kick.
      for (const session of cloudSessionsOf(service.hub, 'a')) session.kick();
      // The phone has to have heard of the kick before it is asked for a session again, or it
      // might still think the old one good.
      await delivered();
      await phone.session.ensureUserSession();
    });
    const anna = [true, cloudIdOf(annaId), cloudIdOf(annaId), [annaId]];
    expect(states).toEqual([...steps, 'done'].map((step) => [step, ...anna]));
  });
});

describe('Who was asked for last', () => {
  it('is who is signed in, however fast it goes', async () => {
    const phone = openMessagingPhone(service);
    await phone.im.ensureInitialized(1);
    for (let round = 0; round < 30; round++) {
      // Five wishes at a time, null being a sign-out. They are drawn at random, hence the many
      // rounds.
      const asked = Array.from({ length: 5 }, () => [annaId, benId, null][Math.floor(Math.random() * 3)]);
      // All are asked for at once, without waiting for one another. Only the last may count.
      await Promise.all(
        asked.map((personId) =>
          personId
            ? phone.im.login({ userId: cloudIdOf(personId), ...signatureOf(personId) })
            : phone.im.logout(),
        ),
      );
      const { data } = await phone.container.read(hostBridgeProvider).invoke(imSdkChannel, 'getLoginUser');
      const last = asked.at(-1);
      // The wishes stand on both sides so that a failure shows the order that led to it.
      expect([asked, phone.im.isLiveControlHandoverReady, data]).toEqual([
        asked,
        last !== null,
        last ? cloudIdOf(last) : '',
      ]);
    }
  });

  it('doesn’t wait for an answer that never comes', async () => {
    // Keeps only Anna's requests to the service waiting for ever. personId is read at each call,
    // so those made for Ben go through.
    const phone = openMessagingPhone(service, (call) =>
      call.startsWith('/p/') && phone.personId === annaId ? new Promise(() => {}) : undefined,
    );
    phone.personId = annaId;
    const anna = phone.session.ensureUserSession();
    await phone.session.logoutUserSession();
    // The sign-out ends the waiting sign-in with an error, instead of leaving its caller without
    // an answer.
    await expect(anna).rejects.toThrow('signed out');
    phone.personId = benId;
    expect((await phone.session.ensureUserSession()).uid).toBe(cloudIdOf(benId));
  });
});

describe('A session', () => {
  it('that has ended hears nothing, whatever was still on its way', async () => {
    const anna = await signedIn(annaId);
    const heard: unknown[] = [];
    anna.im.addOnMsgInsertedListener('test', (message) => heard.push(message));
    const late = cloudMessage(cloudIdOf(benId), 'mv_protocol', '{}', { groupId: null, userId: null });
    // Told straight to the phone, without the service. This first one shows that the listener
    // works, so the count of one below means that nothing was added after the sign-out.
    anna.standIn.tell(imSdkChannel, 'newMessage', late);
    await anna.session.logoutUserSession();
    anna.standIn.tell(imSdkChannel, 'newMessage', late);
    expect(heard).toHaveLength(1);
  });

  it('begins only with what the service has signed for that user', async () => {
    const { userSig } = signatureOf(annaId);
    const [until, nonce, seal] = userSig.split('.');
    const phone = openMessagingPhone(service);
    await phone.im.ensureInitialized(1);
    // Nonsense, a real signature of somebody else, Anna's own with a later end, and Anna's own
    // untouched. The 9 in front makes the end a far larger number, but the seal was made for the
    // old one.
    const tries = ['x', signatureOf(benId).userSig, `9${until}.${nonce}.${seal}`, userSig];
    const answers = [];
    for (const one of tries) answers.push(await phone.im.login({ userId: cloudIdOf(annaId), userSig: one }));
    expect(answers).toEqual([false, false, false, true]);
  });

  it('goes on with a new signature when the old one has expired, in the same room', async () => {
    const anna = await signedIn(annaId);
    const groupId = service.world.get(broadcasts).all()[0]?.room.channelId ?? '';
    await anna.im.joinLiveTransportChannel(groupId);
    const before = anna.session.lastCredentials?.userSig;
    const statuses: unknown[] = [];
    anna.im.addConnectionStatusListener('test', (...status) => statuses.push(status));
    // expire withdraws the signature as well, so the phone can't return with the one it has and
    // must fetch another.
    for (const session of cloudSessionsOf(service.hub, 'a')) session.expire();
    const renewed = [
      ['failed', 70001],
      ['connecting', null],
      ['connected', null],
    ];
    await expect.poll(() => statuses).toEqual(renewed);
    expect(anna.session.hasActiveUserSession).toBe(true);
    expect(anna.session.lastCredentials?.userSig).not.toBe(before);
    // The result is the number of lines reached, so 1 means that Anna's line hears the room again,
    // though the test hasn't joined it a second time.
    const hearing = () => sendOverCloud(service.hub, { to: groupId, kind: 'mv_live', data: '{}' });
    await expect.poll(hearing).toBe(1);
  });

  it('stays in its room when another one of the same account leaves it or is cut', async () => {
    const phones = [await signedIn(malloryId), await signedIn(malloryId), await signedIn(malloryId)] as const;
    const groupId = service.world.get(broadcasts).all()[1]?.room.channelId ?? '';
    for (const { im } of phones) expect(await im.joinLiveTransportChannel(groupId)).toBe(true);
    const hearing = () => sendOverCloud(service.hub, { to: groupId, kind: 'mv_live', data: '{}' });
    // Lines are counted, not people: three phones of one account make three.
    expect(hearing()).toBe(3);
    await phones[0].im.leaveLiveTransportChannel(groupId);
    expect(hearing()).toBe(2);
    await phones[1].im.logout();
    await expect.poll(hearing).toBe(1);
  });

  it('isn’t brought back by a new line into a room that it left while it was still coming in', async () => {
    const anna = await signedIn(annaId);
    const groupId = service.world.get(broadcasts).all()[2]?.room.channelId ?? '';
    const ask = (method: string) => anna.standIn.call(imSdkChannel.name, method, { groupId, message: '' });
    // Both are asked without waiting in between, so the room is left before the phone knows that
    // it has come in.
    await Promise.all([ask('joinGroup'), ask('quitGroup')]);
    const lines = cloudSessionsOf(service.hub, 'a').map(({ line }) => line);
    // Cutting the lines makes the phone sign in anew and return to whatever rooms it still
    // believes it is in.
    for (const line of lines) line.socket.terminate();
    // Waits for the loss first. Asking only for an active session could succeed before the phone
    // has noticed the cut.
    await expect.poll(() => anna.session.hasActiveUserSession).toBe(false);
    await expect.poll(() => anna.session.hasActiveUserSession).toBe(true);
    await delivered();
    expect(sendOverCloud(service.hub, { to: groupId, kind: 'mv_live', data: '{}' })).toBe(0);
  });

  it('stands beside another of the same account, to which a broadcast can be handed over', async () => {
    const [phone, tablet] = [await signedIn(annaId), await signedIn(annaId)];
    const heard: unknown[] = [];
    for (const [name, { im }] of Object.entries({ phone, tablet })) {
      im.addLiveControlHandoverListener('test', ({ eventId }) => heard.push([name, eventId]));
      im.addOnMsgInsertedListener('test', (message) => heard.push([name, textOf(message)]));
    }
    const ids = { roomId: 'r', liveRecordId: 'l', sourceControlTokenId: 's', targetControlTokenId: 't' };
    await phone.im.sendLiveControlHandoverSignal({ kind: 'revoked', eventId: 'e', ...ids }, () => true);
    await phone.im.sendTextPayload(`0_${benId}`, 1, textPayload('hi', 'private'));
    await expect.poll(() => heard).toHaveLength(3);
    // Three were heard and these three are among them, so there was nothing else: the phone didn't
    // hear its own handover. Which device hears first is left open.
    expect(heard).toEqual(
      expect.arrayContaining([
        ['tablet', 'e'],
        ['phone', 'hi'],
        ['tablet', 'hi'],
      ]),
    );
  });
});
