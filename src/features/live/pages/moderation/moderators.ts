/*
 * Loads the moderators of the user's own room and removes them one by one. The load takes two
 * requests, since the list can only be asked for with the room's id; that id stays in the state
 * and serves for the removals. The search is a pure function beside the controller, so filtering
 * asks nothing of the service.
 */
import type { LiveSupervisorVo } from '@/core/network/api/live/live-audience-dto';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../../room/data/live-repository';

export interface Moderators {
  /** Null for an anchor who has no room yet. */
  readonly roomId: string | null;
  readonly people: readonly LiveSupervisorVo[];
}

/** Who keeps order in the user's own room. */
export class LiveRoomModerators extends AsyncController<Moderators> {
  protected override async load(): Promise<Moderators> {
    const own = await this.live.getCurrentLiveRoomInfo();
    const roomId = own?.roomId?.trim() ?? '';
    // Only a positive whole number without leading zeros counts as a room. '', '0' and '007' all
    // give null, and the list isn't asked for.
    if (!/^[1-9]\d*$/.test(roomId)) return { roomId: null, people: [] };
    return { roomId, people: await this.live.getSupervisorList({ roomId }) };
  }

  async remove({ userId }: LiveSupervisorVo): Promise<void> {
    const roomId = this.state.data?.roomId;
    if (!roomId) return;
    try {
      await this.live.removeSupervisor({ roomId, targetUserId: userId });
    } catch (error) {
      // It may have been the answer alone that got lost.
      this.ref.container.invalidate(liveRoomModeratorsProvider);
      // Thrown on although a reload is under way, so that the caller doesn't report a success.
      throw error;
    }
    const isOther = (person: LiveSupervisorVo) => person.userId !== userId;
    // Filters the list as it is now, not as it was before the request, so a change made meanwhile
    // isn't undone.
    this.update(({ data }) => AsyncValue.data({ roomId, people: data?.people.filter(isOther) ?? [] }));
  }

  private get live() {
    return this.ref.handle(liveRepositoryProvider);
  }
}

export const liveRoomModeratorsProvider = provideController(
  'liveRoomModerators',
  () => new LiveRoomModerators(),
  { of: 'account' },
);

/** By name or either number, whatever the case. */
export function moderatorsFound(
  people: readonly LiveSupervisorVo[],
  keyword: string,
): readonly LiveSupervisorVo[] {
  const wanted = keyword.trim().toLowerCase();
  // A missing number counts as empty text, which contains no keyword of one character or more.
  const has = (text: string | null) => (text ?? '').toLowerCase().includes(wanted);
  return wanted
    ? people.filter(({ nickName, userNo, prettyNo }) => [nickName, userNo, prettyNo].some(has))
    : people;
}
