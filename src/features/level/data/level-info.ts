/** Where the user stands on both ladders. The ladders themselves are in `shared/badges/level-lists.ts`. */
import { levelApiProvider } from '@/core/network/api/user/level-api';
import { provideAsync } from '@/core/state/provider';

const kept = { keep: 'account' } as const;

export const scoreLevelInfoProvider = provideAsync(
  'scoreLevelInfoProvider',
  (ref) => ref.handle(levelApiProvider).getScoreLevelInfo(),
  kept,
);

/** Null for who is no anchor. */
export const anchorLevelInfoProvider = provideAsync(
  'anchorLevelInfoProvider',
  (ref) => ref.handle(levelApiProvider).getAnchorLevelInfo(),
  kept,
);

export const anchorLevelShortListProvider = provideAsync(
  'anchorLevelShortListProvider',
  (ref) => ref.handle(levelApiProvider).getAnchorLevelShortList(),
  kept,
);
