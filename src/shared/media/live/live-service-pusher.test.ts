/*
 * Runs `LiveServicePusher` against a fake media host whose answers can be held back, so that a
 * wish can change while a native call is still under way. A test puts an answer into
 * `host.answers`, starts a call without awaiting it, and lets the begun work run on with
 * `clock.pass(0)`. Then it releases the answer and compares the calls that `host.take()` hands
 * over. `take()` also empties the record, so a bare call to it drops what came before and the next
 * expectation sees only what follows.
 */
import { beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { FakeMediaHost } from '../fake-media-host';
import { LiveServicePusher } from './live-service-pusher';

const URL_TO = 'ws://relay/push?txSecret=very-secret';

const clock = testClock();
let host: FakeMediaHost;
let pusher: LiveServicePusher;

beforeEach(() => {
  host = new FakeMediaHost();
  pusher = new LiveServicePusher(host.bridge, () => {});
});

it('starts a push again at another address, unless the old one can’t be stopped', async () => {
  expect(await pusher.createBroadcast(URL_TO)).toEqual({ success: true, message: null });
  host.take();
  await pusher.createBroadcast('ws://relay/push?b');
  expect(host.take()).toEqual(['stopPush', 'startPush ws://relay/push?b']);
  // The push to `?b` is running, so the next call has to stop it first. The -4 ends that call
  // before `startPush`, and the message carries the code.
  host.answers.stopPush = () => -4;
  expect((await pusher.createBroadcast(URL_TO)).message).toContain('code=-4');
});

it('takes back a push that starts after the broadcast has ended', async () => {
  let answer = (_: number) => {};
  host.answers.startPush = () => new Promise((resolve) => (answer = resolve));
  const started = pusher.createBroadcast(URL_TO);
  // Lets the call get past creating the pusher to the held `startPush`. Until then `answer` is
  // still the empty function.
  await clock.pass(0);
  const ended = pusher.endBroadcast();
  await clock.pass(0);
  // Drops the stops that `endBroadcast` sent itself. The `stopPush` expected below is a second
  // one, sent because the push opened after them.
  host.take();
  answer(0);
  expect(await started).toEqual({ success: false, message: null });
  expect((await ended).success).toBe(true);
  expect(host.take()).toEqual(['stopPush']);
});

it('leaves no camera, microphone or push on that opens after the anchor has gone', async () => {
  const late: Record<string, (code: number) => void> = {};
  for (const method of ['startCamera', 'startPush'])
    host.answers[method] = () =>
      new Promise((resolve) => {
        late[method] = resolve;
      });
  const opened = pusher.openLocalDevices(true);
  await clock.pass(0);
  await pusher.releaseLocalHardware();
  host.take();
  // The release has sent its stops already. The late camera gets one more `stopCamera`, and the
  // microphone isn't started at all.
  late.startCamera?.(0);
  await opened;
  expect(host.take()).toEqual(['stopCamera']);

  const started = pusher.createBroadcast(URL_TO);
  // 8000 ms is the most a push start is waited for. The call then fails and withdraws its wish, so
  // the 0 that comes later leads to `stopPush`.
  await clock.pass(8000);
  expect((await started).success).toBe(false);
  host.take();
  late.startPush?.(0);
  await clock.pass(0);
  expect(host.take()).toEqual(['stopPush']);
});

it('turns no camera on for an anchor who has gone before there was one to turn', async () => {
  void pusher.openLocalDevices(true);
  const turned = pusher.switchToAlternateCamera(true);
  await pusher.releaseLocalHardware();
  await turned;
  expect(host.take()).not.toContain('switchCamera false');
});

it('closes a camera that was asked for twice and opens twice after the anchor has gone', async () => {
  const answers: ((code: number) => void)[] = [];
  host.answers.startCamera = () => new Promise((resolve) => answers.push(resolve));
  for (const _ of ['preview', 'push']) {
    void pusher.openLocalDevices(true);
    await clock.pass(0);
  }
  await pusher.releaseLocalHardware();
  // Answered in reverse, the second start first: each late opening has to be closed on its own, in
  // whatever order they come.
  for (const answer of answers.reverse()) {
    host.take();
    answer(0);
    await clock.pass(0);
    expect(host.take()).toEqual(['stopCamera']);
  }
});

it.each(['stopPush', 'startCamera'])(
  'leaves no camera on for an anchor who goes while another device takes over, during %s',
  async (method) => {
    await pusher.openLocalDevices(true);
    await pusher.createBroadcast(URL_TO);
    const answers: ((code: number) => void)[] = [];
    host.answers[method] = () => new Promise((resolve) => answers.push(resolve));
    const handedOver = pusher.stopPushKeepingPreview(true);
    await clock.pass(0);
    // Only the handover's own call stays held. What the release calls itself gets 0 at once.
    host.answers[method] = () => 0;
    await pusher.releaseLocalHardware();
    host.take();
    answers[0]?.(0);
    expect((await handedOver).success).toBe(false);
    // With `stopPush` held, the camera isn't started again and there is nothing more to close.
    // With `startCamera` held, it opens late and is closed.
    expect(host.take()).toEqual(method === 'startCamera' ? ['stopCamera'] : []);
  },
);

it('stops a push that was begun again while the one before it still ended', async () => {
  await pusher.createBroadcast(URL_TO);
  const answers: ((code: number) => void)[] = [];
  host.answers.stopPush = () => new Promise((resolve) => answers.push(resolve));
  const handedOver = pusher.stopPushKeepingPreview(true);
  await clock.pass(0);
  host.answers.stopPush = () => 0;
  expect((await pusher.createBroadcast(URL_TO)).success).toBe(true);
  // The older stop answers while a newer push runs. If it marked the push as ended, the next
  // handover would find nothing to stop and send no `stopPush`.
  answers[0]?.(0);
  await handedOver;
  host.take();
  await pusher.stopPushKeepingPreview(true);
  expect(host.take()).toContain('stopPush');
});

it('goes live again once the last broadcast has closed, whose end takes nothing from it', async () => {
  await pusher.createBroadcast(URL_TO);
  host.answers.stopCamera = () => new Promise(() => {});
  host.take();
  void pusher.endBroadcast();
  const begun = pusher.createBroadcast('ws://relay/push?b');
  // The new push waits until the unanswered `stopCamera` is given up after 2000 ms. The last two
  // calls are then the old broadcast's `stopPush` and the new start.
  await clock.pass(2000);
  expect((await begun).success).toBe(true);
  expect(host.take().slice(-2)).toEqual(['stopPush', 'startPush ws://relay/push?b']);
});

it('closes microphone and push although the camera never answers', async () => {
  await pusher.createBroadcast(URL_TO);
  host.answers.stopCamera = () => new Promise(() => {});
  host.take();
  const released = pusher.releaseLocalHardware();
  await clock.pass(2000);
  await released;
  expect(host.take()).toEqual(['stopCamera', 'stopMicrophone', 'stopPush']);
});

it('never says an address’s secret', async () => {
  host.answers.createNativePusher = () => new Error(`can't open '${URL_TO}' now`);
  expect((await pusher.createBroadcast(URL_TO)).message).toBe("can't open 'ws://relay/push' now");
});

it('lets a new preview wait for the old one to go, and an old view take nothing from it', async () => {
  await pusher.bindLocalPreviewSurface(1);
  let answer = (_: number) => {};
  host.answers.clearRenderView = () => new Promise((resolve) => (answer = resolve));
  pusher.unbindLocalPreviewSurface(1);
  const bound = pusher.bindLocalPreviewSurface(2);
  await clock.pass(0);
  expect(host.take()).not.toContain('setRenderView 2');
  answer(0);
  await bound;
  // View 2 is wanted by now, so a second farewell to view 1 must not clear it.
  pusher.unbindLocalPreviewSurface(1);
  await clock.pass(0);
  expect(host.take()).toEqual(['setRenderView 2']);
});

it('ends a broadcast although the preview never answers', async () => {
  await pusher.bindLocalPreviewSurface(1);
  await pusher.createBroadcast(URL_TO);
  host.answers.clearRenderView = () => new Promise(() => {});
  const ended = pusher.endBroadcast();
  // 3000 ms is how long the end of a broadcast waits for the preview. The outcome depends on the
  // devices and the push alone.
  await clock.pass(3000);
  expect((await ended).success).toBe(true);
});

it('tells how the push is doing, from its start to its end', async () => {
  const told: string[] = [];
  pusher.qualityEvents.listen(({ kind, sessionId, rtt }) =>
    told.push(`${sessionId} ${kind} ${rtt ?? ''}`.trim()),
  );
  const states: string[] = [];
  pusher.setConnectionStateListener((state) => states.push(state));
  await pusher.createBroadcast(URL_TO);
  // Codes and names are both read as states. `connecting` and `reconnecting` reach the event
  // stream as `interrupted`, which is why two of those are expected.
  for (const status of ['1', '2', 'V2TXLivePushStatusReconnecting', 'ConnectSuccess'])
    host.tellPusher('onPushStatusUpdate', { status });
  host.tellPusher('onWarning', { code: 1101 });
  host.tellPusher('onStatisticsUpdate', { fps: '20', rtt: 12, netSpeed: -1 });
  // The text '20' becomes a number and marks a picture as seen now. No audio bitrate came, so
  // `lastAudioAt` stays null. This has to be read before the end, which resets the figures.
  expect(pusher.mediaStats).toMatchObject({ fps: 20, lastVideoAt: clock.now(), lastAudioAt: null });
  await pusher.endBroadcast();
  host.tellPusher('onWarning', { code: 1101 });
  expect(states).toEqual(['connecting', 'connected', 'reconnecting', 'connected']);
  expect(told).toEqual([
    '1 started',
    '1 interrupted',
    '1 connected',
    '1 interrupted',
    '1 connected',
    '1 networkBusy',
    '1 statistics 12',
    '1 stopped',
  ]);
});
