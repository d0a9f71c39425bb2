import { Env } from '@/core/config/env';
import { type PageRoute, pageRoute } from '@/router/page-route';
import { typedRoute } from '@/router/typed-route';

/** For those who build the app: the combo button without a room. */
const GiftWorkshopRoute = typedRoute('/workshop/gifts');

export const routes: readonly PageRoute[] = [
  pageRoute(
    GiftWorkshopRoute,
    () => import('./presentation/workshop/gift-workshop-page').then((m) => m.GiftWorkshopPage),
    { redirect: () => (Env.instance.environment === 'dev' ? null : '/') },
  ),
];
