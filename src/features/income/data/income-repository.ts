import { partnerApiProvider } from '@/core/network/api/anchor/partner-api';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import type { AssetBizType } from '@/core/network/api/asset/asset-wallet-dto';
import { assetWithdrawApiProvider } from '@/core/network/api/asset/asset-withdraw-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide, type Ref } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { newestBills } from '@/shared/asset/bills/newest-bills';
import { type IncomeAccountType, incomeAccount } from '@/shared/asset/own-balance';
import { doubtsKept } from './doubts-kept';
import { type Taken, TakenOnce } from './taken-once';

export interface Withdrawal {
  readonly from: IncomeAccountType;
  readonly settlementAuthId: string;
  /** In yuan. */
  readonly amount: number;
  /** A partner shows none. */
  readonly invoiceUrls: readonly string[];
}

export interface Conversion {
  readonly from: IncomeAccountType;
  readonly userId: string;
  /** In whole yuan. */
  readonly cashAmount: number;
  /** What the user was promised: the service refuses when it would be another number. */
  readonly diamondAmount: number;
}

/** Income: what may be taken out, and how it becomes diamonds or money in the bank. */
function incomeRepository(ref: Ref) {
  const calls = new ServiceCalls(ref);
  const wallet = ref.handle(assetWalletApiProvider);
  const withdrawals = ref.handle(assetWithdrawApiProvider);
  const partner = ref.handle(partnerApiProvider);

  const storage = ref.handle(storageServiceProvider);
  const takings = new Map<string, TakenOnce>();

  /** Whoever is signed in by the time that it is sent would pay for it. */
  const whileSignedIn = (userId: string | null) => {
    if (ref.container.read(currentUserIdProvider) !== userId) throw NetworkException.cancelled();
  };
  const take = (
    from: IncomeAccountType,
    bizType: AssetBizType,
    amount: number,
    send: (callNumber: string) => Promise<unknown>,
  ): Promise<Taken> => {
    const userId = ref.container.read(currentUserIdProvider);
    const key = `${userId}/${from}/${bizType}`;
    const taking =
      takings.get(key) ??
      new TakenOnce(
        async (amount) => {
          whileSignedIn(userId);
          const bills = await newestBills(wallet, incomeAccount(from), 'EXPENSE', bizType);
          whileSignedIn(userId);
          return bills.filter(({ changeAmount }) => Math.abs(changeAmount) === amount).map(({ id }) => id);
        },
        doubtsKept(storage, key),
      );
    takings.set(key, taking);
    return taking.take(amount, send);
  };

  return {
    ...calls.of(withdrawals, {
      getWithdrawQualification: ['获取提现资格', 'load the withdrawal terms'],
      pageWithdrawOrders: ['获取提现记录', 'load the withdrawals'],
      getWithdrawDetail: ['获取提现详情', 'load the withdrawal'],
    }),
    ...calls.of(wallet, {
      previewAssetExchange: ['获取兑换预览', 'load the estimate'],
      queryAssetRate: ['获取兑换比例', 'load the exchange rate'],
    }),
    ...calls.of(partner, { getPartnerInfo: ['获取合伙人信息', 'load the partner account'] }),

    /** Its screens say what is wrong, like those of the next one. */
    submitWithdraw({ from, invoiceUrls, ...withdrawal }: Withdrawal): Promise<Taken> {
      const send = (callNumber: string) =>
        from === 'PARTNER_WALLET'
          ? partner.submitWithdraw({ ...withdrawal, callNumber })
          : withdrawals.submitWithdraw({
              ...withdrawal,
              callNumber,
              invoiceUrls,
              assetCode: 'CASH',
              accountTypeCode: from,
            });
      return calls.make({ name: '提交提现申请', quiet: 'always' }, () =>
        take(from, 'withdraw', withdrawal.amount, send),
      );
    },

    convert({ from, ...exchange }: Conversion): Promise<Taken> {
      const { cashAmount } = exchange;
      const send = async (callNumber: string) => {
        if (from === 'PARTNER_WALLET') return partner.exchangeWithdraw({ amount: cashAmount, callNumber });
        const order = await wallet.createAssetExchange({ ...exchange, callNumber, accountTypeCode: from });
        // It has said no without a word.
        if (order === null) throw new ApiException('');
        return order;
      };
      return calls.make({ name: '创建兑换订单', quiet: 'always' }, () =>
        take(from, 'exchange', cashAmount, send),
      );
    },
  };
}

/** It remembers which requests nobody knows the end of, also while somebody else is signed in. */
export const incomeRepositoryProvider = provide('incomeRepositoryProvider', incomeRepository, {
  keep: 'app',
});
