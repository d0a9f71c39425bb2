/*
 * Settles mall orders and diamond recharges and manages the pay password. A payment request is
 * resolved into payables, of which only the unpaid go on: they are settled for nothing, booked
 * from the user's cash, or handed to Alipay or WeChat as `ways` says. The last two answer with
 * `havePay: false`, since the money is still to come. The module keeps no state; everything is
 * read from and booked in the world of the call.
 */
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { orders } from '../../world/mall/orders';
import { type Account, ledger } from '../../world/money/ledger';
import { yuan } from '../../world/money/money';
import { payPasswords } from '../../world/money/pay-passwords';
import { mallPayable, type Payable, rechargePayable } from '../../world/money/payables';
import { recharges } from '../../world/money/recharges';
import { accounts } from '../../world/people/accounts';
import { captchas } from '../../world/people/captchas';
import type { Person } from '../../world/people/people';
import { smsCodes } from '../../world/people/sms-codes';
import { settings } from '../../world/settings';
import type { World } from '../../world/world';
import { sendCode } from '../auth/auth';
import { askAlipay, askWechat } from '../workbench/payment-apps';

type FromUser = Call<Person>;

/**
 * The `payEntry` under which names mean recharges; with any other value they are looked up among
 * mall orders.
 */
const RECHARGE = 3;

/** The cash that somebody pays with; not what an anchor or a partner earns. */
const cashOf = ({ id }: Person): Account => ({ personId: id, type: 'WALLET', asset: 'CASH' });

/** Orders of the mall by their numbers, or one for diamonds by its id. */
function payablesIn({ world, user, body }: FromUser): readonly Payable[] {
  // Blanks and empty parts drop out: 'A1, ,A2' gives 'A1' and 'A2'.
  const names = body
    .string('orderNumbers')
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean);
  if (names.length === 0) throw new BusinessError('400', '没有需要支付的订单');
  // Whatever is named twice is owed once.
  if (body.intValue('payEntry') === RECHARGE) {
    // The set compares the recharges found, not their names, because an id and an order number can
    // mean the same one. This needs `find` to return the same object for both.
    const named = new Set(names.map((name) => world.get(recharges).find(user.id, name)));
    return [...named].map((recharge) => rechargePayable(world, recharge));
  }
  const named = new Set(names.map((name) => world.get(orders).find(user.id, name)));
  return [...named].map((order) => mallPayable(world, order));
}

/**
 * Keyed by the request's `payType`. `setting` names the switch that must be open before `pay` is
 * called; `pay` makes the answer to the app.
 */
const ways: Readonly<
  Record<
    number,
    { readonly setting: string; readonly pay: (owed: readonly Payable[], call: FromUser) => object }
  >
> = {
  7: {
    setting: 'aliPaySwitch',
    pay: (owed, { world, body }) => ({
      orderInfo: askAlipay(world, owed, body.boolValue('alipaySandbox')),
      havePay: false,
    }),
  },
  8: { setting: 'wxPaySwitch', pay: (owed, { world }) => ({ ...askWechat(world, owed), havePay: false }) },
  9: { setting: 'balancePaySwitch', pay: payFromBalance },
};

/** All or nothing. A refusal is an answer like any other; only its words go to the user. */
function payFromBalance(owed: readonly Payable[], { world, user, body }: FromUser) {
  // The balance must cover the sum, not each order alone: with 1000 in cash, two orders of 600 are
  // both refused.
  const total = owed.reduce((sum, { amount }) => sum + amount, 0);
  const refusal =
    world.get(payPasswords).refusalOf(user.id, body.string('payPassword')) ??
    (world.get(ledger).balanceOf(cashOf(user)) < total ? '余额不足' : null);
  if (refusal) return { havePay: false, type: 0, message: refusal };
  // Nothing is awaited between the look at the balance and these bookings, so no other request can
  // spend the money in between.
  for (const payable of owed) payable.pay(cashOf(user));
  return { havePay: true, type: 1, message: '' };
}

/**
 * Only the text 'false' closes a way to pay; a setting without a value counts as open.
 */
const isOpen = (world: World, setting: string) => world.get(settings).get(setting) !== 'false';

/** The app may have read the switches long ago. */
export function expectOpen(world: World, setting: string): void {
  if (!isOpen(world, setting)) throw new BusinessError('409', '当前支付方式不可用，请选择其他支付方式');
}

/** Paying, whatever with. Nothing is booked on the app's word: what a payment app has got, it tells by itself. */
export const pay: Family = {
  endpoints: [
    post('/p/order/pay', 'user', (call) => {
      const payables = payablesIn(call);
      if (payables.some(({ status }) => status === 'cancelled')) throw new BusinessError('409', '订单已取消');
      // If everything is paid already, nothing is left here. `every` is true for an empty list, so
      // asking again gets `havePay: true` and books nothing.
      const owed = payables.filter(({ status }) => status === 'unpaid');
      // What costs nothing needs nobody's money.
      const isFree = owed.every(({ amount }) => amount === 0);
      // Comes before the look at `payType`, so free orders need neither a valid way to pay nor an
      // open switch.
      if (isFree) for (const payable of owed) payable.pay(null);
      if (isFree) return { havePay: true, type: 1, message: '' };
      const way = ways[call.body.intValue('payType')];
      if (!way) throw new BusinessError('400', '支付方式不存在');
      expectOpen(call.world, way.setting);
      return way.pay(owed, call);
    }),
    get('/sys/config/info/getSysPaySwitch', 'anybody', ({ world }) => ({
      aliPaySwitch: isOpen(world, 'aliPaySwitch'),
      wxPaySwitch: isOpen(world, 'wxPaySwitch'),
      balancePaySwitch: isOpen(world, 'balancePaySwitch'),
      appleIapSwitch: false,
    })),

    get('/p/user/getUserInfo', 'user', ({ world, user }) => ({
      totalBalance: yuan(world.get(ledger).balanceOf(cashOf(user))),
    })),
    get('/p/userBalance/getUserBalancePassWordConfig', 'user', ({ world, user }) =>
      world.get(payPasswords).has(user.id),
    ),
    post('/p/userBalance/sendUpdatePwdCode', 'user', (call) => {
      const { world, user, body } = call;
      // Comes before the sending, so that a refused proof leaves no message sent.
      world.get(captchas).spendProof(body.string('captchaVerification'));
      sendCode(call, ownMobile(call, world, user), 'payPassword');
    }),
    post('/p/userBalance/setPayPassword', 'user', (call) => {
      const { world, user, body } = call;
      // Checked under the same number and purpose with which `sendUpdatePwdCode` sent the code,
      // and before the new password is stored.
      world.get(smsCodes).check(ownMobile(call, world, user), 'payPassword', body.string('code'));
      world.get(payPasswords).set(user.id, body.string('payPassword'));
    }),
  ],
};

/**
 * Returns the number stored with the account and throws if the request names another, so codes are
 * neither sent to nor checked against a foreign phone.
 */
function ownMobile({ body }: FromUser, world: World, user: Person): string {
  const { mobile } = world.get(accounts).of(user.id);
  if (body.string('mobile') !== mobile) throw new BusinessError('A00005', '请输入账号绑定的手机号');
  return mobile;
}
