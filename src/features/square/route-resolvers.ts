/*
 * Turns app links whose resource is community into routes, and passes the query of a post link on
 * to its page.
 */
import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import {
  CommunityInvalidShareLinkRoute,
  CommunityPostWechatShareLinkRoute,
} from '@/shared/routes/square-routes';

/** `mv://community/post/99` and `mv://community/share/post/99` lead to the post; anything else to a page that isn't. */
const communityPostResolver: RouteResolver = {
  name: 'CommunityPostResolver',
  supports: (resource) => resource === 'community',
  resolve({ id, segments, query }) {
    // For community/share/post/99 the id is 'share' and the segments are 'post' and '99'; for
    // community/post/99 the id is itself the kind and the first segment is '99'.
    const [kind, postId = ''] = id === 'share' ? segments : [id, segments[0]];
    if (kind !== 'post' || !postId.trim()) return { route: CommunityInvalidShareLinkRoute.at() };
    const params = new Map(query);
    // The id in the path wins, so one in the query must not travel along.
    params.delete('postId');
    return { route: CommunityPostWechatShareLinkRoute.at({ postId }), params };
  },
};

export const CommunityRouteResolvers = {
  register: (registry: RouteRegistry): void => registry.register(communityPostResolver, 100),
};
