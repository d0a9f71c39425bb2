/*
 * Fetches dramas, episodes, recommendations and play sources from the API, and turns its DTOs into
 * the domain's own types. Each public method hands its request to ask, which runs it through
 * ServiceCalls with the words for a failure and the choice of whether the user hears of it. The
 * small mappers at the end do the translation and hold no state.
 */
import {
  type DramaApi,
  type DramaEpisodeDto,
  type DramaListItemDto,
  dramaApiProvider,
} from '@/core/network/api/drama/drama-api';
import type { DramaPlaySourceDto } from '@/core/network/api/drama/drama-play-source-dto';
import { type CallWords, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { vodSubtitleSource } from '@/shared/media/vod/vod-play-source';
import type { DramaDetail, DramaEpisode, DramaPlaybackSource, DramaRecommendation } from '../domain/drama';

/** With `silent` the user hears nothing of a failure. */
export type DramaErrorReportMode = 'silent' | 'visible';

const MOST_RECOMMENDATIONS = 6;

/** Dramas, their episodes, and how to play one. */
export class DramaRepositoryImpl {
  constructor(
    private readonly api: DramaApi,
    private readonly calls: ServiceCalls,
  ) {}

  getDramaDetail(dramaId: string, mode: DramaErrorReportMode = 'visible'): Promise<DramaDetail> {
    return this.ask(['获取短剧详情', 'load the drama'], mode, async () => {
      // Neither request needs the other's answer, so they run together. If either fails, the whole
      // detail fails.
      const [detail, categories] = await Promise.all([
        this.api.getDetail({ videoId: dramaId }),
        this.api.getCategories(),
      ]);
      // Categories without a name are dropped, so categoryNames may be shorter than categoryIds:
      // three ids of which one is unknown give two names. The two lists must not be paired by
      // index.
      const names = new Map(categories.map(({ categoryId, categoryName }) => [categoryId, categoryName]));
      return {
        title: detail.videoName,
        synopsis: detail.content,
        coverUrl: detail.coverUrl,
        episodeCount: detail.episode,
        commentCount: detail.commentNum,
        heatCount: detail.heatNum,
        rating: detail.rating,
        categoryIds: detail.categoryIds,
        categoryNames: detail.categoryIds.flatMap((id) => names.get(id) || []),
      };
    });
  }

  /** In the order in which they are watched. */
  getDramaEpisodes(dramaId: string, mode: DramaErrorReportMode): Promise<readonly DramaEpisode[]> {
    // The sort works on the new array that map made, so the API's own answer keeps its order.
    return this.ask(['获取短剧剧集', 'load the episodes'], mode, async () =>
      (await this.api.getEpisodes({ videoId: dramaId }))
        .map(episodeOf)
        .sort((a, b) => a.episodeNumber - b.episodeNumber),
    );
  }

  /** Others of a category, or of all. */
  getRecommendations(
    dramaId: string,
    categoryId: string | undefined,
    mode: DramaErrorReportMode,
  ): Promise<readonly DramaRecommendation[]> {
    return this.ask(['获取短剧推荐', 'load more dramas'], mode, async () => {
      // One more, since the drama itself may be among them.
      const size = MOST_RECOMMENDATIONS + 1;
      // Asks for 7. If the drama itself is among them, the filter leaves 6; if not, slice cuts the
      // seventh. An undefined or empty categoryId adds nothing to the request, which then covers
      // all categories.
      const { records } = await this.api.search({ size, ...(categoryId && { categoryId }) });
      return records
        .filter(({ videoId }) => videoId !== dramaId)
        .slice(0, MOST_RECOMMENDATIONS)
        .map(recommendationOf);
    });
  }

  /** Its failure stands where the picture would. */
  getPlaybackSource(episodeId: string): Promise<DramaPlaybackSource> {
    return this.ask(['获取短剧播放源', 'load the episode'], 'silent', async () =>
      sourceOf(await this.api.getPlaySource({ videoFileId: episodeId })),
    );
  }

  /**
   * The one way to the network here. A new method should go through it too, or its failures would
   * miss the wording and the silent mode.
   */
  private ask<T>(words: CallWords, mode: DramaErrorReportMode, run: () => Promise<T>): Promise<T> {
    return this.calls.make(
      { ...serviceCall(...words), quiet: mode === 'silent' ? 'always' : undefined },
      run,
    );
  }
}

const episodeOf = ({ videoFileId, episode, isWatch }: DramaEpisodeDto): DramaEpisode => ({
  id: videoFileId,
  episodeNumber: episode,
  isWatch,
});

/**
 * Only a serializeStatus of exactly 1 counts as complete.
 */
const recommendationOf = (drama: DramaListItemDto): DramaRecommendation => ({
  id: drama.videoId,
  title: drama.videoName,
  coverUrl: drama.coverUrl,
  episodeCount: drama.episode,
  isComplete: drama.serializeStatus === 1,
  heatCount: drama.heatNum,
});

/**
 * Missing texts become empty strings, since the play source is built without nulls. A subtitle for
 * which vodSubtitleSource answers null is left out, and the others keep their order.
 */
const sourceOf = (source: DramaPlaySourceDto): DramaPlaybackSource => ({
  isWatch: source.isWatch,
  coverUrl: source.coverUrl,
  vodSource: {
    appId: source.appId,
    fileId: source.fileId ?? '',
    psign: source.psign ?? '',
    encryptType: source.encryptType ?? '',
    subtitles: source.subtitles.map(vodSubtitleSource).filter((subtitle) => subtitle !== null),
  },
});

export const dramaRepositoryProvider = provide(
  'dramaRepositoryProvider',
  (ref) => new DramaRepositoryImpl(ref.handle(dramaApiProvider), new ServiceCalls(ref)),
  { keep: 'app' },
);
