/** Answered by `features/home/connections.ts`. */
import { Page } from '@/core/network/page';
import type { Container } from '@/core/state/container';
import { callsPort } from './port';

export interface HotLiveRoom {
  readonly roomId: string;
  readonly anchorUserId: string;
  readonly roomName: string | null;
  readonly coverImg: string | null;
  readonly anchorNickName: string | null;
  readonly anchorAvatar: string | null;
  readonly heat: number;
}

type ReadLiveRooms = (page: {
  readonly current: number;
  readonly size: number;
}) => Promise<Page<HotLiveRoom>>;

/** The home page's live rooms, the hottest first. Until the home page answers it, there are none. */
export const homeLiveRoomsProvider = callsPort<ReadLiveRooms>('homeLiveRoomsProvider', async (page) =>
  Page.of([], { ...page, total: 0 }),
);

/** The few that are shown before anybody has searched for anything. */
export function getHotLiveRooms(container: Container): Promise<Page<HotLiveRoom>> {
  return container.read(homeLiveRoomsProvider)({ current: 1, size: 8 });
}
