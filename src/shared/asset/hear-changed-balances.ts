import { isJsonObject } from '@/core/json/json-object';
import { many } from '@/core/json/record';
import { AssetBalanceSnapshotDto } from '@/core/network/api/asset/asset-balance-snapshot-dto';
import type { Container } from '@/core/state/container';
import { assetBalanceControllerProvider } from './asset-balance-controller';

/** What the service sends when something of the user's was booked, on whichever phone it was done. */
export function hearChangedBalances(container: Container, param: unknown): void {
  const told = isJsonObject(param) ? many(AssetBalanceSnapshotDto)(param.balanceSnapshots) : [];
  container.handle(assetBalanceControllerProvider).applyServerSnapshots(told);
}
