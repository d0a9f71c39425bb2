/*
 * Runs the drama player's controller in a real container against made-up films, a made-up API and
 * a clock that the tests move. `open` builds one such player and returns switches for failures
 * together with functions that read its present state. A test lets time pass, acts as the viewer
 * or the network would, and compares what is heard with what is shown. Checks made without passing
 * the clock in between demand that the effect is there at once.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { dramaApiProvider } from '@/core/network/api/drama/drama-api';
import { connectivityServiceProvider } from '@/core/network/connectivity-service';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { networkReachabilityServiceProvider } from '@/core/network/reachability/network-reachability-service';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { filmSoundProvider } from '@/shared/media/film-sound';
import { vodServiceProvider } from '@/shared/media/vod/vod-service';
import { seatOfPage } from '@/uikit/pager/flick-pager';
import { dramaPlaybackHistoryRepositoryProvider } from '../../data/drama-playback-history-repository';
import { dramaPlayerControllerProvider, filmAt } from './drama-player-controller';
import { MadeUpFilms } from './made-up-films';

const clock = testClock(1_700_000_000_000);
beforeEach(() => {
  // Several tests provoke failures, and the logging that goes with them is kept out of the output.
  for (const level of ['d', 'i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});

interface TestPlayer {
  readonly count?: number;
  /**
   * Episode numbers, counted from 1: `[5]` locks `e5`, which is page 4.
   */
  readonly locked?: readonly number[];
  readonly episodeId?: string;
  /**
   * Whether the stored history decides the episode and the second to begin at.
   */
  readonly resumes?: boolean;
  /** What stays on the device when the app ends. */
  readonly preferences?: PreferencesStore;
}

/**
 * Each call has a container and films of its own. Handing over the `preferences` of an earlier
 * call plays a second start of the app on the same device.
 */
function open({
  count = 12,
  locked = [],
  episodeId = 'e1',
  resumes = false,
  preferences = new PreferencesStore(),
}: TestPlayer = {}) {
  const films = new MadeUpFilms();
  // Tests change these while the player runs. `asked` keeps the requests in order; a changed
  // `user` is noticed only once `currentUserIdProvider` is invalidated.
  const service = { isCut: false, latency: () => 100, asked: [] as string[], user: 'anna' as string | null };
  // A request is noted before the wait and judged after it. With 100 ms of latency, a cut that
  // begins at 50 ms still fails it, and one that is over by then does not.
  const answer = async <T>(what: string, value: T): Promise<T> => {
    service.asked.push(what);
    await sleep(service.latency());
    if (service.isCut) throw new NetworkException('offline');
    return value;
  };
  const numbers = Array.from({ length: count }, (_, at) => at + 1);
  const api = {
    getDetail: () =>
      answer('detail', { videoName: 'D', content: '', coverUrl: '', episode: count, categoryIds: [] }),
    getCategories: () => answer('categories', []),
    getEpisodes: () =>
      answer(
        'episodes',
        numbers.map((episode) => ({
          videoFileId: `e${episode}`,
          episode,
          isWatch: !locked.includes(episode),
        })),
      ),
    // The lock depends on the user here: `e5` becomes 5 and is looked up in `locked`, but for
    // "bert" everything is open. The episode list above takes no notice of who asks.
    getPlaySource: ({ videoFileId }: { videoFileId: string }) =>
      answer(videoFileId, {
        isWatch: service.user === 'bert' || !locked.includes(Number(videoFileId.slice(1))),
        coverUrl: '',
        fileId: videoFileId,
        subtitles: [],
      }),
  };
  const container = new Container({
    overrides: [
      override(dramaApiProvider, () => api as never),
      override(vodServiceProvider, () => films as never),
      override(currentUserIdProvider, () => service.user),
      override(preferencesStoreProvider, () => preferences),
      override(connectivityServiceProvider, () => ({ latestConnectionKinds: [] }) as never),
      override(
        networkReachabilityServiceProvider,
        () =>
          ({
            // Follows the API's switch, not the one of the films, so a test can break the films
            // while the network counts as connected.
            evaluate: async (trigger: string) => ({
              status: service.isCut ? 'disconnected' : 'connected',
              trigger,
            }),
          }) as never,
      ),
    ],
  });
  const player = dramaPlayerControllerProvider({ dramaId: 'd', episodeId, resumesFromHistory: resumes });
  // Listening keeps the controller alive as an open page would; `close` is the page going away.
  const close = container.listen(player, () => {});
  const controller = container.handle(player);
  const state = () => controller.state;
  return {
    container,
    controller,
    films,
    service,
    preferences,
    close,
    state,
    /** The episode that is shown. */
    shown: () => state().episodes[state().at]?.id,
    film: () => filmAt(state(), state().at),
    // Reads the film itself, because the controller's state doesn't carry the position.
    position: () => films.stateOf(filmAt(state(), state().at).token).position,
  };
}

it('plays the next episode from the lifted finger on, from a player that was ready', async () => {
  const { controller, films, service, shown, film } = open();
  await clock.pass(2000);
  expect(films.heard).toEqual(['e1']);
  expect(service.asked).toContain('e2');
  // Emptied so that the later check sees only what the turn asks for. `e2` was fetched as a
  // neighbour, which leaves `e3`.
  service.asked.length = 0;
  void controller.pages.turnTo(1);
  // No time has passed: the sound changes with the turn, while the shown page changes when the
  // turn has ended.
  expect(films.heard).toEqual(['e2']);
  expect(shown()).toBe('e1');
  // On its way out it doesn't look as if the viewer had paused it.
  expect(film().isPlaying).toBe(true);
  await clock.pass(2000);
  expect(shown()).toBe('e2');
  expect(service.asked).toEqual(['e3']);
  // The watched episode and its neighbour on either side.
  expect(films.open).toBe(3);
});

it.each([3, 8, 21])(
  'however fast it is flicked, what is shown is heard, and nothing else (%i)',
  async (seed) => {
    // A seeded generator, so that a failing run can be repeated exactly. From seed 3 the first
    // state is 3 * 48271 = 144813; the products stay small enough for a number to hold them
    // exactly.
    let state = seed;
    const random = () => {
      state = (state * 48271) % 2147483647;
      return state / 2147483647;
    };
    const { controller, films, service, shown, close } = open({ locked: [5], count: 8 });
    films.latency = () => random() * 900;
    service.latency = () => random() * 700;
    await clock.pass(1000);
    for (let flicks = 0; flicks < 60; flicks++) {
      const way = random() < 0.6 ? 1 : -1;
      // One move in ten jumps straight to one of `e1` to `e8`; the others turn a page, forward
      // about six times in ten.
      if (random() < 0.1) void controller.selectEpisode(`e${1 + Math.floor(random() * 8)}`);
      else void controller.pages.turnTo(controller.state.at + way);
      // Holds at every step, even with loads and turns still under way: two films must not sound
      // together.
      expect(films.heard.length).toBeLessThan(2);
      await clock.pass(random() * 300);
      // Only flicks 19, 39 and 59 go on to the full check, after 6 seconds without a touch, far
      // longer than the slowest answer.
      if (flicks % 20 < 19) continue;
      await clock.pass(6000);
      expect(films.heard).toEqual(shown() === 'e5' ? [] : [shown()]);
      const { at, first, films: seats } = controller.state;
      // At page 0 the neighbour -1 falls away and pages 0 and 1 are checked. Page 4 is the locked
      // `e5`.
      for (const near of [at - 1, at, at + 1].filter((index) => index >= 0 && index < 8))
        expect(seats[seatOfPage(near, first)]?.phase).toBe(near === 4 ? 'locked' : 'ready');
    }
    close();
    await clock.pass(10);
    // Leaving the page must give back each player that was opened.
    expect(films.open).toBe(0);
  },
);

// Each case breaks something and returns the function that mends it.
it.each([
  [
    'a cut',
    (test: ReturnType<typeof open>) => {
      // Films and API go together, so a fresh address can't be had either until both are back.
      test.films.isCut = true;
      test.service.isCut = true;
      return () => {
        test.films.isCut = false;
        test.service.isCut = false;
      };
    },
  ],
  [
    'a refused address',
    ({ films, film }: ReturnType<typeof open>) => {
      // The network stays up here; only the address of `e1` is turned down.
      films.refused.add('e1');
      films.tell(film().token, { recoveryPhase: 'recovering', failureKind: 'source', isPlaying: false });
      return () => films.refused.clear();
    },
  ],
])('goes on at the same second by itself after %s', async (_, fail) => {
  const test = open();
  await clock.pass(20_000);
  const stood = test.position();
  const mend = fail(test);
  await clock.pass(500);
  // The phase stays `ready`, so an interruption alone doesn't replace the picture with a failure.
  expect(test.film()).toMatchObject({ phase: 'ready', isRecovering: true, isPlaying: false });
  mend();
  await clock.pass(3000);
  expect(test.films.heard).toEqual(['e1']);
  expect(test.position()).toBeGreaterThanOrEqual(stood);
  // 500 ms and 3000 ms have passed since `stood` was read, so even a film that never stopped
  // couldn't be further on.
  expect(test.position()).toBeLessThan(stood + 3500);
});

it('lets nobody wait for nothing, and comes back when the network does', async () => {
  const test = open();
  await clock.pass(5000);
  test.films.isCut = true;
  await clock.pass(8000);
  expect(test.film().phase).toBe('failed');
  test.films.isCut = false;
  // The return of the network is announced by hand.
  test.container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await clock.pass(1000);
  expect(test.films.heard).toEqual(['e1']);
  // One second after coming back, a film begun anew would stand below 1000; this one goes on from
  // about where it was cut.
  expect(test.position()).toBeGreaterThan(4000);
});

it('knows after a restart where the viewer stood, and begins anew who wasn’t asked to go on', async () => {
  const first = open();
  await clock.pass(1000);
  await first.controller.selectEpisode('e3');
  await clock.pass(34_000);
  // Ends the whole app, not just the page. What the next start knows can come only from the
  // preferences.
  first.container.dispose();
  const { preferences } = first;
  const again = open({ preferences, resumes: true });
  await clock.pass(500);
  // Opened with the default `e1`, yet the history leads to `e3`.
  expect(again.shown()).toBe('e3');
  expect(again.position()).toBeGreaterThan(30_000);
  const anew = open({ preferences, episodeId: 'e3' });
  await clock.pass(500);
  // The same history is there, but without `resumes` the film starts from its beginning.
  expect(anew.position()).toBeLessThan(1000);
});

it('remembers an episode by its number, although that comes after it has begun', async () => {
  // The page is given an id only; the number comes with the episode list.
  const { container } = open({ episodeId: 'e3' });
  await clock.pass(20_000);
  const histories = container.handle(dramaPlaybackHistoryRepositoryProvider);
  expect(histories.loadDramaHistory('d', 'anna').lastEpisodeNumber).toBe(3);
});

it('goes on with the next episode by itself, up to the last one', async () => {
  const { controller, shown, films, state, position } = open({ count: 2 });
  await clock.pass(101_500);
  expect(shown()).toBe('e2');
  expect([...state().completedEpisodeIds]).toEqual(['e1']);
  await clock.pass(102_000);
  // After the last episode the page stays and falls silent instead of turning.
  expect([shown(), films.heard]).toEqual(['e2', []]);
  await controller.togglePlayPause();
  expect(films.heard).toEqual(['e2']);
  // Play on a finished film starts it over.
  expect(position()).toBeLessThan(1000);
});

it('runs at double speed while it is held, and keeps it when the finger goes down', async () => {
  const { controller, films, film, state } = open();
  const rate = () => films.rateOf(film().token);
  await clock.pass(1000);
  await controller.onVideoLongPressStart();
  expect([rate(), state().longPressSpeeding]).toEqual([2, true]);
  await controller.onVideoLongPressEnd();
  expect(rate()).toBe(1);
  await controller.onVideoLongPressStart();
  // Moving by 70 while holding switches the lock, which is why the speed outlives the lifted
  // finger this time.
  await controller.onVideoLongPressMove(70);
  await controller.onVideoLongPressEnd();
  expect([rate(), state().speedLocked]).toEqual([2, true]);
  void controller.pages.turnTo(1);
  expect(rate()).toBe(2);
  await clock.pass(500);
  await controller.onVideoLongPressStart();
  await controller.onVideoLongPressMove(70);
  await controller.onVideoLongPressEnd();
  // The same gesture on the next episode takes the lock off again, back to normal speed.
  expect([rate(), state().speedLocked]).toEqual([1, false]);
});

it('has the sound as long as its page is seen, and rests beneath another one', async () => {
  const { container, controller, films, close } = open();
  const hasSound = () => container.read(filmSoundProvider);
  await clock.pass(1000);
  expect([hasSound(), films.heard]).toEqual([true, ['e1']]);
  controller.cover(true);
  // Both go together and at once, with no time passed since the page was covered.
  expect([hasSound(), films.heard]).toEqual([false, []]);
  controller.cover(false);
  expect([hasSound(), films.heard]).toEqual([true, ['e1']]);
  close();
  // The sound is given back a moment after the last listener has gone, not within `close`.
  await clock.pass(10);
  expect(hasSound()).toBe(false);
});

it('stays where it is while another page plays the same drama above it', async () => {
  const { container, controller, shown, films } = open();
  await clock.pass(1000);
  controller.cover(true);
  // The parameters equal those of the page beneath, yet this must be a controller of its own:
  // turning it to `e2` leaves the other at `e1`.
  const above = dramaPlayerControllerProvider({ dramaId: 'd', episodeId: 'e1', resumesFromHistory: false });
  const close = container.listen(above, () => {});
  await clock.pass(1000);
  void container.handle(above).pages.turnTo(1);
  await clock.pass(1000);
  expect([films.heard, shown()]).toEqual([['e2'], 'e1']);
  close();
  controller.cover(false);
  await clock.pass(1000);
  expect(films.heard).toEqual(['e1']);
});

it('calls no episode the last one before it knows the others', async () => {
  const { controller, service, shown } = open();
  const told = vi.fn();
  controller.ends.listen(told);
  // Set before the clock moves, so the first answers, due after 100 ms, fail and the episode list
  // stays unknown.
  service.isCut = true;
  await clock.pass(1000);
  service.isCut = false;
  void controller.pages.turnTo(1);
  await clock.pass(1000);
  // The turn had nowhere known to go, but that mustn't be reported as the end of the drama. The
  // next turn reaches `e2`.
  expect(told).not.toHaveBeenCalled();
  void controller.pages.turnTo(1);
  await clock.pass(1000);
  expect(shown()).toBe('e2');
});

it('opens an episode that a link names by its number', async () => {
  // The number "4" is not an id that the API knows; it has to be matched with `e4` through the
  // episode list.
  const { shown, films } = open({ episodeId: '4' });
  await clock.pass(2000);
  expect([shown(), films.heard]).toEqual(['e4', ['e4']]);
});

it('opens what was locked to who signs in, and remembers the rest for them', async () => {
  const { container, controller, service, film, films } = open({ locked: [1] });
  await clock.pass(1000);
  expect(film().phase).toBe('locked');
  controller.cover(true);
  service.user = 'bert';
  // Makes the container read `service.user` again; changing the field alone tells nobody.
  container.invalidate(currentUserIdProvider);
  await clock.pass(1000);
  // What has just been unlocked must not start to sound under a covering page.
  expect(films.heard).toEqual([]);
  controller.cover(false);
  await clock.pass(20_000);
  expect(films.heard).toEqual(['e1']);
  const histories = container.handle(dramaPlaybackHistoryRepositoryProvider);
  expect(histories.loadDramaHistory('d', 'bert').lastEpisodeId).toBe('e1');
});

it('has nothing to seek in while an episode comes, is locked or has failed', async () => {
  const { controller, films, service, film } = open({ locked: [4] });
  await clock.pass(2000);
  const seek = async () => {
    // Read before the seek, to show that the film before has left no length behind.
    const { duration } = films.stateOf(film().token);
    await controller.seekAndPlay(5000);
    return [film().phase, duration, films.heard];
  };
  // It comes on the player that had the first one.
  await controller.selectEpisode('e4');
  // `e4` isn't next to `e1`, so it wasn't loaded ahead and is still coming.
  expect(await seek()).toEqual(['loading', 0, []]);
  await clock.pass(1000);
  expect(await seek()).toEqual(['locked', 0, []]);
  await controller.selectEpisode('e7');
  await clock.pass(1000);
  films.isCut = true;
  service.isCut = true;
  // Not a neighbour of `e7` either, so it has to be fetched during the cut and fails.
  await controller.selectEpisode('e10');
  await clock.pass(1000);
  expect(await seek()).toEqual(['failed', 0, []]);
});

it('keeps the size that the viewer has chosen, after a cut, for the next episode and the next time', async () => {
  // `index` is not the place in the array: AUTO has -1, so choosing 1 means the 720P entry.
  const qualities = [
    { index: -1, width: 0, height: 0, bitrate: 0, label: 'AUTO' },
    { index: 0, width: 360, height: 640, bitrate: 1, label: '360P' },
    { index: 1, width: 720, height: 1280, bitrate: 2, label: '720P' },
  ];
  const first = open();
  await clock.pass(2000);
  const sizeOf = ({ films, film }: typeof first) => films.stateOf(film().token).currentQualityIndex;
  // The neighbour has come before the viewer chooses.
  for (const { token } of first.state().films) first.films.tell(token, { qualities });
  expect((await first.controller.setQualityIndex(1)).success).toBe(true);
  // A film that was brought back has its sizes read anew.
  first.films.tell(first.film().token, { qualities: [...qualities], currentQualityIndex: -1 });
  expect(sizeOf(first)).toBe(1);
  void first.controller.pages.turnTo(1);
  await clock.pass(1000);
  expect(sizeOf(first)).toBe(1);
  first.container.dispose();
  const again = open({ preferences: first.preferences });
  await clock.pass(1000);
  again.films.tell(again.film().token, { qualities });
  // A new start with only the preferences kept still picks 720P once the film names its sizes.
  expect(sizeOf(again)).toBe(1);
});
