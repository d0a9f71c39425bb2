import { freshReadings } from '@/core/async/fresh-readings';
import { Controller, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../data/live-repository';
import { normalizeLiveModerationUserId } from '../domain/live-moderation';
import { roomProvider } from './room';

/**
 * The ids of those who keep order in the visited room, whether they are there or not. The list of viewers knows only some of
 * those who were there when it was read, and nobody is a moderator by their own word.
 */
export class RoomKeepers extends Controller<ReadonlySet<string>> {
  protected override build(): ReadonlySet<string> {
    return new Set();
  }

  /** Answers whether they are known now. */
  readonly readAgain = freshReadings(async () => {
    const { container } = this.ref;
    const roomId = container.read(roomProvider).visit?.roomId;
    if (!roomId) return false;
    try {
      const keepers = await container.handle(liveRepositoryProvider).getRoomKeepers({ roomId });
      if (this.ref.isCurrent) this.state = new Set(keepers.map(({ userId }) => userId));
      return this.ref.isCurrent;
    } catch {
      // What the list of viewers says of them has to do.
      return false;
    }
  });

  has(userId: string | null): boolean {
    return this.state.has(normalizeLiveModerationUserId(userId));
  }

  /** What a message or another list says of some. */
  note(users: readonly { readonly userId: string | null; readonly isSupervisor: number }[]): void {
    const keepers = new Set(this.state);
    for (const { userId, isSupervisor } of users) {
      const id = normalizeLiveModerationUserId(userId);
      if (isSupervisor === 1) keepers.add(id);
      else keepers.delete(id);
    }
    this.state = keepers;
  }
}

export const roomKeepersProvider = provideController('roomKeepers', () => new RoomKeepers(), {
  keep: 'visit',
});
