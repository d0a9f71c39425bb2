/*
 * Answers two shared mall ports from the cart's data, which is imported through a function instead
 * of up front.
 */
import { invalidateMallCartSummaryProvider, mallCartBadgeCountProvider } from '@/shared/ports/mall';
import { answer } from '@/shared/ports/port';

const cart = () => import('./data/cart');

export const connections = [
  answer(mallCartBadgeCountProvider, cart, ({ cartBadgeCountProvider }, ref) =>
    ref.watch(cartBadgeCountProvider),
  ),
  answer(invalidateMallCartSummaryProvider, cart, ({ readCartAgain }, { container }) => async () => {
    // The result isn't awaited, so the caller's promise doesn't wait for the new cart.
    readCartAgain(container);
  }),
];
