import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import { UserProfileRoute } from '@/shared/routes/profile-routes';

/** `mv://user/10001` and `mv://user/profile/10001` lead to the same profile. */
const userResolver: RouteResolver = {
  name: 'UserResolver',
  supports: (resource) => resource === 'user',
  resolve({ id, segments, query }) {
    const userId = (id === 'profile' ? segments[0] : id) ?? undefined;
    const params = new Map(query);
    // The path says whose profile it is, and the query can't say otherwise.
    if (userId) params.delete('user-id');
    return { route: UserProfileRoute.at({ userId }), params };
  },
};

export const MineRouteResolvers = {
  register: (registry: RouteRegistry): void => registry.register(userResolver, 100),
};
