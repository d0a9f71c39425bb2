/*
 * Holds the packages for sale and the selected id. `build` sets the load going and fills the wait
 * with the saved packages; `load` and `refreshSilently` both go through `fetch`, which asks for
 * the packages and the diamond balance, saves the packages and lets `withSelection` sort them and
 * settle the selection. The state's data is read for this only after the answers are in, so a
 * selection made meanwhile counts.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import type { MineWalletRechargePackageDto } from '@/core/network/api/asset/asset-wallet-dto';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '../account/current-user-id';
import { refreshDiamondBalance } from './diamond-balance';
import { SavedRechargePackages } from './saved-recharge-packages';

export type MineWalletRechargePackage = MineWalletRechargePackageDto;

/** The diamonds that are for sale, and which the user looks at. What they have is in `displayedDiamondBalanceProvider`. */
export interface MineWalletState {
  readonly packages: readonly MineWalletRechargePackage[];
  /** Null only when there are none. */
  readonly selectedPackageId: string | null;
}

export const selectedPackageIn = ({
  packages,
  selectedPackageId,
}: MineWalletState): MineWalletRechargePackage | null =>
  packages.find(({ id }) => id === selectedPackageId) ?? null;

export class MineWalletController extends AsyncController<MineWalletState> {
  private readonly refreshes = new SingleFlight();
  private readonly calls = new ServiceCalls(this.ref);

  /** What was for sale last time is there while the service is asked. */
  protected override build(): AsyncValue<MineWalletState> {
    const { container } = this.ref;
    // Needed even when its result is dropped for the saved packages, because this call starts the
    // load.
    const asked = super.build();
    const saved = SavedRechargePackages.read(container.handle(storageServiceProvider));
    // A guest gets no saved packages, since `fetch` would answer an empty list for them anyway.
    const isGuest = container.read(currentUserIdProvider) === null;
    return isGuest || saved.length === 0 ? asked : AsyncValue.loading(withSelection(saved, undefined));
  }

  protected override load(): Promise<MineWalletState> {
    // Watched, not just read as in `fetch`, so that a change of user loads the wallet again.
    this.ref.watch(currentUserIdProvider);
    return this.fetch(false);
  }

  /** Brings a wallet up to date that is shown already. It stays as it is when that fails. */
  async refreshSilently(): Promise<void> {
    // An error that still has data passes: a wallet showing saved packages after a failed load can
    // recover here, and its status becomes `data`.
    if (this.state.status === 'loading' || !this.state.data) return;
    await this.refreshes.run('silently', async () => {
      try {
        this.state = AsyncValue.data(await this.fetch(true));
      } catch (error) {
        Log.w('[MineWalletController] 静默刷新失败，保留缓存', error);
      }
    });
  }

  selectPackage(id: string): void {
    // An id that isn't offered leaves the state untouched. The spread keeps the status, so a
    // selection made while loading doesn't end the loading.
    this.update((now) =>
      now.data?.packages.some((one) => one.id === id)
        ? { ...now, data: { ...now.data, selectedPackageId: id } }
        : now,
    );
  }

  /** Answers how many diamonds there are now. */
  syncBalanceAfterRecharge(): Promise<number> {
    return refreshDiamondBalance(this.ref.container);
  }

  /** Nothing is sold to a guest. */
  private async fetch(isSilent: boolean): Promise<MineWalletState> {
    const { container } = this.ref;
    if (container.read(currentUserIdProvider) === null) return { packages: [], selectedPackageId: null };
    const words = serviceCall('获取充值档位', 'load the recharge packages');
    // Both requests run at once, and if either rejects, `fetch` rejects before anything is saved.
    const [packages] = await Promise.all([
      this.calls.make({ ...words, quiet: isSilent ? 'always' : undefined }, () =>
        container.read(assetWalletApiProvider).listRechargePackages(),
      ),
      refreshDiamondBalance(container),
    ]);
    SavedRechargePackages.save(container.handle(storageServiceProvider), packages);
    return withSelection(packages, this.state.data);
  }
}

/** What was chosen stays chosen while it is offered. */
function withSelection(
  packages: readonly MineWalletRechargePackage[],
  before: MineWalletState | undefined,
): MineWalletState {
  // `toSorted` leaves the given list as it is. Equal `sort` values are ordered by id as numbers:
  // "9" comes before "10", where plain text order would turn them round.
  const sorted = packages.toSorted(
    (a, b) => a.sort - b.sort || a.id.localeCompare(b.id, undefined, { numeric: true }),
  );
  const isOffered = sorted.some(({ id }) => id === before?.selectedPackageId);
  // With "7" selected before and only "8" and "9" offered now, the first in order is selected; an
  // empty list gives null.
  const selectedPackageId = isOffered ? (before?.selectedPackageId ?? null) : (sorted[0]?.id ?? null);
  return { packages: sorted, selectedPackageId };
}

export const mineWalletControllerProvider = provideController(
  'mineWalletControllerProvider',
  () => new MineWalletController(),
  { keep: 'account' },
);
