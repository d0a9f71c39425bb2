/*
 * Ties the web view route to its page, whose code is imported on demand.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { WebViewRoute } from '../routes/web-view-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(WebViewRoute, () =>
    import('./pages/common-web-view-page').then((file) => file.CommonWebViewPage),
  ),
];
