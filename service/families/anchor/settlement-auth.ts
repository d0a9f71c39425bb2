/*
 * Keeps the bank accounts to which a person's money can be paid out: it checks and stores them,
 * lists them page by page, and lets their owner choose a default or delete one. A new account
 * waits until one of the development endpoints verifies or refuses all that wait. The owner's id
 * always comes from the session's user and never from the request.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { del, type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { banks, type SettlementAccount, settlementAccounts } from '../../world/money/settlement-accounts';

/**
 * Turns a stored account into the app's names and forms: the default flag becomes 1 or 0, and the
 * moment of submission serves for both times.
 */
const accountRecord = (account: SettlementAccount) => ({
  authId: account.id,
  status: account.status,
  auditType: account.auditType,
  enterpriseName: account.holder,
  taxpayerNo: account.taxpayerNo,
  accountNo: account.accountNo,
  bankBranchName: account.branch,
  bankCode: account.bankCode,
  licenseFileUrl: account.licenseFileUrl,
  accountFileUrl: account.accountFileUrl,
  isDefault: account.isDefault ? 1 : 0,
  rejectReason: account.rejectReason,
  createTime: beijingTime(account.submittedAt),
  submitTime: beijingTime(account.submittedAt),
});

export const settlementAuth: Family = {
  digits: ['id'],
  endpoints: [
    get('/p/user/settlementAuth/settlement', 'user', ({ world, user, query }) =>
      pageOf(world.get(settlementAccounts).of(user.id), query, accountRecord),
    ),
    /** The app asks for this with a GET. */
    get('/p/user/settlementAuth/setDefault/:authId', 'user', ({ world, user, path }) => {
      // Gets the caller's id too, so that the account is looked for under its owner and not by its
      // id alone.
      world.get(settlementAccounts).makeDefault(user.id, path.authId);
    }),
    del('/p/user/settlementAuth/delete/:authId', 'user', ({ world, user, path }) => {
      world.get(settlementAccounts).remove(user.id, path.authId);
    }),
    get('/p/user/settlementAuth/bank', 'user', () =>
      banks.map(({ code, name }, at) => ({
        id: at + 1,
        dictType: 'bank',
        dictCode: code,
        dictLabel: name,
        remark: '',
      })),
    ),
    post('/p/user/settlementAuth/submit', 'user', ({ world, user, body }) => {
      const [auditType, accountNo] = [body.intValue('auditType'), body.string('accountNo').trim()];
      const holder = body.string('enterpriseName').trim();
      // Type 1 has to give a taxpayer number, as checked below; type 3 may leave it out. Any other
      // type is refused here, before that matters.
      if (auditType !== 1 && auditType !== 3) throw new BusinessError('400', '请选择账户类型');
      // From 8 to 30 letters or digits. Spaces around the number have been trimmed, but one in the
      // middle still fails.
      if (!holder || !/^[A-Za-z0-9]{8,30}$/.test(accountNo))
        throw new BusinessError('400', '请检查户名和账号');
      if (auditType === 1 && !body.string('taxpayerNo')) throw new BusinessError('400', '请填写纳税人识别号');
      // Fields that may be missing are stored as null.
      world.get(settlementAccounts).submit(user.id, {
        auditType,
        holder,
        accountNo,
        taxpayerNo: body.stringOrNull('taxpayerNo'),
        branch: body.stringOrNull('bankBranchName'),
        bankCode: body.stringOrNull('bankCode'),
        licenseFileUrl: body.stringOrNull('licenseFileUrl'),
        accountFileUrl: body.stringOrNull('accountFileUrl'),
      });
    }),
    /** Somebody has looked at every account that waits. */
    post('/dev/settlement-accounts/verify', 'anybody', ({ world }) => {
      world.get(settlementAccounts).verifyAll();
    }),
    post('/dev/settlement-accounts/refuse', 'anybody', ({ world }) => {
      world.get(settlementAccounts).refuseAll();
    }),
  ],
};
