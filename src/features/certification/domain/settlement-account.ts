import { pick } from '@/core/l10n/pick';
import type { BankDictDto, SettlementAuthDto } from '@/core/network/api/anchor/settlement-auth-api';

/** Where income is paid out to, once somebody has looked at it. */
export type SettlementAccount = SettlementAuthDto;

/** The service's kinds. */
export const COMPANY_ACCOUNT = 1;
export const BANK_CARD = 3;

const isThere = (text: string | null) => Boolean(text?.trim());

/** A company may be paid into a bank card too; it has shown its licence then. */
export const isEnterpriseSettlementAccount = ({ auditType, licenseFileUrl }: SettlementAccount): boolean =>
  auditType === COMPANY_ACCOUNT || (auditType === BANK_CARD && isThere(licenseFileUrl));

export const isPersonalBankCardSettlementAccount = ({
  auditType,
  licenseFileUrl,
}: SettlementAccount): boolean => auditType === BANK_CARD && !isThere(licenseFileUrl);

/** It is known by a card's number, and not by a company's name. */
export const isCard = ({ auditType, bankCode }: SettlementAccount): boolean =>
  auditType === BANK_CARD || (auditType === COMPANY_ACCOUNT && isThere(bankCode));

/** `banks`: those of the service's list, as far as it is there. */
export function accountTitle(account: SettlementAccount, banks: readonly BankDictDto[]): string {
  if (!isCard(account)) return account.enterpriseName?.trim() || '—';
  const bank = account.bankCode && banks.find(({ dictCode }) => dictCode === account.bankCode)?.dictLabel;
  const name = bank || account.bankBranchName?.trim();
  if (name) return pick(`${name}储蓄卡`, `${name} debit card`);
  return account.auditType === BANK_CARD
    ? pick('银行卡', 'Bank card')
    : account.enterpriseName?.trim() || '—';
}

/** Enough of a number to know it by. */
export function maskSensitiveAccount(number: string | null): string {
  const text = number?.trim() ?? '';
  if (!text) return '—';
  if (text.includes('*')) return text;
  const at = text.indexOf('@');
  if (at >= 0) return `${at > 2 ? `${text.slice(0, 2)}****` : '**'}${text.slice(at)}`;
  if (/^\d{7,}$/.test(text)) return `${text.slice(0, 3)}****${text.slice(-4)}`;
  return text.length >= 8 ? `${text.slice(0, 4)}****${text.slice(-4)}` : text;
}

/** The bank that a photo of a card names: 云桥银行(B001) is 云桥银行. */
export function bankNamed(text: string, banks: readonly BankDictDto[]): BankDictDto | null {
  const bracket = text.search(/[(（]/);
  const name = (bracket > 0 ? text.slice(0, bracket) : text).trim();
  return banks.find(({ dictLabel }) => isThere(dictLabel) && name.includes(dictLabel ?? '')) ?? null;
}
