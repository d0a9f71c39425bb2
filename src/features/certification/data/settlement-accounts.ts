import { type BankDictDto, settlementAuthApiProvider } from '@/core/network/api/anchor/settlement-auth-api';
import { provideAsync } from '@/core/state/provider';
import type { SettlementAccount } from '../domain/settlement-account';
import { certificationRepositoryProvider } from './certification-repository';

/** Where the user's income may be paid out to. */
export const settlementAuthControllerProvider = provideAsync<readonly SettlementAccount[]>(
  'settlementAuthControllerProvider',
  async (ref) => (await ref.handle(certificationRepositoryProvider).getSettlementAuthList()).records,
  { of: 'account' },
);

/** All banks that pay out. Without them a card is named by its branch, so nobody hears of a failure. */
export const bankListProvider = provideAsync<readonly BankDictDto[]>('bankListProvider', (ref) =>
  ref.handle(settlementAuthApiProvider).getBankList(),
);
