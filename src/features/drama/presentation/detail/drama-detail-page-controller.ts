import { Log } from '@/core/log/log';
import { provideAsyncFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { dramaRepositoryProvider } from '../../data/drama-repository';
import type { DramaDetail, DramaEpisode } from '../../domain/drama';

export interface DramaDetailPageState {
  readonly detail: DramaDetail;
  /** Null when they couldn't be had. */
  readonly episodes: readonly DramaEpisode[] | null;
}

/** A drama whose episodes are all locked can be opened as well: the player says so. */
export const firstPlayableEpisode = ({ episodes }: DramaDetailPageState): DramaEpisode | undefined =>
  episodes?.find(({ isWatch }) => isWatch) ?? episodes?.[0];

const orNull = (error: unknown): null => {
  Log.w('[DramaDetail] 部分内容加载失败', error);
  return null;
};

export const dramaDetailPageControllerProvider = provideAsyncFamily(
  'dramaDetailPageControllerProvider',
  async (ref, dramaId: string): Promise<DramaDetailPageState> => {
    // Who may watch which episode.
    ref.watch(currentUserIdProvider);
    const repository = ref.handle(dramaRepositoryProvider);
    const loadingEpisodes = repository.getDramaEpisodes(dramaId, 'silent').catch(orNull);
    const detail = await repository.getDramaDetail(dramaId);
    return { detail, episodes: await loadingEpisodes };
  },
);

/** Others of a drama's kind; null when they couldn't be had. Its page is there before them. */
export const dramaRecommendationsProvider = provideAsyncFamily(
  'dramaRecommendationsProvider',
  (ref, { dramaId, categoryId }: { readonly dramaId: string; readonly categoryId: string | undefined }) =>
    ref.handle(dramaRepositoryProvider).getRecommendations(dramaId, categoryId, 'silent').catch(orNull),
);
