import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '../placeholder/placeholder';
import { ShareLinkRoute, WechatLiveShareRoute, WechatPostShareRoute } from '../routes/share-routes';

const shared = placeholder('分享的内容', 'Shared content');

export const routes: readonly PageRoute[] = [
  pageRoute(ShareLinkRoute, shared),
  pageRoute(WechatLiveShareRoute, shared),
  pageRoute(WechatPostShareRoute, shared),
];
