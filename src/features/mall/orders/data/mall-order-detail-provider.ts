import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsyncFamily } from '@/core/state/provider';
import { checkoutRepositoryProvider } from '../../checkout/data/checkout-repository';
import type { MallOrderDetail } from '../../shop/domain/order';
import type { MallOrderDeliveryPackage } from '../../shop/domain/parcel';
import { openOrderListsProvider, tellOrderLists } from './order-lists';
import { orderRepositoryProvider } from './order-repository';

/** A whole order, by its number: one reading for all who show it, of which its cards in the lists hear, too. */
export const mallOrderDetailProvider = provideAsyncFamily(
  'mallOrderDetailProvider',
  async (ref, orderNumber: string): Promise<MallOrderDetail> => {
    // Read anew when the network is back: nobody knows what has become of it meanwhile.
    ref.watch(networkReachabilityRecoveryProvider);
    const order = await ref.container.read(orderRepositoryProvider).loadOrderDetail(orderNumber);
    if (ref.isCurrent) tellOrderLists(ref.container.read(openOrderListsProvider), order);
    return order;
  },
  { of: 'account' },
);

/** Its parcels. Those that were known stay when they can't be read anew, and nobody is told. */
export const mallOrderDeliveryPackagesProvider = provideAsyncFamily(
  'mallOrderDeliveryPackagesProvider',
  (ref, orderNumber: string): Promise<readonly MallOrderDeliveryPackage[]> => {
    ref.watch(networkReachabilityRecoveryProvider);
    return ref.container.read(orderRepositoryProvider).loadOrderDeliveryPackages(orderNumber);
  },
  { of: 'account' },
);

/** Until when it can be paid. Fails when there is nothing to pay any more. */
export const mallOrderPayInfoProvider = provideAsyncFamily(
  'mallOrderPayInfoProvider',
  (ref, orderNumber: string) => {
    ref.watch(networkReachabilityRecoveryProvider);
    return ref.container.read(checkoutRepositoryProvider).loadOrderPayInfo(orderNumber);
  },
  { of: 'account' },
);
