/** An amount's digits without any grouping, apart where its decimals begin: 1234.5 is 1234 and .50. */
export function splitPrice(amount: number, decimals: number): readonly [whole: string, rest: string] {
  const places = Math.max(0, Math.min(decimals, 2));
  const unit = 10 ** places;
  const size = Math.abs(amount);
  // By its parts, since a product of the whole would round other halves.
  const smallest = Math.trunc(size) * unit + Math.round((size % 1) * unit);
  const sign = amount < 0 ? '-' : '';
  const rest = places > 0 ? `.${String(smallest % unit).padStart(places, '0')}` : '';
  return [`${sign}${Math.trunc(smallest / unit)}`, rest];
}
