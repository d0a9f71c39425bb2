/** Pixels, or a CSS length such as `w(12)`. */
export type Length = number | string;

/** For where a length is only a part of the CSS text; a style takes either as it is. */
export function cssLength(length: Length): string {
  return typeof length === 'number' ? `${length}px` : length;
}
