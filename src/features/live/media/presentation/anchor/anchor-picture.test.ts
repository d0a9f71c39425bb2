/*
 * Checks how the picture's size and the camera follow the anchor's choices, the line and
 * overlapping starts and stops. A fake host records the calls made to it and can hold back its
 * answers, while a test clock moves time by hand. Each test gets a new host and container, drives
 * the session or the quality controller, lets time pass, and then looks at the state and the
 * recorded calls. Taking the calls empties the record, so each look covers only what came since
 * the last one.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { permissionServiceProvider } from '@/shared/device/permission-service';
import { FakeMediaHost } from '@/shared/media/fake-media-host';
import { authControllerProvider } from '@/shared/ports/auth';
import { appBootstrapProvider } from '@/shared/start-up/app-bootstrap';
import { type LiveAnchorVideoQuality, liveAnchorVideoQualityProvider } from './live-anchor-video-quality';
import { type LiveEngineSession, liveEngineSessionProvider } from './live-engine-session';

const clock = testClock();
let host: FakeMediaHost;
let session: LiveEngineSession;
let quality: LiveAnchorVideoQuality;

beforeEach(() => {
  host = new FakeMediaHost();
  // Session and quality come from the same container, so the quality hears of the pushes that this
  // very session makes.
  const container = new Container({
    overrides: [
      override(hostBridgeProvider, () => host.bridge),
      override(preferencesStoreProvider, () => new PreferencesStore()),
      override(authControllerProvider, () => AsyncValue.data({ id: '7' }) as never),
      override(appBootstrapProvider, () => ({ init: async () => {} }) as never),
      override(permissionServiceProvider, () => ({ requestCapturePermissions: async () => true }) as never),
    ],
  });
  session = container.handle(liveEngineSessionProvider);
  quality = container.handle(liveAnchorVideoQualityProvider);
});

async function pass(ms: number): Promise<void> {
  // Time goes on in 20 small steps, so that work waiting on promises can continue between them and
  // set new timers. That is why pass(0) is useful too: no time goes by, but pending steps get
  // their turn.
  for (let step = 0; step < 20; step++) await clock.pass(ms / 20);
}

async function push(): Promise<void> {
  // Not awaited, since the start may need the clock to move, which only happens in the next line.
  void session.startVideoBroadcast('ws://relay/push');
  await pass(10);
  host.tellPusher('onPushStatusUpdate', { status: '2' });
  // Drops the calls of the start, so that a test sees only its own.
  host.take();
}

/** What the pusher tells of a line for some seconds. */
async function line(seconds: number, { busy = false, netSpeed = 2000 } = {}): Promise<void> {
  // One report every 2 seconds: line(6) reports at 0, 2 and 4 s and ends at 6 s.
  for (let second = 0; second < seconds; second += 2) {
    if (busy) host.tellPusher('onWarning', { code: 1101 });
    const fps = busy ? 8 : 25;
    host.tellPusher('onStatisticsUpdate', { fps, videoBitrate: 600, audioBitrate: 32, netSpeed, rtt: 20 });
    await pass(2000);
  }
}

/**
 * Takes the whole record, so calls of other kinds are gone afterwards as well.
 */
const sizes = () => host.take().filter((call) => call.startsWith('setVideoQuality'));

describe('The anchor’s picture', () => {
  it('gets smaller within 10 seconds of a slow line, and larger after a good minute', async () => {
    await push();
    // Gets past the policy's warm-up of 8 seconds, in which busy marks don't count.
    await line(10);
    expect(sizes()).toEqual([]);
    // Three warnings at 0, 2 and 4 s are just enough: the policy wants at least 3 marks over at
    // least 4 s.
    await line(6, { busy: true, netSpeed: 500 });
    expect(quality.state).toMatchObject({ mode: 'automatic', profile: 'hd', notice: 'reduced' });
    expect(sizes()).toHaveLength(1);
    // The second step down has to wait until more than 8 s have passed since the first.
    await line(12, { busy: true, netSpeed: 500 });
    expect(quality.state.profile).toBe('sd');
    // The last good report comes 56 s after the first, short of the 60 s that a larger picture
    // needs. The next 8 seconds bring the reports at 58 and 60 s, and the second of these lets it
    // grow.
    await line(58);
    expect(quality.state.profile).toBe('sd');
    await line(8);
    expect(quality.state).toMatchObject({ mode: 'automatic', profile: 'hd' });
  });

  it('stays as the anchor has chosen it, with a smaller one on offer for a while', async () => {
    await push();
    await quality.selectMode('hd');
    expect(quality.state).toMatchObject({ mode: 'hd', notice: 'switched' });
    await line(10);
    // Empties the record, so that the check below sees only what the busy line causes.
    sizes();
    // With a median of 900 the budget is 0.8 × 900 − 50 = 670 kbit/s. The 50 is the least kept for
    // sound, since the reported 32 is below it.
    await line(10, { busy: true, netSpeed: 900 });
    expect(quality.state).toMatchObject({ profile: 'hd', notice: 'network', recommendation: 'sd' });
    expect(sizes()).toEqual([]);
    await quality.acceptRecommendation('sd');
    expect(quality.state).toMatchObject({ mode: 'sd', notice: 'switched' });
  });

  it('takes the last of several choices, and says so once', async () => {
    await push();
    const choices = (['blueLight', 'sd', 'smooth'] as const).map((mode) => quality.selectMode(mode));
    await pass(0);
    await Promise.all(choices);
    // The first choice is already being made when the others come. The second waits and is
    // replaced by the third, so only 'blueLight' and 'smooth' reach the host.
    expect(sizes()).toHaveLength(2);
    expect(quality.state).toMatchObject({
      mode: 'smooth',
      profile: 'smooth',
      applying: false,
      notice: 'switched',
    });
  });

  it('stays as chosen for who breaks off the countdown, and is forgotten with the camera', async () => {
    await session.startPreview(() => true);
    void session.resyncAnchorPreviewDevices();
    await pass(10);
    await quality.selectMode('hd');
    await session.releaseAnchorSessionLocally({ keepPreview: true });
    expect([quality.state.mode, session.state.profile]).toEqual(['hd', 'hd']);
    await session.releaseAnchorSessionLocally();
    expect([quality.state.mode, session.state.profile]).toEqual(['automatic', 'ultraHd']);
  });

  it('is what every broadcast begins with once one has ended', async () => {
    await push();
    await quality.selectMode('sd');
    void session.stopLive();
    await pass(10);
    expect(quality.state).toMatchObject({ mode: 'automatic', profile: 'ultraHd' });
  });
});

describe('The anchor’s camera', () => {
  it('isn’t taken for a push that its release has overtaken', async () => {
    // Stands in until the host is asked; only then does it become the function that ends the wait.
    // So time must pass before it is called.
    let answer = (_: number) => {};
    host.answers.startCamera = () => new Promise((resolve) => (answer = resolve));
    const started = session.startVideoBroadcast('ws://relay/push');
    await pass(0);
    session.stopPreview();
    await pass(0);
    answer(0);
    await pass(10);
    expect((await started).success).toBe(false);
    expect(session.state.isPushing).toBe(false);
    expect(host.take()).not.toContain('startPush ws://relay/push');
  });

  it('is opened for the next preview only when the last one has closed it', async () => {
    await push();
    let answer = (_: number) => {};
    host.answers.stopCamera = () => new Promise((resolve) => (answer = resolve));
    session.stopPreview();
    await pass(0);
    void session.startVideoBroadcast('ws://relay/push');
    await pass(10);
    // This also empties the record, so the order checked below is that of calls made after the
    // camera has closed.
    expect(host.take()).not.toContain('startCamera true');
    answer(0);
    await pass(10);
    const calls = host.take();
    expect(calls.indexOf('startCamera true')).toBeGreaterThan(calls.indexOf('stopPush'));
  });

  it('opens for who has just left, gone live again and thought better of it', async () => {
    await push();
    let answer = (_: number) => {};
    host.answers.stopCamera = () => new Promise((resolve) => (answer = resolve));
    session.stopPreview();
    await session.startPreview(() => true);
    void session.resyncAnchorPreviewDevices();
    void session.releaseAnchorSessionLocally({ keepPreview: true });
    await pass(0);
    answer(0);
    await pass(10);
    const calls = host.take();
    // The camera may be opened and closed more than once on the way; what counts is which came
    // last.
    expect(calls.lastIndexOf('startCamera true')).toBeGreaterThan(calls.lastIndexOf('stopCamera'));
    expect(calls.lastIndexOf('startMicrophone')).toBeGreaterThan(calls.lastIndexOf('stopMicrophone'));
    expect(session.readAnchorPushHealth()).toBe('stopped');
  });

  it('isn’t closed again by a release that was slower than the next one', async () => {
    await push();
    const answers: ((code: number) => void)[] = [];
    host.answers.stopCamera = () => new Promise((resolve) => answers.push(resolve));
    session.stopPreview();
    await pass(0);
    // The first release already waits for its held answer; later ones get theirs at once and so
    // overtake it.
    host.answers.stopCamera = () => 0;
    void session.startVideoBroadcast('ws://relay/second');
    session.stopPreview();
    void session.startVideoBroadcast('ws://relay/third');
    await pass(10);
    // The first release ends only now, after the third push was asked for, and must not undo it.
    answers[0]?.(0);
    await pass(10);
    expect(host.take().at(-1)).toBe('startPush ws://relay/third');
  });

  it('is the one that the anchor has turned to, also when the push begins before it has turned', async () => {
    await session.startPreview(() => true);
    void session.resyncAnchorPreviewDevices();
    await pass(10);
    // The turn takes 500 ms, so the push asked for right after it begins in the middle of it.
    host.answers.switchCamera = () => new Promise((resolve) => clock.after(500, () => resolve(0)));
    void session.switchCamera();
    void session.startVideoBroadcast('ws://relay/push');
    await pass(1000);
    const opened = host.take().filter((call) => /^(start|switch)Camera/.test(call));
    expect(opened).toEqual(['startCamera true', 'switchCamera false', 'startCamera false']);
    expect(session.state.isFrontCamera).toBe(false);
  });

  it('stays open when another device takes over, unless that fails', async () => {
    await push();
    await session.releaseAnchorSessionLocally();
    expect(session.state).toMatchObject({ isPushing: false, isFrontCamera: true });
    expect(host.take()).toEqual(expect.arrayContaining(['stopCamera', 'stopMicrophone', 'stopPush']));
  });

  it('is known to be well by its latest pictures', async () => {
    expect(session.readAnchorPushHealth()).toBe('stopped');
    await push();
    // Connected, but no statistics have come yet.
    expect(session.readAnchorPushHealth()).toBe('unknown');
    await line(2);
    // Now 12 s after the last report, which still counts as pushing; 6 s later, at 18 s, it no
    // longer does.
    await pass(10_000);
    expect(session.readAnchorPushHealth()).toBe('pushing');
    await pass(6000);
    expect(session.readAnchorPushHealth()).toBe('interrupted');
    host.tellPusher('onPushStatusUpdate', { status: 'Reconnecting' });
    expect(session.readAnchorPushHealth()).toBe('reconnecting');
  });
});
