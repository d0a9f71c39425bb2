import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { LiveRoomOnlineUserVo } from '@/core/network/api/live/live-audience-dto';
import { Controller, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../data/live-repository';
import { normalizeLiveModerationUserId } from '../domain/live-moderation';
import { anchorIdOf } from '../domain/room-facts';
import { onNextBroadcast } from './next-broadcast';
import { roomProvider } from './room';
import { roomKeepersProvider } from './room-keepers';

export interface OnlineAudienceState {
  /** Without the anchor. */
  readonly users: readonly LiveRoomOnlineUserVo[];
  /** While there is nothing to show yet. */
  readonly isLoading: boolean;
  /** The last time that the service was asked. */
  readonly hasFailed: boolean;
}

/** The viewers whom the service names when it is asked who is there. */
export class OnlineAudience extends Controller<OnlineAudienceState> {
  private readonly readings = new Generations();
  private byId: ReadonlyMap<string, LiveRoomOnlineUserVo> = new Map();

  protected override build(): OnlineAudienceState {
    onNextBroadcast(this.ref, () => this.show([]));
    return { users: [], isLoading: false, hasFailed: false };
  }

  /** By an id with or without the messaging cloud's "u_". */
  find(userId: string | null): LiveRoomOnlineUserVo | null {
    return this.byId.get(normalizeLiveModerationUserId(userId)) ?? null;
  }

  /**
   * What is known already stays while it is read again. `force`: after a change that the answer has to know of; `silent`: the
   * user hasn't asked.
   */
  async load({ force = false, silent = false } = {}): Promise<void> {
    const live = this.ref.container.handle(liveRepositoryProvider);
    const room = this.ref.container.read(roomProvider);
    if (!room.visit) return;
    const { roomId } = room.visit;
    const reading = this.readings.next();
    const isFirst = this.state.users.length === 0;
    this.patch({ isLoading: isFirst });
    if (force) live.invalidateRoomOnlineUsersCache(roomId);
    let hasFailed = false;
    try {
      const all = await live.getRoomOnlineUsers(roomId, { forceRefresh: true, silent: silent || !isFirst });
      if (!reading.isCurrent) return;
      this.ref.container.handle(roomKeepersProvider).note(all);
      this.show(all.filter(({ userId }) => userId.trim() !== anchorIdOf(room)));
    } catch (error) {
      hasFailed = true;
      Log.w('[LiveController] loadOnlineAudienceList failed', error);
    }
    if (reading.isCurrent) this.patch({ isLoading: false, hasFailed });
  }

  private show(users: readonly LiveRoomOnlineUserVo[]): void {
    this.byId = new Map(users.map((user) => [normalizeLiveModerationUserId(user.userId), user]));
    this.patch({ users });
  }
}

export const onlineAudienceProvider = provideController('onlineAudience', () => new OnlineAudience(), {
  keep: 'visit',
});
