/*
 * Runs the room's messaging against a faked channel and service, with the real membership and
 * attendance book between them. Tests move the room or the visit, let time pass, and then compare
 * the calls that reached the service or channel. The order of those calls matters as much as their
 * number, since a leave that comes too late would sign off a viewer who is back.
 */
import { expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { roomChannelProvider } from '../../chat/room-channel/room-channel';
import { imRepositoryProvider } from '../../room/data/im-repository';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { chatWantedSignal } from '../../room/signals/chat-wanted';
import { liveRecord, openTestRooms, testUserProvider } from '../../room/state/open-test-room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { roomMessagingProvider } from './room-messaging';

const clock = testClock();

function open() {
  const channel = { bind: vi.fn(() => true), unbind: vi.fn() };
  const im = { addConnectionStatusListener() {}, removeConnectionStatusListener() {} };
  // Anchors and viewers sign in through the same mock, so its calls count the tries of either
  // role.
  const enter = vi.fn(async (): Promise<unknown> => ({ runtimeSnapshot: null }));
  const leave = vi.fn(async (_: { liveUserId: string; signal?: AbortSignal }) => {});
  const rooms = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(roomChannelProvider, () => channel as never),
    override(imServiceProvider, () => im as never),
    override(imSessionCoordinatorProvider, () => ({ ensureLiveSession: async () => true }) as never),
    override(
      imRepositoryProvider,
      () => ({ registerOrLoginToIm: enter, registerOrLoginAnchorToIm: enter }) as never,
    ),
    override(liveRepositoryProvider, () => ({ leaveAudienceRoom: leave }) as never),
  ]);
  return { ...rooms, channel, service: { enter, leave } };
}

it('lets an anchor hear why the broadcast is over, also when that was read first', async () => {
  const { container, enter, channel } = open();
  const room = enter('anchor');
  room.takeRecord(liveRecord, true);
  room.change('room entered');
  container.read(roomMessagingProvider);
  await clock.pass(100);
  expect(channel.bind).toHaveBeenCalled();

  room.takeRecord(null);
  expect(room.state.stage).toBe('anchorPreparing');
  // The lost record starts a wait of 3000 ms instead of an immediate leave. After 1 s the channel
  // must still be bound; 5 s later the wait is over and it has been let go once.
  await clock.pass(1000);
  expect(channel.unbind).not.toHaveBeenCalled();
  await clock.pass(5000);
  expect(channel.unbind).toHaveBeenCalledOnce();
});

it('tries long for an anchor, and again as soon as they have something to say', async () => {
  const { container, enter, service } = open();
  const tries = service.enter.mockRejectedValue(new Error('no line'));
  const room = enter('anchor');
  room.takeRecord(liveRecord, true);
  room.change('room entered');
  container.read(roomMessagingProvider);
  // An anchor's waits of 1, 3, 6, 10 and 15 s put the tries at 0, 1, 4, 10, 20 and 35 s. Four of
  // them fall within 11 s, and after the sixth no timer is set.
  await clock.pass(11_000);
  expect(tries).toHaveBeenCalledTimes(4);
  await clock.pass(60_000);
  expect(tries).toHaveBeenCalledTimes(6);
  // Starts a new round: the failures go back to 0 and a try follows at once.
  container.handle(chatWantedSignal).post();
  await clock.pass(100);
  expect(tries).toHaveBeenCalledTimes(7);
});

it('signs nobody off in the next user’s name', async () => {
  const { container, inside, channel, service } = open();
  const come = async () => {
    inside();
    container.read(roomMessagingProvider);
    await clock.pass(100);
  };
  await come();
  // The old stay is left when the current user is already carl. The channel is unbound, but
  // `signOff` finds another user id than the stay's and sends nothing.
  container.handle(testUserProvider).become('carl');
  expect(channel.unbind).toHaveBeenCalledOnce();
  expect(service.leave).not.toHaveBeenCalled();
  await come();
  inside();
  expect(service.leave.mock.calls).toMatchObject([[{ liveUserId: 'carl' }]]);
});

it('counts nobody who has left, however late the service hears of their coming', async () => {
  const { container, inside, service } = open();
  const asked: string[] = [];
  // Requests still open, oldest first. `answer` settles the first of them, so the test decides in
  // which order the service replies.
  const answers: Deferred<unknown>[] = [];
  const ask = (what: string) => () => {
    asked.push(what);
    const answer = deferred<unknown>();
    answers.push(answer);
    return answer.promise as Promise<never>;
  };
  service.enter.mockImplementation(ask('enter'));
  service.leave.mockImplementation(ask('leave'));
  const visits = container.handle(currentVisitProvider);
  const come = async () => {
    inside();
    container.read(roomMessagingProvider);
    await clock.pass(0);
  };
  const go = async () => {
    const visit = container.read(currentVisitProvider);
    if (visit) visits.end(visit);
    await clock.pass(0);
  };
  const answer = async () => {
    answers.shift()?.resolve({ runtimeSnapshot: null });
    await clock.pass(0);
  };
  await come();
  await go();
  expect(asked).toEqual(['enter', 'leave']);
  // The entry is answered after the viewer has left. `enter` finds no stay for the room and sends
  // a second leave, as the first may have reached the service before the entry did.
  await answer();
  expect(asked).toEqual(['enter', 'leave', 'leave']);
  // Comes back, and has left again before the service knows that they had gone.
  await come();
  await go();
  // The second coming was still waiting for the earlier leaves. Once they are answered its stay is
  // gone, so it ends without asking to enter.
  for (let at = 0; at < 3; at++) await answer();
  expect(asked).toEqual(['enter', 'leave', 'leave', 'leave']);
  // Whoever is back isn't signed off by what is late of the times before.
  await come();
  await go();
  await come();
  await go();
  await come();
  // Answers the newest leave while the one before it is still open. Each leave is chained to its
  // predecessor, so the viewer who is back goes on waiting and no entry is sent yet.
  answers.pop()?.resolve(undefined);
  await clock.pass(0);
  expect(asked.slice(4)).toEqual(['enter', 'leave', 'leave']);
  // First the old entry is answered, and sends no leave because a newer stay holds the room. Then
  // the older leave is answered, which frees the waiting entry; the third answer is for that one.
  for (let at = 0; at < 3; at++) await answer();
  expect(asked.slice(4)).toEqual(['enter', 'leave', 'leave', 'enter']);
});

it('lets who comes back in soon, though the service never answers that they had gone', async () => {
  const { container, inside, service } = open();
  const signals: (AbortSignal | undefined)[] = [];
  service.leave.mockImplementation(({ signal }) => {
    signals.push(signal);
    return new Promise(() => {});
  });
  const come = async () => {
    inside();
    container.read(roomMessagingProvider);
    // Longer than the 8000 ms for which an entry waits on an unanswered leave, so the second
    // coming gets through within this step.
    await clock.pass(10_000);
  };
  await come();
  await come();
  expect(service.enter).toHaveBeenCalledTimes(2);
  // The client would try on, and the service would take it for another leave.
  expect(signals.map((signal) => signal?.aborted)).toEqual([true]);
  container.handle(currentVisitProvider).end(container.read(currentVisitProvider) as never);
  // The aborted leave was dropped from the book, so the next one gets a controller of its own.
  // Sharing the old one would abort it from the start.
  expect(signals.map((signal) => signal?.aborted)).toEqual([true, false]);
});
