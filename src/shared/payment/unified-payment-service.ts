/*
 * Works out which payment methods are open and carries a mall order or a diamond recharge through
 * the chosen one. WeChat Pay and Alipay take a single call to `payWithMethod`. The balance takes
 * two: `prepareBalancePayment` checks the funds and gives a context, the caller has the password
 * entered and the payment made, and `finishBalancePayment` takes the same context back with the
 * outcome. An instance keeps no state between the two halves, so all that the second needs travels
 * in the context. Refusals are thrown as `ApiException` with a code from `unifiedPaymentFailures`,
 * which the runner puts into words.
 */
import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import { type AssetWalletApi, assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { AlipayRechargePayRequest, payEntry } from '@/core/network/api/pay/pay-order-request';
import { paySwitchConfigProvider, UnifiedPaymentSwitchConfig } from '@/core/network/api/pay/pay-switch-api';
import { ApiException } from '@/core/network/api-exception';
import { provide } from '@/core/state/provider';
import { alipaySandboxModeProvider, developerModeProvider } from '../device/developer-switches';
import { type AlipayOrderPayService, alipayOrderPayServiceProvider } from './alipay-order-pay-service';
import { type IsWanted, type OrderPayResult, unlessPaid } from './pay-app';
import { watchRechargeBills } from './recharge-bills';
import {
  paymentResult,
  type UnifiedBalancePaymentContext,
  type UnifiedPaymentIntent,
  type UnifiedPaymentMethod,
  type UnifiedPaymentResult,
} from './unified-payment';
import { type UserBalancePayService, userBalancePayServiceProvider } from './user-balance-pay-service';
import { type WechatOrderPayService, wechatOrderPayServiceProvider } from './wechat-order-pay-service';

/** What the runner tells the user in words of its own. */
export const unifiedPaymentFailures = {
  unavailable: 'UNIFIED_PAYMENT_UNAVAILABLE',
  insufficientBalance: 'UNIFIED_PAYMENT_INSUFFICIENT_BALANCE',
  missingPackage: 'UNIFIED_PAYMENT_MISSING_PACKAGE',
} as const;

/** What stands for an id that a reply doesn't have. */
const NO_ID = '0';
/**
 * Waits between tries, each counted from the failure before: at about 1, 5 and 21 seconds after
 * the first.
 */
const CALLBACK_RETRIES_MS = [1000, 4000, 16_000];

interface Parts {
  readonly assets: AssetWalletApi;
  readonly wechat: WechatOrderPayService;
  readonly alipay: AlipayOrderPayService;
  readonly userBalance: UserBalancePayService;
  readonly switches: UnifiedPaymentSwitchConfig;
  readonly isDeveloperMode: boolean;
  readonly alipaySandbox: boolean;
}

/**
 * Decides how something may be paid, and pays it. A payment from the balance needs the user's password in between, so it
 * has two halves. Screens call `UnifiedPaymentRunner`, which also talks to the user.
 */
export class UnifiedPaymentService {
  constructor(private readonly parts: Parts) {}

  /**
   * The order of the result matters, because `normalizeMethod` falls back to the first entry. The
   * balance needs both its switch and developer mode.
   */
  availableMethods(_intent: UnifiedPaymentIntent): readonly UnifiedPaymentMethod[] {
    const { switches, isDeveloperMode } = this.parts;
    const isOpen = {
      wechat: switches.wxPaySwitch,
      alipay: switches.aliPaySwitch,
      balance: switches.balancePaySwitch && isDeveloperMode,
    };
    return (['wechat', 'alipay', 'balance'] as const).filter((method) => isOpen[method]);
  }

  /** The wanted method if it is open, else the first that is; null when none is. */
  normalizeMethod(intent: UnifiedPaymentIntent, wanted: UnifiedPaymentMethod): UnifiedPaymentMethod | null {
    const available = this.availableMethods(intent);
    // With developer mode off and the other two open, a wanted `balance` becomes `wechat`.
    return available.includes(wanted) ? wanted : (available[0] ?? null);
  }

  /** With WeChat Pay or Alipay, which opens only for who still wants it then. */
  async payWithMethod(
    intent: UnifiedPaymentIntent,
    method: UnifiedPaymentMethod,
    isWanted?: IsWanted,
  ): Promise<UnifiedPaymentResult> {
    if (this.availableMethods(intent).includes(method)) {
      if (method === 'wechat') return this.payWithWechat(intent, isWanted);
      if (method === 'alipay') return this.payWithAlipay(intent, isWanted);
    }
    // Reached for a closed method, and for `balance` even when it is open, since that is paid
    // through the two halves below. It is a result and not an error, so nothing has been ordered
    // or asked of the host.
    return paymentResult(method, 'unavailable');
  }

  private async payWithWechat(
    intent: UnifiedPaymentIntent,
    isWanted?: IsWanted,
  ): Promise<UnifiedPaymentResult> {
    const { wechat } = this.parts;
    // A mall order already has its number. A recharge has to be ordered first, and is then paid by
    // the id of that order.
    if (intent.type === 'mallOrderPayment') {
      const { status, message } = await wechat.payOrderWithWechat(intent.orderNumber, undefined, isWanted);
      return paymentResult('wechat', status, message);
    }
    const { id, orderNo } = await this.orderRecharge(intent, 'WECHAT');
    const { status, message } = await wechat.payOrderWithWechat(id, payEntry.diamondRecharge, isWanted);
    // The caller gets the id and number of the recharge order whatever the status, so it can still
    // refer to it after a cancelled payment.
    return { ...paymentResult('wechat', status, message), rechargeOrderId: id, orderNo };
  }

  private async payWithAlipay(
    intent: UnifiedPaymentIntent,
    isWanted?: IsWanted,
  ): Promise<UnifiedPaymentResult> {
    const { alipay, alipaySandbox } = this.parts;
    // `packageOf` throws here, before any request, when a recharge has no package.
    const { status, message } = await (intent.type === 'mallOrderPayment'
      ? alipay.payOrderWithAlipay(intent.orderNumber, alipaySandbox, isWanted)
      : this.rechargeWithAlipay(packageOf(intent), isWanted));
    return paymentResult('alipay', status, message);
  }

  private rechargeWithAlipay(packageId: string, isWanted?: IsWanted): Promise<OrderPayResult> {
    const { assets, alipay, alipaySandbox } = this.parts;
    const request = AlipayRechargePayRequest.toJson(packageId, alipaySandbox);
    // Must stay ahead of the request: it reads the bills as they are now, and a recharge that came
    // in before this reading would count as old.
    const hasCome = watchRechargeBills(assets);
    // The request for the order info lies inside the callback, so a failure there also leads to a
    // look at the bills before it is believed.
    return unlessPaid(hasCome, async () =>
      alipay.payWithAlipayInfo(await assets.payRechargeOrderWithAlipay({ request }), alipaySandbox, isWanted),
    );
  }

  /**
   * The order of the checks keeps a refusal free of side effects: the switch first, then the
   * funds, and only then is a recharge order created on the service.
   */
  async prepareBalancePayment(intent: UnifiedPaymentIntent): Promise<UnifiedBalancePaymentContext> {
    const { userBalance } = this.parts;
    if (!this.availableMethods(intent).includes('balance')) throw failure('unavailable');
    const { amount, orderNumber } = intent;
    const { totalBalance: balance } = await userBalance.getCurrentUserBalance();
    // A balance equal to the amount is enough: 6 pays for 6, while 5.99 is refused.
    if (balance < amount) throw failure('insufficientBalance');
    const context = { intent, amount, balance };
    if (intent.type === 'mallOrderPayment')
      return { ...context, orderNumbers: orderNumber, payEntry: payEntry.mallOrder, rechargeOrderNo: '' };
    // From here on `orderNumbers` holds the id, which the payment uses, and `rechargeOrderNo` the
    // number, which the callback reports.
    const { id, orderNo } = await this.orderRecharge(intent, 'BALANCE');
    return {
      ...context,
      orderNumbers: id,
      payEntry: payEntry.diamondRecharge,
      rechargeOrderNo: orderNo,
    };
  }

  /** A reply that names no order leaves nothing to pay for. */
  private async orderRecharge(intent: UnifiedPaymentIntent, payType: 'WECHAT' | 'BALANCE') {
    const order = await this.parts.assets.createRechargeOrder({ packageId: packageOf(intent), payType });
    // Thrown before the id can reach WeChat Pay or the password sheet.
    if (order.id === NO_ID) throw failure('missingPackage');
    return order;
  }

  /** The service hears how a recharge has ended. What is paid stays paid, whether or not it hears of it at once. */
  async finishBalancePayment(
    { intent, rechargeOrderNo }: UnifiedBalancePaymentContext,
    paid: boolean,
  ): Promise<UnifiedPaymentResult> {
    // Kept as a function so that the retries send exactly the same report.
    const tell = () =>
      this.parts.assets.notifyRechargePayCallback({ payMethod: 'BALANCE', orderNo: rechargeOrderNo, paid });
    // A mall order needs no callback and goes straight to the result.
    if (intent.type === 'diamondRecharge') {
      // Only the first try is awaited; `void` leaves the retries to the background, so the user
      // sees success without waiting for them. An unpaid recharge is reported once, and if that
      // fails, the error goes to the caller.
      if (paid) await tell().catch((error) => void tellAgain(tell, error));
      else await tell();
    }
    return { ...paymentResult('balance', paid ? 'success' : 'cancelled'), orderNo: rechargeOrderNo };
  }
}

/**
 * Ends quietly at the first success. After the last wait it logs the latest error and returns
 * without throwing, as nobody awaits it and a rejection would go unhandled.
 */
async function tellAgain(tell: () => Promise<unknown>, firstError: unknown): Promise<void> {
  let failed = firstError;
  for (const wait of CALLBACK_RETRIES_MS) {
    Log.w('[UnifiedPaymentService] callback of a paid recharge failed, trying again', failed);
    await sleep(wait);
    try {
      await tell();
      return;
    } catch (error) {
      // Kept for the next log line, so each entry names the failure that led to it and not the
      // first one again.
      failed = error;
    }
  }
  Log.e('[UnifiedPaymentService] callback of a paid recharge failed', failed);
}

/**
 * The type allows null because a mall order has no package; for a recharge, null means there is
 * nothing to order.
 */
function packageOf({ packageId }: UnifiedPaymentIntent): string {
  if (packageId === null) throw failure('missingPackage');
  return packageId;
}

/**
 * Carries a code in place of a message, so the language is picked where the text is shown.
 */
const failure = (name: keyof typeof unifiedPaymentFailures) =>
  new ApiException('', unifiedPaymentFailures[name]);

/** Every way is open until the switches are known. */
export const unifiedPaymentServiceProvider = provide<UnifiedPaymentService>(
  'unifiedPaymentServiceProvider',
  (ref) =>
    new UnifiedPaymentService({
      assets: ref.handle(assetWalletApiProvider),
      wechat: ref.handle(wechatOrderPayServiceProvider),
      alipay: ref.handle(alipayOrderPayServiceProvider),
      userBalance: ref.handle(userBalancePayServiceProvider),
      switches:
        ref.watch(paySwitchConfigProvider, ({ data }) => data) ?? UnifiedPaymentSwitchConfig.fromJson(null),
      isDeveloperMode: ref.watch(developerModeProvider),
      alipaySandbox: ref.watch(alipaySandboxModeProvider),
    }),
  { keep: 'app' },
);
