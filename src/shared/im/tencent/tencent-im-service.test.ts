/*
 * Plays the messaging service against a stub host and looks at what happens when sign-ins,
 * sign-outs, rooms and sendings overlap. Each test opens its own service; the stub answers at
 * once, except for methods that the test holds back with keep and lets go later. Events from the
 * host are played with tell. The tests then compare the order of the calls that reached the host,
 * or what the listeners heard.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { imSdkCodes } from '@/host/channels/im-sdk';
import { type HearHost, HostBridge } from '@/host/host-bridge';
import { TencentImService } from './tencent-im-service';

const clock = testClock();

const done = (data: unknown = null) => ({ code: 0, desc: '', data });

/** Anna's phone over an SDK that does as it is told, but for the calls that a test keeps waiting. */
async function open(sendingEnds = 0) {
  const kept = new Map<string, Deferred<void>>();
  const calls: string[] = [];
  // Status 3 is neither 1 nor 2, so the first sign-in really calls the SDK's login; from then on
  // the stub reports 1 and the user.
  let [status, user] = [3, ''];
  let hear: HearHost = () => {};
  const answers: Record<string, (given: Record<string, string>) => unknown> = {
    getLoginStatus: () => done(status),
    getLoginUser: () => done(user),
    login({ userId = '' }) {
      [status, user] = [1, userId];
      return done();
    },
    logout() {
      [status, user] = [3, ''];
      return done();
    },
    createCustomMessage: () => done({ id: 'm' }),
    sendMessage: () => ({ ...done(), code: sendingEnds }),
  };
  const bridge = new HostBridge({
    async call(_, method, given) {
      // Noted before the wait, so a call that is held back shows up in the order in which it was
      // made.
      calls.push(method);
      await kept.get(method)?.promise;
      return answers[method]?.(given as Record<string, string>) ?? done();
    },
    listen: (tell) => {
      hear = tell;
    },
  });
  const im = new TencentImService(bridge, () => false);
  const statuses: string[] = [];
  im.addConnectionStatusListener('test', (told) => statuses.push(told));
  await im.ensureInitialized(1);
  const keep = (method: string) => {
    const answer = deferred<void>();
    kept.set(method, answer);
    return () => {
      // Taken out first, so that later calls of the same method are answered at once.
      kept.delete(method);
      answer.resolve();
    };
  };
  const signIn = (userId = 'u_1') => im.login({ userId, userSig: 's' });
  return { im, calls, statuses, keep, signIn, tell: (event: string) => hear('morvane/im_sdk', event, null) };
}

test.each(['getLoginStatus', 'login'])('an answer to %s that got lost is waited for once', async (lost) => {
  const { keep, signIn } = await open();
  const goOn = keep(lost);
  const first = signIn();
  // As long as LONGEST_CALL_MS, after which the service gives the held call up; the late answer
  // let go below finds nobody waiting.
  await clock.pass(30_000);
  goOn();
  await first;
  expect(await signIn()).toBe(true);
});

test('a message that is on its way while somebody asks for the session again is heard', async () => {
  const { im, keep, signIn } = await open();
  await signIn();
  const heard: string[] = [];
  im.addOnRefreshMsgListener('test', ({ payload }) => heard.push(payload));
  const goOn = keep('sendMessage');
  const sending = im.sendTextPayload('0_2', 1, 'hi');
  // This sign-in reuses the session and leaves its epoch alone, so the watch taken when the
  // sending began still holds and the message is told.
  await signIn();
  goOn();
  await sending;
  expect(heard).toEqual(['hi']);
});

test('what one account has written goes out in no other’s name', async () => {
  const { im, calls, keep, signIn } = await open();
  await signIn();
  const goOn = keep('createCustomMessage');
  const sending = im.sendTextPayload('0_2', 1, 'hi');
  void im.logout();
  // Somebody is signed in again when the id arrives, so asking merely for a user would let the
  // message out as u_3. The epoch has moved on, and that stops it.
  await signIn('u_3');
  goOn();
  await expect(sending).rejects.toThrow();
  expect(calls).not.toContain('sendMessage');
});

test('a page of history that comes after its session has ended isn’t an empty one', async () => {
  const { im, keep, signIn, tell } = await open();
  await signIn();
  const goOn = keep('getC2cHistory');
  const heard: unknown[] = [];
  // A sequence above 0 skips the preview from the device, which leaves the held cloud page as the
  // one thing that could be heard.
  const page = { channelId: '0_2', channelType: 1, startOrderSeq: 7 };
  const reading = im.getOrSyncHistoryMessages({ ...page, onMessages: (found) => heard.push(found) });
  tell('userSigExpired');
  goOn();
  await expect(reading).rejects.toThrow();
  expect(heard).toEqual([]);
});

test.each([
  [imSdkCodes.mayNotTalk, 'ImRefusedError'],
  [2, 'Error'],
])('a room’s text that ends with %i fails with an %s', async (code, name) => {
  const { im, signIn } = await open(code);
  await signIn();
  const text = { channelId: 'G', liveRecordId: 'r', text: 'hi', viewerMeta: null };
  await expect(im.sendLiveRoomTextWithViewerMeta(text)).rejects.toMatchObject({ name });
});

test('whoever is signed in without a line isn’t connected until it is back', async () => {
  const { statuses, signIn, tell } = await open();
  await signIn();
  tell('connecting');
  // Forgets what the first sign-in and the lost line told. What follows is the reused session's
  // own status, then the host's event.
  statuses.length = 0;
  expect(await signIn()).toBe(true);
  tell('connected');
  expect(statuses).toEqual(['connecting', 'connected']);
});

test('a room that was left while the user was still coming in is left', async () => {
  const { im, calls, keep, signIn } = await open();
  await signIn();
  const goOn = keep('joinGroup');
  const joining = im.joinLiveTransportChannel('G');
  await im.leaveLiveTransportChannel('G');
  goOn();
  expect(await joining).toBe(false);
  // The first quit is the user's leaving, the second comes from the join that ended after it and
  // found the room no longer wanted.
  expect(calls.slice(-2)).toEqual(['quitGroup', 'quitGroup']);
});

test('a room that was left while a new session was bringing the user back is left', async () => {
  const { im, calls, keep, signIn, tell } = await open();
  await signIn();
  await im.joinLiveTransportChannel('G');
  tell('userSigExpired');
  const goOn = keep('joinGroup');
  await signIn();
  await im.leaveLiveTransportChannel('G');
  goOn();
  // The sign-in doesn't wait for its rooms, so the rejoining needs a moment to finish and quit.
  await clock.pass(0);
  expect(calls.slice(-3)).toEqual(['joinGroup', 'quitGroup', 'quitGroup']);
});

test('a sign-out waits for no room, and what comes after it is nobody’s', async () => {
  const { im, calls, statuses, keep, signIn, tell } = await open();
  await signIn();
  await im.joinLiveTransportChannel('G');
  // Never let go: a sign-out that waited for the room would be stuck here.
  keep('quitGroup');
  await im.logout();
  expect(calls.slice(-2)).toEqual(['quitGroup', 'logout']);
  statuses.length = 0;
  // The machine is signed out by now, so ending the session answers false and no status is told.
  tell('userSigExpired');
  expect(statuses).toEqual([]);
});
