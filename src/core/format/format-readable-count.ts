const WAN = 10_000;
const YI = 100_000_000;

/** A count as it stands beside an icon: in 万 from ten thousand on, in 亿 from a hundred million on. */
export function formatReadableCount(count: number): string {
  if (count < 0) return `-${formatReadableCount(-count)}`;
  if (count < WAN) return String(count);
  // Turned back into a number, a text loses its trailing zeros.
  if (count < 10 * WAN) return `${Number((count / WAN).toFixed(2))}万`;
  if (count < YI) return `${Math.floor(count / WAN)}万`;
  return `${Number((count / YI).toFixed(1))}亿`;
}
