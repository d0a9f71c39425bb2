/*
 * Keeps the hosts as controller state, first filled from the repository and written back after a
 * change. Adding and clearing both go through change, so the state and the saved list get the same
 * value.
 */
import { Controller, provideController } from '@/core/state/provider';
import type { HotLiveRoom } from '@/shared/ports/home';
import {
  type SearchBrowseAnchor,
  searchHistoryRepositoryProvider,
} from '../../data/search-history-repository';

const MOST = 20;

/** The hosts whose rooms were opened from the search, the last one first. */
class BrowsedAnchors extends Controller<readonly SearchBrowseAnchor[]> {
  protected override build(): readonly SearchBrowseAnchor[] {
    return this.repository.getBrowseHistory();
  }

  addByRoom({ anchorUserId, anchorNickName, roomName, anchorAvatar }: HotLiveRoom): void {
    const nickname = anchorNickName || roomName || '';
    // Dropping the host's older entry keeps ids unique and lets the new name and picture replace
    // the old ones.
    const others = this.state.filter((anchor) => anchor.anchorUserId !== anchorUserId);
    this.change([{ anchorUserId, nickname, avatarUrl: anchorAvatar ?? '' }, ...others].slice(0, MOST));
  }

  clear(): void {
    this.change([]);
  }

  private change(anchors: readonly SearchBrowseAnchor[]): void {
    this.state = anchors;
    // Not awaited: the state is already new while the save still runs.
    void this.repository.saveBrowseHistory(anchors);
  }

  private get repository() {
    return this.ref.handle(searchHistoryRepositoryProvider);
  }
}

export const browsedAnchorsProvider = provideController('browsedAnchors', () => new BrowsedAnchors());
