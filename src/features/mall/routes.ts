import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { MallOrdersRoute, MallShopHomeRoute } from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  // It has no page of its own.
  pageRoute(MallShopHomeRoute, placeholder('商城', 'Mall'), { redirect: () => MallOrdersRoute.at() }),
];
