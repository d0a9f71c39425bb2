/*
 * Shows the shipping cost as a checkout row, where 0.009 or less counts as free: 0.005 reads as
 * free, 0.01 as a price.
 */
import { pick } from '@/core/l10n/pick';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { CheckoutRow } from './checkout-row';

export function ShippingRow({ amount }: { amount: number }) {
  return (
    <CheckoutRow
      label={pick('运费', 'Shipping')}
      value={amount > 0.009 ? <MvPrice price={amount} style={PLAIN} /> : pick('包邮', 'Free shipping')}
    />
  );
}

const PLAIN = { fontSize: 14, color: 'inherit' };
