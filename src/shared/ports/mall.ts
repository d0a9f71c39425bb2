/** Answered by the `connections.ts` of the mall's areas. */
import type { ListPage } from '@/core/state/paged-list';
import type { ScreenContext } from '@/router/screen-context';
import type { Passed } from '../routes/passed-records';
import { callsPort, valuePort } from './port';

/** Asks for an order as the lists show it. */
export type ReadOrderSummary = (orderId: string) => Promise<Passed<'MallOrderSummary'> | undefined>;
export const readOrderSummaryProvider = callsPort<ReadOrderSummary>(
  'readOrderSummaryProvider',
  async () => undefined,
);

/** A page of all the user's orders; `keyword` is part of a product's name, or empty. */
export type ReadOrderPage = (page: number, keyword: string) => Promise<ListPage<Passed<'MallOrderSummary'>>>;
export const readOrderPageProvider = callsPort<ReadOrderPage>('readOrderPageProvider');

/** A product with its variants, as its page shows it. */
export type ReadProduct = (prodId: string) => Promise<Passed<'MallProductDetailPageData'>>;
export const readProductProvider = callsPort<ReadProduct>('readProductProvider');

/** How many different things are in the cart; 0 until that is known. */
export const mallCartBadgeCountProvider = valuePort<number>('mallCartBadgeCountProvider', 0);

/** Has the cart read again, and with it its count. */
export const invalidateMallCartSummaryProvider = callsPort<() => Promise<void>>(
  'invalidateMallCartSummaryProvider',
  async () => {},
);

export interface ProductSheetQuestion {
  readonly prodId: string;
  /** What can be done with the chosen variant; `both` has two buttons. */
  readonly offers: 'buy' | 'cart' | 'both';
  /** The variant and how many of it are chosen at first. */
  readonly skuId?: string;
  readonly quantity?: number;
}

export interface ProductSheetAnswer {
  /** The variant that was chosen last; empty when the sheet never opened. */
  readonly skuId: string;
  readonly did: 'ordered' | 'addedToCart' | 'nothing';
}

/**
 * The sheet in which a product's variant and number are chosen and then bought or put into the cart. It asks guests to
 * sign in and says itself what can't be sold. Ends when it has closed.
 */
export const openProductSheetProvider = callsPort<
  (screen: ScreenContext, question: ProductSheetQuestion) => Promise<ProductSheetAnswer>
>('openProductSheetProvider', async () => ({ skuId: '', did: 'nothing' }));
