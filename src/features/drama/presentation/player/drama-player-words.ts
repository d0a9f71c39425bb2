import { pick } from '@/core/l10n/pick';

/** Nothing while the number isn't known. */
export const episodeLabel = (number: number): string =>
  number > 0 ? pick(`第${number}集`, `Episode ${number}`) : '';

export const titleOf = ({ title }: { readonly title: string }): string => title || pick('短剧', 'Drama');
