/*
 * Lists, submits and deletes the accounts that money is paid out to, makes one the default, and
 * reads the banks to choose from. The account list goes through the reader for pages, but with a
 * constant page, so its caller passes nothing. Submitting takes a plain description of the account
 * and decides field by field what is left out of the body.
 */
import { each, type RecordOf, record, strictInt, strictText, textOrNull } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get, post, remove } from '../endpoint';
import { pagesOf } from '../pages-of';

/** An account for paying out, and how its review went. */
export const SettlementAuthDto = record({
  authId: strictText,
  /** 0 under review, 1 verified, 2 refused. */
  status: strictInt,
  /** 1 a company's account, 3 a bank card. */
  auditType: strictInt,
  /** Of a bank card the holder's name. */
  enterpriseName: strictText,
  taxpayerNo: strictText,
  accountNo: strictText,
  bankBranchName: strictText,
  licenseFileUrl: strictText,
  accountFileUrl: strictText,
  isDefault: strictInt,
  rejectReason: strictText,
  createTime: strictText,
  submitTime: strictText,
  bankCode: strictText,
});
export type SettlementAuthDto = RecordOf<typeof SettlementAuthDto>;

export const BankDictDto = record({
  id: textOrNull,
  dictType: strictText,
  dictCode: strictText,
  dictLabel: strictText,
  remark: strictText,
});
export type BankDictDto = RecordOf<typeof BankDictDto>;

/**
 * enterpriseName has to be given but may be null. The optional fields may be left out or empty:
 * the body treats both alike.
 */
export interface SettlementAuthSubmission {
  readonly auditType: number;
  readonly enterpriseName: string | null;
  readonly taxpayerNo?: string;
  readonly accountNo: string;
  readonly bankBranchName: string;
  readonly bankCode?: string;
  readonly licenseFileUrl?: string;
  readonly accountFileUrl?: string;
}

/**
 * Serves as the query and as the page the reader is told of, so that the two can't drift apart. An
 * account past the fiftieth isn't asked for.
 */
const all = { current: 1, size: 50 };
const accounts = pagesOf(SettlementAuthDto);

const rows = {
  getSettlementAuthList: get('/p/user/settlementAuth/settlement', {
    query: () => all,
    // The reader wants the page that was asked for beside the data; no caller gives one here, so
    // it is the constant.
    read: (data) => accounts.read(data, all),
    empty: () => accounts.empty(all),
  }),
  setDefaultAccount: get('/p/user/settlementAuth/setDefault/{authId}'),
  deleteAccount: remove('/p/user/settlementAuth/delete/{authId}', { sameWhenAskedAgain: true }),
  getBankList: get('/p/user/settlementAuth/bank', { read: each(BankDictDto), empty: () => [] }),
  submitSettlementAuth: post('/p/user/settlementAuth/submit', {
    sameWhenAskedAgain: true,
    // Undefined drops a key from the JSON, null keeps it. With a taxpayerNo of '' and an
    // enterpriseName of null, the body has no taxpayerNo but does have "enterpriseName":null.
    // auditType and accountNo go out as they are given, even when accountNo is empty.
    body: (account: SettlementAuthSubmission) => ({
      auditType: account.auditType,
      enterpriseName: account.enterpriseName,
      taxpayerNo: account.taxpayerNo || undefined,
      accountNo: account.accountNo,
      bankBranchName: account.bankBranchName || undefined,
      bankCode: account.bankCode || undefined,
      licenseFileUrl: account.licenseFileUrl || undefined,
      accountFileUrl: account.accountFileUrl || undefined,
      isDefault: null,
    }),
  }),
};

export type SettlementAuthApi = ApiOf<typeof rows>;

export const settlementAuthApiProvider = provide(
  'settlementAuthApiProvider',
  (ref): SettlementAuthApi => apiOf(ref, rows),
  { keep: 'app' },
);
