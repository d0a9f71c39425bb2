/*
 * Lists the user's addresses, either to look after them or to choose one for an order. The frame
 * with its title and the button for a new address is drawn for everybody, but the button only for
 * those signed in; the list sits in a component of its own inside the sign-in guard. A choice
 * isn't returned through the route: it is written to the shared chosen id, and then the page
 * closes. Whoever opened the page finds it there.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { MallEditAddressRoute } from '@/shared/routes/mall-routes';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { addressListProvider, readAddressesAgain } from '../../data/address-list';
import { checkoutAddressProvider, chosenAddressIdProvider } from '../../data/checkout-address';
import { AddressCard } from './address-card';
import styles from './mall-addresses-page.module.css';

/**
 * With nine addresses the editor still opens for the tenth; with ten the user gets the toast
 * instead.
 */
const MOST_ADDRESSES = 10;

/**
 * Two separate flags from the route. The first lets the cards be picked; the second changes the
 * title and shows which address is the current one. A page that should do both needs both, as the
 * checkout flow passes them for the buy-now sheet.
 */
interface Picking {
  readonly selectForCheckout?: boolean | undefined;
  readonly selectForBuyNowSheet?: boolean | undefined;
}

/** The user's addresses, to be kept or to choose one for an order. */
export function MallAddressesPage({ params }: Pick<PageProps<Picking>, 'params'>) {
  const screen = useScreen();
  const isSignedIn = useWatch(signInStateProvider) === 'signedIn';
  // Counts as 0 as long as there is no data, so a list that hasn't come yet doesn't stop anybody
  // from adding an address.
  const count = useWatch(addressListProvider, ({ data }) => data?.length ?? 0);
  const add = () => {
    if (count < MOST_ADDRESSES) void screen.push(MallEditAddressRoute.to({}));
    else
      MvToast.show(
        screen,
        pick(`最多保存 ${MOST_ADDRESSES} 个收货地址`, `You can save up to ${MOST_ADDRESSES} addresses`),
      );
  };
  return (
    <MvAppScaffold
      title={
        params.selectForBuyNowSheet
          ? pick('选择收货地址', 'Select shipping address')
          : pick('收货地址', 'Shipping addresses')
      }
      backgroundMode="mallOrder"
      body={
        <ForSignedIn invitation={pick('登录后可管理收货地址', 'Sign in to manage addresses')}>
          <Addresses {...params} />
        </ForSignedIn>
      }
      bottomBar={isSignedIn && <MainActBar label={pick('+ 新建地址', '+ New address')} onPressed={add} />}
    />
  );
}

/**
 * Stands apart from the page so that its hooks, among them the one that reads the list again, run
 * only once the guard renders its children. Moved up into the page, they would run for guests too.
 */
function Addresses({ selectForCheckout, selectForBuyNowSheet }: Picking) {
  const screen = useScreen();
  const container = useContainer();
  // The address the order would go to at the moment, which needn't be one that was chosen by hand.
  // It is compared with each card's id for the box.
  const current = useWatch(checkoutAddressProvider, ({ data }) => data?.addrId);
  const chosen = useHandle(chosenAddressIdProvider);
  // Asks for the list anew when the page opens, as what is held may be from an earlier visit.
  useEffect(() => readAddressesAgain(container), [container]);
  // The id is set before the page closes, so that whoever waits for the page to end already finds
  // the new choice.
  const choose = (addrId: string) => {
    chosen.choose(addrId);
    screen.close();
  };
  // An empty list is still wrapped in the scroll view and the refresh host, so pulling works there
  // as well. Without the buy-now flag each card gets null and shows no box; without the checkout
  // flag it gets no pick callback.
  return (
    <LoadedView
      provider={addressListProvider}
      failedMessage={pick('地址加载失败', 'Failed to load addresses')}
    >
      {(addresses) => (
        <MvPullToRefreshHost onRefresh={() => container.refresh(addressListProvider)}>
          <MvScrollView className={styles.list}>
            {addresses.length === 0 && (
              <EmptyView
                picture={AppSvgIcon.addressEmpty}
                message={pick('你还没有添加收货地址', 'You haven’t added a shipping address yet')}
              />
            )}
            {addresses.map((address) => (
              <AddressCard
                key={address.addrId}
                address={address}
                isCurrent={selectForBuyNowSheet ? address.addrId === current : null}
                onPick={selectForCheckout ? () => choose(address.addrId) : undefined}
              />
            ))}
          </MvScrollView>
        </MvPullToRefreshHost>
      )}
    </LoadedView>
  );
}
