/**
 * The balances of the signed-in user, kept for the whole app: one entry for each account and asset. Whoever needs one
 * brings the way to load it; snapshots that the service sends along with other replies are merged in, and an older one
 * never takes the place of a newer one.
 *
 * Another user begins with nothing. What was asked for before is still answered, but writes nothing any more.
 */
import { clock } from '@/core/async/clock';
import { SingleFlight } from '@/core/async/single-flight';
import type { AssetBalanceSnapshotDto } from '@/core/network/api/asset/asset-balance-snapshot-dto';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';

/** Names one balance: whose it is, in which of their accounts, and of what. */
interface AssetKey {
  readonly userId: string;
  readonly accountTypeCode: string;
  readonly assetCode: string;
}

/** A balance as the service told it. One that was loaded by itself carries neither of the last two. */
export type AssetBalanceSnapshot = AssetBalanceSnapshotDto;

export interface AssetBalanceState {
  /** Null until it has been loaded once. */
  readonly snapshot: AssetBalanceSnapshot | null;
  /** The next `ensureFresh` loads it again. */
  readonly isStale: boolean;
  readonly isRefreshing: boolean;
  /** When the snapshot came here. */
  readonly syncedAt: number | null;
}

export type LoadBalance = () => Promise<AssetBalanceSnapshot>;
type Balances = ReadonlyMap<string, AssetBalanceState>;

const FRESH_MS = 60_000;
const unknown: AssetBalanceState = { snapshot: null, isStale: true, isRefreshing: false, syncedAt: null };

const nameOf = ({ userId, accountTypeCode, assetCode }: AssetKey) =>
  [userId, accountTypeCode, assetCode].join('/');

export const balanceIn = (balances: Balances, key: AssetKey): AssetBalanceState | null =>
  balances.get(nameOf(key)) ?? null;

export class AssetBalanceController extends Controller<Balances> {
  private userId: string | null = null;
  private readonly refreshes = new SingleFlight();
  /** How often a balance was called out of date, whichever it was. */
  private marks = 0;

  protected override build(): Balances {
    const id = this.ref.watch(currentUserIdProvider);
    // The service numbers its users; whatever else stands there is nobody.
    this.userId = id && /^\d+$/.test(id) ? id : null;
    return new Map();
  }

  async ensureFresh(key: AssetKey, load: LoadBalance): Promise<AssetBalanceState> {
    const known = balanceIn(this.state, key);
    const age = clock.now() - (known?.syncedAt ?? 0);
    // Below zero somebody has turned the clock back.
    const isFresh = known && !known.isStale && age >= 0 && age < FRESH_MS;
    return isFresh ? known : this.refresh(key, load);
  }

  /** Loads it now, however new it is. Who asks while it is being loaded waits for the same. */
  refresh(key: AssetKey, load: LoadBalance): Promise<AssetBalanceState> {
    return this.refreshes.run(nameOf(key), async () => {
      try {
        while (!(await this.loadOnce(key, load)));
        return (this.ref.isCurrent && balanceIn(this.state, key)) || unknown;
      } finally {
        const now = balanceIn(this.state, key);
        if (now?.isRefreshing) this.write(key, { ...now, isRefreshing: false });
      }
    });
  }

  /** Answers false when the balance was called out of date while it was on its way here. */
  private async loadOnce(key: AssetKey, load: LoadBalance): Promise<boolean> {
    const { marks } = this;
    const before = balanceIn(this.state, key);
    this.write(key, { ...(before ?? unknown), isRefreshing: true });
    const loaded = await load();
    // What was merged in meanwhile may be newer than what was on its way here.
    const isAlone = balanceIn(this.state, key)?.snapshot === (before?.snapshot ?? null);
    this.merge([loaded], isAlone);
    if (marks === this.marks || !this.ref.isCurrent) return true;
    this.write(key, { ...(balanceIn(this.state, key) ?? unknown), isStale: true });
    return false;
  }

  markStale(key: AssetKey): void {
    const known = balanceIn(this.state, key);
    if (!known) return;
    this.marks++;
    this.write(key, { ...known, isStale: true });
  }

  /** Of another user's none is taken, and none that is older than what is known. */
  applyServerSnapshots(snapshots: readonly AssetBalanceSnapshot[]): void {
    this.merge(snapshots, false);
  }

  private merge(snapshots: readonly AssetBalanceSnapshot[], isForced: boolean): void {
    const merged = new Map(this.state);
    for (const snapshot of snapshots) {
      const old = merged.get(nameOf(snapshot))?.snapshot;
      if (snapshot.userId !== this.userId || (old && !isForced && isOlder(snapshot, old))) continue;
      // One without a number holds all that was known before, so that what comes late is still told from what is new.
      const transactionLogId = snapshot.transactionLogId ?? old?.transactionLogId ?? null;
      merged.set(nameOf(snapshot), {
        snapshot: {
          ...snapshot,
          transactionLogId,
          totalIncome: snapshot.totalIncome ?? old?.totalIncome ?? null,
        },
        isStale: false,
        isRefreshing: false,
        syncedAt: clock.now(),
      });
    }
    this.state = merged;
  }

  private write(key: AssetKey, balance: AssetBalanceState): void {
    this.state = new Map(this.state).set(nameOf(key), balance);
  }
}

/** The number of the last ledger entry decides. Without one on either side, the time does. */
export function isOlder(snapshot: AssetBalanceSnapshot, other: AssetBalanceSnapshot): boolean {
  const [id, otherId] = [numberOf(snapshot), numberOf(other)];
  if (id !== null && otherId !== null) return id < otherId;
  if (id !== null || otherId !== null) return id === null;
  const [time, otherTime] = [snapshot.serverTime, other.serverTime];
  return time !== null && otherTime !== null && time < otherTime;
}

function numberOf({ transactionLogId }: AssetBalanceSnapshot): bigint | null {
  return transactionLogId && /^\d+$/.test(transactionLogId) ? BigInt(transactionLogId) : null;
}

export const assetBalanceControllerProvider = provideController(
  'assetBalanceControllerProvider',
  () => new AssetBalanceController(),
  { keep: 'account' },
);
