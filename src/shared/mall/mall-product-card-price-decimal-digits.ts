/** How many decimals the price on a card needs: no more than say something. */
export function mallProductCardPriceDecimalDigits(price: number): 0 | 1 | 2 {
  const cents = Math.round(Math.abs(price) * 100);
  if (cents % 100 === 0) return 0;
  return cents % 10 === 0 ? 1 : 2;
}
