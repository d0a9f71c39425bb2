/** In yuan. */
export const presetAmounts = [100, 500, 1000] as const;

/** The smallest preset that there is enough for; below it, all that there is. */
export const defaultAmount = (available: number): number => {
  const whole = Math.floor(available);
  return presetAmounts.find((preset) => preset <= whole) ?? Math.max(0, whole);
};

/** What the service will give: it only knows whole diamonds. */
export const diamondsFor = (cashAmount: number, rate: number): number =>
  rate > 0 ? Math.floor(cashAmount * rate) : 0;
