/*
 * Leads three route patterns to one page, whose code is fetched by a dynamic import once
 * `ingressPage` is called.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { ShareLinkRoute, WechatLiveShareRoute, WechatPostShareRoute } from '../routes/share-routes';

const ingressPage = () =>
  import('./share-navigation-ingress-page').then((file) => file.ShareNavigationIngressPage);

export const routes: readonly PageRoute[] = [
  pageRoute(ShareLinkRoute, ingressPage),
  pageRoute(WechatLiveShareRoute, ingressPage),
  pageRoute(WechatPostShareRoute, ingressPage),
];
