/*
 * Takes the wallet controller through three starts that share one preferences store: with nothing
 * saved, with saved packages and a newer answer, and with a service that fails. Each stage assigns
 * `answer` to decide what the stubbed package list returns, and `time.pass(0)` lets the pending
 * promises finish. The stages build on each other, so their order matters.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import {
  MineWalletBalanceDto,
  MineWalletRechargePackageDto,
} from '@/core/network/api/asset/asset-wallet-dto';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { anna, openTestAccount } from '../account/open-test-account';
import { mineWalletControllerProvider } from './mine-wallet-controller';

const time = testClock();
for (const level of ['w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});

const offer = (id: string, sort: number, price = 6) =>
  MineWalletRechargePackageDto.fromJson({ id, sort, price, amount: 60 });

it('opens with what was for sale last time, and sells at what the service asks now', async () => {
  const preferences = new PreferencesStore();
  // 9007199254740993 is 2^53 + 1, which a JavaScript number can't hold, so the id only survives
  // saving and reading if it is never turned into one.
  let answer: () => Promise<unknown> = async () => [offer('9007199254740993', 2), offer('7', 1)];
  const start = () =>
    openTestAccount({ ...anna, id: '1' }, [
      override(preferencesStoreProvider, () => preferences),
      override(
        assetWalletApiProvider,
        () =>
          ({
            getBalanceDetail: async () => MineWalletBalanceDto.fromJson({ totalBalance: 5 }),
            listRechargePackages: () => answer(),
          }) as never,
      ),
    ]).container;

  const first = start();
  expect(first.read(mineWalletControllerProvider).data).toBeUndefined();
  await time.pass(0);
  const { data } = first.read(mineWalletControllerProvider);
  // Sort 1 comes before sort 2, although the service named them the other way round; the first of
  // the sorted list is then selected.
  expect(data?.packages.map(({ id }) => id)).toEqual(['7', '9007199254740993']);
  expect(data?.selectedPackageId).toBe('7');

  answer = async () => [offer('9007199254740993', 1, 8), offer('8', 2)];
  const later = start();
  const wallet = later.handle(mineWalletControllerProvider);
  // The new answer is still pending here, so this data can only come from what the first start
  // saved.
  expect(wallet.state).toMatchObject({ status: 'loading', data });
  // Chosen while the load is running: the answer that arrives next must not put the selection
  // back.
  wallet.selectPackage('9007199254740993');
  await time.pass(0);
  expect(wallet.state).toMatchObject({ status: 'data', data: { selectedPackageId: '9007199254740993' } });
  expect(wallet.state.data?.packages[0]?.price).toBe(8);

  answer = () => Promise.reject(new NetworkException('offline'));
  await wallet.refreshSilently();
  expect(wallet.state.data?.packages[0]?.price, 'what is shown stays').toBe(8);
  const offline = start();
  offline.read(mineWalletControllerProvider);
  await time.pass(0);
  // The load failed, yet the two packages saved by the second start are still there beside the
  // error.
  expect(offline.read(mineWalletControllerProvider)).toMatchObject({
    status: 'error',
    data: { packages: [{ price: 8 }, {}] },
  });
});
