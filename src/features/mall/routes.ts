import { type PageRoute, pageRoute } from '@/router/page-route';
import { MallOrdersRoute, MallShopHomeRoute } from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  // It has no page of its own.
  pageRoute(MallShopHomeRoute, async () => () => null, { redirect: () => MallOrdersRoute.at() }),
];
