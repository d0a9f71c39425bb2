/** A mobile number with its middle hidden. What is too short for one is shown as it is, without its blanks. */
export function maskMobile(text: string): string {
  const number = text.replace(/\s+/g, '');
  if (/^\d{3}\*{4}\d{4}$/.test(number)) return number;
  const digits = number.replace(/\D/g, '');
  return digits.length < 7 ? number : `${digits.slice(0, 3)}****${digits.slice(-4)}`;
}
