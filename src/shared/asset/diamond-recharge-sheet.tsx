/*
 * Sells diamonds in a bottom sheet, opened either directly or after a message that there are too
 * few. The sheet brings together the wallet controller, which holds the packages and the selected
 * one, and the purchase hook, which supplies the payment methods and the purchase bar. A completed
 * purchase closes the sheet with true, and that becomes the result for the caller. The balance row
 * is exported for use on other sheets too.
 */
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
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import styles from './diamond-recharge-sheet.module.css';
import { MineWalletBottomPurchaseBar } from './mine-wallet-bottom-purchase-bar';
import { mineWalletControllerProvider } from './mine-wallet-controller';
import { MineWalletPayMethodSection } from './mine-wallet-pay-method-section';
import { MineWalletRechargePackageGrid } from './mine-wallet-recharge-package-grid';
import { balanceText, diamondWallet, ownBalanceProvider } from './own-balance';
import { useDiamondPurchase } from './use-diamond-purchase';

/** For who hasn't enough diamonds for something: says so, and sells some. Ends with true when some were bought. */
export async function offerDiamonds(screen: ScreenContext): Promise<boolean> {
  // Comes before the check whether the screen is still on top, so the message appears even when no
  // sheet follows.
  MvToast.show(null, pick('钻石不足', 'Not enough diamonds'), { type: 'error' });
  return showDiamondRechargeSheet(screen);
}

/**
 * Ends with true when some were bought. That diamonds are short turns out after a wait: who has gone on to something else
 * isn't asked for money there.
 */
export async function showDiamondRechargeSheet(screen: ScreenContext): Promise<boolean> {
  if (!screen.isOnTop) return false;
  // The sheet draws its own heading, so the one of the frame is turned off.
  const options = { title: title(), showHeader: false };
  // A sheet that is dismissed ends without a value; comparing with true turns that into false.
  return (await MvBottomSheet.show(screen, <DiamondRechargeSheet />, options)) === true;
}

/**
 * A function and not a constant, so that the language is looked up at each use and not once when
 * the module loads.
 */
const title = () => pick('充值', 'Top up');

/**
 * The packages and the payment methods are inert while a payment runs, so that neither can be
 * changed under it. The purchase bar stays outside of that and gets its state from the hook.
 */
function DiamondRechargeSheet() {
  const screen = useScreen();
  // Used for its methods only; the packages and the selected one reach the grid through
  // LoadedView, which watches the same provider.
  const controller = useHandle(mineWalletControllerProvider);
  // The one place in this sheet that closes it with true, so callers may take true to mean that
  // the hook has reported a purchase.
  const { isPaying, payMethods, purchaseBar } = useDiamondPurchase(() => screen.close(true));

  // The wallet may have been loaded long before, so it is refreshed each time the sheet opens.
  // Waiting for a frame lets the sheet appear first, with whatever is known already.
  useEffect(() => afterFrame(() => void controller.refreshSilently()), [controller]);

  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>{title()}</h2>
      <DiamondRechargeBalanceRow />
      <div className={styles.packages} inert={isPaying}>
        <LoadedView
          provider={mineWalletControllerProvider}
          size="compact"
          loading={<MvLoadingIndicator />}
          failedMessage={pick('钱包加载失败', 'Failed to load wallet')}
        >
          {({ packages, selectedPackageId }) =>
            packages.length === 0 ? (
              <EmptyView size="compact" message={pick('暂无可充值档位', 'No recharge packages available')} />
            ) : (
              <MineWalletRechargePackageGrid
                packages={packages}
                selectedId={selectedPackageId}
                onSelect={(id) => controller.selectPackage(id)}
              />
            )
          }
        </LoadedView>
      </div>
      <div className={styles.methods} inert={isPaying}>
        <MineWalletPayMethodSection {...payMethods} />
      </div>
      <MineWalletBottomPurchaseBar {...purchaseBar} />
    </div>
  );
}

/** How many diamonds the user has, on a sheet that sells something for them. */
export function DiamondRechargeBalanceRow() {
  // Watched and not read once, so a balance that changes while the sheet is open is shown at once.
  // It is the same provider that the displayed diamond balance is taken from, which keeps the two
  // in step.
  const balance = useWatch(ownBalanceProvider(diamondWallet));
  return (
    <div className={styles.balance}>
      {pick('余额：', 'Balance: ')}
      <strong>{balanceText(balance, AmountFormatter.amount)}</strong>
      {pick('钻', 'diamonds')}
    </div>
  );
}
