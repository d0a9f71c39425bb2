/*
 * Drives the service against a fake host and a clock that moves by hand, and checks the calls the
 * host received and the last state that was told. A test asks for a film, attaches a player, sends
 * player events by number and lets time pass before it looks. Reading the host's calls also
 * empties its list, so what is expected afterwards covers just the calls made since. Many tests
 * leave operations unawaited on purpose, to let them overlap.
 */
import { beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ScreenAwake } from '@/shared/device/screen-awake';
import { FakeMediaHost } from '../fake-media-host';
import type { VodPlaySource } from './vod-play-source';
import type { VodPlaybackState, VodViewToken } from './vod-playback-state';
import { VodPlayerController } from './vod-player-controller';
import { VodService } from './vod-service';

const film = (fileId: string): VodPlaySource => ({
  appId: 5,
  fileId,
  psign: 'a.b.c',
  encryptType: 'simple_aes',
});

const clock = testClock();
let host: FakeMediaHost;
let service: VodService;
let token: VodViewToken;
let state: VodPlaybackState;

beforeEach(() => {
  host = new FakeMediaHost();
  // The answers a healthy player would give: one quality in the list, with its bitrate as text,
  // and the automatic one chosen.
  host.answers.create = () => 1;
  host.answers.getSupportedBitrates = () => [{ index: 0, width: 720, height: 1280, bitrate: '1000000' }];
  host.answers.getBitrateIndex = () => -1;
  service = new VodService(host.bridge, new ScreenAwake(host.bridge));
  service.listen((next) => {
    state = next;
  });
  token = service.createViewController();
});

/** Lets time pass in small steps, since whatever hangs on many answers of the host takes many turns. */
async function pass(ms: number): Promise<void> {
  // With `pass(0)` no time goes by, but there are still 20 turns for pending promises to move on.
  for (let step = 0; step < 20; step++) await clock.pass(ms / 20);
}

async function attach(): Promise<VodPlayerController> {
  const native = await VodPlayerController.create(host.bridge);
  // Not awaited, because attaching also waits for the film that has to begin, and time stands
  // still until `pass` moves it.
  void service.attachNativeController(token, native, 7);
  await pass(200);
  return native;
}

const started = () => host.take().filter((call) => call.startsWith('startVodPlay'));

async function playing(): Promise<void> {
  void service.play(token, film('one'));
  await attach();
  host.tellFilm(2003);
  // Progress comes in seconds and the state has milliseconds, so 12.5 becomes the position 12,500
  // that later tests look for.
  host.tellFilm(2005, { EVT_PLAY_PROGRESS: 12.5, EVT_PLAY_DURATION: 60, EVT_PLAYABLE_DURATION_MS: 20_000 });
  await pass(0);
  // Empties the list, so that a test sees nothing of this preparation.
  host.take();
}

it('begins what was asked for before there was a player, at its position', async () => {
  // Succeeds without a player: the request is noted and that counts as done.
  expect((await service.play(token, film('one'), 8000)).success).toBe(true);
  expect(state).toMatchObject({ isBuffering: true, position: 8000 });
  await attach();
  // Else its first second would be seen before.
  expect(host.take().filter((call) => /^(setStartTime|startVod)/.test(call))).toEqual([
    'setStartTime 8',
    'startVodPlayWithParams 5 one a.b.c',
  ]);
  host.tellFilm(2004);
  await pass(0);
  // The start time has already brought the film to 8 seconds; a seek on top would be a second
  // jump.
  expect(host.take()).not.toContain('seek 8');
  expect(state).toMatchObject({ isPlaying: true, isBuffering: false });
});

it('comes as far as its first picture while nobody sees it, and plays when somebody does', async () => {
  void service.play(token, film('one'), 0, false);
  await attach();
  expect(host.take()).toContain('setAutoPlay false');
  host.tellFilm(2003);
  await pass(0);
  expect(state).toMatchObject({ isPlaying: false, hasRenderedFirstFrame: true });
  // A hidden film must not keep the screen on, even though its first picture is there.
  expect(host.take()).not.toContain('setAwake true');
  void service.resume(token);
  await pass(0);
  expect(host.take()).toEqual(expect.arrayContaining(['resume', 'setAwake true']));
});

it('plays the last of several films that were asked for in a row', async () => {
  await playing();
  const results = ['two', 'three', 'four'].map((name) => service.play(token, film(name)));
  await pass(500);
  expect(started()).toEqual(['startVodPlayWithParams 5 four a.b.c']);
  // The two that were overtaken answer with success as well, since a later request replaced them
  // and nothing failed.
  expect(await Promise.all(results)).toEqual(results.map(() => ({ success: true, message: null })));
});

it('begins a film that was paused before it had a player, once it is to go on', async () => {
  void service.play(token, film('one'));
  // Takes back the waiting start but keeps the request, which is what `resume` begins from.
  void service.pause(token);
  await attach();
  expect(started()).toEqual([]);
  void service.resume(token);
  await pass(200);
  expect(started()).toEqual(['startVodPlayWithParams 5 one a.b.c']);
});

it('rests, too, when it was paused while its player was being put into the view', async () => {
  let answer = () => {};
  // Holds the attach in the middle of binding the view, so that the pause falls between the
  // arrival of the player and the start of the film.
  host.answers.setPlayerView = () => new Promise<void>((resolve) => (answer = resolve));
  await service.play(token, film('one'));
  await attach();
  void service.pause(token);
  host.answers.setPlayerView = () => null;
  answer();
  await pass(200);
  expect(started()).toEqual([]);
});

it('leaves its view to the film that was asked for right after a stop', async () => {
  // The stop of the first film is still running when the second is asked for. If it gave up the
  // view at its end, the new film would play without a picture.
  await playing();
  void service.stop(token);
  void service.play(token, film('two'));
  await pass(500);
  expect(
    host
      .take()
      .filter((call) => call.startsWith('setPlayerView'))
      .at(-1),
  ).toBe('setPlayerView 7');
});

it('rests when it was paused while it began, and begins when it is to go on', async () => {
  await playing();
  void service.play(token, film('two'));
  // Comes before the start has got past its first wait, so the player never hears of film two, and
  // the later `resume` has to start it and not just continue.
  void service.pause(token);
  await pass(500);
  expect(started()).toEqual([]);
  void service.resume(token);
  await pass(500);
  expect(started()).toEqual(['startVodPlayWithParams 5 two a.b.c']);
  service.followLifecycle('paused');
  await pass(0);
  host.take();
  // The first picture comes while the app is away: a player that began by itself has to be paused
  // again.
  host.tellFilm(2003);
  await pass(0);
  expect(host.take()).toContain('pause');
  expect(state.isPlaying).toBe(false);
});

it('isn’t heard on when the next film is refused', async () => {
  await playing();
  void service.play(token, { ...film('two'), encryptType: 'commercial_drm' });
  await pass(200);
  expect(host.take()).toContain('stop true');
  expect(state.recoveryPhase).toBe('terminal');
});

it('comes back after a fault with its last picture, or says in time that it can’t', async () => {
  await playing();
  // Without a fault there is nothing to recover, and the call is refused before it touches the
  // player.
  expect((await service.recoverPlayback(token, film('one'), 12_500)).message).toBe(
    '点播会话未处于可恢复网络中断',
  );
  host.tellFilm(-2301);
  expect(state).toMatchObject({ recoveryPhase: 'recovering', failureKind: 'network', isBuffering: true });
  // The second call joins the first: one start on the host, and one result for both.
  const [first, second] = [0, 1].map(() => service.recoverPlayback(token, film('one'), 12_500));
  await pass(100);
  const calls = host.take();
  expect(calls.filter((call) => call.startsWith('start'))).toHaveLength(1);
  // `stop false` and no `setPlayerView -1` together keep the last picture in sight.
  expect(calls).toContain('stop false');
  expect(calls).not.toContain('setPlayerView -1');
  await pass(6000);
  expect(await first).toEqual({ success: false, message: '点播恢复等待当前会话起播确认超时' });
  expect(await second).toEqual(await first);
  // Still recovering after the time-out, which is what allows the third attempt below.
  expect(state.recoveryPhase).toBe('recovering');

  const third = service.recoverPlayback(token, film('one'), 12_500);
  await pass(100);
  host.tellFilm(2003);
  expect((await third).success).toBe(true);
  expect(state).toMatchObject({ recoveryPhase: 'idle', isPlaying: true });
  // Longer than the 6 seconds of the confirmation: a timer left running would turn the state back
  // to recovering.
  await pass(10_000);
  expect(state.recoveryPhase).toBe('idle');
});

it('rests while the app is away, and goes on only if it played', async () => {
  await playing();
  service.followLifecycle('paused');
  await pass(0);
  expect(host.take()).toContain('pause');
  service.followLifecycle('resumed');
  await pass(0);
  expect(host.take()).toContain('resume');
  // Paused by the viewer, so neither leaving nor coming back may cause a call.
  void service.pause(token);
  await pass(0);
  host.take();
  service.followLifecycle('paused');
  service.followLifecycle('resumed');
  await pass(0);
  expect(host.take()).toEqual([]);
});

it('stays silent while the app is away, also when its film comes only then or is to go on', async () => {
  service.followLifecycle('paused');
  void service.play(token, film('one'));
  await attach();
  expect(host.take()).toContain('setAutoPlay false');
  void service.resume(token);
  await pass(200);
  expect(host.take()).not.toContain('resume');
  expect(state.isPlaying).toBe(false);
  service.followLifecycle('resumed');
  await pass(200);
  expect(host.take()).toContain('resume');
});

it('stays silent when its line comes back while the app is away, and goes on with the app', async () => {
  await playing();
  host.tellFilm(2103);
  service.followLifecycle('paused');
  host.tellFilm(2004);
  await pass(0);
  expect(host.take()).toContain('pause');
  expect(state.isPlaying).toBe(false);
  service.followLifecycle('resumed');
  await pass(0);
  expect(host.take()).toContain('resume');

  // After a fault the return of the app alone doesn't resume the film; it waits for the line or
  // for a recovery.
  host.tellFilm(-2301);
  service.followLifecycle('paused');
  service.followLifecycle('resumed');
  await pass(0);
  expect(host.take()).not.toContain('resume');
  expect(state.recoveryPhase).toBe('recovering');
  host.tellFilm(2004);
  expect(state.isPlaying).toBe(true);

  host.tellFilm(-2301);
  service.followLifecycle('paused');
  // This recovery runs while the app is away, so it prepares the film without playing it, and the
  // return of the app lets it go on.
  void service.recoverPlayback(token, film('one'), 12_500);
  await pass(100);
  expect(host.take()).toContain('setAutoPlay false');
  service.followLifecycle('resumed');
  await pass(0);
  expect(host.take()).toContain('resume');
  host.tellFilm(2004);
  expect(state.isPlaying).toBe(true);
});

it('rests on without its line, and begins anew where it was when it is to go on', async () => {
  await playing();
  void service.pause(token);
  await pass(0);
  // A resting picture doesn't show the fault, but the session remembers it: the next `resume`
  // starts the film anew at 12.5 seconds.
  for (const event of [2103, -2301]) host.tellFilm(event);
  expect(state).toMatchObject({ recoveryPhase: 'idle', isBuffering: false, position: 12_500 });
  host.take();
  void service.resume(token);
  await pass(300);
  expect(host.take()).toEqual(
    expect.arrayContaining(['setStartTime 12.5', 'startVodPlayWithParams 5 one a.b.c']),
  );
});

it('is over once it was stopped, whatever is still told of it and though the app comes back', async () => {
  await playing();
  service.followLifecycle('paused');
  void service.stop(token);
  host.tellFilm(2004);
  service.followLifecycle('resumed');
  await pass(200);
  expect(state.isPlaying).toBe(false);
  expect(host.take()).not.toContain('resume');
});

it('begins in the next view when it loses its own while it begins', async () => {
  let answer = () => {};
  // Keeps the first start waiting in its configuration while its view goes. Once answered it must
  // notice that it is late, so that just the start in the next view reaches the host.
  host.answers.setConfig = () => new Promise<void>((resolve) => (answer = resolve));
  void service.play(token, film('one'));
  const first = await attach();
  host.answers.setConfig = () => null;
  void service.releaseNativeController(token, first);
  const next = attach();
  answer();
  await next;
  expect(started()).toEqual(['startVodPlayWithParams 5 one a.b.c']);
});

it('goes on in the next view where it was paused, and begins another film at its own beginning', async () => {
  await playing();
  void service.pause(token);
  await pass(0);
  await service.detachNativeController(token);
  await attach();
  void service.resume(token);
  await pass(200);
  expect(host.take()).toContain('setStartTime 12.5');
  // Leaves 20 seconds as the place of film one, which film two must not inherit.
  host.tellFilm(2005, { EVT_PLAY_PROGRESS: 20, EVT_PLAY_DURATION: 60 });
  await service.detachNativeController(token);
  void service.play(token, film('two'), 0, false);
  await attach();
  expect(host.take()).toContain('setStartTime 0');
});

it('leaves nothing behind', async () => {
  await playing();
  void service.disposeViewController(token);
  await pass(0);
  expect(host.take()).toEqual(expect.arrayContaining(['stop true', 'dispose', 'setAwake false']));
  expect((await service.pause(token)).message).toBe('点播播放器会话已释放');
  // No timer may outlive the token.
  expect(clock.waiting).toBe(0);
  // A player that is ready only after its token has gone is disposed of at once, without being
  // bound to a view.
  const late = await VodPlayerController.create(host.bridge);
  await service.attachNativeController(token, late, 8);
  expect(host.take()).toEqual(['create', 'dispose']);
});
