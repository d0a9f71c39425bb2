/*
 * Shows the signed-in user's balances and lets them recharge, place a trial order and pay for it.
 * Each of these actions ends by calling look, which asks the server again, so the figures come
 * from there and are not worked out on the page. Failures of any action pass through run and
 * appear as a toast. All local state belongs to one user id, because the inner component is
 * remounted when the id changes.
 */
import { useCallback, useEffect, useState } from 'react';
import { SingleFlight } from '@/core/async/single-flight';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  displayedDiamondBalanceProvider,
  syncDisplayedDiamondBalanceAfterMutation,
} from '@/shared/asset/diamond-balance';
import { showDiamondRechargeSheet } from '@/shared/asset/diamond-recharge-sheet';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { MallPayMethod } from '@/shared/payment/mall-pay-method';
import { PaymentList } from '@/shared/payment/payment-list';
import { mallOrderIntent } from '@/shared/payment/unified-payment';
import { UnifiedPaymentRunner } from '@/shared/payment/unified-payment-runner';
import { unifiedPaymentServiceProvider } from '@/shared/payment/unified-payment-service';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';
import { placeTrialOrder, type TrialOrder } from './place-trial-order';

/**
 * Order statuses without an entry are shown as blank.
 */
const orderStates: Readonly<Record<number, string>> = { 1: '待付款', 2: '已付款', 6: '已取消' };

/** What the ledger says of the user's money, and every way to change it. */
export function MoneyPage() {
  // Nothing of one account's is shown in another's, however late it comes.
  return <Money key={useWatch(currentUserIdProvider)} />;
}

function Money() {
  const screen = useScreen();
  const container = useContainer();
  const user = useWatch(currentUserProfileProvider);
  const diamonds = useWatch(displayedDiamondBalanceProvider);
  const payment = useWatch(unifiedPaymentServiceProvider);
  // Null means not yet fetched and is shown as blank, which keeps it apart from a real balance of
  // 0.00.
  const [cash, setCash] = useState<number | null>(null);
  const [order, setOrder] = useState<TrialOrder | null>(null);
  const [state, setState] = useState('');
  const [method, setMethod] = useState<MallPayMethod>('wechat');
  const [outcome, setOutcome] = useState('');
  // Kept in state so that each press of the pay button, under the one key 'pay', reaches the same
  // instance across renders.
  const [payments] = useState(() => new SingleFlight());

  // Reduced to a boolean so that look depends on being signed in and not on the profile object; a
  // new nickname would otherwise load everything again.
  const isGuest = user === null;
  // Refreshes in sequence: diamonds, then cash, then the order if a number is given. Guests return
  // before any request. A failure in an earlier step rejects and leaves the later ones undone.
  const look = useCallback(
    async (number?: string) => {
      if (isGuest) return;
      await syncDisplayedDiamondBalanceAfterMutation(container);
      const wallet = { assetCode: 'CASH', accountTypeCode: 'WALLET' } as const;
      const balance = await container.read(assetWalletApiProvider).getBalanceDetail(wallet);
      setCash(balance.availableBalance);
      if (!number) return;
      const found = await container.read(mallApiProvider).order.orderDetail({ orderNumber: number });
      // A missing order counts as status 0, which has no entry, so the text becomes empty. Status
      // 2 gives '已付款'.
      setState(orderStates[found?.status ?? 0] ?? '');
    },
    [container, isGuest],
  );
  // Takes work that has already started and handles only its rejection. The stable identity
  // matters because the effect below depends on it.
  const run = useCallback(
    (work: Promise<void>) => {
      work.catch((error) => MvToast.show(screen, error.message, { type: 'error' }));
    },
    [screen],
  );
  // Loads on mounting, and again when look changes, as it does when a guest becomes a user.
  useEffect(() => run(look()), [run, look]);

  const recharge = async () => {
    await showDiamondRechargeSheet(screen);
    await look();
  };
  // The order is stored before the refresh, so it can be paid even if the refresh fails.
  const buy = async () => {
    const placed = await placeTrialOrder(container);
    setOrder(placed);
    await look(placed.number);
  };
  // Shows '…' while the payment runs and then its raw status. The order is looked up again
  // whatever that status is, so the order line shows the server's view and the button shows the
  // payment's.
  const pay = async ({ number, amount }: TrialOrder) => {
    setOutcome('…');
    const { status } = await UnifiedPaymentRunner.runWithUnifiedMethod(
      screen,
      mallOrderIntent(number, amount),
      method,
    );
    setOutcome(status);
    await look(number);
  };

  // Worked out on each render from the watched service, with appleIap taken out of whatever it
  // offers.
  const methods = payment.availableMethods(mallOrderIntent('', 0)).filter((one) => one !== 'appleIap');
  return (
    <MvAppScaffold title="钱" backgroundMode="twoColors">
      <MvTileGroup borderRadius={mvRadius.medium} showDividers>
        <MineActionTile
          title="账号"
          value={user?.nickName ?? '游客'}
          onTap={() => AppRouteFacade.pushLogin(screen)}
        />
        <MineActionTile title="钻石" value={String(diamonds)} onTap={() => run(recharge())} />
        <MineActionTile title="余额" value={cash === null ? '' : cash.toFixed(2)} onTap={() => run(look())} />
        <MineActionTile
          title="订单"
          value={order ? `¥${order.amount.toFixed(2)} ${state}` : '下一单'}
          onTap={() => run(buy())}
        />
      </MvTileGroup>
      {order && (
        <>
          <br />
          <MvTileGroup borderRadius={mvRadius.medium}>
            <PaymentList selected={method} onChanged={setMethod} methods={methods} />
          </MvTileGroup>
          <br />
          <MvButton
            size="large"
            width={Number.POSITIVE_INFINITY}
            label={`付款 ${outcome}`}
            onPressed={() => run(payments.run('pay', () => pay(order)))}
          />
        </>
      )}
    </MvAppScaffold>
  );
}
