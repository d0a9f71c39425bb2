import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  AudienceAnchorBannedRoute,
  LiveHomeRoute,
  LiveRoomRoute,
  LiveRoomSupervisorSettingsRoute,
} from '@/shared/routes/live-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(LiveHomeRoute, placeholder('开直播', 'Go live')),
  pageRoute(LiveRoomRoute, placeholder('直播间', 'Live room'), { onlyOne: 'live room' }),
  pageRoute(AudienceAnchorBannedRoute, placeholder('主播已被封禁', 'The anchor was banned')),
  pageRoute(LiveRoomSupervisorSettingsRoute, placeholder('场控设置', 'Moderators')),
];
