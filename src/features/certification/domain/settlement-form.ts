/*
 * Turns what was entered in either account form into one kind of application. Each function
 * returns the application or, as a string, the message for the first gap, so a caller tells them
 * apart by typeof. A company that is paid into a card goes through the card's check, and its
 * licence is added to the result.
 */
import { pick } from '@/core/l10n/pick';
import type { BankDictDto } from '@/core/network/api/anchor/settlement-auth-api';
import type { LocalFile } from '@/shared/files/local-file';
import { BANK_CARD, COMPANY_ACCOUNT } from './settlement-account';

/** An account as it goes to whoever looks at it. */
export interface SettlementApplication {
  readonly auditType: typeof COMPANY_ACCOUNT | typeof BANK_CARD;
  readonly holder: string;
  readonly accountNo: string;
  readonly branch: string;
  readonly bankCode?: string;
  readonly taxpayerNo?: string;
  /**
   * Left out by bankCardApplication and set by companyApplication on both of its ways, with a card
   * or without.
   */
  readonly license?: LocalFile;
  readonly accountProof?: LocalFile;
}

export interface BankCardForm {
  readonly bank: BankDictDto | null;
  readonly holder: string;
  readonly number: string;
  readonly branch: string;
}

/** Ready to be sent, or the first thing that is missing. */
export function bankCardApplication(form: BankCardForm): SettlementApplication | string {
  // Trimmed before the checks, so that a field of blanks counts as empty.
  const [holder, accountNo, branch] = [form.holder, form.number, form.branch].map((text) => text.trim());
  const bankCode = form.bank?.dictCode;
  if (!bankCode) return pick('请选择所属银行', 'Please select a bank');
  if (!holder) return pick('请输入持卡人姓名', "Enter the cardholder's name");
  if (!accountNo) return pick('请输入储蓄卡号', 'Enter debit card number');
  // An empty branch is let through: it is the one text that no message asks for.
  return { auditType: BANK_CARD, holder, accountNo, branch: branch ?? '', bankCode };
}

export interface CompanyForm {
  readonly license: LocalFile | null;
  readonly accountProof: LocalFile | null;
  /** In place of an account of the company's own. */
  readonly card: BankCardForm | null;
  readonly company: string;
  readonly taxpayerNo: string;
  readonly accountNo: string;
  readonly branch: string;
}

export function companyApplication(form: CompanyForm): SettlementApplication | string {
  const { license, accountProof, card } = form;
  if (!license) return pick('点击上传营业执照', 'Tap to upload business license');
  // The company's own fields and the account proof aren't looked at on this way, so they may be
  // empty or half filled in.
  if (card) {
    const application = bankCardApplication(card);
    return typeof application === 'string' ? application : { ...application, license };
  }
  const [holder, taxpayerNo, accountNo, branch] = [
    form.company,
    form.taxpayerNo,
    form.accountNo,
    form.branch,
  ].map((text) => text.trim());
  // Files are asked for before texts: with both the proof and the company's name missing, the
  // message is about the proof.
  if (!accountProof)
    return pick('请上传对公户证明/开户许可证', 'Please upload corporate account proof/permit');
  if (!holder) return pick('请输入公司名称', 'Enter company name');
  if (!taxpayerNo) return pick('请输入纳税人识别号', 'Enter taxpayer ID');
  if (!accountNo) return pick('请输入银行账号(对公账户)', 'Enter corporate bank account number');
  return {
    auditType: COMPANY_ACCOUNT,
    holder,
    taxpayerNo,
    accountNo,
    branch: branch ?? '',
    license,
    accountProof,
  };
}
