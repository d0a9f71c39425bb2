import { segment } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

/** Links that people share, as they arrive from outside. The page that opens them reads the whole location. */
export const ShareLinkRoute = typedRoute('/share/*');
export const WechatLiveShareRoute = typedRoute('/wechat/share/live/:roomId', { roomId: segment() });
export const WechatPostShareRoute = typedRoute('/wechat/share/post/:postId', { postId: segment() });
