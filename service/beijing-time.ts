/** A moment as the service writes it: 2024-05-01 10:00:00, in Beijing; nothing for a moment that hasn't come. */
export function beijingTime(at: number | null | undefined): string {
  if (at == null) return '';
  return new Date(at + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');
}
