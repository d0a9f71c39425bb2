/*
 * Runs the progress within a level through three cases, from the service's JSON to the result.
 */
import { expect, it } from 'vitest';
import { ScoreLevelInfoDto } from '@/core/network/api/user/level-api';
import { resolveBandProgress } from './resolve-band-progress';

// 900 has gained 400 of 500, which is 0.8. 1200 is held at 500 of 500. Equal ends leave no next
// level.
it.each([
  [900, 500, 1000, { level: 3, next: { level: 4, fraction: 0.8, missing: 100, gained: 400, span: 500 } }],
  [1200, 500, 1000, { level: 3, next: { level: 4, fraction: 1, missing: 0, gained: 500, span: 500 } }],
  [900, 500, 500, { level: 3, next: null }],
])('%i between %i and %i', (totalGrowth, needGrowth, nextNeedGrowth, progress) => {
  const info = { currentLevel: 3, totalGrowth, userLevelDetailDto: { needGrowth, nextNeedGrowth } };
  expect(resolveBandProgress(ScoreLevelInfoDto.fromJson(info))).toEqual(progress);
});
