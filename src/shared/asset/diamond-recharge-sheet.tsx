import { useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import styles from './diamond-recharge-sheet.module.css';
import { MineWalletBottomPurchaseBar } from './mine-wallet-bottom-purchase-bar';
import { mineWalletControllerProvider } from './mine-wallet-controller';
import { MineWalletPayMethodSection } from './mine-wallet-pay-method-section';
import { MineWalletRechargePackageGrid } from './mine-wallet-recharge-package-grid';
import { diamondWallet, ownBalanceProvider } from './own-balance';
import { useDiamondPurchase } from './use-diamond-purchase';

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

export function DiamondRechargeSheet({ currentBalance }: DiamondRechargeSheetProps) {
  const screen = useScreen();
  const wallet = useWatch(mineWalletControllerProvider);
  const controller = useHandle(mineWalletControllerProvider);
  const balance = useWatch(ownBalanceProvider(diamondWallet));
  const { payMethods, purchaseBar } = useDiamondPurchase(() => screen.close(true));

  useEffect(() => afterFrame(() => void controller.refreshSilently()), [controller]);

  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>{title()}</h2>
      <DiamondRechargeBalanceRow
        label={pick('余额：', 'Balance: ')}
        amountText={AmountFormatter.amount(balance?.snapshot?.availableAmount ?? currentBalance)}
        unit={pick('钻', 'diamonds')}
      />
      <div className={styles.packages}>
        {wallet.status === 'error' && !wallet.data ? (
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
        <MineWalletPayMethodSection {...payMethods} />
      </div>
      <MineWalletBottomPurchaseBar {...purchaseBar} />
    </div>
  );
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
