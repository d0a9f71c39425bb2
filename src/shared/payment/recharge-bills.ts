import { Log } from '@/core/log/log';
import type { AssetWalletApi } from '@/core/network/api/asset/asset-wallet-api';
import { newestBills } from '../asset/bills/newest-bills';
import { diamondWallet } from '../asset/own-balance';

type Bills = Pick<AssetWalletApi, 'pageTransactionBills'>;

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
    return (await newestBills(api, diamondWallet, 'INCOME', 'recharge')).map(({ id }) => id);
  } catch (error) {
    Log.w('[UnifiedPaymentService] recharge bills unknown', error);
    return null;
  }
}
