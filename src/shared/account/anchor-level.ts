import { Controller, provide, provideController } from '@/core/state/provider';
import { currentUserProfileProvider } from './current-user';

/**
 * The signed-in anchor's level as the live session has told it last. It only rises, and goes when the user's record has
 * caught up and when another user signs in. Leaving the room changes nothing: the record may be older than the news.
 */
export class RuntimeSyncedAnchorLevel extends Controller<number | null> {
  protected override build(): null {
    this.ref.listen(currentUserProfileProvider, (profile) => {
      const recorded = profile?.anchorLevel ?? 0;
      if (recorded > 0 && this.state !== null && this.state <= recorded) this.clear();
    });
    return null;
  }

  apply(level: number): void {
    this.state = resolveDisplayAnchorLevel(this.state, level);
  }

  clear(): void {
    this.state = null;
  }
}

export const runtimeSyncedAnchorLevelProvider = provideController(
  'runtimeSyncedAnchorLevelProvider',
  () => new RuntimeSyncedAnchorLevel(),
  { keep: 'account' },
);

/** The highest of the levels that are known; null when none is. */
export function resolveDisplayAnchorLevel(...levels: readonly (number | null)[]): number | null {
  const known = levels.filter((level) => level !== null && level >= 0) as number[];
  return known.length > 0 ? Math.max(...known) : null;
}

export const displayAnchorLevelProvider = provide<number | null>('displayAnchorLevelProvider', (ref) =>
  resolveDisplayAnchorLevel(
    ref.watch(currentUserProfileProvider, (profile) => profile?.anchorLevel ?? null),
    ref.watch(runtimeSyncedAnchorLevelProvider),
  ),
);
