/*
 * Turns a playback position into a drama's stored history for one user. saveProgress cleans the
 * times, reads what is stored, lets the domain rules judge the position, and merges one episode's
 * record into the rest. PerDramaStore does the reading and writing, and parts the users from each
 * other.
 */
import { clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import type { DramaEpisode } from '../domain/drama';
import { DramaPlaybackHistory, isWatchedToEnd, isWorthKeeping } from '../domain/playback-history';
import { PerDramaStore } from './per-drama-store';

export interface WatchedEpisode {
  readonly dramaId: string;
  readonly episode: DramaEpisode;
  /** In milliseconds. */
  readonly position: number;
  readonly duration: number;
}

/** How far each user has watched each drama. */
export class DramaPlaybackHistoryRepository {
  constructor(private readonly store: PerDramaStore<DramaPlaybackHistory>) {}

  /**
   * A null or blank userId reads the guest's history. A drama that isn't stored is read as an
   * empty object.
   */
  loadDramaHistory(dramaId: string, userId: string | null): DramaPlaybackHistory {
    return this.store.load(dramaId, userId);
  }

  /** Answers the drama's history as it is then. */
  saveProgress(watched: WatchedEpisode, userId: string | null): DramaPlaybackHistory {
    const { dramaId, episode } = watched;
    const { id: episodeId, episodeNumber } = episode;
    // Whole milliseconds from 0 up: 4999.9 becomes 4999 and so stays under the 5000 limit, and -3
    // becomes 0.
    const [positionMs, durationMs] = [watched.position, watched.duration].map((time) =>
      Math.max(0, Math.floor(time)),
    ) as [number, number];
    const before = this.store.load(dramaId, userId);
    // A short look leaves the earlier progress as it was. A short film still counts: 4000 of 20000
    // is kept, as no more than 30000 remain.
    if (!isWorthKeeping(positionMs, durationMs)) return before;
    // One moment serves both the record and the history. The store sorts dramas by the history's
    // when it drops the oldest.
    const updatedAtMs = clock.now();
    const isCompleted = isWatchedToEnd(positionMs, durationMs);
    const record = { episodeId, episodeNumber, positionMs, durationMs, isCompleted, updatedAtMs };
    const history = {
      lastEpisodeId: episodeId,
      lastEpisodeNumber: episodeNumber,
      lastPositionMs: positionMs,
      updatedAtMs,
      episodeRecords: { ...before.episodeRecords, [episodeId]: record },
    };
    // The caller gets the new history without waiting for the write; save itself logs a write that
    // fails.
    void this.store.save(dramaId, userId, history);
    return history;
  }
}

export const dramaPlaybackHistoryRepositoryProvider = provide(
  'dramaPlaybackHistoryRepositoryProvider',
  (ref) =>
    new DramaPlaybackHistoryRepository(
      new PerDramaStore(
        ref.handle(storageServiceProvider),
        'drama_playback_history_v1',
        DramaPlaybackHistory,
        '短剧播放记录',
      ),
    ),
  { keep: 'app' },
);
