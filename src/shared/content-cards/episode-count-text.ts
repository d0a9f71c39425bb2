import { pick } from '@/core/l10n/pick';

/** How many episodes a drama has. One that is complete gets no more. */
export function episodeCountText(count: number, isComplete = false): string {
  const episodes = pick(`共${count}集`, count === 1 ? '1 episode' : `${count} episodes`);
  return isComplete ? pick(`已完结 ${episodes}`, `Completed · ${episodes}`) : episodes;
}
