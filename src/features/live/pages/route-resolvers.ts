import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import { LiveHomeRoute, LiveRoomRoute } from '@/shared/routes/live-routes';

/** `mv://live/8801` and `mv://live/room/8801` lead to the room, anything less to the live page. */
const liveResolver: RouteResolver = {
  name: 'LiveResolver',
  supports: (resource) => resource === 'live',
  resolve({ id, segments, query }) {
    const roomId = id === 'room' ? segments[0] : id;
    return roomId ? { route: LiveRoomRoute.at({ roomId }), params: query } : { route: LiveHomeRoute.at() };
  },
};

export const LiveRouteResolvers = {
  register: (registry: RouteRegistry): void => registry.register(liveResolver, 100),
};
