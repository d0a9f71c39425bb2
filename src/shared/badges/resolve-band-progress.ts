import type { ScoreLevelInfoDto } from '@/core/network/api/user/level-api';

export interface BandProgress {
  readonly level: number;
  /** Null at the top. */
  readonly next: {
    readonly level: number;
    /** From 0 to 1. */
    readonly fraction: number;
    readonly missing: number;
    /** What has been gained of what the level takes. */
    readonly gained: number;
    readonly span: number;
  } | null;
}

/** How far the user has come within their level. */
export function resolveBandProgress({
  currentLevel,
  totalGrowth,
  userLevelDetailDto,
}: ScoreLevelInfoDto): BandProgress {
  const start = Math.max(userLevelDetailDto?.needGrowth ?? 0, 0);
  const end = userLevelDetailDto?.nextNeedGrowth ?? 0;
  const total = Math.max(totalGrowth ?? 0, 0);
  const level = Math.max(currentLevel ?? 0, 0);
  if (start >= end) return { level, next: null };
  const span = end - start;
  const gained = Math.min(span, Math.max(0, total - start));
  const next = { level: level + 1, fraction: gained / span, missing: Math.max(end - total, 0), gained, span };
  return { level, next };
}
