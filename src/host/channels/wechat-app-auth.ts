import { channel, method } from '../channel';
import { orNull, record, text, truth } from '../shapes';

interface WechatApp {
  readonly appId: string;
  readonly universalLink: string;
}

const answer = record({
  /** For the service, which learns from WeChat who it stands for. */
  code: orNull(text),
  /** As it was given. */
  state: orNull(text),
  lang: orNull(text),
  country: orNull(text),
});

/**
 * - `isInstalled` answers whether WeChat can be asked at all.
 * - `authorize` has the user decide in WeChat whether this application may know who they are there. It reports one of
 *   the errors "not_configured", "not_installed", "cancelled", "in_progress", "unavailable" and "platform_unsupported".
 */
export const wechatAppAuthChannel = channel('morvane/wechat_app_auth', {
  isInstalled: method<WechatApp, boolean | null>(orNull(truth)),
  authorize: method<WechatApp & { scope: string; state: string }, ReturnType<typeof answer>>(answer),
});
