/** Amounts of money as texts. */
export const AmountFormatter = {
  /** An amount in yuan with up to four decimals and no trailing zeros. */
  payAmountYuan(amount: number): string {
    const rounded = Math.round(Math.abs(amount) * 10_000) / 10_000;
    return amount < 0 && rounded > 0 ? `-${rounded}` : String(rounded);
  },

  /** The whole part, in groups of three digits. */
  amount(amount: number): string {
    return String(Math.trunc(amount) + 0).replace(/\B(?=(\d{3})+$)/g, ',');
  },
};
