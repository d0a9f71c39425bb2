/** The levels that users and anchors can reach, with what shows each of them. The service is asked once. */
import { type AnchorLevelDto, levelApiProvider, type ScoreLevelItemDto } from '@/core/network/api/level-api';
import { provideAsync } from '@/core/state/provider';

export const scoreLevelListProvider = provideAsync<readonly ScoreLevelItemDto[]>(
  'scoreLevelListProvider',
  (ref) => ref.handle(levelApiProvider).getScoreLevelList(),
  { keep: 'account' },
);

export const anchorLevelListProvider = provideAsync<readonly AnchorLevelDto[]>(
  'anchorLevelListProvider',
  (ref) => ref.handle(levelApiProvider).getAnchorLevelList(),
  { keep: 'account' },
);
