import { Controller, provideController } from '@/core/state/provider';

/** `revision` makes each closing a new one, also of the same room. */
export interface LiveRoomCatalogRefreshSignal {
  readonly revision: number;
  readonly closedRoomId: string | null;
}

/** Tells lists of live rooms that one of them has closed. */
export class LiveRoomCatalogRefresh extends Controller<LiveRoomCatalogRefreshSignal> {
  protected override build(): LiveRoomCatalogRefreshSignal {
    return { revision: 0, closedRoomId: null };
  }

  notifyRoomClosed(roomId: string): void {
    const closedRoomId = roomId.trim();
    if (closedRoomId) this.update(({ revision }) => ({ revision: revision + 1, closedRoomId }));
  }
}

export const liveRoomCatalogRefreshProvider = provideController(
  'liveRoomCatalogRefreshProvider',
  () => new LiveRoomCatalogRefresh(),
  { keep: 'app' },
);
