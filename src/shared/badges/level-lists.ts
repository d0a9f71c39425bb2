/** The levels that users and anchors can reach, with what shows each of them. The service is asked once. */
import {
  type AnchorLevelDto,
  type LevelApi,
  levelApiProvider,
  type ScoreLevelItemDto,
} from '@/core/network/api/user/level-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsync, type Ref } from '@/core/state/provider';

export const scoreLevelListProvider = provideAsync<readonly ScoreLevelItemDto[]>(
  'scoreLevelListProvider',
  (ref) => apiOfThisConnection(ref).getScoreLevelList(),
  { keep: 'account' },
);

export const anchorLevelListProvider = provideAsync<readonly AnchorLevelDto[]>(
  'anchorLevelListProvider',
  (ref) => apiOfThisConnection(ref).getAnchorLevelList(),
  { keep: 'account' },
);

/** What could not be had without a connection is asked for again when there is one. */
function apiOfThisConnection(ref: Ref): LevelApi {
  ref.watch(networkReachabilityRecoveryProvider);
  return ref.handle(levelApiProvider);
}
