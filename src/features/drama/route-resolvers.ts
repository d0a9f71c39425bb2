/*
 * Turns a drama link into a route: the detail page if it bears an id, else the drama home.
 */
import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import { DramaDetailRoute, DramaHomeRoute } from '@/shared/routes/drama-routes';

const dramaResolver: RouteResolver = {
  name: 'DramaResolver',
  supports: (resource) => resource === 'drama',
  // An empty id counts as none, and the query is then dropped with it.
  resolve: ({ id, query }) =>
    id ? { route: DramaDetailRoute.at({ dramaId: id }), params: query } : { route: DramaHomeRoute.at() },
};

export const DramaRouteResolvers = {
  register: (registry: RouteRegistry): void => registry.register(dramaResolver, 100),
};
