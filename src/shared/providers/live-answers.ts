/**
 * What other features ask of the live rooms and of the home page's list of them. They answer with overrides in
 * `app/connections/`.
 */
import { Page } from '@/core/network/page';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';

const kept = { keep: 'app' } as const;

/** Whether the service knows who an anchor is. */
export interface AnchorAuth {
  /** 1 when it does. */
  readonly authStatus: number | null;
  readonly rejectReason: string | null;
}

/** Pictures and video are paths of uploaded files. */
export interface AnchorAuthApplication {
  readonly realName: string;
  readonly identityCardNumber: string;
  readonly identityCardPicFront: string | null;
  readonly identityCardPicBack: string | null;
  readonly identityCardPicHold: string;
  readonly talentVideo: string;
}

export interface LiveAnchorAuthChecker {
  checkAuthStatus(): Promise<AnchorAuth>;
  submitAnchorAuth(application: AnchorAuthApplication): Promise<void>;
}

/** Until live rooms answer it, nobody is known as an anchor. */
export const liveAnchorAuthCheckerProvider = provide<LiveAnchorAuthChecker>(
  'liveAnchorAuthCheckerProvider',
  () => ({
    checkAuthStatus: async () => ({ authStatus: null, rejectReason: null }),
    submitAnchorAuth: () => Promise.reject(new Error('Live rooms aren’t connected')),
  }),
  kept,
);

export interface HotLiveRoom {
  readonly roomId: string;
  readonly anchorUserId: string;
  readonly roomName: string | null;
  readonly coverImg: string | null;
  readonly anchorNickName: string | null;
  readonly anchorAvatar: string | null;
  readonly heat: number;
}

/** The home page's live rooms, the hottest first. Until the home page answers it, there are none. */
export const homeLiveRoomsProvider = provide<
  (page: { readonly current: number; readonly size: number }) => Promise<Page<HotLiveRoom>>
>('homeLiveRoomsProvider', () => async (page) => Page.of([], { ...page, total: 0 }), kept);

/** The few that are shown before anybody has searched for anything. */
export function getHotLiveRooms(container: Container): Promise<Page<HotLiveRoom>> {
  return container.read(homeLiveRoomsProvider)({ current: 1, size: 8 });
}
