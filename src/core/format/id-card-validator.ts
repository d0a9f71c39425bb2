/**
 * Checks the length, the form, the birth date and the check character in this order, and reports
 * the first fault. Each step relies on the one before: the date needs the captured parts, and the
 * sum needs seventeen digits.
 */
export type IdCardFault = 'length' | 'format' | 'date' | 'checksum';

/**
 * Takes only a capital X, so the text must be in upper case by then. Day 31 passes in every month
 * here.
 */
const FORM = /^\d{6}((?:19|20)\d{2})(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]$/;
const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
const CHECK_CHARACTERS = '10X98765432';

/** Mainland identity card numbers (GB 11643). */
export const IdCardValidator = {
  /** What is wrong with the number; null when it is valid. */
  validate(text: string): IdCardFault | null {
    const number = text.trim().toUpperCase();
    if (number.length !== 18) return 'length';
    const [, year, month, day] = FORM.exec(number)?.map(Number) ?? [];
    if (!year || !month || !day) return 'format';
    // The month counts from 1 but `Date.UTC` counts from 0, so day 0 is the last of the month
    // meant: 1900 and 2 give 28.
    if (day > new Date(Date.UTC(year, month, 0)).getUTCDate()) return 'date';
    // For 11010519491231002X the sum is 167, which leaves 2 when divided by 11, and the character
    // at 2 is X.
    const sum = WEIGHTS.reduce((total, weight, at) => total + weight * Number(number[at]), 0);
    return CHECK_CHARACTERS[sum % 11] === number[17] ? null : 'checksum';
  },
};
