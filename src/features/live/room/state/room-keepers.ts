import { freshReadings } from '@/core/async/fresh-readings';
import { Generations } from '@/core/async/generations';
import { Controller, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../data/live-repository';
import { normalizeLiveModerationUserId } from '../domain/live-moderation';
import { roomProvider } from './room';

/**
 * The ids of those who keep order in the visited room, whether they are there or not. The list of viewers knows only some of
 * those who were there when it was read, and nobody is a moderator by their own word.
 */
export class RoomKeepers extends Controller<ReadonlySet<string>> {
  private readonly readings = new Generations();

  protected override build(): ReadonlySet<string> {
    return new Set();
  }

  /** Answers whether they are known now. */
  readonly readAgain = freshReadings(() => this.read());

  private async read(): Promise<boolean> {
    const { container } = this.ref;
    const roomId = container.read(roomProvider).visit?.roomId;
    if (!roomId) return false;
    const reading = this.readings.next();
    try {
      const keepers = await container.handle(liveRepositoryProvider).getRoomKeepers({ roomId });
      if (!this.ref.isCurrent) return false;
      // It may know nothing of whom the host has chosen meanwhile.
      if (!reading.isCurrent) return this.read();
      this.state = new Set(keepers.map(({ userId }) => userId));
      return true;
    } catch {
      // What the list of viewers says of them has to do.
      return false;
    }
  }

  has(userId: string | null): boolean {
    return this.state.has(normalizeLiveModerationUserId(userId));
  }

  /** The host has chosen somebody, or dismissed them. */
  appoint(userId: string | null, isKeeper: boolean): void {
    this.readings.end();
    this.note([{ userId, isSupervisor: isKeeper ? 1 : 0 }]);
  }

  /** What the list of viewers says of some. */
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
