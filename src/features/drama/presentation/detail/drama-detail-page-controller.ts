import { Log } from '@/core/log/log';
import { provideAsyncFamily } from '@/core/state/provider';
import { dramaRepositoryProvider } from '../../data/drama-repository';
import type { DramaDetail, DramaEpisode, DramaRecommendation } from '../../domain/drama';

export interface DramaDetailPageState {
  readonly detail: DramaDetail;
  /** These and the recommendations are null when they couldn't be had. */
  readonly episodes: readonly DramaEpisode[] | null;
  readonly recommendations: readonly DramaRecommendation[] | null;
}

/** A drama whose episodes are all locked can be opened as well: the player says so. */
export const firstPlayableEpisode = ({ episodes }: DramaDetailPageState): DramaEpisode | undefined =>
  episodes?.find(({ isWatch }) => isWatch) ?? episodes?.[0];

export const dramaDetailPageControllerProvider = provideAsyncFamily(
  'dramaDetailPageControllerProvider',
  async (ref, dramaId: string): Promise<DramaDetailPageState> => {
    const repository = ref.handle(dramaRepositoryProvider);
    const orElse =
      <T>(instead: T) =>
      (error: unknown) => {
        Log.w('[DramaDetail] 部分内容加载失败', error);
        return instead;
      };
    const loadingEpisodes = repository.getDramaEpisodes(dramaId, 'silent').catch(orElse(null));
    const detail = await repository.getDramaDetail(dramaId);
    const [episodes, recommendations] = await Promise.all([
      loadingEpisodes,
      repository.getRecommendations(dramaId, detail.categoryIds[0], 'silent').catch(orElse(null)),
    ]);
    return { detail, episodes, recommendations };
  },
);
