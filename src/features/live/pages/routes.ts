/*
 * Ties the live routes to their pages. Each page is imported when its loader runs, so its code
 * needn't come with this table. The broadcast page and the room page carry the same onlyOne value,
 * which must stay equal for the two to count as one kind.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import {
  AudienceAnchorBannedRoute,
  LiveHomeRoute,
  LiveRoomBlacklistSettingsRoute,
  LiveRoomRoute,
  LiveRoomSupervisorSettingsRoute,
} from '@/shared/routes/live-routes';
import { DarkPageFrame } from '@/shared/scaffold/dark-page-frame';
import { isOnAir } from '../room/domain/room-stages';
import { roomProvider } from '../room/state/room';
import { RoomFrame } from './audience/room-frame';

/**
 * The redirect reads the room's stage when it is asked: on air, a link to room 8801 gives the live
 * home route, which holds the anchor's page; otherwise null lets the room open.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(LiveHomeRoute, async () => (await import('./anchor/anchor-live-page')).AnchorLivePage, {
    onlyOne: 'live room',
    ground: 'clear',
    frame: DarkPageFrame,
  }),
  pageRoute(LiveRoomRoute, async () => (await import('./audience/audience-live-page')).AudienceLivePage, {
    onlyOne: 'live room',
    ground: 'clear',
    frame: RoomFrame,
    // Whoever is live stays there, whatever a notice or a link leads to.
    redirect: ({ container }) => (isOnAir(container.read(roomProvider).stage) ? LiveHomeRoute.at() : null),
  }),
  pageRoute(
    AudienceAnchorBannedRoute,
    async () => (await import('./gates/audience-anchor-banned-page')).AudienceAnchorBannedPage,
    { frame: DarkPageFrame },
  ),
  pageRoute(
    LiveRoomSupervisorSettingsRoute,
    async () =>
      (await import('./moderation/live-room-supervisor-settings-page')).LiveRoomSupervisorSettingsPage,
  ),
  pageRoute(
    LiveRoomBlacklistSettingsRoute,
    async () =>
      (await import('./moderation/live-room-blacklist-settings-page')).LiveRoomBlacklistSettingsPage,
  ),
];
