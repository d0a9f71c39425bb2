/**
 * The levels that users and anchors can reach, with what shows each of them. The service is asked once; until it has
 * answered, and without a connection, the device's last ones stand beside the names.
 */
import { each } from '@/core/json/record';
import {
  AnchorLevelDto,
  type LevelApi,
  levelApiProvider,
  ScoreLevelItemDto,
} from '@/core/network/api/user/level-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { provideAsync, type Ref } from '@/core/state/provider';
import { cacheManagerProvider } from '@/core/storage/cache-manager';

export const scoreLevelListProvider = provideAsync<readonly ScoreLevelItemDto[]>(
  'scoreLevelListProvider',
  (ref) => levels(ref, 'user', each(ScoreLevelItemDto), (api) => api.getScoreLevelList()),
  { keep: 'account' },
);

export const anchorLevelListProvider = provideAsync<readonly AnchorLevelDto[]>(
  'anchorLevelListProvider',
  (ref) => levels(ref, 'anchor', each(AnchorLevelDto), (api) => api.getAnchorLevelList()),
  { keep: 'account' },
);

type Levels<T> = readonly T[];

async function levels<T>(
  ref: Ref<AsyncValue<Levels<T>>>,
  whose: string,
  decoder: (json: unknown) => Levels<T>,
  ask: (api: LevelApi) => Promise<Levels<T>>,
): Promise<Levels<T>> {
  // What could not be had without a connection is asked for again when there is one.
  ref.watch(networkReachabilityRecoveryProvider);
  const api = ref.handle(levelApiProvider);
  const answers = ref.handle(cacheManagerProvider).watchRefreshIntervalCache({
    key: `levels:${whose}:v1`,
    fetcher: () => ask(api),
    decoder,
    encoder: (list) => list,
    forceRefresh: true,
  });
  let newest: Levels<T> = [];
  for await (newest of answers) ref.set(AsyncValue.data(newest));
  return newest;
}
