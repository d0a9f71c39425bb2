/*
 * Ties the update route to its page, whose code is imported only when the loader runs.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    AppUpdateRoute,
    () => import('./presentation/app-update-page').then((file) => file.AppUpdatePage),
    {
      alone: true,
    },
  ),
];
