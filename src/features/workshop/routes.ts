import { Env } from '@/core/config/env';
import { type PageRoute, pageRoute } from '@/router/page-route';
import { segmentInteger, typedRoute } from '@/router/typed-route';

/** Pages for those who build the app; other environments know nothing of them. */
const redirect = () => (Env.instance.environment === 'dev' ? null : '/');

export const CatalogueRoute = typedRoute('/workshop/catalogue');
export const RowsRoute = typedRoute('/workshop/rows/:depth', { depth: segmentInteger() });

export const routes: readonly PageRoute[] = [
  pageRoute(CatalogueRoute, () => import('@/uikit/catalogue/catalogue-page').then((m) => m.CataloguePage), {
    redirect,
  }),
  pageRoute(RowsRoute, () => import('./presentation/rows-page').then((m) => m.RowsPage), { redirect }),
];
