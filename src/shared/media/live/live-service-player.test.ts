/*
 * Drives a real LiveServicePlayer against a fake host and a hand-moved clock, and judges it by the
 * calls that reach the host and the news it tells. A test usually begins with a viewer who already
 * sees a picture, then changes how the host answers or sends player events. Time passes only when
 * a test lets it, so a start is called first, the clock is moved, and the result is awaited last.
 * Both the host's calls and the news are emptied between steps, so that each expectation sees only
 * what is new.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { FakeMediaHost } from '../fake-media-host';
import { LiveServicePlayer } from './live-service-player';

const ROOM = 'ws://relay/pull?stream=1&txSecret=a';
/**
 * Differs from ROOM in its secret alone and so counts as the same stream; OTHER has another stream
 * number.
 */
const RENEWED = 'ws://relay/pull?stream=1&txSecret=b';
const OTHER = 'ws://relay/pull?stream=2&txSecret=a';
const flowing = { netSpeed: 300, videoBitrate: 250, fps: 20 };

const clock = testClock();
let host: FakeMediaHost;
let player: LiveServicePlayer;
let told: string[];

beforeEach(() => {
  host = new FakeMediaHost();
  player = new LiveServicePlayer(host.bridge);
  told = [];
  player.news.callback = (state, code) => told.push([state, code ?? ''].join(' ').trim());
});

/** Lets time pass in small steps, since whatever hangs on many answers of the host takes many turns. */
async function pass(ms: number): Promise<void> {
  // With 0 the clock stands still, yet pending answers still get their twenty turns. With 1000
  // each step is 50 ms.
  for (let step = 0; step < 20; step++) await clock.pass(ms / 20);
}

async function restart() {
  const started = player.start(ROOM, true);
  // Long enough for a held picture that the host doesn't answer about, which is given up after 600
  // ms.
  await pass(1000);
  return started;
}

/** A viewer who sees a picture. */
async function watching(): Promise<void> {
  const started = player.start(ROOM);
  void player.bindSurface(7);
  // Covers the frame that a new view waits for and the second bind 80 ms after the start, so no
  // late setRenderView turns up among a test's own calls.
  await pass(200);
  expect((await started).success).toBe(true);
  host.tellPlayer('onVideoPlaying');
  await pass(0);
  expect(told.splice(0)).toEqual(['playing']);
  expect(player.continuity.hasFrame).toBe(true);
  host.take();
}

describe('A pull', () => {
  it('is silent while a film is heard, also when its stream comes back meanwhile', async () => {
    await watching();
    void player.continuity.silence(true);
    await pass(50);
    expect(host.take()).toEqual(['setPlayoutVolume 0']);
    await restart();
    host.tellPlayer('onVideoPlaying');
    // Outlasts the 4 s for which a restarted stream must flow before its held picture is let go.
    for (let second = 0; second < 6; second++) {
      host.tellPlayer('onStatisticsUpdate', flowing);
      await pass(1000);
    }
    // The release ends by setting the wanted loudness, which is 0 while isSilenced is true: the
    // picture comes back and the sound doesn't.
    expect(host.take().slice(-2)).toEqual(['releaseVideoFrame', 'setPlayoutVolume 0']);
    void player.continuity.silence(false);
    await pass(50);
    expect(host.take()).toContain('setPlayoutVolume 100');
  });

  it('is silent, too, when the film began while its player was still being made', async () => {
    let answer = (_: number) => {};
    // The player is handed over only after this call has answered. Until then silence finds none
    // and merely notes the wish; create then sees that isSilenced went from false to true and
    // passes it on.
    host.answers.setCacheParams = () => new Promise((resolve) => (answer = resolve));
    void player.start(ROOM);
    await pass(0);
    void player.continuity.silence(true);
    await pass(0);
    answer(0);
    await pass(50);
    expect(host.take()).toContain('setPlayoutVolume 0');
  });

  it('is heard when the film has ended, too, before there was a player', async () => {
    const answers: ((code: number) => void)[] = [];
    for (const method of ['setFrameRetentionEnabled', 'setCacheParams'])
      host.answers[method] = () => new Promise((resolve) => answers.push(resolve));
    void player.start(ROOM);
    // The first round answers setFrameRetentionEnabled while the film runs, the second
    // setCacheParams after it has ended. inherit reads isSilenced before its first wait, and
    // create finds false both before and after, so neither mutes the player.
    for (const isSilent of [true, false]) {
      await pass(0);
      void player.continuity.silence(isSilent);
      await pass(0);
      answers.pop()?.(0);
    }
    await pass(50);
    expect(host.take()).not.toContain('setPlayoutVolume 0');
  });

  it('never begins the last stream again for a view that comes while streams change', async () => {
    await watching();
    let answer = (_: number) => {};
    host.answers.resumeVideo = () => new Promise((resolve) => (answer = resolve));
    void player.start(OTHER);
    await pass(0);
    // The old pull has ended but keeps its place until resumeVideo has answered. The start that
    // this view sets off meets stage 'over' and gives up, instead of playing ROOM again.
    void player.bindSurface(8);
    await pass(200);
    answer(0);
    await pass(200);
    expect(host.take().filter((call) => call.startsWith('start'))).toEqual([`startLivePlay ${OTHER}`]);
  });

  it('plays once there are an address and a view, whichever comes first', async () => {
    void player.bindSurface(7);
    await pass(50);
    expect(host.take()).not.toContain(`startLivePlay ${ROOM}`);
    const started = player.start(ROOM);
    await pass(200);
    expect(await started).toMatchObject({ success: true, sessionId: 1, playerHandle: 7 });
    // There is no second setRenderView here: that follows only a start which the view itself set
    // off, and this view found no pull.
    expect(host.take()).toEqual([`startLivePlay ${ROOM}`]);
  });

  it('goes on with a renewed address of the same stream, without a call', async () => {
    await watching();
    // Can be awaited without moving the clock, since a started pull of the same source just takes
    // the new address.
    expect(await player.start(RENEWED)).toMatchObject({ success: true, sessionId: 1 });
    expect(player.updateCredential(OTHER)).toBe(false);
    expect(host.take()).toEqual([]);
  });

  it('takes the old picture away before another stream comes, and gives that its sound', async () => {
    await watching();
    const started = player.start(OTHER);
    await pass(200);
    expect((await started).sessionId).toBe(2);
    // The picture goes before the stream stops, and the player is resumed and given its volume
    // before the next start, as the old stream may have left it paused or muted. releaseVideoFrame
    // is missing because nothing was frozen.
    expect(host.take().slice(0, 4)).toEqual([
      'clearVideoFrame',
      'stopPlay',
      'resumeVideo',
      'setPlayoutVolume 100',
    ]);
    expect(player.continuity.hasFrame).toBe(false);
  });

  it('shows nothing more of the old stream once another is to come', async () => {
    await watching();
    // 100 ms later the change still waits for this call, whose limit is 600 ms. The old pull has
    // ended by then, so its reports can't bring hasFrame back.
    host.answers.clearVideoFrame = () => new Promise(() => {});
    void player.start(OTHER);
    await pass(100);
    host.tellPlayer('onStatisticsUpdate', flowing);
    expect(player.continuity.hasFrame).toBe(false);
  });

  it('gives up without a word when it is stopped while it starts', async () => {
    let answer = (_: number) => {};
    host.answers.startLivePlay = () => new Promise((resolve) => (answer = resolve));
    const started = player.start(ROOM);
    void player.bindSurface(7);
    await pass(100);
    // Settles the start at once through its wish's overtaken promise. Otherwise stop would wait in
    // the queue behind startLivePlay, for up to 8 s.
    const stopped = player.stop();
    await pass(100);
    expect(await started).toEqual({ success: false, message: null });
    expect((await stopped).success).toBe(true);
    expect(host.take()).toContain('destroyNativePlayer');
    answer(0);
    await pass(0);
    // The late answer changes nothing, and no time limit or watch of the ended pull may still be
    // running.
    expect(clock.waiting).toBe(0);
  });

  it('destroys a player that comes after its time, and takes the next', async () => {
    let late = (_: number) => {};
    host.answers.createNativePlayer = () => new Promise((resolve) => (late = resolve));
    const started = player.start(ROOM);
    // This is the whole limit for making a player. One that comes later belongs to nobody, so
    // create destroys it on arrival.
    await pass(2000);
    expect((await started).success).toBe(false);
    late(0);
    await pass(0);
    expect(host.take()).toEqual(['createNativePlayer', 'destroyNativePlayer']);
  });
});

describe('A viewer’s picture', () => {
  it('stands still while the stream starts again, and moves once it has flowed for a while', async () => {
    await watching();
    const started = player.start(ROOM, true);
    await pass(200);
    expect((await started).sessionId).toBe(2);
    expect(host.take()).toEqual([
      'freezeVideoFrame',
      'setPlayoutVolume 0',
      'stopPlay',
      'setCacheParams 1.0 1.0',
      `startLivePlay ${ROOM}`,
    ]);
    host.tellPlayer('onVideoPlaying');
    host.tellPlayer('onStatisticsUpdate', flowing);
    // The report at 3900 ms is still too early, and reaching 4000 ms releases nothing by itself:
    // it takes the next report.
    await pass(3900);
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(100);
    expect(host.take()).toEqual([]);
    expect(told).toEqual([]);
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(0);
    expect(host.take()).toEqual(['releaseVideoFrame', 'setPlayoutVolume 100']);
    expect(told).toEqual(['playing']);
  });

  it('gives way to the cover and a new player when it can’t be held twice', async () => {
    await watching();
    // The first restart brings failures to 1 and keeps the picture. The second brings it to 2,
    // above the limit of 1, so the cover takes over and the player is retired.
    host.answers.freezeVideoFrame = () => -1;
    expect((await restart()).message).toContain('画面保护尚未就绪');
    expect(player.continuity.hasFrame).toBe(true);
    await restart();
    expect(player.continuity.hasFrame).toBe(false);
    expect(host.take()).toContain('destroyNativePlayer');

    // The host still refuses to freeze, but with hasFrame false there is nothing to hold and the
    // start goes on. cover left isFreezing true, so the new player begins muted until the stream
    // has flowed.
    const started = player.start(ROOM, true);
    await pass(200);
    expect((await started).success).toBe(true);
    host.take();
    for (let second = 0; second < 6; second++) {
      host.tellPlayer('onStatisticsUpdate', flowing);
      await pass(1000);
    }
    expect(host.take()).toContain('setPlayoutVolume 100');
    expect(player.continuity.hasFrame).toBe(true);
  });
});

describe('A host that holds a picture', () => {
  it.each(['onVideoLoading', 'onError'])('holds it again when %s comes as it lets it go', async (event) => {
    await watching();
    let answer = (_: number) => {};
    host.answers.releaseVideoFrame = () => new Promise((resolve) => (answer = resolve));
    host.tellPlayer('onVideoLoading');
    await pass(0);
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(0);
    host.tellPlayer(event);
    host.take();
    answer(0);
    await pass(0);
    // No volume of 100 comes first: after the host has let go, release notices the new freeze
    // waiting behind it and gives up before it touches the sound.
    expect(host.take()).toEqual(['freezeVideoFrame', 'setPlayoutVolume 0']);
  });

  it('and never lets it go gets another player', async () => {
    await watching();
    host.answers.releaseVideoFrame = () => -1;
    host.tellPlayer('onVideoLoading');
    await pass(100);
    // Two refusals in a row bring stuck to 2, which makes isStuck true.
    for (let count = 0; count < 3; count++) {
      host.tellPlayer('onStatisticsUpdate', flowing);
      await pass(1000);
    }
    expect(told).toEqual(['recovering']);
    // This start is given up to cover the picture and retire the stuck player; only the next one
    // gets a new player.
    expect((await restart()).success).toBe(false);
    expect(host.take()).toContain('destroyNativePlayer');
    expect((await restart()).success).toBe(true);
    expect(host.take()).toContain(`startLivePlay ${ROOM}`);
  });

  it('or pauses it, each long after it was asked to, is told to go on', async () => {
    await watching();
    const answers: ((code: number) => void)[] = [];
    for (const method of ['freezeVideoFrame', 'pauseVideo'])
      host.answers[method] = () => new Promise((resolve) => answers.push(resolve));
    host.tellPlayer('onVideoLoading');
    // freezeVideoFrame and pauseVideo are each given up after 600 ms, one after the other, so both
    // are over by 1200 ms. Their late answers still leave the player frozen and paused, and
    // release has to undo both.
    await pass(1300);
    for (const answer of answers) answer(0);
    host.take();
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(100);
    expect(host.take().sort()).toEqual(['releaseVideoFrame', 'resumeVideo', 'setPlayoutVolume 100']);
  });

  it('and keeps it when another stream comes is told again once that flows', async () => {
    await watching();
    host.tellPlayer('onVideoLoading');
    await pass(100);
    // startAfresh is refused too and leaves isFreezing true, because the player is still frozen.
    // That is why the release is asked for again once OTHER flows.
    host.answers.releaseVideoFrame = () => -1;
    void player.start(OTHER);
    await pass(200);
    host.answers.releaseVideoFrame = () => 0;
    host.take();
    for (let second = 0; second < 6; second++) {
      host.tellPlayer('onStatisticsUpdate', flowing);
      await pass(1000);
    }
    expect(host.take()).toEqual(['releaseVideoFrame', 'setPlayoutVolume 100']);
    expect(told).toEqual(['playing']);
  });

  it('long after it was asked to lets it go again', async () => {
    await watching();
    let answer = (_: number) => {};
    host.answers.freezeVideoFrame = () => new Promise((resolve) => (answer = resolve));
    host.tellPlayer('onVideoLoading');
    await pass(1000);
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(100);
    host.take();
    host.answers.releaseVideoFrame = () => -1;
    // The picture freezes after the stream was already let go, so the follow-up that hold left on
    // its unanswered call asks for a release.
    answer(0);
    await pass(0);
    expect(host.take()).toEqual(['releaseVideoFrame']);
    // It has refused. The next time that the stream comes back it is told again.
    host.answers.releaseVideoFrame = () => 0;
    host.tellPlayer('onVideoLoading');
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(0);
    // No freezeVideoFrame precedes these, since hold found the player still frozen and had nothing
    // to do.
    expect(host.take()).toEqual(['releaseVideoFrame', 'setPlayoutVolume 100']);
  });
});

describe('Trouble', () => {
  it('is told when nothing comes for 8 s, or for 4 s after the first picture', async () => {
    void player.bindSurface(7);
    void player.start(ROOM);
    await pass(200);
    // Makes 7900 ms since the start, just short of the limit; the next 300 ms go past it.
    await pass(7700);
    expect(told).toEqual([]);
    await pass(300);
    expect(told.splice(0)).toEqual(['recovering']);

    void player.start(OTHER);
    await pass(200);
    host.tellPlayer('onVideoPlaying');
    await pass(3900);
    expect(told).toEqual(['playing']);
    await pass(200);
    expect(told).toEqual(['playing', 'recovering']);
  });

  it('with a new view is told until the host has taken that', async () => {
    await watching();
    host.answers.setRenderView = () => -1;
    void player.bindSurface(8);
    await pass(100);
    host.tellPlayer('onStatisticsUpdate', flowing);
    await pass(0);
    expect(told).toEqual(['recovering']);
    host.answers.setRenderView = () => 0;
    await restart();
    // The failed bind retired the player and left view 8 unbound, so start binds it itself. The
    // last call is the repeat 80 ms after the stream began.
    expect(host.take().slice(-3)).toEqual(['setRenderView 8', `startLivePlay ${ROOM}`, 'setRenderView 8']);
  });

  it('with a player that the host has never made is over with the next start, also after a stop', async () => {
    await watching();
    host.answers.setRenderView = () => -3;
    host.answers.clearVideoFrame = () => new Promise(() => {});
    void player.stop();
    // Binds have their own queue, so this one fails and retires the player while stop still waits
    // for clearVideoFrame. When stop goes on, that player is no longer the current one and isn't
    // destroyed twice.
    void player.bindSurface(8);
    await pass(1000);
    host.answers.setRenderView = () => 0;
    expect((await restart()).success).toBe(true);
    expect(host.take()).toContain('createNativePlayer');

    host.answers.setRenderView = () => -3;
    void player.bindSurface(9);
    await pass(100);
    host.answers.setRenderView = () => 0;
    expect((await restart()).success).toBe(true);
    expect(host.take()).toContain('createNativePlayer');
  });

  it('with a view that has gone meanwhile is none of the next one’s', async () => {
    await watching();
    host.answers.setRenderView = ({ id }) => (id === 8 ? new Promise(() => {}) : 0);
    void player.bindSurface(8);
    await pass(100);
    void player.bindSurface(9);
    // View 9 waits until the call for view 8 has used up its 2000 ms. The 2600 ms in all stay
    // below the 4 s after which a quiet stream is told as trouble.
    await pass(2500);
    expect(host.take()).toEqual(['setRenderView 8', 'setRenderView 9', 'setRenderView 9']);
    expect(told).toEqual([]);
  });

  // Each row gives the codes in order and then all the news expected: the first code is told, and
  // those after it add nothing.
  it.each([
    [[-12, -16], ['recovering -12']],
    [[-1, -1, -12], ['terminated -1']],
  ])('with the codes %j is told as %j', async (codes, expected) => {
    await watching();
    for (const errCode of codes) host.tellPlayer('onError', { errCode });
    await pass(100);
    expect(told).toEqual(expected);
  });

  it('that has ended a pull is over with the next start', async () => {
    await watching();
    host.tellPlayer('onError', { errCode: -1 });
    // Without fromEdge this would join a running pull and keep session 1; hasFailed makes it begin
    // anew.
    const started = player.start(ROOM);
    await pass(200);
    expect((await started).sessionId).toBe(2);
    expect(host.take()).toContain(`startLivePlay ${ROOM}`);
  });

  it('with an address that has run out is told once, and not after it was renewed', async () => {
    // The time is written in whole seconds as hexadecimal: 26 s after zero would be 1a.
    const until = (ms: number) => Math.floor((clock.now() + ms) / 1000).toString(16);
    void player.bindSurface(7);
    void player.start(`${ROOM}&txTime=${until(5000)}`);
    await pass(200);
    host.tellPlayer('onVideoPlaying');
    // Moves the end from about 5 s to about 9 s. The eight reports below pass the first without
    // news and stop short of the second.
    expect(player.updateCredential(`${RENEWED}&txTime=${until(9000)}`)).toBe(true);
    for (let second = 0; second < 8; second++) {
      host.tellPlayer('onStatisticsUpdate', flowing);
      await pass(1000);
    }
    expect(told).toEqual(['playing']);
    // The last report is only 2 s old by now, so the news comes from the address and not from a
    // quiet stream.
    await pass(1000);
    expect(told).toEqual(['playing', 'recovering']);
  });
});
