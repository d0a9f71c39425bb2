/*
 * Answers the app's requests about balances, bills, diamond packages and the exchange of income
 * for diamonds. The account named in a request is first turned into a ledger account of the
 * signed-in user, and balances and bills are then read from the ledger for it. Cash is counted in
 * fen inside the world and goes out in yuan, while diamonds are whole numbers on both sides.
 * Buying diamonds goes through an order and a payment request; an exchange is booked to the ledger
 * at once.
 */
import { clock } from '@/core/async/clock';
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { type Account, type Bill, DIAMONDS_PER_YUAN, ledger } from '../../world/money/ledger';
import { fen, yuan } from '../../world/money/money';
import { rechargePayable } from '../../world/money/payables';
import { recharges } from '../../world/money/recharges';
import { FEN_PER_DIAMOND } from '../../world/money/spendings';
import { withdrawals } from '../../world/money/withdrawals';
import { type Person, people } from '../../world/people/people';
import { transactionTypes } from '../../world/settings';
import type { World } from '../../world/world';
import { expectOpen } from '../pay/pay';
import { askAlipay } from '../workbench/payment-apps';

type FromUser = Call<Person>;

/**
 * The wide annotation lets includes take any text from a request, while satisfies still has the
 * compiler check each entry. A new account type has to be added by hand, or requests for it get a
 * 400.
 */
const accountTypes: readonly string[] = [
  'WALLET',
  'INCOME',
  'FAMILY_INCOME',
  'PARTNER_WALLET',
] satisfies Account['type'][];
/**
 * The keys are also the list of assets that a request may name, because accountIn checks against
 * them.
 */
const assetNames = { DIAMOND: '钻石', CASH: '现金' };

/**
 * The owner comes from the signed-in user and not from the parameters, so a request can choose the
 * kind of account but not whose it is. Queries and bodies are both read through it.
 */
export function accountIn(user: Person, params: JsonObjectReader): Account {
  // An empty asset code means CASH. The account type has no such default, so an empty one is
  // refused below.
  const [type, asset] = [params.string('accountTypeCode'), params.string('assetCode') || 'CASH'];
  // The casts in the return rest on this check. Object.hasOwn is stricter than the in operator,
  // which would also accept inherited names such as toString.
  if (!accountTypes.includes(type) || !Object.hasOwn(assetNames, asset))
    throw new BusinessError('400', '账户不存在');
  return { personId: user.id, type: type as Account['type'], asset: asset as Account['asset'] };
}

/** Cash that somebody has earned. What they pay with lies behind a password. */
export function incomeIn(user: Person, params: JsonObjectReader): Account {
  const account = accountIn(user, params);
  // INCOME with CASH passes; WALLET with CASH and INCOME with DIAMOND are both refused.
  if (account.asset !== 'CASH' || account.type === 'WALLET')
    throw new BusinessError('400', '只有收益可以提现或兑换');
  return account;
}

const amountOf = (asset: Account['asset'], amount: number) => (asset === 'CASH' ? yuan(amount) : amount);

/** What an account holds, as replies carry it that have changed it. */
export function balanceSnapshot(world: World, account: Account) {
  // The total is the sum of both parts, so the ledger's balance has to be without the money that
  // withdrawals have under way. With 8000 fen available and 2000 under way, the reply says 80, 20
  // and 100 yuan.
  const available = world.get(ledger).balanceOf(account);
  const frozen = world.get(withdrawals).underWay(account);
  return {
    userId: account.personId,
    accountTypeCode: account.type,
    assetCode: account.asset,
    availableAmount: amountOf(account.asset, available),
    frozenAmount: amountOf(account.asset, frozen),
    totalAmount: amountOf(account.asset, available + frozen),
    totalIncome: amountOf(account.asset, world.get(ledger).incomeOf(account)),
    transactionLogId: world.get(ledger).entries.at(-1)?.id,
    serverTime: beijingTime(clock.now()),
  };
}

/** What the app can say of a bill besides its amount, as JSON. */
function billDetail(bizType: string, change: number): string {
  if (bizType === 'exchange') return JSON.stringify({ targetAssetCode: 'DIAMOND' });
  if (bizType !== 'gift_receive') return '';
  // Fen become diamonds first and then yuan at the recharge rate. If a diamond were worth 5 fen
  // and a yuan bought 10 diamonds, a change of 500 would give 100 diamonds and so 10.
  return JSON.stringify({ giftTotalCashAmount: change / FEN_PER_DIAMOND / DIAMONDS_PER_YUAN });
}

function billRecord(world: World, { personId, asset }: Account, { entry, change, balance }: Bill) {
  // Where the ledger names nobody else, other stays empty and the record carries no person in
  // targetSnap.
  const otherId = world.get(ledger).otherThan(personId, entry);
  const other = otherId && world.get(people).get(otherId);
  const type = transactionTypes.find(({ bizType }) => bizType === entry.bizType);
  // The bill holds a signed change and the balance after it; the rest is derived. A change of -500
  // that leaves 1500 becomes DECREASE, 2000 before, 500 changed and 1500 after.
  return {
    id: entry.id,
    transactionNo: entry.id,
    userId: personId,
    assetCode: asset,
    assetName: assetNames[asset],
    changeDirection: { name: change < 0 ? 'DECREASE' : 'INCREASE', desc: change < 0 ? '支出' : '收入' },
    beforeBalance: amountOf(asset, balance - change),
    changeAmount: amountOf(asset, Math.abs(change)),
    afterBalance: amountOf(asset, balance),
    bizType: entry.bizType,
    bizTypeCode: entry.bizType,
    bizTypeName: type?.label ?? '',
    bizNo: entry.bizNo,
    bizDesc: '',
    bizDetail: billDetail(entry.bizType, change),
    operatorType: 'USER',
    createTime: beijingTime(entry.at),
    remark: entry.remark,
    targetSnap: other && { userId: other.id, nickName: other.nickName, pic: other.avatar },
  };
}

/**
 * Takes the year and month, as in 2024-03, from the Beijing time, so a bill near midnight belongs
 * to the month it has in Beijing.
 */
const monthOf = ({ entry }: Bill) => beijingTime(entry.at).slice(0, 7);

/** A page of bills, under their months. What a month brought and cost counts all of its bills. */
function billPage({ world, user, query }: FromUser) {
  const account = accountIn(user, query);
  // A code that matches no type leaves this undefined, and then bills of every type are kept.
  const type = transactionTypes.find(({ code }) => code === query.intValue('transactionType'));
  // Narrowed by type alone. The monthly sums are taken from this list, so they don't shrink with
  // the flow tab, the chosen month or the page.
  const all = world
    .get(ledger)
    .billsOf(account)
    .filter(({ entry }) => !type || entry.bizType === type.bizType);
  const [flow, month] = [query.string('flowTab'), query.string('month')];
  // A bill with a change of zero appears under neither INCOME nor EXPENSE. Any other tab value
  // filters nothing.
  const wanted = all.filter(
    (bill) =>
      (!month || monthOf(bill) === month) &&
      (flow !== 'INCOME' || bill.change > 0) &&
      (flow !== 'EXPENSE' || bill.change < 0),
  );
  // The bills pass through unchanged, because grouping them still needs the raw entry and change.
  const { records, ...page } = pageOf(wanted, query, (bill) => bill);
  const shown = records as readonly Bill[];
  /** What came (1) or went (-1) in a month. */
  const sumOf = (month: string, sign: 1 | -1) => {
    const changes = all.filter((bill) => monthOf(bill) === month).map(({ change }) => change * sign);
    // Clamping at zero drops the changes of the other direction. Changes of 300, -200 and 50 sum
    // to 350 with sign 1 and to 200 with sign -1.
    const sum = changes.reduce((sum, change) => sum + Math.max(change, 0), 0);
    return amountOf(account.asset, sum);
  };
  // A Set keeps the order of first appearance, so the months follow the order of the bills. A
  // month split over two pages shows up on both, each time with its full sums.
  return {
    ...page,
    monthGroups: [...new Set(shown.map(monthOf))].map((month) => ({
      monthLabel: `${month.replace('-', '年')}月`,
      incomeAmount: sumOf(month, 1),
      expenseAmount: sumOf(month, -1),
      billItems: shown
        .filter((bill) => monthOf(bill) === month)
        .map((bill) => billRecord(world, account, bill)),
    })),
  };
}

/** Whole yuan of income as diamonds. The service counts them; an app that expects others has an old rate. */
function exchangeIn({ user, body }: FromUser) {
  const cash = body.doubleValue('fromAmount');
  // Both ends must be the caller, so nobody can exchange another's income or send the diamonds
  // elsewhere.
  const isOwn = [body.string('fromUserId'), body.string('toUserId')].every((id) => id === user.id);
  if (!isOwn) throw new BusinessError('403', '只能兑换自己的收益');
  // Number.isInteger also turns away NaN and infinity, so 0, 1.5 and NaN all end here.
  if (!Number.isInteger(cash) || cash < 1) throw new BusinessError('400', '兑换钻石最低金额1元');
  return { cash, diamonds: cash * DIAMONDS_PER_YUAN };
}

/**
 * Preview and creation share this reply, so both state the same rate and amounts.
 */
const exchangeRecord = (user: Person, { cash, diamonds }: ReturnType<typeof exchangeIn>) => ({
  userId: user.id,
  fromAssetCode: 'CASH',
  fromAmount: cash,
  toAssetCode: 'DIAMOND',
  toAmount: diamonds,
  exchangeRate: DIAMONDS_PER_YUAN,
  status: 'COMPLETED',
  createTime: beijingTime(clock.now()),
});

/** What people hold, and how they buy and change it. */
export const assetWallet: Family = {
  digits: ['id', 'userId', 'packageId', 'operatorId'],
  endpoints: [
    get('/p/app/asset/account/balance/detail', 'user', ({ world, user, query }) => {
      const account = accountIn(user, query);
      const { availableAmount, frozenAmount, totalAmount, totalIncome } = balanceSnapshot(world, account);
      return {
        assetCode: account.asset,
        assetName: assetNames[account.asset],
        availableBalance: availableAmount,
        frozenBalance: frozenAmount,
        totalBalance: totalAmount,
        totalIncome,
      };
    }),
    get('/p/app/asset/transaction/bill/page', 'user', billPage),

    get('/p/app/asset/recharge/package/list', 'anybody', ({ world }) =>
      world.get(recharges).packages.map(({ id, diamonds, bonus, price }, at) => ({
        id,
        name: `${diamonds}钻石`,
        assetCode: 'DIAMOND',
        assetName: assetNames.DIAMOND,
        amount: diamonds,
        price: yuan(price),
        giftAmount: bonus,
        sort: at + 1,
        appleIapEnabled: false,
        appleProductId: '',
      })),
    ),
    post('/p/app/asset/recharge/order/create', 'user', ({ world, user, query }) => {
      const recharge = world.get(recharges).order(user.id, query.string('packageId'));
      return {
        id: recharge.id,
        orderNo: recharge.orderNo,
        packageId: recharge.package.id,
        amount: yuan(recharge.package.price),
        payMethod: query.string('payType'),
        status: 'PENDING',
        createTime: beijingTime(recharge.createdAt),
      };
    }),
    post('/p/app/asset/recharge/order/pay', 'user', ({ world, user, body }) => {
      // Stands before the order, so that a refusal here leaves the recharges untouched.
      expectOpen(world, 'aliPaySwitch');
      const recharge = world.get(recharges).order(user.id, body.string('packageId'));
      return askAlipay(world, [rechargePayable(world, recharge)], body.boolValue('alipaySandbox'));
    }),
    /** The app can call off what it hasn't paid. Whether something is paid, the ledger knows without it. */
    post('/p/app/asset/recharge/pay/callback/:payMethod', 'user', ({ world, user, body }) => {
      const recharge = world.get(recharges).find(user.id, body.string('orderNo'));
      // Only an unpaid recharge can be cancelled, so a late report of failure can't undo one that
      // is paid. A report of success changes nothing.
      if (!body.boolValue('success') && recharge.status === 'unpaid') recharge.status = 'cancelled';
    }),

    get('/p/app/asset/rate/query', 'anybody', () => DIAMONDS_PER_YUAN),
    post('/p/app/asset/exchange/preview', 'user', (call) => exchangeRecord(call.user, exchangeIn(call))),
    post('/p/app/asset/exchange/create', 'user', (call) => {
      const { world, user, body } = call;
      const exchange = exchangeIn(call);
      // The app sends back the amount it showed. Comparing it before booking means that nobody
      // gets a rate other than the one they agreed to.
      if (body.doubleValue('toAmount') !== exchange.diamonds)
        throw new BusinessError('409', '兑换比例已变化，请重试');
      const from = incomeIn(user, body);
      // Both moves belong to one entry, so the cash can't be booked without the diamonds. Each has
      // null on one side, as cash and diamonds don't pass between two accounts here. For 3 yuan,
      // 300 fen leave and three times the rate arrives.
      const entry = world.get(ledger).book({
        bizType: 'exchange',
        bizNo: '',
        remark: '兑换钻石',
        moves: [
          { from, to: null, amount: fen(exchange.cash) },
          {
            from: null,
            to: { personId: user.id, type: 'WALLET', asset: 'DIAMOND' },
            amount: exchange.diamonds,
          },
        ],
      });
      return { id: entry.id, orderNo: entry.id, ...exchangeRecord(user, exchange) };
    }),
  ],
};
