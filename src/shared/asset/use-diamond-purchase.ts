/*
 * Links the selected recharge package to its payment and returns the props for the payment methods
 * and the purchase bar. Rendering uses the watched wallet, while a payment reads
 * `controller.state` again after its waits and compares it with what was rendered at the press.
 * The steps depend on their order: agreement, refresh after a failed load, price check, method
 * check, payment, and the balance last.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { showRechargeAgreementDialog } from '../agreements/agreement-dialogs';
import { type MallPayMethod, mallPayMethods } from '../payment/mall-pay-method';
import type { UnifiedPaymentIntent } from '../payment/unified-payment';
import { rechargeUnavailable, UnifiedPaymentRunner } from '../payment/unified-payment-runner';
import { unifiedPaymentServiceProvider } from '../payment/unified-payment-service';
import {
  type MineWalletRechargePackage,
  mineWalletControllerProvider,
  selectedPackageIn,
} from './mine-wallet-controller';

/**
 * Used both to find the methods on offer and to pay, so both are decided from the same fields.
 */
const intentOf = (wanted: MineWalletRechargePackage): UnifiedPaymentIntent => ({
  type: 'diamondRecharge',
  amount: wanted.price,
  packageId: wanted.id,
  orderNumber: '',
  appleProductId: wanted.appleProductId,
  appleIapEnabled: wanted.appleIapEnabled,
  appleProductAvailable: false,
});

/**
 * Buying diamonds, wherever they are for sale: the ways to pay, the agreement, and the payment from the tap to its end.
 * `onBought` runs when they are paid.
 */
export function useDiamondPurchase(onBought?: () => void) {
  const screen = useScreen();
  const controller = useHandle(mineWalletControllerProvider);
  const wallet = useWatch(mineWalletControllerProvider);
  const payment = useWatch(unifiedPaymentServiceProvider);
  const [method, setMethod] = useState<MallPayMethod>('wechat');
  const [hasAgreed, setAgreed] = useState(false);

  const selected = wallet.data ? selectedPackageIn(wallet.data) : null;
  const available = selected ? payment.availableMethods(intentOf(selected)) : [];
  // The order comes from `mallPayMethods`, whatever order the payment service answers in. Without
  // a selected package the list is empty, which disables the purchase bar.
  const methods = mallPayMethods.filter((method) => available.includes(method));

  const [isPaying, pay] = useOneAtATime(async () => {
    if (!hasAgreed) {
      // The user may have left the screen while the dialog was open; then nothing is paid and the
      // agreement isn't recorded.
      if (!(await showRechargeAgreementDialog(screen)) || !screen.isShown) return;
      // Takes effect with the next render, so later taps skip the dialog; this run simply goes on.
      setAgreed(true);
    }
    // The prices of last time are no offer, and meanwhile there may be others.
    if (controller.state.status === 'error') await controller.refreshSilently();
    // A failed silent refresh doesn't throw but leaves the status at `error`, so it ends here with
    // null and the message that recharging is unavailable.
    const chosen = controller.state.status === 'data' ? selectedPackageIn(controller.state.data) : null;
    if (!chosen) {
      MvToast.show(screen, rechargeUnavailable(), { type: 'error' });
      return;
    }
    // What the button said when it was pressed.
    if (chosen.id !== selected?.id || chosen.price !== selected.price) {
      const message = pick(
        '价格有变化，请确认后再购买',
        'The price has changed. Please check it before you buy',
      );
      MvToast.show(screen, message);
      return;
    }
    const intent = intentOf(chosen);
    const open = payment.normalizeMethod(intent, method);
    if (!open) {
      MvToast.show(screen, rechargeUnavailable(), { type: 'error' });
      return;
    }
    const { status } = await UnifiedPaymentRunner.runWithUnifiedMethod(screen, intent, open);
    if (status === 'orderCreated' && screen.isShown) {
      const message = pick('充值订单已创建，请继续完成支付', 'Recharge order created. Continue to pay.');
      MvToast.show(screen, message);
    }
    // An order that was already paid counts as bought; any other status ends here, without a new
    // balance or `onBought`.
    if (status !== 'success' && status !== 'alreadyPaid') return;
    // Only the message depends on the screen: the balance and `onBought` follow even if the user
    // has left it.
    if (screen.isShown) MvToast.show(screen, pick('充值成功', 'Recharge successful'), { type: 'success' });
    // Bought is bought, whether or not the new balance can be read now.
    await controller
      .syncBalanceAfterRecharge()
      .catch((error) => Log.w('[DiamondPurchase] balance unknown after a recharge', error));
    onBought?.();
  });

  return {
    isPaying,
    payMethods: {
      methods,
      // What a payment would take when the wanted one isn't open.
      selected: methods.includes(method) ? method : (methods[0] ?? null),
      onChanged: setMethod,
    },
    purchaseBar: {
      label: payLabelOf(selected),
      hasAgreed,
      onAgreementChanged: setAgreed,
      disabled: methods.length === 0,
      loading: isPaying || wallet.status === 'loading',
      onPurchase: () => void pay(),
    },
  };
}

function payLabelOf(wanted: MineWalletRechargePackage | null): string {
  if (!wanted) return pick('购买', 'Buy');
  const price = AmountFormatter.payAmountYuan(wanted.price);
  return pick(`支付${price}元`, `Pay ¥${price}`);
}
