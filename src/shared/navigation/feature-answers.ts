/**
 * What the ways through the app ask of features. A feature answers with an override in `app/connections/`; until it
 * does, everybody is let through, or sees where the way will lead.
 */
import type { ComponentType } from 'react';
import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { placeholder } from '../placeholder/placeholder';
import { CustomerServiceRoute } from '../routes/customer-service-routes';
import type { Passed } from '../routes/passed-records';
import type { RouteRegistry } from './protocol/route-registry';

const kept = { keep: 'app' } as const;

/** An update is out without which the app must not be used. */
export const requiresForceGateProvider = provide<boolean>('requiresForceGateProvider', () => false, kept);

export const youthModeEnabledProvider = provide<boolean>('youthModeEnabledProvider', () => false, kept);

/** "loading" while nobody can tell yet; a failure to find out counts as "signedOut". */
export type SignInState = 'loading' | 'signedIn' | 'signedOut';
export const signInStateProvider = provide<SignInState>('signInStateProvider', () => 'loading', kept);

/** What is wrong with the network now, able to tell the user about itself; null while nothing is. */
export interface NetworkFeedback {
  present(screen: ScreenContext): void;
}
export const pendingNetworkFeedbackProvider = provide<NetworkFeedback | null>(
  'pendingNetworkFeedbackProvider',
  () => null,
  kept,
);

/** The service has private chat switched on. */
export const privateChatEnabledProvider = provide<boolean>('privateChatEnabledProvider', () => true, kept);

/** Asks for a user's home page; null when there is none. */
export type ReadUserHomePage = (userId: string) => Promise<{ readonly status: number | null } | null>;
export const readUserHomePageProvider = provide<ReadUserHomePage>(
  'readUserHomePageProvider',
  () => async () => ({ status: null }),
  kept,
);

/** Asks for an order as the lists show it. */
export type ReadOrderSummary = (orderId: string) => Promise<Passed<'MallOrderSummary'> | undefined>;
export const readOrderSummaryProvider = provide<ReadOrderSummary>(
  'readOrderSummaryProvider',
  () => async () => undefined,
  kept,
);

/** Leads to customer service outside the mall, and ends when the user has been led there or has declined. */
export const customerServiceEntryProvider = provide<(screen: ScreenContext) => Promise<void>>(
  'customerServiceEntryProvider',
  () => async (screen) => {
    await screen.push(CustomerServiceRoute.to({}));
  },
  kept,
);

/** The income pages that no location leads to. */
export interface TransactionDetailPages {
  readonly clanChief: () => Promise<ComponentType>;
  /** Of the account PARTNER_WALLET. */
  readonly partner: () => Promise<ComponentType>;
}
export const transactionDetailPagesProvider = provide<TransactionDetailPages>(
  'transactionDetailPagesProvider',
  () => ({
    clanChief: placeholder('家族长交易明细', 'Clan chief transactions'),
    partner: placeholder('合伙人交易明细', 'Partner transactions'),
  }),
  kept,
);

/** Adds a feature's resolvers to the registry of links into the app. All are fetched with the first such link. */
export type RouteResolverRegistrar = (registry: RouteRegistry) => void;
export const routeResolverRegistrarsProvider = provide<() => Promise<readonly RouteResolverRegistrar[]>>(
  'routeResolverRegistrarsProvider',
  () => async () => [],
  kept,
);
