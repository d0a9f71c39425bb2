/*
 * Runs the history repository against a real preferences store and a test clock, from saving a
 * position to reading it back. The table covers the rules for one episode; the last test covers
 * the limit on dramas and the recovery from broken text.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { resumePositionOf } from '../domain/playback-history';
import { dramaPlaybackHistoryRepositoryProvider } from './drama-playback-history-repository';

const clock = testClock(1000);
const MINUTE = 60_000;

/**
 * Each call makes a fresh store and container, so no test sees what another saved.
 */
function device() {
  const store = new PreferencesStore();
  const container = new Container({ overrides: [override(preferencesStoreProvider, () => store)] });
  const repository = container.read(dramaPlaybackHistoryRepositoryProvider);
  const watch = (position: number, duration: number, dramaId = 'd') =>
    repository.saveProgress(
      { dramaId, episode: { id: 'e', episodeNumber: 1, isWatch: true }, position, duration },
      'anna',
    );
  return { store, repository, watch };
}

// 9.6 of 10 minutes leaves 24 seconds, under the half minute. 27 of 30 leaves three minutes but is
// exactly nine tenths. With 3 seconds left an episode is over and resumes at 0.
it.each<[string, position: number, duration: number, isCompleted: boolean | undefined, resumesAt: number]>([
  ['who has only looked in didn’t begin', 4900, 10 * MINUTE, undefined, 0],
  ['the middle', 5 * MINUTE, 10 * MINUTE, false, 5 * MINUTE],
  ['the last half minute', 9.6 * MINUTE, 10 * MINUTE, true, 9.6 * MINUTE],
  ['nine tenths', 27 * MINUTE, 30 * MINUTE, true, 27 * MINUTE],
  ['its very end starts over', 10 * MINUTE - 3000, 10 * MINUTE, true, 0],
])('%s', (_, position, duration, isCompleted, resumesAt) => {
  const { watch, repository } = device();
  const history = watch(position, duration);
  expect(history.episodeRecords.e?.isCompleted).toBe(isCompleted);
  // Spaces around the user's id are trimmed from the key, so this reads what 'anna' saved, while
  // null reads the guest's.
  expect(resumePositionOf(repository.loadDramaHistory('d', ' anna '), 'e')).toBe(resumesAt);
  expect(repository.loadDramaHistory('d', null).lastEpisodeId).toBeNull();
});

it('keeps the last 200 dramas, and lives with whatever stands in the store', async () => {
  vi.spyOn(Log, 'e').mockImplementation(() => {});
  const { watch, repository, store } = device();
  // This makes 201 dramas, d0 to d200, one more than are kept.
  for (let drama = 0; drama <= 200; drama++) {
    watch(MINUTE, 10 * MINUTE, `d${drama}`);
    // Time must move between saves: with equal times the stable sort would leave the newest drama
    // last, and drop that one instead of d0.
    await clock.pass(10);
  }
  const positionOf = (dramaId: string) => repository.loadDramaHistory(dramaId, 'anna').lastPositionMs;
  expect([positionOf('d0'), positionOf('d1'), positionOf('d200')]).toEqual([0, MINUTE, MINUTE]);
  // The text differs from the one remembered, so it is decoded again, fails, and counts as empty.
  // The next save starts from there.
  await store.set('drama_playback_history_v1_anna', '{broken');
  expect(positionOf('d1')).toBe(0);
  watch(MINUTE, 10 * MINUTE);
  expect(positionOf('d')).toBe(MINUTE);
});
