/*
 * Runs the player controller against a made-up film service and a made-up api, on a clock that the
 * tests move themselves. The helper open builds the container and returns the levers: line for the
 * api's answers, films for the playback, and look for a short reading of the state. A test changes
 * a lever, lets time pass and compares the reading.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { teenVideoApiProvider } from '@/core/network/api/drama/teen-video-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { MadeUpFilms } from '@/features/drama/presentation/player/made-up-films';
import { vodServiceProvider } from '@/shared/media/vod/vod-service';
import { youthEducationPlayerControllerProvider } from './youth-education-player-controller';

const clock = testClock();
// The failures here are provoked, and the controller logs them with Log.w.
beforeEach(() => {
  vi.spyOn(Log, 'w').mockReturnValue();
});

function open(videoId: string, ids: readonly string[] = ['a', 'b', 'c']) {
  const films = new MadeUpFilms();
  // Read when an answer falls due, not when it is asked for, so a test can change it halfway
  // through.
  const line = { isCut: false, catalogue: ids, latency: new Map<string, number>() };
  const answer = async <T>(what: string, value: () => T): Promise<T> => {
    // Keys are 'catalogue', 'detail' or a lesson's id. Setting b to 5000 slows the play source of
    // b alone; the rest still take 100 ms.
    await sleep(line.latency.get(what) ?? 100);
    if (line.isCut) throw new NetworkException('offline');
    return value();
  };
  // The catalogue begins with a record whose id is blank. The counts expected below, 3 for a, b
  // and c, hold only when that record is left out.
  const api = {
    search: () =>
      answer('catalogue', () => ({
        records: [' ', ...line.catalogue].map((id) => ({ videoId: id, videoName: id, coverUrl: '' })),
      })),
    getDetail: ({ videoId }: { videoId: string }) =>
      answer('detail', () => {
        // Just 'old' can be found outside the catalogue, so a link to 'never' ends in failure.
        if (videoId !== 'old') throw new ApiException('gone');
        return { videoId, videoName: 'Old', content: 'words', coverUrl: '' };
      }),
    getPlaySource: ({ videoId }: { videoId: string }) =>
      answer(videoId, () => ({ appId: 1, fileId: videoId, psign: 'p', encryptType: 'simple_aes' })),
  };
  const container = new Container({
    overrides: [
      override(teenVideoApiProvider, () => api as never),
      override(vodServiceProvider, () => films as never),
      override(networkReachabilityRecoveryProvider, () => 0 as never),
    ],
  });
  const player = youthEducationPlayerControllerProvider(videoId);
  // Stands in for a page that watches the player; calling close ends the watch and lets the
  // controller be disposed of.
  const close = container.listen(player, () => {});
  const controller = container.handle(player);
  // Gives for example 'ready plays a', with '-' for the lesson while the list is empty.
  const look = () => {
    const { phase, isPlaying, videos, currentIndex } = controller.state;
    return `${phase} ${isPlaying ? 'plays' : 'rests'} ${videos[currentIndex]?.id ?? '-'}`;
  };
  return { films, line, controller, look, close };
}

it.each([
  ['default', 'ready plays a', 3],
  ['b', 'ready plays b', 3],
  // Not in the catalogue: it comes last.
  ['old', 'ready plays old', 4],
  ['never', 'failed rests -', 0],
])('a link to %s: %s', async (id, expected, count) => {
  const { look, controller } = open(id);
  expect(look()).toBe('loading rests -');
  await clock.pass(2000);
  expect([look(), controller.state.videos.length]).toEqual([expected, count]);
});

it('a flick puts the lesson to rest and plays the next; a slow answer for one that was left plays nothing', async () => {
  const { films, line, controller, look } = open('default');
  const ends: number[] = [];
  controller.ends.listen((way) => ends.push(way));
  await clock.pass(2000);
  line.latency.set('b', 5000);
  void controller.pages.turnTo(1);
  // The film is silent at once, before the neighbour has arrived.
  expect(films.heard).toEqual([]);
  await clock.pass(1000);
  expect(look()).toBe('loading rests b');
  void controller.pages.turnTo(2);
  // Outlasts the 5000 ms of b, so its late answer does come in, and must not disturb c.
  await clock.pass(8000);
  expect([look(), films.heard]).toEqual(['ready plays c', ['c']]);
  // Three lessons have the indexes 0 to 2, so 3 lies past the end: it is reported as 1 and c plays
  // on.
  void controller.pages.turnTo(3);
  await clock.pass(1000);
  expect([look(), ends]).toEqual(['ready plays c', [1]]);
});

it('what failed can be tried again, also an empty catalogue', async () => {
  const { films, line, controller, look } = open('default', []);
  await clock.pass(1000);
  expect(look()).toBe('failed rests -');
  line.catalogue = ['a'];
  // The list is still empty, so this reads the catalogue again; the retry further down finds a
  // list and just plays its current lesson.
  void controller.retry();
  await clock.pass(1000);
  expect(look()).toBe('ready plays a');
  films.isCut = true;
  await clock.pass(1000);
  expect(look()).toBe('failed rests a');
  films.isCut = false;
  void controller.retry();
  await clock.pass(1000);
  expect(look()).toBe('ready plays a');
});

it('is silent while the guardian’s page lies over it, also when it was still to come', async () => {
  const { films, controller, look, close } = open('default');
  // Covered before there is a source, so the film has to arrive paused and start when the cover
  // goes.
  controller.cover(true);
  await clock.pass(2000);
  expect([look(), films.heard]).toEqual(['ready rests a', []]);
  controller.cover(false);
  await clock.pass(100);
  expect(films.heard).toEqual(['a']);
  // The viewer pauses by hand here, so lifting the cover afterwards must not start the film.
  await controller.togglePlayback();
  controller.cover(true);
  controller.cover(false);
  await clock.pass(100);
  expect(look()).toBe('ready rests a');
  close();
  await clock.pass(100);
  expect(films.open).toBe(0);
});
