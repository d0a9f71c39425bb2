import { SingleFlight } from '@/core/async/single-flight';

export interface ListAsked {
  /** Asks the service although there is a list. */
  readonly forceRefresh?: boolean;
  /** The user didn't ask for it and hears of no failure. */
  readonly silent?: boolean;
}

/** A list that each room has, kept for the room that was asked for last. Who asks for the same at once shares one call. */
export class RoomListCache<T> {
  private kept: { readonly roomId: string; readonly list: readonly T[] } | null = null;
  private readonly calls = new SingleFlight();
  private invalidations = 0;

  constructor(private readonly ask: (roomId: string, silent: boolean) => Promise<readonly T[]>) {}

  /** Null when there is none yet. */
  peek(roomId: string): readonly T[] | null {
    return this.kept?.roomId === roomId.trim() ? this.kept.list : null;
  }

  async load(id: string, { forceRefresh = false, silent = false }: ListAsked = {}): Promise<readonly T[]> {
    const roomId = id.trim();
    if (!roomId) return [];
    const known = forceRefresh ? null : this.peek(roomId);
    if (known) return known;
    return this.calls.run(roomId, async () => {
      const before = this.invalidations;
      const list = await this.ask(roomId, silent);
      if (before === this.invalidations) this.kept = { roomId, list };
      return list;
    });
  }

  /** Also of a call that is under way: its answer is too old to be kept. */
  invalidate(roomId: string): void {
    this.invalidations++;
    this.calls.forget(roomId.trim());
    if (this.peek(roomId)) this.kept = null;
  }
}
