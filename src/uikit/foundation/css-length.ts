/** A length as style sheets write it; a number counts pixels. */
export function cssLength(length: number | string): string {
  return typeof length === 'number' ? `${length}px` : length;
}
