/*
 * Puts the cart together from shared state: rows and a bottom bar once a signed-in user has lines
 * or expired lines, otherwise a waiting, failed or empty view. The page owns the managing mode and
 * the chosen expired lines and hands the same object to the rows and the bar, so the two can't
 * disagree. Pending edits are flushed when the page goes or the app leaves the foreground, and the
 * cart is invalidated on entry.
 */
import { useCallback, useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { useContainer, useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { useOnTop, useScreen } from '@/router/use-screen';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { GuessYouLikeSliver } from '../../goods/presentation/guess-you-like/guess-you-like-sliver';
import {
  cartBadgeCountProvider,
  cartEditsProvider,
  cartProvider,
  expiredCartLinesProvider,
  readCartAgain,
  shownCartProvider,
} from '../data/cart';
import { cartRepositoryProvider } from '../data/cart-repository';
import { MallCartBottomBar } from './mall-cart-bottom-bar';
import styles from './mall-cart-page.module.css';
import { MallCartRows } from './mall-cart-rows';

export function MallCartPage() {
  const container = useContainer();
  const edits = useHandle(cartEditsProvider);
  const isSignedIn = useWatch(signInStateProvider) === 'signedIn';
  const count = useWatch(cartBadgeCountProvider);
  const hasLines = useWatch(shownCartProvider, ({ data }) => (data?.lines.length ?? 0) > 0);
  const hasExpired = useWatch(expiredCartLinesProvider, ({ data }) => (data?.length ?? 0) > 0);
  const hasContent = isSignedIn && (hasLines || hasExpired);
  const [isManaging, setManaging] = useState(false);
  const [chosenExpired, setChosenExpired] = useState<readonly string[]>([]);
  // Without content there is neither a button to end the mode nor a row to choose, so isManaging
  // alone doesn't count.
  const manages = isManaging && hasContent;

  // Quantities are kept here until somebody needs them. Nothing is left behind.
  const send = useCallback(() => void edits.flush(), [edits]);
  // The effect does nothing on mount. It returns send as its cleanup, so the flush runs when the
  // page is unmounted.
  useEffect(() => send, [send]);
  useListen(appLifecycleProvider, (state) => state !== 'resumed' && state !== 'inactive' && send());

  // It may have been filled on another phone since it was read, and prices change.
  useEffect(() => {
    // A read under way is new enough and isn't started over. A cart that has no state yet passes
    // the test too, since undefined isn't 'loading'.
    if (container.peek(cartProvider)?.status !== 'loading') container.invalidate(cartProvider);
  }, [container]);

  const isOnTop = useOnTop();
  // The cart counts as seen only when its data is there and no other screen covers this one. Both
  // can come last, so there are two triggers below.
  const look = useCallback(() => {
    const isRead = container.peek(cartProvider)?.status === 'data';
    if (isRead && isOnTop) container.read(cartRepositoryProvider).noteSeen();
  }, [container, isOnTop]);
  // Covers coming back on top with a cart that was read before: isOnTop changes, so look is a new
  // function and the effect runs again.
  useEffect(look, [look]);
  useListen(cartProvider, look);

  const manage = (next: boolean) => {
    setManaging(next);
    // Ending the mode drops the choice, so the next round of managing doesn't start with lines
    // ticked earlier.
    if (!next) setChosenExpired([]);
  };
  const chosen = { manages, chosenExpired, onChooseExpired: setChosenExpired };
  return (
    <MvAppScaffold
      title={isSignedIn && count > 0 ? pick(`购物车(${count})`, `Cart (${count})`) : pick('购物车', 'Cart')}
      titleCentered={false}
      backgroundMode="mallCart"
      actions={
        hasContent && (
          <MvAppScaffoldAction onTap={() => manage(!manages)}>
            {manages ? pick('完成', 'Done') : pick('管理', 'Manage')}
          </MvAppScaffoldAction>
        )
      }
      body={hasContent ? <MallCartRows {...chosen} /> : <NoRows />}
      bottomBar={hasContent && <MallCartBottomBar {...chosen} onManaged={() => manage(false)} />}
    />
  );
}

function NoRows() {
  const screen = useScreen();
  const container = useContainer();
  const signIn = useWatch(signInStateProvider);
  // Data wins over the status: when an empty cart is read again, or that fails, the empty view
  // stays instead of a spinner or an error.
  const status = useWatch(shownCartProvider, ({ status, data }) => (data ? 'data' : status));
  // False when not signed out, and spreading false adds no props, so the button is offered to
  // signed-out users only.
  const invitation = signIn === 'signedOut' && {
    actionLabel: pick('登录查看购物车', 'Sign in to view your cart'),
    onAction: () => void AppRouteFacade.pushLogin(screen),
  };
  if (signIn === 'loading' || status === 'loading') return <MvStateView state="loading" message="" />;
  if (status === 'error')
    return (
      <MvStateView
        state="error"
        message={pick('购物车加载失败', 'Could not load cart')}
        onAction={() => readCartAgain(container)}
      />
    );
  return (
    <MvPullToRefreshHost onRefresh={() => container.refresh(cartProvider)}>
      <MvScrollView>
        <div className={styles.empty}>
          <EmptyView
            picture={AppSvgIcon.mallCartYet}
            message={pick('购物车空空如也~', 'Your cart is empty')}
            {...invitation}
          />
        </div>
        <GuessYouLikeSliver />
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}
