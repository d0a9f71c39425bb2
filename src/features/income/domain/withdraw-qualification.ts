import type {
  AssetWithdrawQualificationDto,
  AssetWithdrawSettlementAccountDto,
} from '@/core/network/api/asset/asset-withdraw-api';
import type { IncomeAccountType } from '@/shared/asset/own-balance';

/** Whether and how much the user may take out, and where to. */
export type MineWithdrawQualification = AssetWithdrawQualificationDto;
/** Where income is paid out to. */
export type MineSettlementAccount = AssetWithdrawSettlementAccountDto;

/** In yuan, where the service doesn't say. */
const LEAST = 100;

export const leastWithdrawal = (qualification: MineWithdrawQualification | undefined): number =>
  qualification?.minWithdrawAmount ?? LEAST;

export function canWithdraw(qualification: MineWithdrawQualification, from: IncomeAccountType): boolean {
  const { hasDefaultSettlementAccount, settlementAccountCount, settlementAccounts } = qualification;
  const hasAccount =
    hasDefaultSettlementAccount === true &&
    (settlementAccountCount ?? 0) >= 1 &&
    settlementAccounts.length > 0;
  return hasAccount && (from !== 'INCOME' || qualification.anchorVerified === true);
}

/** The chosen one while it is there, else the default one, else the first. */
export function settlementAccountIn(
  accounts: readonly MineSettlementAccount[],
  chosenId: string | null,
): MineSettlementAccount | null {
  const chosen = chosenId !== null && accounts.find(({ authId }) => authId === chosenId);
  return chosen || accounts.find(({ isDefault }) => isDefault === 1) || accounts[0] || null;
}

/** The end of a card's number is enough to know it by. */
const masked = (number: string) => number.replace(/^.*(?=.{4}$)/, '**** ');

/** 【银行卡】 林小满 (**** 4339) */
export function settlementAccountLabel({
  auditTypeDesc,
  enterpriseName,
  accountNo,
}: MineSettlementAccount): string {
  const [kind, name, number] = [auditTypeDesc, enterpriseName, accountNo].map((text) => text?.trim());
  return [kind && `【${kind}】`, name, number && `(${masked(number)})`].filter(Boolean).join(' ');
}
