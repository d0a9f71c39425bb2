/** Milliseconds as a film's clock: 05:07, or 1:05:07. */
export function filmTime(ms: number): string {
  // Part seconds are dropped, not rounded: 307_999 ms is 307 s, so 05:07. Less than nothing counts
  // as 0.
  const seconds = Math.max(0, Math.floor(ms / 1000));
  const hours = Math.floor(seconds / 3600);
  const [m, s] = [Math.floor(seconds / 60) % 60, seconds % 60].map((part) => String(part).padStart(2, '0'));
  return hours > 0 ? `${hours}:${m}:${s}` : `${m}:${s}`;
}
