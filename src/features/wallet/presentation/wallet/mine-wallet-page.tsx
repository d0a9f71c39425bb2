/*
 * Shows the wallet of the current user under a bar for buying diamonds. The profile decides first:
 * without a user the body is a skeleton, a failure or a login prompt, and only with one does
 * Wallet mount and watch the wallet controller. The purchase hook runs once, at the top, so that
 * the pay methods in the body and the bar at the bottom belong to the same purchase. Wallet keeps
 * showing the data it has while a refresh runs, and locks the choices during a payment.
 */
import { type ReactNode, useEffect } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileStateProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { MineWalletBottomPurchaseBar } from '@/shared/asset/mine-wallet-bottom-purchase-bar';
import { mineWalletControllerProvider } from '@/shared/asset/mine-wallet-controller';
import { MineWalletPayMethodSection } from '@/shared/asset/mine-wallet-pay-method-section';
import { MineWalletRechargePackageGrid } from '@/shared/asset/mine-wallet-recharge-package-grid';
import { useDiamondPurchase } from '@/shared/asset/use-diamond-purchase';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MineWalletBalanceHeader } from './mine-wallet-balance-header';
import styles from './mine-wallet-page.module.css';
import { MineWalletPageSkeleton } from './mine-wallet-page-skeleton';
import { MineWalletRechargeSection } from './mine-wallet-recharge-section';

/** The user's diamonds, and more of them. */
export function MineWalletPage() {
  const screen = useScreen();
  // Whether there is data, not the status, picks the body, so a profile that is loaded again while
  // its data is kept does not unmount Wallet.
  const user = useWatch(currentUserProfileStateProvider);
  const { isPaying, payMethods, purchaseBar } = useDiamondPurchase();
  // Without a user the bar is disabled whatever the purchase says, and it shows loading only while
  // the profile loads. A guest therefore sees a bar that is disabled but not busy.
  return (
    <div className={styles.page}>
      <img className={styles.background} src={AppLocalImageEnum.mineWalletBg} alt="" />
      <MvAppScaffold
        title={pick('我的钱包', 'My Wallet')}
        backgroundColor="transparent"
        actions={
          <MvAppScaffoldAction onTap={() => void AppRouteFacade.pushMineWalletDetails(screen)}>
            <span className={styles.details}>{pick('明细', 'Details')}</span>
          </MvAppScaffoldAction>
        }
        body={user.data ? <Wallet payMethods={payMethods} isPaying={isPaying} /> : <Unknown />}
        bottomBar={
          <MineWalletBottomPurchaseBar
            {...purchaseBar}
            disabled={purchaseBar.disabled || !user.data}
            loading={user.data ? purchaseBar.loading : user.status === 'loading'}
          />
        }
      />
    </div>
  );
}

/** Until it is known whose wallet it is, and for a guest, who has none. */
function Unknown() {
  const screen = useScreen();
  const container = useContainer();
  // The page mounts this only when the profile has no data, so the status is enough to tell three
  // cases apart: loading, error, and otherwise a guest.
  const { status } = useWatch(currentUserProfileStateProvider);
  if (status === 'loading') return <MineWalletPageSkeleton />;
  // It is the profile that failed here, so the retry reloads the user. The wallet has not been
  // asked for yet.
  if (status === 'error')
    return <Failed onRetry={() => void container.read(currentUserActionsProvider).reload()} />;
  return (
    <Status>
      <EmptyView
        message={pick('请登录以享受全部功能。', 'Please login to enjoy full features.')}
        actionLabel={pick('登录', 'Login')}
        onAction={() => void AppRouteFacade.pushLogin(screen)}
      />
    </Status>
  );
}

/**
 * The props are picked from what the purchase hook returns, so their types follow the hook.
 */
function Wallet({
  payMethods,
  isPaying,
}: Pick<ReturnType<typeof useDiamondPurchase>, 'payMethods' | 'isPaying'>) {
  const container = useContainer();
  const { status, data } = useWatch(mineWalletControllerProvider);
  const controller = useHandle(mineWalletControllerProvider);
  // What was kept from last time is drawn first, and the refresh waits for a frame. The result of
  // afterFrame is handed to React as the cleanup of the effect.
  useEffect(() => afterFrame(() => void controller.refreshSilently()), [controller]);

  // The status matters only when there is nothing to show. A refresh that is slow or fails leaves
  // the packages on the page as long as the state still carries its data.
  if (!data)
    return status === 'error' ? (
      <Failed onRetry={() => container.invalidate(mineWalletControllerProvider)} />
    ) : (
      <MineWalletPageSkeleton />
    );
  // Paying makes the panel inert, with the packages and the pay methods in it, so the choice
  // cannot change under a running payment. The balance header lies outside the panel and is not
  // locked. An empty package list gives a note in place of the grid, and the pay methods remain.
  return (
    <MvPullToRefreshHost onRefresh={() => controller.refreshSilently()}>
      <MineWalletRechargeSection header={<MineWalletBalanceHeader />} isLocked={isPaying}>
        {data.packages.length > 0 ? (
          <MineWalletRechargePackageGrid
            packages={data.packages}
            selectedId={data.selectedPackageId}
            onSelect={(id) => controller.selectPackage(id)}
          />
        ) : (
          <EmptyView size="compact" message={pick('暂无可充值档位', 'No recharge packages available')} />
        )}
        <MineWalletPayMethodSection {...payMethods} />
      </MineWalletRechargeSection>
    </MvPullToRefreshHost>
  );
}

/**
 * Serves both a failed profile and a failed wallet, so the caller has to say what is tried again.
 */
function Failed({ onRetry }: { onRetry: () => void }) {
  return (
    <Status>
      <MvStateView state="error" message={pick('钱包加载失败', 'Failed to load wallet')} onAction={onRetry} />
    </Status>
  );
}

function Status({ children }: { children: ReactNode }) {
  return <MvScrollView className={styles.status}>{children}</MvScrollView>;
}
