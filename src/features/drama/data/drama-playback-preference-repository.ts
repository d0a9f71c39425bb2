/*
 * Remembers the picture size that each user chose for each drama. It shares PerDramaStore's rules
 * with the playback history, but has a key of its own, so neither pushes out the other's dramas.
 */
import { clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { DramaPlaybackPreference, type DramaPlaybackQualityPreference } from '../domain/playback-preference';
import { PerDramaStore } from './per-drama-store';

/** In which size each user watches each drama. */
export class DramaPlaybackPreferenceRepository {
  constructor(private readonly store: PerDramaStore<DramaPlaybackPreference>) {}

  /**
   * Whatever is stored other than a fixed mode with a size above 0 comes back as automatic.
   */
  loadQualityPreference(dramaId: string, userId: string | null): DramaPlaybackQualityPreference {
    return this.store.load(dramaId, userId).qualityPreference;
  }

  saveQualityPreference(
    dramaId: string,
    qualityPreference: DramaPlaybackQualityPreference,
    userId: string | null,
  ): Promise<void> {
    // The new time makes this drama the newest, so it outlasts others when the store trims. The
    // promise also resolves when the write fails, which is only logged.
    return this.store.save(dramaId, userId, { qualityPreference, updatedAtMs: clock.now() });
  }
}

export const dramaPlaybackPreferenceRepositoryProvider = provide(
  'dramaPlaybackPreferenceRepositoryProvider',
  (ref) =>
    new DramaPlaybackPreferenceRepository(
      new PerDramaStore(
        ref.handle(storageServiceProvider),
        'drama_playback_preference_v1',
        DramaPlaybackPreference,
        '短剧播放偏好',
      ),
    ),
  { keep: 'app' },
);
