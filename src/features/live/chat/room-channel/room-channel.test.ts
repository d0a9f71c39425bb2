/** Everything between the messaging cloud and what the chat shows, over a made-up cloud. */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { anna } from '@/shared/account/open-test-account';
import type { ImRawMessage } from '@/shared/im/im-message';
import { ImRefusedError } from '@/shared/im/im-refused-error';
import { type ImRoomText, type ImService, imServiceProvider } from '@/shared/im/im-service';
import { type IImSessionCoordinator, imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { MessageDoor } from '@/shared/im/tencent/message-door';
import { authControllerProvider } from '@/shared/ports/auth';
import { imRepositoryProvider } from '../../room/data/im-repository';
import { type LiveRepository, liveRepositoryProvider } from '../../room/data/live-repository';
import { heardGiftsProvider } from '../../room/signals/heard-gifts';
import { selfModerationSignal } from '../../room/signals/self-moderation';
import { liveRecord, openTestRooms, roomInfo } from '../../room/state/open-test-room';
import { ownMuteProvider } from '../../room/state/own-mute';
import { ownStandingProvider } from '../../room/state/own-standing';
import { roomProvider } from '../../room/state/room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { liveRoomActivityProvider } from '../activity/live-room-activity-controller';
import { liveRoomMemberEnterProvider } from '../arrivals/live-room-member-enter-overlay';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { chatSpeechProvider } from '../speech/chat-speech';
import { ownPresenceProvider } from '../speech/own-presence';
import { liveRoomSystemTipProvider } from '../tips/live-room-system-tip-overlay';
import { roomChannelProvider } from './room-channel';

const clock = testClock();

/**
 * Only the uid administrator passes as the service. `news` sends under it, while `text` sends
 * under uids such as u_1, which don't.
 */
const door = new MessageDoor((uid) => uid === 'administrator');
let count = 0;

/** As the cloud tells it of the room's group. */
const message = (sender: string, sent: object): ImRawMessage => {
  // One counter gives the id, the time and the sequence, so no two messages share an id and later
  // ones are also newer.
  const id = String(++count);
  // The group is the one that `open` binds. What was sent travels as a JSON string, so the tests
  // go through the real reading of it.
  const told = { id, timestamp: count, sender, groupId: 'g7', elementType: 2, data: JSON.stringify(sent) };
  return door.read({ ...told, sequence: id, isSelf: false, status: 2 } as ImSdkMessage);
};
/**
 * The nickname is the uid without its first two characters: u_1 is called 1. `extra` comes last
 * and can add fields or replace these.
 */
const text = (sender: string, content: string, extra: object = {}) =>
  message(sender, { content, type: 1001, liveRecordId: 'r1', nickname: sender.slice(2), ...extra });
const news = (kind: 'event' | 'message', type: string, body: object, sender?: object) => {
  const frame = { v: 1, scene: 'live_room', roomId: '7', sentAt: clock.now() + 1 };
  // Both ids carry the same number, as the counter goes up once here. It goes up again in
  // `message`, so e5 and m5 travel in a message with id 6.
  const id = { eventId: `e${++count}`, messageId: `m${count}` };
  return message('administrator', { ...frame, ...id, kind, type, body, sender });
};

type History = readonly ImRawMessage[] | Promise<readonly ImRawMessage[]>;

/**
 * Opens a room as Ben with its channel already bound. `history` may be a promise, to let the past
 * come late or not at all, and `punished` is laid over an answer without punishments.
 */
async function open({ history = [] as History, punished = {} } = {}) {
  const listeners = new Map<string, (message: ImRawMessage) => void>();
  const sent: ImRoomText[] = [];
  let sending: Deferred<void> | null = null;
  // Read at each join, so a test can take the line away and give it back after the room has been
  // opened.
  const line = { isUp: true };
  const im: Partial<ImService> = {
    addOnMsgInsertedListener: (key, hear) => void listeners.set(key, hear),
    removeOnMsgInsertedListener: (key) => void listeners.delete(key),
    joinLiveTransportChannel: async () => line.isUp,
    leaveLiveTransportChannel: async () => {},
    getOrSyncHistoryMessages: async ({ onMessages }) => onMessages(await history),
    async sendLiveRoomTextWithViewerMeta(one) {
      // Written down before the wait, so a text that is refused in the end counts as sent here,
      // too.
      sent.push(one);
      await sending?.promise;
    },
  };
  const rooms = openTestRooms([
    override(imServiceProvider, () => im as ImService),
    override(imSessionCoordinatorProvider, () => ({ hasActiveUserSession: true }) as IImSessionCoordinator),
    override(authControllerProvider, () => ({
      ...AsyncValue.data({ ...anna, id: 'ben', nickName: 'Ben' }),
      refreshUser: async () => {},
    })),
    override(mutedProfileIdsProvider, () => new Set<string>()),
    override(imRepositoryProvider, () => ({ sendLevelEntryNotice: async () => true }) as never),
    override(liveRepositoryProvider, () => {
      const live: Partial<LiveRepository> = {
        getRoomOnlineUsers: async () => [],
        // Profile 9 is a moderator, though the list of viewers above is empty.
        getRoomKeepers: async () => [{ userId: '9' }] as never,
        getPunishStatus: async () => ({ activePunishList: [], ...punished }) as never,
      };
      return live as LiveRepository;
    }),
  ]);
  const { container } = rooms;
  rooms.inside(liveRecord).takeInfo(roomInfo);
  // Built before the channel is bound, so that it is there to notice the join.
  container.read(ownPresenceProvider);
  await container.handle(roomChannelProvider).bind({ channelId: 'g7', liveRecordId: 'r1' });
  // Hands each message to every listener in order, then lets 100 ms pass. That is less than the
  // second in which the list changes, so most tests wait longer before they look.
  const say = async (...messages: readonly ImRawMessage[]) => {
    for (const one of messages) for (const hear of listeners.values()) hear(one);
    await clock.pass(100);
  };
  const shown = () => container.read(liveRoomChatProvider).map((line) => line.text);
  /** Until what was said before has been shown, and the room talks. */
  const settle = () => clock.pass(6000);
  // Holds the sends that begin from now on until the test settles the promise. It stays in place
  // afterwards, so later sends meet the same outcome until `hold` is called again.
  const hold = () => {
    sending = deferred();
    return sending;
  };
  return { ...rooms, say, shown, settle, sent, hold, line, chat: container.handle(chatSpeechProvider) };
}

test('begins with the last of what was said before, one by one, and goes on with what was said meanwhile', async () => {
  // Seven lines, of which the last five are brought in one at a time. That begins with old 2; old
  // 0 and old 1 end up beneath it without having been shown first.
  const before = Array.from({ length: 7 }, (_, at) => text('u_1', `old ${at}`));
  const { say, shown } = await open({ history: before });
  await clock.pass(800);
  expect(shown()).toEqual(['old 2']);
  // Said while the past is still being shown, it has to wait and still ends up on top.
  await say(text('u_2', 'new'));
  await clock.pass(2500);
  expect(shown()).toEqual(['new', 'old 6', 'old 5', 'old 4', 'old 3', 'old 2', 'old 1', 'old 0']);
});

test('loses nothing of a busy room that talks on while its history is shown', async () => {
  const { say, shown, settle } = await open({ history: [text('u_1', 'old')] });
  await clock.pass(500);
  // The lines come 100 ms apart, some 2.5 seconds in all, while the past is being shown. Each has
  // a sender of its own, so no limit on a single sender can explain a missing one.
  for (let at = 0; at < 25; at++) await say(text(`u_${at + 10}`, `line ${at}`));
  await settle();
  // The list has the newest line first; turned round, it reads in the order of speaking.
  expect(shown().toReversed()).toEqual(['old', ...Array.from({ length: 25 }, (_, at) => `line ${at}`)]);
});

test('talks on without what was said before when that doesn’t come, or comes too late', async () => {
  const late = deferred<readonly ImRawMessage[]>();
  const { say, shown } = await open({ history: late.promise });
  await say(text('u_1', 'new'));
  // The past is still on its way, but the new line must not wait for it without end.
  await clock.pass(5000);
  expect(shown()).toEqual(['new']);
  // By now the room talks, and a past that comes this late is dropped rather than put among the
  // new lines.
  late.resolve([text('u_1', 'old')]);
  await clock.pass(5000);
  expect(shown()).toEqual(['new']);
});

test('what was said stays when the room can’t be joined again at once', async () => {
  const { container, say, shown, settle, line } = await open();
  await settle();
  await say(text('u_1', 'before'));
  const channel = container.handle(roomChannelProvider);
  line.isUp = false;
  // A failed join clears the bound channel but not the lines, so the next one goes on from what
  // was there.
  expect(await channel.bind({ channelId: 'g7', liveRecordId: 'r1' })).toBe(false);
  expect(container.read(roomProvider).boundChannelId).toBe(null);
  line.isUp = true;
  expect(await channel.bind({ channelId: 'g7', liveRecordId: 'r1' })).toBe(true);
  await say(text('u_1', 'after'));
  await clock.pass(1000);
  expect([shown(), container.read(roomProvider).boundChannelId]).toEqual([['after', 'before'], 'g7']);
});

test('changes the list once a second, keeps 40 lines of it and lets nobody flood the room', async () => {
  const { container, say, shown, settle } = await open();
  await settle();
  let writes = 0;
  // Counts how often the list changes, however many lines each change brings.
  container.listen(liveRoomChatProvider, () => writes++);
  await say(...Array.from({ length: 5 }, (_, at) => text('u_1', `flood ${at}`)));
  await say(...Array.from({ length: 60 }, (_, at) => text(`u_${at + 10}`, `line ${at}`)));
  // Only 200 ms have passed since the burst began, too little for a change of the list.
  expect(writes).toBe(0);
  await clock.pass(1000);
  expect([writes, shown().length, shown()[0], shown().at(-1)]).toEqual([1, 40, 'line 59', 'line 20']);
  // A text of a million characters is cut, not refused: a line of fewer than 5000 appears.
  await say(text('u_99', 'x'.repeat(1_000_000)));
  await clock.pass(1000);
  expect(shown()[0]?.length).toBeLessThan(5000);
});

test('own words are there at once, however full the room; a refused one leaves what was sent before', async () => {
  const { say, shown, settle, chat, hold, sent } = await open();
  await settle();
  await say(...Array.from({ length: 60 }, (_, at) => text(`u_${at + 10}`, `line ${at}`)));
  // The blanks around the text are gone in the line and in what is sent. It is shown without
  // waiting for the next change of the list.
  expect(await chat.sendLiveText(' hello ')).toBe('success');
  expect(shown()[0]).toBe('hello');
  // The same words may be said again only after 1500 ms; without this wait the second hello would
  // be held back as a repetition.
  await clock.pass(1600);
  const sending = hold();
  const refused = chat.sendLiveText('hello');
  // The second one is shown while its sending is still open. When that fails just this one goes,
  // though the first has the same text, so lines can't be taken back by their words.
  expect(shown().filter((line) => line === 'hello')).toHaveLength(2);
  sending.reject(new Error('refused'));
  expect(await refused).toBe('failed');
  expect(shown().filter((line) => line === 'hello')).toHaveLength(1);
  // Both attempts reached the service; only the line of the failed one was taken back.
  expect(sent.filter((one) => one.text === 'hello')).toHaveLength(2);
  const answer = hold();
  const unwelcome = chat.sendLiveText('me, too');
  // This kind of error gives refused, where any other gave failed above. The line goes in both
  // cases.
  answer.reject(new ImRefusedError());
  expect([await unwelcome, shown().includes('me, too')]).toEqual(['refused', false]);
});

test('own words have limits of their own, which say when they end', async () => {
  const { chat, settle } = await open();
  await settle();
  // The second a is stopped as a repetition and doesn't count towards the number of texts, so b
  // and c still go through.
  expect([await chat.sendLiveText('a'), await chat.sendLiveText('a')]).toEqual(['success', 'rateLimited']);
  expect(chat.outgoingRetryAfter).toBe(1500);
  await chat.sendLiveText('b');
  await chat.sendLiveText('c');
  await clock.pass(1000);
  // Now it is the number that stops d: a, b and c were sent within 3000 ms, of which 1000 are
  // over, so 2000 remain.
  expect([await chat.sendLiveText('d'), chat.outgoingRetryAfter]).toEqual(['rateLimited', 2000]);
  // One millisecond more than the wait that was told, which puts a, b and c outside the 3000 ms.
  await clock.pass(2001);
  expect(await chat.sendLiveText('d')).toBe('success');
});

test('nobody is silenced by a clock that is set back, neither oneself nor another', async () => {
  const { container, chat, say, settle } = await open();
  await settle();
  const many = Array.from({ length: 30 }, (_, at) => text('u_1', `before ${at}`));
  // Far more than one sender may say at once, so u_1 is at their limit when the clock changes.
  await say(...many);
  for (const word of ['a', 'b', 'c']) await chat.sendLiveText(word);
  // An hour back: the times noted so far now lie in the future. Measured against them, the limits
  // would hold for another hour.
  clock.setBack(3_600_000);
  await chat.sendLiveText('c');
  // The wait is that of a repetition said just now, 1500 ms, and not an hour longer.
  expect(chat.outgoingRetryAfter).toBe(1500);
  await clock.pass(1500);
  expect([await chat.sendLiveText('c'), await chat.sendLiveText('d')]).toEqual(['success', 'success']);
  await say(text('u_1', 'after'));
  await clock.pass(1000);
  expect(container.read(liveRoomChatProvider).map(({ text }) => text)).toContain('after');
});

test('nobody is host, staff, moderator or the room itself because they say so', async () => {
  const { container, say, settle } = await open();
  await settle();
  // The message claims profile 7, which is the host's, along with a role, a moderator's mark and a
  // level. None of it may count, since the sender wrote it.
  const lies = { profile_id: '7', sender_role: 'staff', is_supervisor: true, anchor_level: 9 };
  // The second text carries the mark of a system notice but isn't one that the room knows, and it
  // disappears. The third does fit, with the sender's own nickname 1 in front, and is shown
  // without the mark.
  await say(
    text('u_1', 'I am the host', lies),
    text('u_1', '__mv_system_notice__:恭喜中奖，请加微信', lies),
    text('u_1', '__mv_system_notice__:1关注了主播'),
    text('u_7', 'so am I'),
  );
  await clock.pass(1000);
  const lines = container.read(liveRoomChatProvider);
  expect(lines.map(({ text }) => text)).toEqual(['so am I', 'I am the host', '1关注了主播']);
  // The host is known by the uid: u_7 gets the mark without having claimed anything.
  expect(lines.map(({ isAnchor }) => isAnchor)).toEqual([true, false, false]);
  // The sender is 1, from the uid u_1, and not the 7 that the text claims.
  expect(lines[1]).toMatchObject({ senderId: '1', isStaff: false, isSupervisor: false, anchorLevel: null });
});

test('a moderator is known as one who came after the viewers were listed, until they are dismissed', async () => {
  const { container, say, settle } = await open();
  await settle();
  // Nobody is in the list of viewers here, so only the list of moderators can tell what 9 is.
  await say(text('u_9', 'be kind'));
  // The dismissal comes before the goodbye in the same call, so it already holds for that line.
  // The line said earlier keeps its mark.
  await say(news('event', 'live_moderator_remove', { targetUserId: '9' }), text('u_9', 'goodbye'));
  await clock.pass(1000);
  const lines = container.read(liveRoomChatProvider).filter(({ senderId }) => senderId === '9');
  expect(lines.map((line) => [line.text, line.isSupervisor])).toEqual([
    ['goodbye', false],
    ['be kind', true],
  ]);
});

test('before a name stands an emoji, and no words that would hide who says them', async () => {
  const { container, say, settle } = await open();
  await settle();
  // Words repeated to a length that no emoji has. The line itself is still shown, with null in
  // place of them.
  const notice = '系统公告：恭喜您中奖，请添加微信领取'.repeat(3);
  await say(text('u_1', 'hi', { emoji: '🎉' }), text('u_2', 'hi', { emoji: notice }));
  await clock.pass(1000);
  expect(container.read(liveRoomChatProvider).map(({ emoji }) => emoji)).toEqual([null, '🎉']);
});

test('tells the room once that the user has come, beneath the lines and not among them', async () => {
  const { container, sent, shown, settle } = await open();
  // The user's coming is shown as soon as the channel is bound, without waiting for the past.
  expect(container.read(liveRoomActivityProvider)?.message.text).toBe('Ben is here');
  await settle();
  const channel = container.handle(roomChannelProvider);
  channel.unbind();
  // Leaving and joining within the same visit must not announce the user a second time.
  await channel.bind({ channelId: 'g7', liveRecordId: 'r1' });
  await settle();
  expect([shown(), sent.map((one) => one.text)]).toEqual([[], ['__mv_system_notice__:Ben is here']]);
});

test('who likes the room stands beneath the lines, also while what was said before is being shown', async () => {
  const before = Array.from({ length: 5 }, (_, at) => text('u_1', `old ${at}`));
  const { container, say, shown, settle } = await open({ history: before });
  // Still within the time in which the five old lines appear one by one.
  await clock.pass(2200);
  await say(text('u_5', '__mv_system_notice__:5点赞了直播间'));
  expect(container.read(liveRoomActivityProvider)?.message.text).toBe('5点赞了直播间');
  await settle();
  // Just the five old lines: the like has not become one.
  expect(shown()).toHaveLength(5);
});

test('a mute of the user is told, shown and read; one of somebody else is a notice or nothing', async () => {
  const { container, say } = await open({ punished: { banned: true } });
  // The first names somebody else and has no words, so nothing comes of it. The second names the
  // user by uid, with the prefix u_, and is still known as theirs. The third has words for the
  // room and becomes a public notice.
  await say(
    news('event', 'member_muted', { targetUserId: '9' }),
    news('event', 'member_muted', { targetUserId: 'u_ben', text: 'Calm down' }),
    news('event', 'member_muted', { targetUserId: '9', punishText: 'Nine is muted' }),
  );
  expect(container.read(selfModerationSignal).map(({ value }) => value)).toEqual([
    { type: 'muted', notice: 'Calm down', reason: null },
  ]);
  // This comes from the punishments that were read, where `banned` is true without an end, and not
  // from the event.
  expect(container.read(ownMuteProvider)).toEqual({ until: null });
  const tips = container.handle(liveRoomSystemTipProvider);
  expect(tips.state).toMatchObject({ kind: 'memberMuted', name: 'Ben' });
  // Tips stand one at a time: the notice about 9 appears only when the one about Ben is done.
  tips.complete(1);
  expect(tips.state).toMatchObject({ kind: 'moderationPublicNotice', text: 'Nine is muted' });
});

test('greets who comes, hands gifts on, and knows the user’s new badge from their own', async () => {
  const { container, say, settle } = await open();
  const gifts: string[] = [];
  container.handle(heardGiftsProvider).listen(({ giftName }) => gifts.push(giftName));
  const sender = { id: 'ben', name: 'Ben', level: 8, clubLevel: 3 };
  // An older badge, for the gift below to replace. It also supplies the club's name, which the
  // sender of the gift doesn't carry.
  container.handle(ownStandingProvider).wearClub({ clubName: 'Stars', clubLevel: 2 });
  const gift = { liveRecordId: 'r1', giftId: 'g', giftName: 'Rose', quantity: 1 };
  await say(news('message', 'member_enter', { liveRecordId: 'r1', userId: '5', name: 'Eve' }));
  expect(container.read(liveRoomMemberEnterProvider)?.nickname).toBe('Eve');
  await settle();
  await say(news('message', 'gift', gift, sender));
  expect(gifts).toEqual(['Rose']);
  // The user's own gift shows them as the service knows them now: level 8, and club level 3 in
  // place of 2. The name Stars stays.
  expect(container.read(ownStandingProvider)).toMatchObject({
    level: 8,
    clubTag: { clubName: 'Stars', clubLevel: 3 },
  });
});

test('whoever begins to keep order here is marked in what they have said already, too', async () => {
  const { container, settle, chat } = await open();
  await settle();
  await chat.sendLiveText('hello');
  // Unlike the lines of others, which keep the mark they were said with, the user's own earlier
  // line is changed.
  container.handle(ownStandingProvider).keepOrder(true);
  expect(container.read(liveRoomChatProvider)).toMatchObject([{ text: 'hello', isSupervisor: true }]);
});

test('what the user has done for a room is never told in the next one', async () => {
  const { container, enter, settle, chat, sent } = await open();
  await settle();
  enter('audience', '8');
  // Emptied in place, as the made-up service writes into this same array. What the first room was
  // told must not count below.
  sent.length = 0;
  // Another application may keep them for long before the room has been shared.
  await chat.publishNamedNotice((name) => `${name} shared the live room`);
  await settle();
  expect([container.read(liveRoomChatProvider), sent]).toEqual([[], []]);
});

test('nothing that was heard of a room reaches the next one', async () => {
  const { container, say, enter } = await open();
  await clock.pass(6000);
  // Kept so that it can be compared with the handle of the next room.
  const late = container.handle(liveRoomChatProvider);
  // Not awaited: the listeners are called at once, before the wait inside `say`, so both messages
  // have been heard but not yet worked through when the room changes.
  void say(text('u_1', 'late'), news('event', 'member_kicked', { targetUserId: 'ben' }));
  enter('audience', '8');
  await clock.pass(5000);
  // The kick was meant for the user in the first room. Heard in the second, it would remove them
  // from a room where nothing happened.
  expect(container.read(selfModerationSignal)).toEqual([]);
  // The next visit has a list of its own, so a late write to the old one can't show up in it.
  expect([container.read(liveRoomChatProvider), late === container.handle(liveRoomChatProvider)]).toEqual([
    [],
    false,
  ]);
  expect(container.read(currentVisitProvider)?.roomId).toBe('8');
});
