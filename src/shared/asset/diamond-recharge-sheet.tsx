import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { SingleFlight } from '@/core/async/single-flight';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { showRechargeAgreementDialog } from '../agreements/agreement-dialogs';
import { type MallPayMethod, mallPayMethods } from '../payment/mall-pay-method';
import type { UnifiedPaymentIntent } from '../payment/unified-payment';
import { rechargeUnavailable, UnifiedPaymentRunner } from '../payment/unified-payment-runner';
import { unifiedPaymentServiceProvider } from '../payment/unified-payment-service';
import { displayedDiamondBalanceProvider } from './diamond-balance';
import styles from './diamond-recharge-sheet.module.css';
import { MineWalletBottomPurchaseBar } from './mine-wallet-bottom-purchase-bar';
import {
  type MineWalletRechargePackage,
  mineWalletControllerProvider,
  selectedPackageIn,
} from './mine-wallet-controller';
import { MineWalletPayMethodSection } from './mine-wallet-pay-method-section';
import { MineWalletRechargePackageGrid } from './mine-wallet-recharge-package-grid';

export interface DiamondRechargeSheetProps {
  /** The diamonds that the opener knows of, until the wallet says better. */
  readonly currentBalance: number;
}

/** For who hasn't enough diamonds for something. Ends with true when some were bought. */
export async function showDiamondRechargeSheet(
  screen: ScreenContext,
  props: DiamondRechargeSheetProps,
): Promise<boolean> {
  const ended = await MvBottomSheet.show(screen, <DiamondRechargeSheet {...props} />, {
    title: title(),
    showHeader: false,
  });
  return ended === true;
}

const title = () => pick('充值', 'Top up');

export const rechargeIntent = (wanted: MineWalletRechargePackage): UnifiedPaymentIntent => ({
  type: 'diamondRecharge',
  amount: wanted.price,
  packageId: wanted.id,
  orderNumber: '',
  appleProductId: wanted.appleProductId,
  appleIapEnabled: wanted.appleIapEnabled,
  appleProductAvailable: false,
});

export function DiamondRechargeSheet({ currentBalance }: DiamondRechargeSheetProps) {
  const screen = useScreen();
  const wallet = useWatch(mineWalletControllerProvider);
  const controller = useHandle(mineWalletControllerProvider);
  const balance = useWatch(displayedDiamondBalanceProvider);
  const payment = useWatch(unifiedPaymentServiceProvider);
  const [selectedMethod, setSelectedMethod] = useState<MallPayMethod>('wechat');
  const [hasAgreed, setAgreed] = useState(false);
  const [isSubmitting, setSubmitting] = useState(false);
  const [purchases] = useState(() => new SingleFlight());

  useEffect(() => afterFrame(() => void controller.refreshSilently()), [controller]);

  const selected = wallet.data ? selectedPackageIn(wallet.data) : null;
  const available = selected ? payment.availableMethods(rechargeIntent(selected)) : [];
  const methods = mallPayMethods.filter((method) => available.includes(method));

  const purchase = async () => {
    if (!hasAgreed) {
      if (!(await showRechargeAgreementDialog(screen)) || !screen.isShown) return;
      setAgreed(true);
    }
    // Meanwhile the packages may have come anew, at other prices.
    const wanted = controller.state.data && selectedPackageIn(controller.state.data);
    if (!wanted) return;
    const intent = rechargeIntent(wanted);
    const method = payment.normalizeMethod(intent, selectedMethod);
    if (!method) {
      MvToast.show(screen, rechargeUnavailable(), { type: 'error' });
      return;
    }
    setSubmitting(true);
    const { status } = await UnifiedPaymentRunner.runWithUnifiedMethod(screen, intent, method);
    if (status === 'success' || status === 'alreadyPaid') {
      if (screen.isShown) MvToast.show(screen, pick('充值成功', 'Recharge successful'), { type: 'success' });
      // Bought is bought, whether or not the new balance can be read now.
      await controller
        .syncBalanceAfterRecharge()
        .catch((error) => Log.w('[DiamondRechargeSheet] balance unknown after a recharge', error));
      screen.close(true);
      return;
    }
    if (!screen.isShown) return;
    setSubmitting(false);
    if (status === 'orderCreated') {
      const message = pick('充值订单已创建，请继续完成支付', 'Recharge order created. Continue to pay.');
      MvToast.show(screen, message, { type: 'success' });
    }
  };

  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>{title()}</h2>
      <DiamondRechargeBalanceRow
        label={pick('余额：', 'Balance: ')}
        amountText={AmountFormatter.amount(wallet.data ? balance : currentBalance)}
        unit={pick('钻', 'diamonds')}
      />
      <div className={styles.packages}>
        {wallet.status === 'error' ? (
          <MvStateView
            state="error"
            size="compact"
            message={pick('钱包加载失败', 'Failed to load wallet')}
            onAction={() => controller.forceRefresh()}
          />
        ) : !wallet.data ? (
          <div className={styles.loading}>
            <MvLoadingIndicator />
          </div>
        ) : wallet.data.packages.length === 0 ? (
          <EmptyView size="compact" message={pick('暂无可充值档位', 'No recharge packages available')} />
        ) : (
          <MineWalletRechargePackageGrid
            packages={wallet.data.packages}
            selectedId={wallet.data.selectedPackageId}
            onSelect={(id) => controller.selectPackage(id)}
          />
        )}
      </div>
      <div className={styles.methods}>
        <MineWalletPayMethodSection
          methods={methods}
          selected={methods.includes(selectedMethod) ? selectedMethod : (methods[0] ?? null)}
          onChanged={setSelectedMethod}
        />
      </div>
      <MineWalletBottomPurchaseBar
        label={payLabelOf(selected)}
        hasAgreed={hasAgreed}
        onAgreementChanged={setAgreed}
        disabled={wallet.status === 'error' || methods.length === 0}
        loading={isSubmitting || wallet.status === 'loading'}
        onPurchase={() => void purchases.run('purchase', purchase)}
      />
    </div>
  );
}

export function payLabelOf(wanted: MineWalletRechargePackage | null): string {
  if (!wanted) return pick('购买', 'Buy');
  const price = AmountFormatter.payAmountYuan(wanted.price);
  return pick(`支付${price}元`, `Pay ¥${price}`);
}

interface DiamondRechargeBalanceRowProps {
  readonly label: string;
  readonly amountText: string;
  readonly unit: string;
}

export function DiamondRechargeBalanceRow({ label, amountText, unit }: DiamondRechargeBalanceRowProps) {
  return (
    <div className={styles.balance}>
      {label}
      <strong>{amountText}</strong>
      {unit}
    </div>
  );
}
