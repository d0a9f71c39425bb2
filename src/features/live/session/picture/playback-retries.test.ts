/*
 * Plays failures, pictures and absences to the retries on a test clock and notes the second of
 * each try. The player's two flags decide whether a try may run and whether it starts a stream.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { PlaybackRetries } from './playback-retries';

const clock = testClock();

function openPlayer(isStarted = false) {
  const player = { canPlay: true, isStarted, tries: [] as number[] };
  const start = clock.now();
  const retries = new PlaybackRetries({
    canPlay: () => player.canPlay,
    retry: async () => {
      player.tries.push((clock.now() - start) / 1000);
      return player.isStarted;
    },
  });
  return { player, retries };
}

it('tries less and less often, and from the start again once a picture has stood', async () => {
  const { player, retries } = openPlayer();
  retries.fail();
  retries.fail();
  await clock.pass(100_000);
  // The waits are 1, 3, 10, 20 and 30 s, then 30 s again. The second `fail` changes nothing, as a
  // try is already scheduled.
  expect(player.tries).toEqual([1, 4, 14, 34, 64, 94]);

  retries.succeed();
  // One second short of the 12 s that clear the count, so the next failure still waits 30 s.
  await clock.pass(11_000);
  retries.fail();
  await clock.pass(20_000);
  expect(player.tries).toHaveLength(6);
  retries.succeed();
  await clock.pass(12_000);
  retries.fail();
  await clock.pass(1000);
  expect(player.tries).toHaveLength(7);
});

it('takes a stream without a picture for a failure', async () => {
  const { player, retries } = openPlayer(true);
  retries.awaitPicture();
  await clock.pass(9000);
  // 8 s without a picture, then the first wait of 1 s. The next round takes 8 s and 3 s, which
  // gives 20.
  expect(player.tries).toEqual([9]);
  await clock.pass(11_000);
  expect(player.tries).toEqual([9, 20]);
});

it('waits while nobody can see it, and no longer', async () => {
  const { player, retries } = openPlayer();
  player.canPlay = false;
  retries.fail();
  await clock.pass(10_000);
  player.canPlay = true;
  retries.hurry();
  await clock.pass(0);
  expect(player.tries).toEqual([10]);
  retries.cancel();
  await clock.pass(60_000);
  expect([player.tries.length, clock.waiting]).toEqual([1, 0]);
});
