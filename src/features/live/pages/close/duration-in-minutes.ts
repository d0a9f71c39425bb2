/** A broadcast of less than a minute counts as one. */
export function durationInMinutes(counted: number, start: Date | null, end: Date | null): number {
  if (counted > 0) return counted;
  const ms = start && end ? end.getTime() - start.getTime() : 0;
  return ms < 1000 ? 0 : Math.max(1, Math.floor(ms / 60_000));
}
