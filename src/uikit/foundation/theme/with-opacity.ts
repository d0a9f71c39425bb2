/** A colour at an opacity of its own: `withOpacity(mvColor.primary, 0.06)`. */
export function withOpacity(color: string, opacity: number): string {
  return `rgb(from ${color} r g b / ${opacity})`;
}
