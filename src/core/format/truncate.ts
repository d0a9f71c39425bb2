/** Long names and numbers in narrow places, whatever the font. */
export function truncateMiddle(text: string): string {
  return text.length <= 12 ? text : `${text.slice(0, 6)}...${text.slice(-6)}`;
}

export function truncateEnd(text: string): string {
  return text.length <= 10 ? text : `${text.slice(0, 10)}...`;
}
