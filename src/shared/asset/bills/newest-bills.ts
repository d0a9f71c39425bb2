import type { AssetWalletApi } from '@/core/network/api/asset/asset-wallet-api';
import type { AssetBizType } from '@/core/network/api/asset/asset-wallet-dto';
import type { OwnAccount } from '../own-balance';
import type { Bill } from './bill';

/** Enough that what else happens meanwhile doesn't push a bill off the page. */
const LOOKED_AT = 20;

/** For who has to find out whether something was booked: the newest bills of one kind. */
export async function newestBills(
  api: Pick<AssetWalletApi, 'pageTransactionBills'>,
  { accountTypeCode, assetCode }: OwnAccount,
  flowTab: 'INCOME' | 'EXPENSE',
  bizType: AssetBizType,
): Promise<readonly Bill[]> {
  const asked = { accountType: accountTypeCode, assetCode, flowTab, current: 1, size: LOOKED_AT };
  const { monthGroups } = await api.pageTransactionBills(asked);
  return monthGroups.flatMap(({ billItems }) => billItems).filter((bill) => bill.bizType === bizType);
}
