import type {
  DramaPlaybackHistoryRepository,
  WatchedEpisode,
} from '../../data/drama-playback-history-repository';
import type { DramaEpisode } from '../../domain/drama';
import {
  completedEpisodeIds,
  type DramaPlaybackHistory,
  isWatchedToEnd,
} from '../../domain/playback-history';

const STEP_MS = 10_000;

/**
 * Writes down how far the episode is that is watched: each ten seconds of it, once it counts as watched to its end, and
 * whenever the viewer stops or goes on to another.
 */
export class WatchProgress {
  /** Where the film stands, in milliseconds, as far as it could be believed. */
  position = 0;
  /** What is watched. Its number may be known later than itself. */
  episode: DramaEpisode | null = null;
  private duration = 0;
  private savedPosition = 0;
  private isCompleted = false;
  private left: WatchedEpisode | null = null;

  constructor(
    private readonly repository: DramaPlaybackHistoryRepository,
    private readonly dramaId: string,
    private readonly userId: string | null,
    private readonly saved: (history: DramaPlaybackHistory) => void,
  ) {}

  begin(episode: DramaEpisode, position: number): void {
    this.episode = episode;
    this.position = position;
    this.savedPosition = position;
    this.duration = 0;
    this.isCompleted = completedEpisodeIds(this.history).has(episode.id);
  }

  follow(position: number, duration: number): void {
    this.position = duration > 0 ? Math.min(position, duration) : position;
    this.duration = duration;
    const isNewlyCompleted = !this.isCompleted && isWatchedToEnd(position, duration);
    if (isNewlyCompleted || Math.abs(position - this.savedPosition) >= STEP_MS) this.save();
  }

  save(): void {
    this.savedPosition = this.position;
    this.isCompleted ||= isWatchedToEnd(this.position, this.duration);
    this.leave();
    this.settle();
  }

  /** Another episode comes. Until it has, there is no time to write. */
  leave(): void {
    this.settle();
    const { episode, position, duration, dramaId } = this;
    if (episode && duration > 0) this.left = { dramaId, episode, position, duration };
  }

  /** Writes down what has been left. */
  settle(): void {
    const { left } = this;
    this.left = null;
    if (left) this.saved(this.repository.saveProgress(left, this.userId));
  }

  get history(): DramaPlaybackHistory {
    return this.repository.loadDramaHistory(this.dramaId, this.userId);
  }
}
