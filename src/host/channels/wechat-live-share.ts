import { channel, method } from '../channel';

export interface WechatWebpageShare {
  readonly appId: string;
  readonly universalLink: string;
  readonly title: string;
  readonly description: string;
  readonly thumbnailUrl: string;
  readonly shareUrl: string;
  readonly target: 'friend' | 'timeline';
}

/**
 * `shareWebpage` hands a card with a link to WeChat, which asks the user whom to send it to. What the user does there
 * isn't known: the answer comes as soon as the application is in the background. Then it is an object with the "status"
 * "dispatched" and the "completionSource" "host_paused"; with any other, WeChat hasn't come up.
 *
 * It reports one of the errors "not_configured", "not_installed", "cancelled", "in_progress", "unavailable" and
 * "platform_unsupported", or a code of the SDK's own, each with or without a message for the user.
 */
export const wechatLiveShareChannel = channel('morvane/wechat_live_share', {
  shareWebpage: method<WechatWebpageShare, unknown>((answer: unknown) => answer),
});
