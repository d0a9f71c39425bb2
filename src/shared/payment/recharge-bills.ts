import { Log } from '@/core/log/log';
import type { AssetWalletApi } from '@/core/network/api/asset/asset-wallet-api';

type Bills = Pick<AssetWalletApi, 'pageTransactionBills'>;

/** Enough that gifts received meanwhile don't push a recharge off the page. */
const LOOKED_AT = 20;

/**
 * For a recharge whose payment app says nothing sure, and which has no order number to ask with. Call it before the
 * payment: it answers how to find out, afterwards, whether a recharge has come in since. Whoever can't find out hears
 * no.
 */
export function watchRechargeBills(api: Bills): () => Promise<boolean> {
  const before = idsOf(api);
  return async () => {
    const known = await before;
    const now = await idsOf(api);
    return known !== null && (now ?? []).some((id) => !known.includes(id));
  };
}

async function idsOf(api: Bills): Promise<readonly string[] | null> {
  try {
    const { monthGroups } = await api.pageTransactionBills({
      current: 1,
      size: LOOKED_AT,
      assetCode: 'DIAMOND',
      accountType: 'WALLET',
      flowTab: 'INCOME',
    });
    return monthGroups
      .flatMap(({ billItems }) => billItems)
      .filter(({ bizType }) => bizType === 'recharge')
      .map(({ id }) => id);
  } catch (error) {
    Log.w('[UnifiedPaymentService] recharge bills unknown', error);
    return null;
  }
}
