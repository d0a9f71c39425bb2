/*
 * Checks a partner's wallet from the app's side: bills, exchange, withdrawals and recharges. The
 * calls go over HTTP through the app's own API classes, and the results are compared with the
 * service's ledger, which is read directly. All tests share one person and one service, so their
 * order matters. The ledger counts in fen and the API in yuan, hence the factors of 100.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { assetWithdrawApiProvider } from '@/core/network/api/asset/asset-withdraw-api';
import { appNotificationApiProvider } from '@/core/network/api/notification/app-notification-api';
import { payApiProvider } from '@/core/network/api/pay/pay-api';
import { payEntry, WechatOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { type RunningService, startService } from '../../start-service';
import { type Account, ledger } from '../../world/money/ledger';
import { type SettlementAccount, settlementAccounts } from '../../world/money/settlement-accounts';
import { partners } from '../../world/people/partners';
import { sessions } from '../../world/people/sessions';

let service: RunningService;
let me = '';
let app: Container;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  [me = ''] = service.world.get(partners).keys();
  const token = service.world.get(sessions).open(me);
  const client = new ApiHttpClient(service.addresses.api, {
    transport: (request) => fetch(request),
    authorize: async () => ({ authorization: token }),
  });
  // Only the HTTP client is replaced, so the API classes read from this container are those of the
  // app, signed in as this person.
  app = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
});
afterAll(() => service.stop());

const wallet = () => app.read(assetWalletApiProvider);
/**
 * What the ledger itself holds, so that an answer of the API is never checked against another
 * answer.
 */
const held = (type: Account['type'], asset: Account['asset']) =>
  service.world.get(ledger).balanceOf({ personId: me, type, asset });
/**
 * Income out of nowhere, in fen, so that a test has enough to spend whatever the world began with.
 */
const earn = (amount: number) =>
  service.world.get(ledger).book({
    bizType: 'platform_commission',
    bizNo: '',
    remark: '',
    moves: [{ from: null, to: { personId: me, type: 'PARTNER_WALLET', asset: 'CASH' }, amount }],
  });

it('lists what came and went, month by month, so that it adds up to the balance', async () => {
  const asked = { size: 5, assetCode: 'CASH', accountType: 'PARTNER_WALLET' } as const;
  const bills = [];
  // Only a start that lets the loop begin; the first page brings the real number.
  let total = 1;
  for (let current = 1; bills.length < total; current++) {
    const page = await wallet().pageTransactionBills({ ...asked, current });
    total = page.total;
    // A month can go on over several pages, so the groups are flattened into one list of bills.
    bills.push(...page.monthGroups.flatMap(({ billItems }) => billItems));
    for (const { monthLabel } of page.monthGroups) expect(monthLabel).toMatch(/^\d{4}年\d{2}月$/);
  }
  // Bills come newest first; turned round, the last balance is the one after the latest bill.
  const balances = bills.toReversed().map(({ afterBalance }) => afterBalance);
  expect(balances.at(-1)).toBe(held('PARTNER_WALLET', 'CASH') / 100);
  // The oldest bill starts from nothing, so no earlier one is missing from the pages.
  expect(bills.at(-1)?.beforeBalance).toBe(0);
  expect(bills.every(({ createTime, changeDirection }) => createTime && changeDirection === 'increase')).toBe(
    true,
  );
  // Nothing has been spent up to now. This holds only while the test runs before those that
  // exchange and withdraw.
  const { monthGroups } = await wallet().pageTransactionBills({ ...asked, current: 1, flowTab: 'EXPENSE' });
  expect(monthGroups).toEqual([]);
});

it('makes diamonds of income at its own rate, for nobody else and from nothing', async () => {
  // 100 yuan, more than the 30 that are exchanged below.
  earn(10_000);
  const [cash, diamonds] = [held('PARTNER_WALLET', 'CASH'), held('WALLET', 'DIAMOND')];
  const rate = await wallet().queryAssetRate();
  const preview = await wallet().previewAssetExchange({ userId: me, cashAmount: 30 });
  expect(preview?.toAmount).toBe(30 * rate);
  const exchange = { userId: me, cashAmount: 30, accountTypeCode: 'PARTNER_WALLET' } as const;
  // Three refusals, each with one thing wrong: the diamonds don't fit the rate, the person is
  // somebody else, or the cash is more than there is.
  await expect(wallet().createAssetExchange({ ...exchange, diamondAmount: 9999 })).rejects.toThrow('比例');
  await expect(
    wallet().createAssetExchange({ ...exchange, userId: '7', diamondAmount: 30 * rate }),
  ).rejects.toThrow('自己');
  await expect(
    wallet().createAssetExchange({ ...exchange, cashAmount: 1e7, diamondAmount: 1e7 * rate }),
  ).rejects.toThrow('余额不足');
  await wallet().createAssetExchange({ ...exchange, diamondAmount: 30 * rate });
  // 30 yuan are 3000 fen. The exact amounts also show that the refused attempts took nothing.
  expect([held('PARTNER_WALLET', 'CASH'), held('WALLET', 'DIAMOND')]).toEqual([
    cash - 3000,
    diamonds + 30 * rate,
  ]);
});

it('holds what is being paid out, and gives it back when that is refused', async () => {
  earn(50_000);
  const before = held('PARTNER_WALLET', 'CASH');
  const api = app.read(assetWithdrawApiProvider);
  const [account] = (await api.getWithdrawQualification()).settlementAccounts;
  expect(account?.authId).toBe(service.world.get(settlementAccounts).of(me)[0]?.id);
  const withdrawal = {
    assetCode: 'CASH',
    accountTypeCode: 'PARTNER_WALLET',
    settlementAuthId: account?.authId ?? '',
    invoiceUrls: ['/invoice.pdf'],
  } as const;
  // Above the smallest amount, so it can only be the third decimal that is refused.
  await expect(api.submitWithdraw({ ...withdrawal, amount: 100.005 })).rejects.toThrow('两位小数');
  // One fen below the least that can be withdrawn, 100 yuan.
  await expect(api.submitWithdraw({ ...withdrawal, amount: 99.99 })).rejects.toThrow('最低提现');
  const [bank] = service.world.get(settlementAccounts).of(me) as [SettlementAccount];
  // This is the stored account itself, so changing it here changes what the service sees. It is
  // set back below, or the next withdrawal would be refused too.
  bank.status = 0;
  await expect(api.submitWithdraw({ ...withdrawal, amount: 100 })).rejects.toThrow('还没有通过认证');
  bank.status = 1;
  await api.submitWithdraw({ ...withdrawal, amount: 250.5 });
  const held250 = await wallet().getBalanceDetail(withdrawal);
  // 250.50 yuan are 25,050 fen: they leave what is available and appear as frozen until the
  // withdrawal is decided.
  expect(held250).toMatchObject({ availableBalance: (before - 25_050) / 100, frozenBalance: 250.5 });

  const operate = (act: string) =>
    fetch(`${service.addresses.api}/dev/withdrawals/${act}`, { method: 'POST' });
  await operate('reject');
  expect(held('PARTNER_WALLET', 'CASH')).toBe(before);
  const page = await api.pageWithdrawOrders({ current: 1, size: 20, accountTypeCode: 'PARTNER_WALLET' });
  // Just one order: the refused requests above have left none behind.
  expect(page.records).toMatchObject([{ withdrawAmount: 250.5 }]);
  const orderNo = page.records[0]?.orderNo ?? '';
  expect(await api.getWithdrawDetail({ orderNo })).toMatchObject({ status: 'REJECTED' });

  // Asks for a page of one, which holds the latest order.
  const newest = async () => {
    const asked = { current: 1, size: 1, accountTypeCode: 'PARTNER_WALLET' } as const;
    return (await api.pageWithdrawOrders(asked)).records[0];
  };
  await api.submitWithdraw({ ...withdrawal, amount: 500 });
  await operate('accept');
  expect(await newest()).toMatchObject({ status: 'PROCESSING' });
  // Has no effect once the order has been accepted; from then on only a return or a payout ends
  // it.
  await operate('reject');
  expect(await newest(), 'the operators have said yes').toMatchObject({ status: 'PROCESSING' });
  await operate('return');
  expect(await newest()).toMatchObject({ status: 'FAILED' });
  // A returned payout gives back the whole 500 yuan, as a rejected one does.
  expect(held('PARTNER_WALLET', 'CASH')).toBe(before);

  // With the 500 yuan from the start of the test, there are now at least the 1000 that the next
  // withdrawal takes.
  earn(50_000);
  await api.submitWithdraw({ ...withdrawal, amount: 1000 });
  await operate('pay-out');
  // Four percent are kept as tax: 40 of 1000 yuan, so 960 arrive.
  expect(await newest()).toMatchObject({ status: 'COMPLETED', taxAmount: 40, actualAmount: 960 });
  const asked = { category: 'SYSTEM', pageNo: 1, pageSize: 1 } as const;
  const notices = await app.read(appNotificationApiProvider).page(asked);
  expect(notices?.records[0]?.summary, 'what has arrived').toContain('¥960.00已转入');
  // 500 yuan came in and 1000 went out since `before`. The tax is part of the 1000 and isn't taken
  // on top.
  expect(held('PARTNER_WALLET', 'CASH')).toBe(before - 50_000);
});

it('takes no word of the app for money', async () => {
  const before = held('WALLET', 'DIAMOND');
  const [offer] = await wallet().listRechargePackages();
  const packageId = offer?.id ?? '';
  const { id, orderNo } = await wallet().createRechargeOrder({ packageId, payType: 'BALANCE' });
  // The app claims that it has paid, though no payment has taken place.
  await wallet().notifyRechargePayCallback({ payMethod: 'BALANCE', orderNo, paid: true });
  const request = WechatOrderPayRequest.toJson(id, payEntry.diamondRecharge);
  const asked = await app.read(payApiProvider).payOrder({ request });
  // The order can still be paid, so the claim has changed nothing.
  expect(asked).toMatchObject({ havePay: false });

  // The reply's fields under the names that the payment page takes, with one of them altered: the
  // partner is no longer the one that the service gave.
  const given = { ...asked, appId: asked?.appid, prepayId: asked?.prepayid, partnerId: 'somebody else' };
  const opened = await fetch(`${service.addresses.api}/dev/payments/open`, {
    method: 'POST',
    body: JSON.stringify({ app: 'wechat', given }),
  });
  expect(opened.status).toBe(400);
  // Word that it was not paid does count: it cancels the order, and asking to pay it again fails.
  await wallet().notifyRechargePayCallback({ payMethod: 'BALANCE', orderNo, paid: false });
  await expect(app.read(payApiProvider).payOrder({ request })).rejects.toThrow('已取消');
  // Neither the claim nor the altered payment has brought any diamonds.
  expect(held('WALLET', 'DIAMOND')).toBe(before);
});
