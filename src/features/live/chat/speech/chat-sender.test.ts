/*
 * Checks the chat sender against a fake speech whose answers each test settles by hand, in the
 * order of the sends. That makes the time between a send and its answer visible: the lock on a
 * second text, the rest after too much talk, and the anchor's second try. Time is the test
 * clock's, so each wait passes only when a test says so.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { anna } from '@/shared/account/open-test-account';
import { authControllerProvider } from '@/shared/ports/auth';
import type { VisitRole } from '../../room/domain/visit';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { chatSenderProvider } from './chat-sender';
import { type ChatSpeech, chatSpeechProvider, type LiveImSendOutcome } from './chat-speech';

const clock = testClock();

/**
 * Opens a room for one user, record and role. The texts that reach the speech gather in said, and
 * answers holds one open promise for each.
 */
function open(user = anna, record = liveRecord, role: VisitRole = 'audience') {
  const said: string[] = [];
  const answers: Deferred<LiveImSendOutcome>[] = [];
  const speech: Partial<ChatSpeech> = {
    outgoingRetryAfter: 800,
    becomesReady: async () => true,
    sendLiveText(text) {
      said.push(text);
      const answer = deferred<LiveImSendOutcome>();
      answers.push(answer);
      return answer.promise;
    },
  };
  const { container, enter, inside } = openTestRooms([
    override(authControllerProvider, () => AsyncValue.data(user) as never),
    override(chatSpeechProvider, () => speech as ChatSpeech),
  ]);
  if (role === 'anchor') enter(role);
  else inside(record);
  // Nobody looks at the toasts.
  const screen = { container, isShown: false } as ScreenContext;
  // An anchor enters by role alone, so the record given here counts only for the audience.
  const sender = container.handle(chatSenderProvider);
  return { container, said, answers, sender, send: (text: string) => sender.sendMessage(screen, text) };
}

test('sends one text at a time, and says whether it has gone out', async () => {
  const { send, said, answers } = open();
  const first = send('a');
  // Both are turned away while 'a' is unanswered, and neither reaches the speech. The blank one
  // would be refused at any time.
  expect([await send('b'), await send(' ')]).toEqual([false, false]);
  answers[0]?.resolve('success');
  expect([await first, said]).toEqual([true, ['a']]);
});

test('rests after too much talk, for as long as it has to', async () => {
  const { send, answers, sender } = open();
  const sending = send('a');
  // Lets the sender get through its check of the user first. Until then nothing has been sent, and
  // there is no answer to resolve.
  await clock.pass(0);
  answers[0]?.resolve('rateLimited');
  expect([await sending, sender.state.isCoolingDown]).toEqual([false, true]);
  // The 800 ms are the fake's own retry time, which goes before the sender's default of 2000.
  await clock.pass(800);
  expect(sender.state.isCoolingDown).toBe(false);
});

test('tells of what has failed, and lets nobody talk who is muted, or where nobody may', async () => {
  const { container, send, answers } = open();
  const sending = send('a');
  await clock.pass(0);
  answers[0]?.resolve('failed');
  await sending;
  expect(container.read(globalErrorProvider)).toHaveLength(1);
  // Who may not talk here isn't sent to look at their network.
  const unwelcome = send('b');
  await clock.pass(0);
  answers[1]?.resolve('refused');
  // The count stays at 1: a refusal becomes a toast, which this hidden screen drops, and not a
  // global error.
  expect([await unwelcome, container.read(globalErrorProvider).length]).toEqual([false, 1]);
  const muted = open({ ...anna, muted: true });
  expect([await muted.send('a'), muted.said]).toEqual([false, []]);
  const quiet = open(anna, { ...liveRecord, canChat: false });
  void quiet.send('a');
  await clock.pass(0);
  expect(quiet.said).toEqual([]);
});

test.each([
  ['an anchor’s words go out as soon as the chat is ready', 'anchor', ['hello', 'hello']],
  ['a viewer is asked to wait for the chat', 'audience', ['hello']],
] as const)('%s', async (_, role, expected) => {
  const { send, said, answers } = open(anna, liveRecord, role);
  const sending = send('hello');
  await clock.pass(0);
  // For the anchor this leads to a second send, whose answer is resolved below. A viewer's text
  // isn't sent again, so there is no second answer, and the send comes back false.
  answers[0]?.resolve('channelNotReady');
  await clock.pass(0);
  answers[1]?.resolve('success');
  expect([await sending, said]).toEqual([role === 'anchor', expected]);
});
