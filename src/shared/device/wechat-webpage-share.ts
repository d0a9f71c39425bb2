/** Shares a link as a card in WeChat. */
import { isJsonObject } from '@/core/json/json-object';
import { type WechatWebpageShare, wechatLiveShareChannel } from '@/host/channels/wechat-live-share';
import type { HostBridge } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';

export type WechatWebpageShareTarget = WechatWebpageShare['target'];
/**
 * The caller describes only the card; the service adds the two identifiers itself.
 */
export type WechatWebpageShareRequest = Omit<WechatWebpageShare, 'appId' | 'universalLink'>;

export type WechatWebpageShareFailureReason =
  'sdkNotConfigured' | 'notInstalled' | 'cancelled' | 'unavailable' | 'platformUnsupported' | 'sdkFailed';

/** The message is made for the user. */
export class WechatWebpageShareException extends Error {
  override readonly name = 'WechatWebpageShareException';
  constructor(
    readonly reason: WechatWebpageShareFailureReason,
    message: string,
  ) {
    super(message);
  }
}

/**
 * Codes the host reports, mapped to the reasons callers see. Two codes share `unavailable`, and a
 * code that isn't listed ends as `sdkFailed`.
 */
const reasonsByCode = new Map<string, WechatWebpageShareFailureReason>([
  ['not_configured', 'sdkNotConfigured'],
  ['not_installed', 'notInstalled'],
  ['cancelled', 'cancelled'],
  ['in_progress', 'unavailable'],
  ['unavailable', 'unavailable'],
  ['platform_unsupported', 'platformUnsupported'],
]);

export class WechatWebpageShareChannelService {
  /** `appId` and `universalLink`: what WeChat knows the app by. */
  constructor(
    private readonly bridge: HostBridge,
    private readonly appId: string,
    private readonly universalLink: string,
  ) {}

  /** Ends when WeChat has come up with the card. What becomes of it there stays there. */
  async share(request: WechatWebpageShareRequest): Promise<void> {
    const appId = this.appId.trim();
    const universalLink = this.universalLink.trim();
    // Settings are checked before the link, so an app that isn't configured says so even when the
    // link is bad too. Neither case reaches the host.
    if (!appId || !universalLink) {
      throw new WechatWebpageShareException('sdkNotConfigured', '微信分享未配置');
    }
    if (!hasValidShareUrl(request)) throw new WechatWebpageShareException('sdkFailed', '分享链接无效');
    const answer = await this.bridge
      .invoke(wechatLiveShareChannel, 'shareWebpage', { appId, universalLink, ...request })
      .catch((error) => {
        // Rethrown in translated form, so callers can tell failures apart by `reason` without
        // knowing the host's codes.
        throw failureOf(error);
      });
    // An answer alone isn't success: the host must also say that the app was paused in favour of
    // WeChat.
    if (!isHandedOver(answer)) throw new WechatWebpageShareException('sdkFailed', '微信分享未跳转到微信');
  }
}

export function hasValidShareUrl({ shareUrl }: Pick<WechatWebpageShareRequest, 'shareUrl'>): boolean {
  const text = shareUrl.trim();
  // `canParse` comes first because `new URL` throws on bad text. The text itself is searched for
  // `#`, since a bare one at the end would leave the parsed `hash` empty.
  return URL.canParse(text) && new URL(text).protocol === 'https:' && !text.includes('#');
}

function isHandedOver(answer: unknown): boolean {
  if (!isJsonObject(answer)) return false;
  // A missing field turns into the word `undefined`, which simply doesn't match, so incomplete
  // answers need no check of their own.
  const said = [answer.status, answer.completionSource].map((word) => String(word).trim());
  return said.join() === 'dispatched,host_paused';
}

function failureOf(error: unknown): unknown {
  if (error instanceof HostUnsupportedError) {
    return new WechatWebpageShareException('platformUnsupported', '当前平台暂不支持微信分享');
  }
  // Errors that are not the host's own pass through unchanged, so a caller may also meet something
  // other than a `WechatWebpageShareException`.
  if (!(error instanceof HostReportedError)) return error;
  const reason = reasonsByCode.get(error.code) ?? 'sdkFailed';
  // `||` also replaces an empty message, so the user isn't shown a blank one.
  return new WechatWebpageShareException(reason, error.message || '微信分享失败');
}
