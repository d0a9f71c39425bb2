/*
 * Checks the score levels in containers with a stubbed service, once with one that never answers
 * and once with one that fails until it is online. The first read of the provider starts the load,
 * a zero sleep lets the promises run, and a later read shows the result.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { type LevelApi, levelApiProvider } from '@/core/network/api/user/level-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider } from '@/core/storage/app-database';
import { scoreLevelListProvider } from './level-lists';

it('the device’s last levels stand beside names while the service is silent', async () => {
  const level = { id: '1', level: 43, levelName: 'gold', needGrowth: 9, img: 'gold.webp' };
  // The key has to match the one that `levels` builds for users, or the stored row isn't theirs.
  const row = { key: 'levels:user:v1', value: JSON.stringify([level]), expiration: 0 };
  const container = new Container({
    overrides: [
      override(levelApiProvider, () => ({ getScoreLevelList: () => new Promise(() => {}) }) as never),
      override(appDatabaseProvider, () => new AppDatabase(async () => row as never)),
    ],
  });
  container.read(scoreLevelListProvider);
  await sleep(0);
  // The load itself never finishes here; the data is there because each answer is put into the
  // state as it comes.
  expect(container.read(scoreLevelListProvider).data).toEqual([level]);
});

it('levels that were missed without a connection are there with the next one', async () => {
  let isOnline = false;
  const getScoreLevelList = async () => {
    if (!isOnline) throw new Error('offline');
    return [];
  };
  const container = new Container({
    overrides: [override(levelApiProvider, () => ({ getScoreLevelList }) as unknown as LevelApi)],
  });
  const status = () => container.read(scoreLevelListProvider).status;
  status();
  await sleep(0);
  expect(status()).toBe('error');
  isOnline = true;
  // Being online isn't enough: the provider watches this recovery, and the notice is what makes it
  // ask again.
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await sleep(0);
  status();
  await sleep(0);
  expect(status()).toBe('data');
});
