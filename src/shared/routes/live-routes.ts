/*
 * Declares the live pages: the own broadcast, a room by its id, and settings and ranks around
 * them.
 */
import { segment } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';
import { queryOneOf } from './route-fields';

/** The anchor's own broadcast. */
export const LiveHomeRoute = typedRoute('/live');
/** What whoever opens a room can show of it already. */
export interface RoomAhead {
  /**
   * Null stands for no cover; the key itself may not be left out.
   */
  readonly coverUrl: string | null;
}
export const LiveRoomRoute = typedRoute(
  '/live/room/:roomId',
  { roomId: segment() },
  { extra: beside<RoomAhead>() },
);
export const AudienceAnchorBannedRoute = typedRoute('/live/audience-anchor-banned');
export const LiveRoomSupervisorSettingsRoute = typedRoute('/live/room-supervisor-settings');
export const LiveRoomBlacklistSettingsRoute = typedRoute('/live/room-blacklist-settings');
/**
 * There is no weekly period here, so `period=weekly` counts as absent.
 */
export const LiveFanClubPlatformRankRoute = typedRoute('/live/fan-club/platform-rank', {
  period: queryOneOf('period', 'daily', 'monthly'),
});
