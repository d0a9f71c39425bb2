/** What a quantity may be, and how to read a typed one. */
const MOST = 999;

export function effectiveMaxQty(max: number): number {
  return Math.max(1, Math.min(max, MOST));
}

export function effectiveMinQty(min: number): number {
  return Math.max(0, min);
}

const FULL_WIDTH_OFFSET = '０'.charCodeAt(0) - '0'.charCodeAt(0);

/** The digits of a text. Chinese keyboards write full-width ones. */
export function digitsOf(text: string): string {
  return text
    .replace(/[０-９]/g, (digit) => String.fromCharCode(digit.charCodeAt(0) - FULL_WIDTH_OFFSET))
    .replace(/\D/g, '');
}

/** What was typed, brought into range; the old value when that is no quantity. */
export function typedQty(text: string, value: number, max: number): number {
  const typed = Number(digitsOf(text));
  return Math.max(1, Math.min(typed >= 1 ? typed : value, effectiveMaxQty(max)));
}
