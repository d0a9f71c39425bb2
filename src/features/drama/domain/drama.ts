import type { VodPlaySource } from '@/shared/media/vod/vod-play-source';

export interface DramaDetail {
  readonly title: string;
  readonly synopsis: string;
  readonly coverUrl: string;
  readonly episodeCount: number;
  readonly commentCount: number;
  readonly heatCount: number;
  readonly rating: number;
  readonly categoryIds: readonly string[];
  /** Of those categories that have one. */
  readonly categoryNames: readonly string[];
}

export interface DramaEpisode {
  readonly id: string;
  /** From 1 on; there may be gaps. */
  readonly episodeNumber: number;
  /** Whether this user may watch it. */
  readonly isWatch: boolean;
}

export interface DramaRecommendation {
  readonly id: string;
  readonly title: string;
  readonly coverUrl: string;
  readonly episodeCount: number;
  readonly isComplete: boolean;
  readonly heatCount: number;
}

/** How to play one episode. */
export interface DramaPlaybackSource {
  readonly isWatch: boolean;
  readonly coverUrl: string;
  readonly vodSource: VodPlaySource;
}
