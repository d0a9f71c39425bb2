/** Where the user stands on both ladders. The ladders themselves are in `shared/badges/level-lists.ts`. */
import { AnchorLevelInfoDto, levelApiProvider } from '@/core/network/api/user/level-api';
import { provideAsync } from '@/core/state/provider';

const kept = { keep: 'account' } as const;

export const scoreLevelInfoProvider = provideAsync(
  'scoreLevelInfoProvider',
  (ref) => ref.handle(levelApiProvider).getScoreLevelInfo(),
  kept,
);

/** Who is no anchor has nothing yet. */
export const anchorLevelInfoProvider = provideAsync(
  'anchorLevelInfoProvider',
  async (ref) => (await ref.handle(levelApiProvider).getAnchorLevelInfo()) ?? AnchorLevelInfoDto.fromJson({}),
  kept,
);

export const anchorLevelShortListProvider = provideAsync(
  'anchorLevelShortListProvider',
  (ref) => ref.handle(levelApiProvider).getAnchorLevelShortList(),
  kept,
);
