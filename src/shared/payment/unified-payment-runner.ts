/*
 * Carries a payment from a screen's request to its result, and shows the user errors on the way.
 * Balance payments go through the password check, the preparation, the sheet and the finish, in
 * that order; the other methods are handed to the service in one call. Both paths turn thrown
 * errors into a `failed` result by way of `failed`. After a recharge the diamond balance is
 * refreshed in the background, while the caller already has its result.
 */
import { createElement } from 'react';
import { sleep } from '@/core/async/sleep';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { syncDisplayedDiamondBalanceAfterMutation } from '../asset/diamond-balance';
import { payPasswordPageProvider } from '../ports/settings';
import { BalancePayment } from './balance-payment';
import { showBalancePaySheet } from './mv-balance-pay-sheet';
import {
  paymentResult,
  type UnifiedPaymentIntent,
  type UnifiedPaymentMethod,
  type UnifiedPaymentResult,
} from './unified-payment';
import { unifiedPaymentFailures, unifiedPaymentServiceProvider } from './unified-payment-service';
import { userBalancePayServiceProvider } from './user-balance-pay-service';

/**
 * Waits between the looks, not times from the start: they fall at about 0.5, 4.5 and 19.5 seconds,
 * plus what the refreshes themselves take.
 */
const LOOK_AGAIN_MS = [500, 4000, 15_000];

export interface RunOptions {
  /** Closes the sheet that asks for the payment before the one for the password opens. */
  readonly dismissCurrentRouteFirst?: boolean;
}

/**
 * What a screen calls to pay. It tells the user about everything that goes wrong and never fails; that a payment went
 * well is for the caller to say. It doesn't keep a second payment from being started.
 */
export const UnifiedPaymentRunner = {
  async runWithUnifiedMethod(
    screen: ScreenContext,
    intent: UnifiedPaymentIntent,
    method: UnifiedPaymentMethod,
    { dismissCurrentRouteFirst = false }: RunOptions = {},
  ): Promise<UnifiedPaymentResult> {
    const result = await (method === 'balance'
      ? payFromBalance(screen, intent, dismissCurrentRouteFirst)
      : payWithApp(screen, intent, method));
    // Runs for `cancelled` and `failed` too, since money may have moved all the same.
    // `unavailable` is left out because no payment was begun. Not awaited, or the caller would
    // wait some twenty seconds for its result.
    if (intent.type === 'diamondRecharge' && result.status !== 'unavailable') void followDiamonds(screen);
    return result;
  },
};

async function payWithApp(
  screen: ScreenContext,
  intent: UnifiedPaymentIntent,
  method: UnifiedPaymentMethod,
): Promise<UnifiedPaymentResult> {
  try {
    const service = screen.container.read(unifiedPaymentServiceProvider);
    // A function and not a value, so that the service sees whether the screen is still shown at
    // the moment it asks.
    const result = await service.payWithMethod(intent, method, () => screen.isShown);
    // A cancelled payment gets a toast as well, with the message of the result if there is one.
    if (result.status !== 'success' && result.status !== 'alreadyPaid')
      showError(screen, result.message || unavailable(intent));
    return result;
  } catch (error) {
    return failed(screen, intent, method, error, operationFailed());
  }
}

async function payFromBalance(
  caller: ScreenContext,
  intent: UnifiedPaymentIntent,
  dismissesCaller: boolean,
): Promise<UnifiedPaymentResult> {
  // Taken out first, as both are still needed after the caller may have been closed.
  const { container, navigator } = caller;
  let screen = caller;
  /** Goes on from the page beneath, if the caller is to be gone. */
  const leaveCaller = async () => {
    // Reassigns `screen`, so that later toasts and the password sheet belong to a screen that is
    // still there. When closing gives none to go on with, the navigator's current one serves.
    if (dismissesCaller) screen = (await caller.closeAndGoOn()) ?? navigator.screen;
  };
  try {
    const isReady = await container.read(userBalancePayServiceProvider).getUserBalancePasswordConfigured();
    // The user may have left or opened something else during the request; going on would put a
    // sheet over the wrong screen.
    if (!caller.isOnTop) return paymentResult('balance', 'cancelled');
    if (!isReady) {
      // Before `leaveCaller`, while the caller can still show it.
      showError(caller, pick('请先设置支付密码', 'Please set a payment password first'));
      await leaveCaller();
      const page = await container.read(payPasswordPageProvider)();
      void navigator.pushPage(() => createElement(page));
      return paymentResult('balance', 'unavailable');
    }
    const service = container.read(unifiedPaymentServiceProvider);
    // Comes before `leaveCaller`, so that a refusal such as too low a balance appears while the
    // user can still choose another method there.
    const context = await service.prepareBalancePayment(intent);
    if (!caller.isOnTop) return paymentResult('balance', 'cancelled');
    await leaveCaller();
    const payment = new BalancePayment(container, context);
    await showBalancePaySheet(screen, payment);
    // The payment is asked, not the sheet: the sheet may be closed while a payment is under way,
    // and its own result is ignored.
    return await service.finishBalancePayment(context, await payment.isPaid());
  } catch (error) {
    const words = pick('查询余额失败，请稍后重试', 'Failed to query balance. Please try again later.');
    return failed(screen, intent, 'balance', error, words);
  }
}

/**
 * Looks for words in the error first, then for its code, then takes `otherwise`. Only errors
 * without words of either kind are logged. The toast and the result carry the same text.
 */
function failed(
  screen: ScreenContext,
  intent: UnifiedPaymentIntent,
  method: UnifiedPaymentMethod,
  error: unknown,
  otherwise: string,
): UnifiedPaymentResult {
  const words = userWordsOf(error) ?? (error instanceof ApiException ? wordsFor(error.code, intent) : null);
  if (words === null) Log.e('[UnifiedPaymentRunner] payment failed', error);
  showError(screen, words ?? otherwise);
  return paymentResult(method, 'failed', words ?? otherwise);
}

/** For the codes that come without words. */
function wordsFor(code: string | null, intent: UnifiedPaymentIntent): string | null {
  if (code === unifiedPaymentFailures.insufficientBalance)
    return pick(
      '余额不足，请选择其他支付方式',
      'Insufficient balance. Please choose another payment method.',
    );
  if (code === unifiedPaymentFailures.unavailable) return unavailable(intent);
  return code === unifiedPaymentFailures.missingPackage ? rechargeUnavailable() : null;
}

const operationFailed = () => pick('操作失败，请稍后重试', 'Operation failed, please try again later');

export const rechargeUnavailable = () =>
  pick('充值当前不可用，请稍后再试', 'Recharge is currently unavailable. Please try again later.');

const unavailable = ({ type }: UnifiedPaymentIntent) =>
  type === 'diamondRecharge'
    ? rechargeUnavailable()
    : pick(
        '当前支付方式不可用，请选择其他支付方式',
        'This payment method is unavailable. Please choose another method.',
      );

function showError(screen: ScreenContext, message: string): void {
  // Silent once the screen is gone; the result still tells the caller.
  if (screen.isShown) MvToast.show(screen, message, { type: 'error' });
}

/**
 * Whatever was said of a recharge, the money decides, and it may reach the service later than the user is back here. So
 * the diamonds are looked at again for a while.
 */
async function followDiamonds({ container }: ScreenContext): Promise<void> {
  for (const wait of LOOK_AGAIN_MS) {
    await sleep(wait);
    // Caught inside the loop, so one failed refresh doesn't cancel the later looks.
    await syncDisplayedDiamondBalanceAfterMutation(container).catch((error) =>
      Log.w('[UnifiedPaymentRunner] balance unknown after a recharge', error),
    );
  }
}
