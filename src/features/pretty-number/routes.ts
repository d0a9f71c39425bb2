/*
 * Ties the store's route to its page, whose code is imported only when the loader runs.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { MinePrettyNumberStoreRoute } from '@/shared/routes/pretty-number-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    MinePrettyNumberStoreRoute,
    async () => (await import('./presentation/mine-pretty-number-store-page')).MinePrettyNumberStorePage,
  ),
];
