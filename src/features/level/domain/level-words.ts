import { pick } from '@/core/l10n/pick';

const MANY = 100_000;
const WAN = 10_000;

export const levelText = (level: number | null) => pick(`${level ?? 0}级`, `Lv.${level ?? 0}`);

export const levelsFailed = () =>
  pick('等级加载失败，请稍后重试', 'Failed to load the levels. Please try again.');

/** Above 100,000 in whole ten-thousands. */
export function experienceText(growth: number | null): string {
  const needed = growth ?? 0;
  const short = Math.floor(needed / WAN);
  return needed > MANY ? pick(`${short}万经验`, `${short}0k`) : pick(`${needed}经验`, `${needed} XP`);
}

/** From the lowest on; the list itself stays as it is. */
export const byLevel = <L extends { readonly level: number | null }>(levels: readonly L[]): readonly L[] =>
  levels.toSorted((a, b) => (a.level ?? 0) - (b.level ?? 0));
