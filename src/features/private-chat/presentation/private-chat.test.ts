/*
 * Plays private chat on made-up phones that share one talk, with time moved by hand. A test opens
 * a phone, lets time pass until its chat is open, then disturbs the line, holds back an answer or
 * changes the user, and compares what the chat shows with what reached the talk. A second phone
 * given the first one's preferences plays the restart of an app. Calls that need time to finish
 * are awaited together with the passing of the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { MadeUpTalk, textOf } from '@/shared/chat/made-up-talk';
import { hasFailed } from '@/shared/chat/timeline/timeline-message';
import { communityBlockedByMeUserIdsProvider } from '@/shared/community/blocks/community-relation-block-changes';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { privateChatProvider } from './chat/private-chat-notifier';
import { openTestPhone } from './open-test-phone';

/**
 * In milliseconds, while the talk and the service count in seconds: this start is 1_700_000_000
 * for them.
 */
const clock = testClock(1_700_000_000_000);
let talk: MadeUpTalk;

// Several tests count what was said in total, so none may inherit the talk of another.
beforeEach(() => {
  talk = new MadeUpTalk();
});

test('two who write at once, with cuts and restarts, have every message once and in one order', async () => {
  // Equal each time, so that a failure can be looked into.
  let seed = 7;
  // Each call moves the seed on, so one call more or less changes the rest of the run. The first
  // gives 7 * 48271 = 337897, about 0.00016 of the modulus, so the very first question is answered
  // with yes. The product stays far below 2^53 and is exact.
  const chance = (part: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647 < part;
  };
  const people = ['1', '2'].map((userId) => {
    const phone = openTestPhone(talk, { userId });
    return { userId, phone, chat: phone.chatWith(userId === '1' ? '2' : '1'), written: 0 };
  });
  await clock.pass(1000);
  for (let turn = 0; turn < 150; turn++) {
    for (const person of people) {
      const { userId, phone } = person;
      // A cut begins in about one turn of 50 and ends in about one of 7, so that each lasts
      // several messages but the line is up for the greater part.
      if (chance(phone.line.isCut ? 0.15 : 0.02)) phone.line.isCut = !phone.line.isCut;
      if (chance(phone.line.losesAnswers ? 0.15 : 0.02)) phone.line.losesAnswers = !phone.line.losesAnswers;
      if (chance(0.01)) {
        phone.container.dispose();
        // The new phone knows of the old one only what the preferences hold. `phone` still names
        // the disposed one for the rest of this turn, which is why the sending below goes through
        // `person.chat`.
        person.phone = openTestPhone(talk, { userId, preferences: phone.preferences });
        person.chat = person.phone.chatWith(userId === '1' ? '2' : '1');
        await clock.pass(500);
      }
      // User and turn make each text unique, as in "1:0" and "2:0", so a text found twice is a
      // message that arrived twice. Only what the chat took on is counted.
      if ((await person.chat.sendText(`${userId}:${turn}`)) === 'accepted') person.written++;
    }
    // Short turns let messages overlap on their way, and the long ones give some of them time to
    // settle in between.
    await clock.pass(chance(0.1) ? 3000 : 40);
  }
  // Both faults must be gone before the retries below, or these could go on failing.
  for (const { phone } of people) {
    phone.line.losesAnswers = false;
    phone.line.isCut = false;
  }
  await clock.pass(30_000);
  for (const { chat } of people) {
    // Looked up anew after each retry, since a retry changes the messages. The loop ends only when
    // none is left that failed.
    for (
      let failed = chat.state.messages.findLast(hasFailed);
      failed;
      failed = chat.state.messages.findLast(hasFailed)
    ) {
      await Promise.all([chat.retryMessage(failed.id), clock.pass(5000)]);
    }
    // The two can be compared only when each has its whole history, not just the newest page.
    while (chat.state.hasMore) await Promise.all([chat.loadMore(), clock.pass(100)]);
  }
  await clock.pass(5000);
  const [one, other] = people.map(({ chat }) => chat.lines());
  // The first check covers the order, the second duplicates, the third loss. As both lists are
  // equal by then, it is enough to count one of them, and it can't exceed 2 * 150 = 300.
  expect(one).toEqual(other);
  expect(new Set(one).size).toBe(one?.length);
  expect(one?.length).toBe(people.reduce((sum, { written }) => sum + written, 0));
});

test('what the service refuses stays with the user until it may go out', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.service.allowed = false;
  // Accepted means that the chat has taken the text on. The refusal comes later and shows on the
  // message itself.
  expect(await chat.sendText('one more')).toBe('accepted');
  await clock.pass(1000);
  expect(chat.state.messages).toMatchObject([{ content: 'one more', isOverQuota: true, sendStatus: 2 }]);

  phone.container.dispose();
  // The refusal was set on the first phone's service. This phone brings its own, so the retry
  // below is allowed, while the mark of the refusal has to come from the preferences.
  const restarted = openTestPhone(talk, { userId: '1', preferences: phone.preferences });
  const again = restarted.chatWith('2');
  await clock.pass(1000);
  expect(again.state.messages).toMatchObject([{ content: 'one more', isOverQuota: true, sendStatus: 2 }]);
  await Promise.all([again.retryMessage(again.state.messages[0]?.id ?? ''), clock.pass(3000)]);
  expect(again.state.messages).toMatchObject([{ content: 'one more', isOverQuota: false, sendStatus: 1 }]);
  expect(talk.said).toHaveLength(1);

  await again.setBlocked(true);
  await again.sendText('to somebody blocked');
  await again.sendText('共 产\n狗');
  await clock.pass(5000);
  // Still the one message from the retry: neither of the two texts above got out.
  expect(talk.said).toHaveLength(1);
  talk.say('u_2', 'u_1', textOf('from somebody blocked'));
  await clock.pass(1000);
  expect(again.lines()).not.toContain('from somebody blocked');
});

test('what is refused after the chat was left stands behind what has gone out before it', async () => {
  // Has the talk take its times from the test clock, in whole seconds, so that they fit those of
  // the messages kept on the phone.
  talk.now = () => Math.floor(clock.now() / 1000);
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  const checks = [true, false].map((allowed) => ({ allowed, answer: deferred<object>() }));
  const check = vi.spyOn(phone.container.read(imPrivateApiProvider), 'checkMessageSend');
  // Handed out in the order of asking: the first text waits for the yes, the second for the no.
  for (const { answer } of checks) check.mockReturnValueOnce(answer.promise as never);
  for (const text of ['taken', 'refused']) await chat.sendText(text);
  // Both questions are still open here, so the rest has to happen without an open chat.
  chat.close();
  // Two seconds lie before each answer, so the refusal comes clearly after the first text has gone
  // out.
  for (const { allowed, answer } of checks) {
    await clock.pass(2000);
    answer.resolve({ allowed, failureReason: '' });
  }
  await clock.pass(2000);
  const again = phone.chatWith('2');
  await clock.pass(1000);
  expect(again.lines()).toEqual(['taken', 'refused']);
});

test('what is written while a chat is being cleared stays, and goes out', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  await chat.sendText('before');
  await clock.pass(1000);
  // Two answers held back put the steps in order: the text is written while the clearing waits,
  // and is allowed to go out only after the clearing is done.
  const [cleared, checked] = [deferred<null>(), deferred<object>()];
  const api = phone.container.read(imPrivateApiProvider);
  vi.spyOn(api, 'clearConversation').mockReturnValue(cleared.promise);
  vi.spyOn(api, 'checkMessageSend').mockReturnValue(checked.promise as never);
  // `PrivateChatSessions.clearMessages` notes what is unsent before it asks the service, so a text
  // written during that wait isn't among those it removes.
  const clearing = chat.clearConversation();
  await chat.sendText('meanwhile');
  cleared.resolve(null);
  await clearing;
  checked.resolve({ allowed: true, failureReason: '' });
  await clock.pass(1000);
  // The talk holds two, as clearing takes "before" from this user's view and not from what was
  // said.
  expect([chat.lines(), talk.said.length]).toEqual([['meanwhile'], 2]);
});

test('who is muted keeps what they have written, and sends nothing again', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.line.isCut = true;
  await chat.sendText('before');
  await clock.pass(5000);
  phone.container.dispose();
  phone.line.isCut = false;

  const muted = openTestPhone(talk, { userId: '1', preferences: phone.preferences, isMuted: true });
  const again = muted.chatWith('2');
  await clock.pass(1000);
  // Turned away at once and not kept: below, the chat still holds nothing but "before".
  expect(await again.sendText('after')).toBe('blockedBySystemMute');
  await Promise.all([again.retryMessage(again.state.messages[0]?.id ?? ''), clock.pass(5000)]);
  expect(again.state.messages).toMatchObject([{ content: 'before', sendStatus: 2 }]);
  expect(talk.said).toEqual([]);
});

test('who was kicked offline is signed in again with what they write', async () => {
  const { container, line, chatWith } = openTestPhone(talk, { userId: '1' });
  const chat = chatWith('2');
  await clock.pass(1000);
  line.isCut = true;
  const coordinator = container.handle(imSessionCoordinatorProvider);
  // Signing in is the only thing here that brings the line back, so the text can arrive only if
  // writing it led to a new sign-in.
  vi.spyOn(coordinator, 'ensureUserSession').mockImplementation(async () => {
    line.isCut = false;
    return { uid: line.uid } as never;
  });
  await chat.sendText('still here');
  await clock.pass(3000);
  expect(talk.said).toHaveLength(1);
});

test('a chat that fails to open just when its line comes up is open all the same', async () => {
  const { container, line, chatWith } = openTestPhone(talk, { userId: '1' });
  line.isCut = true;
  const coordinator = container.handle(imSessionCoordinatorProvider);
  // Just the first sign-in fails and just the first reading of the history hangs. What is tried
  // after that runs as usual.
  vi.spyOn(coordinator, 'ensureUserSession').mockRejectedValueOnce(new Error('too slow'));
  const history = deferred<void>();
  vi.spyOn(line, 'getOrSyncHistoryMessages').mockReturnValueOnce(history.promise);
  const chat = chatWith('2');
  await clock.pass(100);
  // The line comes up while the opening still waits for its history, and only then does that wait
  // end.
  line.isCut = false;
  history.resolve();
  await clock.pass(1000);
  expect(chat.state.phase).toBe('open');
});

test('however much is written without a connection, all of it fails soon and is there after a restart', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.line.isCut = true;
  // No time passes between the texts, so all 150 wait together. The 5000 ms below suffice only if
  // they don't run out one after another: at 100 ms each that would take 15 seconds.
  for (let line = 0; line < 150; line++) await chat.sendText(`${line}`);
  await clock.pass(5000);
  expect(chat.state.messages.filter(hasFailed)).toHaveLength(150);

  phone.container.dispose();
  phone.line.isCut = false;
  const again = openTestPhone(talk, { userId: '1', preferences: phone.preferences }).chatWith('2');
  await clock.pass(1000);
  // Being connected again doesn't send them by itself: they stay failed until the user retries.
  expect(again.state.messages.filter(hasFailed)).toHaveLength(150);
});

test('what is still on its way goes out neither for who has signed in since, nor when it was deleted', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.line.isCut = true;
  await chat.sendText('a slip');
  await clock.pass(500);
  // Deleted while the line is still cut. It comes back right after, which would be the chance for
  // a forgotten message to slip out.
  await chat.deleteMessage(chat.state.messages[0]?.id ?? '');
  phone.line.isCut = false;
  await clock.pass(5000);
  await chat.sendText('in my name');
  // No time passes since the text was written, so the user changes while it is under way.
  phone.signInAs('3');
  await clock.pass(5000);
  expect(talk.said).toEqual([]);
});

test('a picture that is deleted while it is uploaded doesn’t go out', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  const address = deferred<string>();
  // Holds the upload open, so that the deletion falls between its start and the address it yields.
  vi.spyOn(phone.container.read(uploadServiceProvider), 'uploadFile').mockReturnValue(address.promise);
  await chat.sendLocalImage({ name: 'a.jpg', path: '/a.jpg', bytes: async () => new Uint8Array() } as never);
  await clock.pass(1000);
  await chat.deleteMessage(chat.state.messages[0]?.id ?? '');
  address.resolve('/files/a.jpg');
  await clock.pass(1000);
  expect(talk.said).toEqual([]);
});

test('what the user decides isn’t undone by an answer from before', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  const before = deferred<object>();
  vi.spyOn(phone.container.read(imPrivateApiProvider), 'fetchUserRelationOverview').mockReturnValueOnce(
    before.promise as never,
  );
  // Asked before the user blocks and answered after, with the state from before. The later
  // decision has to win.
  const reading = chat.refreshRelation();
  await chat.setBlocked(true);
  before.resolve({ blockedByMe: false });
  await reading;
  expect(chat.state.blockedByMe).toBe(true);
});

test('who has blocked somebody and never heard of it sees that they have', async () => {
  const { container, service, chatWith } = openTestPhone(talk, { userId: '1' });
  const chat = chatWith('2');
  await clock.pass(1000);
  // The service carries the block out and only the answer is lost, so the error doesn't mean that
  // nothing has happened.
  vi.spyOn(container.read(communityApiProvider).relation, 'operateBlock').mockImplementation(async () => {
    service.relation.blockedByMe = true;
    throw new Error('no answer');
  });
  await expect(chat.setBlocked(true)).rejects.toThrow('no answer');
  await clock.pass(100);
  expect(chat.state.blockedByMe).toBe(true);
});

test('what is done late touches no chat of who has signed in since', async () => {
  talk.say('u_2', 'u_1', textOf('hello'));
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  const answer = deferred<never>();
  const { container, line } = phone;
  vi.spyOn(container.read(imPrivateApiProvider), 'clearConversation').mockReturnValue(answer.promise);
  vi.spyOn(container.read(communityApiProvider).relation, 'operateBlock').mockReturnValue(answer.promise);
  const cleared = vi.spyOn(line, 'clearChannelMessages');
  // Both deeds begin for the first user and wait for the same answer, which comes only after
  // another has signed in. What would follow on the device must then not happen.
  const done = Promise.all([chat.clearConversation(), chat.setBlocked(true)]);
  phone.signInAs('3');
  answer.resolve(undefined as never);
  await done;
  expect(cleared).not.toHaveBeenCalled();
  expect(container.read(communityBlockedByMeUserIdsProvider).size).toBe(0);
});

test('a chat that one user deletes stays with who has signed in since', async () => {
  talk.say('u_2', 'u_1', textOf('hello'));
  const phone = openTestPhone(talk, { userId: '1' });
  const sessions = phone.sessions();
  await clock.pass(3000);
  const answer = deferred<never>();
  vi.spyOn(phone.line, 'clearChannelMessages').mockReturnValue(answer.promise);
  const deleted = vi.spyOn(phone.line, 'deleteConversation');
  // `deleteSession` asks after each wait whether the list is still this user's. Here it no longer
  // is once the messages are cleared, so it answers false before it deletes the conversation.
  const done = sessions.deleteSession('0_2');
  phone.signInAs('3');
  answer.resolve(undefined as never);
  expect(await done).toBe(false);
  expect(deleted).not.toHaveBeenCalled();
});

test('however often a message is sent again, it arrives once', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.line.isCut = true;
  await chat.sendText('once');
  await clock.pass(5000);
  phone.line.isCut = false;
  const id = chat.state.messages[0]?.id ?? '';
  // Two retries at once, as from a double tap, must come to a single sending.
  await Promise.all([chat.retryMessage(id), chat.retryMessage(id), clock.pass(5000)]);
  expect(talk.said).toHaveLength(1);
  expect(chat.state.messages).toMatchObject([{ content: 'once', sendStatus: 1 }]);
});

test('what was still going out when the chat was left isn’t sent a second time from the chat opened anew', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const left = phone.chatWith('2');
  await clock.pass(1000);
  const slow = deferred<void>();
  const send = phone.line.sendTextPayload.bind(phone.line);
  // Holds each sending back until `slow` resolves, that of the chat that was left as well as any
  // from the chat opened anew.
  phone.line.sendTextPayload = (...message) => slow.promise.then(() => send(...message));
  await left.sendText('once');
  left.close();
  await clock.pass(1000);
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  // A line that goes down and comes up again may prompt a chat to send what is unsent. The message
  // has to stay as it is until the user retries.
  phone.line.isCut = true;
  phone.line.isCut = false;
  await clock.pass(100);
  expect(chat.state.messages).toMatchObject([{ content: 'once', sendStatus: 2 }]);
  await Promise.all([chat.retryMessage(chat.state.messages[0]?.id ?? ''), clock.pass(3000)]);
  // Lets go of whatever is held at once, so a second sending would now reach the talk beside the
  // first.
  slow.resolve();
  await clock.pass(5000);
  expect(talk.said).toHaveLength(1);
  expect(chat.state.messages).toMatchObject([{ content: 'once', sendStatus: 1 }]);
});

test('a link that names one person and leads to another opens the chat with the one it names', async () => {
  talk.say('u_3', 'u_1', textOf('from somebody else'));
  const { container } = openTestPhone(talk, { userId: '1' });
  // There is a message waiting in the chat with 3, so the empty list below shows that the channel
  // in the link wasn't followed.
  const provider = privateChatProvider({ targetUserId: '2', channelId: '0_3' });
  container.listen(provider, () => {});
  await clock.pass(1000);
  expect(container.read(provider)).toMatchObject({ channelId: '0_2', messages: [], nickName: 'N2' });
});

test('a chat that the service calls by its environment is one with that of the messaging cloud', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const { container, line } = phone;
  const channelId = 'pre_0_2';
  // The service uses the prefixed id both when the chat is opened and in its list, so either could
  // split the chat in two.
  const creating = vi.spyOn(container.read(imPrivateApiProvider), 'createChannel');
  creating.mockResolvedValue({ channelId, channelType: 1, targetUserId: '2' });
  const listing = vi.spyOn(container.read(wuKongImApiProvider), 'fetchPrivateConversationBootstrap');
  listing.mockResolvedValue([{ channelId, unread: 1, timestamp: 1_700_000_000, recents: [] }] as never);
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  line.isCut = true;
  await chat.sendText('not out yet');
  await clock.pass(5000);
  chat.close();
  line.isCut = false;
  talk.say('u_2', 'u_1', textOf('hello'));
  await clock.pass(5000);
  expect(phone.sessions().state.data?.map(({ targetUserId }) => targetUserId)).toEqual(['2']);
  const again = phone.chatWith('2');
  await clock.pass(1000);
  // The text kept on the device and the one from the other user turn up in the same chat. Sorted,
  // as their order isn't the point here.
  expect(again.lines().sort()).toEqual(['hello', 'not out yet']);
});

test('the list keeps what the user has decided about it, also after a restart', async () => {
  for (const from of ['2', '3', '4', '5']) talk.say(`u_${from}`, 'u_1', textOf(`hi from ${from}`));
  const phone = openTestPhone(talk, { userId: '1' });
  const sessions = phone.sessions();
  const shown = ({ sessions }: typeof phone) =>
    (sessions().state.data ?? []).map(({ targetUserId, unreadCount }) => [targetUserId, unreadCount]);
  await clock.pass(3000);
  await sessions.hideSession('0_2');
  await sessions.deleteSession('0_3');
  // Before the marking, because clearing a chat also takes its mark away: the other way round, 4
  // would end with 0.
  await sessions.clearAllUnread();
  await sessions.markAsUnread('0_4');
  await clock.pass(5000);
  // 2 is hidden and 3 deleted. 4 has been read but counts 1 for its mark, and 5 has nothing
  // unread.
  const decided = [
    ['4', 1],
    ['5', 0],
  ];
  expect(shown(phone).sort()).toEqual(decided);

  phone.container.dispose();
  const restarted = openTestPhone(talk, { userId: '1', preferences: phone.preferences });
  // No time has passed, so this comes from the snapshot alone. The check after it makes sure that
  // the readings that follow undo nothing.
  expect(shown(restarted).sort()).toEqual(decided);
  await clock.pass(5000);
  expect(shown(restarted).sort()).toEqual(decided);
  // Times count in seconds.
  for (let line = 0; line < 10; line++) talk.say('u_2', 'u_1', textOf('back again'));
  await clock.pass(5000);
  // Hiding holds up to the latest time the chat had then. Something newer brings it back, and to
  // the top.
  expect(shown(restarted)[0]?.[0]).toBe('2');
});

test('a slow sign-in takes no chat off the list, and brings none back', async () => {
  for (const from of ['2', '3']) talk.say(`u_${from}`, 'u_1', textOf('hello'));
  const phone = openTestPhone(talk, { userId: '1' });
  phone.sessions();
  await clock.pass(3000);
  await phone.sessions().hideSession('0_2');
  await clock.pass(3000);
  phone.container.dispose();

  const { container, line, sessions } = openTestPhone(talk, { userId: '1', preferences: phone.preferences });
  const shown = () => sessions().state.data?.map(({ targetUserId }) => targetUserId);
  const coordinator = container.handle(imSessionCoordinatorProvider);
  // Without a uid, `read` doesn't take the cloud's empty list to mean that there are no chats, and
  // doesn't note the service's list as read for this session.
  const signedIn = vi.spyOn(coordinator, 'currentUid', 'get').mockReturnValue(null);
  const listed = vi.spyOn(line, 'getAllConversations').mockResolvedValue([]);
  sessions();
  await clock.pass(3000);
  expect(shown()).toEqual(['3']);
  for (const spy of [signedIn, listed]) spy.mockRestore();
  // Signed in now, the whole list is read once more, with the hidden chat in it, which must stay
  // hidden.
  void sessions().refresh();
  await clock.pass(3000);
  expect(shown()).toEqual(['3']);
});

test('a message that didn’t go out is the last line of its chat, until something newer is said', async () => {
  talk.say('u_2', 'u_1', textOf('hello'));
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  const line = () =>
    phone
      .sessions()
      .state.data?.map(({ latestSummary, showSendFailure }) => [latestSummary, showSendFailure]);
  await clock.pass(3000);
  phone.line.isCut = true;
  await chat.sendText('lost');
  await clock.pass(5000);
  expect(line()).toEqual([['lost', true]]);
  await chat.deleteMessage(chat.state.messages[0]?.id ?? '');
  // No time needs to pass: the list listens to the unsent messages and is put together anew, and
  // "hello" was only covered by the failure, not replaced.
  expect(line()).toEqual([['hello', false]]);
});

test('a restart without a network shows what hasn’t gone out', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  phone.line.isCut = true;
  await chat.sendText('kept');
  await clock.pass(5000);
  phone.container.dispose();
  const again = openTestPhone(talk, { userId: '1', preferences: phone.preferences });
  const coordinator = again.container.handle(imSessionCoordinatorProvider);
  // Fails on each attempt, not just the first, so what is shown can come only from the device.
  vi.spyOn(coordinator, 'ensureUserSession').mockRejectedValue(new Error('offline'));
  const reopened = again.chatWith('2');
  await clock.pass(1000);
  expect(reopened.state.messages).toMatchObject([{ content: 'kept', sendStatus: 2 }]);
  // The same preferences under another user: what is kept there belongs to who wrote it.
  const next = openTestPhone(talk, { userId: '3', preferences: phone.preferences }).chatWith('2');
  await clock.pass(1000);
  expect(next.state.messages, 'of who signs in next').toEqual([]);
});

test('a question of the quota that hangs holds nothing up for long', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  // Never settles, for either text. Both must still go out within the 7 seconds, so a missing
  // answer doesn't count as a refusal.
  vi.spyOn(phone.container.read(imPrivateApiProvider), 'checkMessageSend').mockReturnValue(
    new Promise(() => {}) as never,
  );
  await chat.sendText('one');
  await chat.sendText('two');
  await clock.pass(7000);
  expect(talk.said).toHaveLength(2);
});

test('what was written first arrives first, though the service takes longer to allow it', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  const slow = deferred<{ allowed: boolean }>();
  // Only the first question is slow. The second is answered as usual, so "two" would overtake
  // "one" if it didn't wait its turn.
  vi.spyOn(phone.container.read(imPrivateApiProvider), 'checkMessageSend').mockReturnValueOnce(
    slow.promise as never,
  );
  for (const text of ['one', 'two']) await chat.sendText(text);
  await clock.pass(1000);
  slow.resolve({ allowed: true });
  await clock.pass(1000);
  const other = openTestPhone(talk, { userId: '2' }).chatWith('1');
  await clock.pass(1000);
  expect(other.lines()).toEqual(['one', 'two']);
});

test.each(['waits', 'leaves'])(
  'what is written while the chat still opens goes out, though the user %s',
  async (act) => {
    const phone = openTestPhone(talk, { userId: '1' });
    const found = deferred<{ channelId: string }>();
    const creating = vi.spyOn(phone.container.read(imPrivateApiProvider), 'createChannel');
    creating.mockReturnValue(found.promise as never);
    const chat = phone.chatWith('2');
    await clock.pass(1000);
    // Not awaited yet, because the channel it needs is only given further down.
    const outcome = chat.sendText('early');
    if (act === 'leaves') chat.close();
    await clock.pass(1000);
    expect(talk.said).toHaveLength(0);
    found.resolve({ channelId: '0_2' });
    await clock.pass(1000);
    expect(await outcome).toBe('accepted');
    await clock.pass(1000);
    expect(talk.said).toHaveLength(1);
  },
);

test('what is written while the chat fails to open waits there for whoever has left meanwhile', async () => {
  const phone = openTestPhone(talk, { userId: '1' });
  phone.line.isCut = true;
  // Only the first opening hangs, so the chat opened later can find its channel.
  const creating = vi.spyOn(phone.container.read(imPrivateApiProvider), 'createChannel');
  creating.mockReturnValueOnce(new Promise(() => {}) as never);
  const chat = phone.chatWith('2');
  await clock.pass(1000);
  void chat.sendText('early');
  chat.close();
  // Long enough for the opening to be given up. The text then has to be kept although its chat is
  // closed and never had a channel.
  await clock.pass(20_000);
  phone.line.isCut = false;
  const again = phone.chatWith('2');
  await clock.pass(1000);
  expect(again.state.messages).toMatchObject([{ content: 'early', sendStatus: 2 }]);
});
