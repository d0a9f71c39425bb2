/*
 * Turns two kinds of link into routes: a search link opens the search page and takes its query
 * along, and an activity link opens the rich-text page under a fixed title.
 */
import { pick } from '@/core/l10n/pick';
import type { RouteRegistry, RouteResolver } from '@/shared/navigation/protocol/route-registry';
import { SearchRoute } from '@/shared/routes/search-routes';
import { SysRichTextRoute } from '@/shared/routes/sys-routes';

const searchResolver: RouteResolver = {
  name: 'SearchResolver',
  // Compares the whole name, so a longer one that merely begins with it isn't taken.
  supports: (resource) => resource === 'search',
  resolve: ({ query }) => ({ route: SearchRoute.at(), params: query }),
};

/** Activities have no page of their own: the document's page says that there is nothing yet. */
const bannerActivityResolver: RouteResolver = {
  name: 'BannerActivityResolver',
  supports: (resource) => resource === 'banner-activity',
  resolve: () => ({
    route: SysRichTextRoute.at({ title: pick('活动详情', 'Event details'), configKey: '' }),
  }),
};

export const HomeRouteResolvers = {
  register(registry: RouteRegistry): void {
    registry.register(searchResolver, 90);
    registry.register(bannerActivityResolver, 80);
  },
};
