/*
 * Lets people withdraw cash income to their settlement accounts and follow what becomes of it. The
 * qualification reply tells the app which accounts and limits apply, submitting creates a
 * withdrawal, and the page and detail replies show withdrawals in the same record format. The /dev
 * endpoints stand in for the operators and the bank and act on withdrawals in bulk, which is how a
 * withdrawal moves on after it was submitted.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { ledger } from '../../world/money/ledger';
import { fen, yuan } from '../../world/money/money';
import { banks, type SettlementAccount, settlementAccounts } from '../../world/money/settlement-accounts';
import {
  LEAST_WITHDRAWAL,
  MOST_WITHDRAWAL,
  taxOn,
  type Withdrawal,
  withdrawals,
} from '../../world/money/withdrawals';
import { anchorAuths } from '../../world/people/anchor-auths';
import { partners } from '../../world/people/partners';
import { personalAuths } from '../../world/people/personal-auths';
import { accountIn, incomeIn } from './asset-wallet';

const kindOf = ({ auditType }: SettlementAccount) => (auditType === 1 ? '对公账户' : '银行卡');
/**
 * The same number marks settlement accounts, anchor papers and personal papers as verified.
 */
const VERIFIED = 1;

/**
 * Each status needs its number here, because the record looks it up by name.
 */
const statusCodes = { PENDING: 0, PROCESSING: 2, COMPLETED: 3, REJECTED: 4, FAILED: -1 };

/**
 * The amount is what leaves the account, and tax is taken from it before the bank pays. If 10000
 * fen were taxed 600, the record would say 100 withdrawn, 6 tax and 94 actually paid.
 */
function withdrawalRecord(withdrawal: Withdrawal) {
  const { to, amount, status } = withdrawal;
  const [auditedAt, endedAt] = [beijingTime(withdrawal.auditedAt), beijingTime(withdrawal.endedAt)];
  // An end time alone doesn't mean success: transferTime shows it for any status, but completeTime
  // only for COMPLETED.
  const isPaidOut = status === 'COMPLETED';
  const tax = taxOn(withdrawal);
  // The account number keeps its last four characters, so one ending in 5678 becomes **** 5678. A
  // bank code that isn't in the list falls back to the name of the branch.
  return {
    id: withdrawal.id,
    orderNo: withdrawal.orderNo,
    settlementAuthId: to.id,
    assetCode: withdrawal.from.asset,
    assetName: '现金',
    withdrawAmount: yuan(amount),
    actualAmount: yuan(amount - tax),
    feeAmount: 0,
    taxAmount: yuan(tax),
    extraFeeAmount: 0,
    accountType: String(to.auditType),
    accountTypeDesc: kindOf(to),
    accountNo: to.accountNo.replace(/^.*(?=.{4})/, '**** '),
    accountName: to.holder,
    bankName: banks.find(({ code }) => code === to.bankCode)?.name ?? to.branch,
    status,
    statusCode: statusCodes[status],
    rejectReason: withdrawal.rejectReason,
    auditTime: auditedAt || null,
    processingTime: auditedAt || null,
    transferTime: endedAt || null,
    createTime: beijingTime(withdrawal.at),
    completeTime: isPaidOut ? endedAt : null,
  };
}

/** Income that is paid out to a bank. */
export const assetWithdraw: Family = {
  digits: ['id', 'settlementAuthId', 'authId'],
  endpoints: [
    get('/p/app/asset/withdraw/qualification', 'user', ({ world, user }) => {
      // Everything below counts verified accounts only, so one that still waits is neither listed
      // nor counted.
      const usable = world
        .get(settlementAccounts)
        .of(user.id)
        .filter(({ status }) => status === VERIFIED)
        .map((account) => ({
          authId: account.id,
          auditType: account.auditType,
          auditTypeDesc: kindOf(account),
          status: account.status,
          isDefault: account.isDefault ? 1 : 0,
          accountNo: account.accountNo,
          enterpriseName: account.holder,
          bankBranchName: account.branch,
        }));
      // Searched among the usable ones, so a default account that isn't verified gives null.
      const preferred = usable.find(({ isDefault }) => isDefault === 1) ?? null;
      // Both stores are asked in the same way. Somebody without a record in one gives undefined
      // there, which compares as false.
      const [isAnchor, hasPapers] = [anchorAuths, personalAuths].map(
        (auths) => world.get(auths).of(user.id)?.status === VERIFIED,
      );
      return {
        // Whoever has an account that is paid to has shown their papers with it.
        realNameVerified: usable.length > 0 || isAnchor || hasPapers,
        anchorVerified: isAnchor,
        partnerVerified: world.get(partners).has(user.id),
        hasDefaultSettlementAccount: preferred !== null,
        defaultSettlementAccount: preferred,
        settlementAccountCount: usable.length,
        minWithdrawAmount: yuan(LEAST_WITHDRAWAL),
        maxWithdrawAmount: yuan(MOST_WITHDRAWAL),
        settlementAccounts: usable,
      };
    }),
    post('/p/app/asset/withdraw/submit', 'user', ({ world, user, body }) => {
      const from = incomeIn(user, body);
      const invoices = body.value('invoiceUrls');
      // The value may be a list or a single one. An empty list needs its own test, because it is
      // truthy in JavaScript.
      if (Array.isArray(invoices) ? invoices.length === 0 : !invoices)
        throw new BusinessError('400', '请上传发票证明');
      const amount = body.doubleValue('amount');
      // Going to fen and back loses whatever is smaller than a fen: 12.34 returns unchanged,
      // 12.345 doesn't and is refused. The small tolerance absorbs floating-point error.
      if (Math.abs(yuan(fen(amount)) - amount) > 1e-9) throw new BusinessError('400', '金额最多两位小数');
      // Looked up together with the user's id, so the money goes to an account found for the
      // caller.
      const to = world.get(settlementAccounts).find(user.id, body.string('settlementAuthId'));
      return withdrawalRecord(world.get(withdrawals).request(from, to, fen(amount), world.get(ledger)));
    }),
    get('/p/app/asset/withdraw/page', 'user', ({ world, user, query }) =>
      pageOf(world.get(withdrawals).of(accountIn(user, query)), query, withdrawalRecord),
    ),
    get('/p/app/asset/withdraw/detail', 'user', ({ world, user, query }) =>
      withdrawalRecord(world.get(withdrawals).find(user.id, query.string('orderNo'))),
    ),

    /** The operators decide about everything that waits, and then the bank does. */
    post('/dev/withdrawals/accept', 'anybody', ({ world }) => world.get(withdrawals).acceptAll()),
    post('/dev/withdrawals/reject', 'anybody', ({ world }) =>
      world.get(withdrawals).refuseAll('operators', '发票信息与提现金额不符', world.get(ledger)),
    ),
    post('/dev/withdrawals/pay-out', 'anybody', ({ world }) => world.get(withdrawals).payOutAll()),
    post('/dev/withdrawals/return', 'anybody', ({ world }) =>
      world.get(withdrawals).refuseAll('bank', '收款账户信息有误', world.get(ledger)),
    ),
  ],
};
