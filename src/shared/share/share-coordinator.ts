/*
 * Turns content of the app into a WeChat web page card and tells how sending it ended. `share`
 * checks the content, has the codec write its link as a web address, and only then calls the
 * WeChat service. Known endings come back as a `ShareOutcome`, while unexpected errors reach the
 * caller as rejections.
 */
import { Env } from '@/core/config/env';
import { provide } from '@/core/state/provider';
import { hostBridgeProvider } from '@/host/host-bridge';
import {
  WechatWebpageShareChannelService,
  WechatWebpageShareException,
  type WechatWebpageShareFailureReason,
} from '../device/wechat-webpage-share';
import { type ShareContent, validationFailure } from './share-content';
import { type ShareLandingUriCodec, shareLandingUriCodecProvider } from './share-landing-uri-codec';

export type ShareChannel = 'wechatFriend' | 'wechatTimeline';
export type ShareOutcome =
  'shared' | 'cancelled' | 'failed' | 'invalidTarget' | 'notInstalled' | 'unavailable';

const targets = { wechatFriend: 'friend', wechatTimeline: 'timeline' } as const;

/**
 * Typed as a full `Record`, so a new failure reason doesn't compile until it is given an outcome
 * here.
 */
const outcomes: Record<WechatWebpageShareFailureReason, ShareOutcome> = {
  cancelled: 'cancelled',
  notInstalled: 'notInstalled',
  unavailable: 'unavailable',
  sdkNotConfigured: 'failed',
  platformUnsupported: 'failed',
  sdkFailed: 'failed',
};

/** Shares content of the app. Callers tell the user what has come of it. */
export class ShareCoordinator {
  constructor(
    private readonly wechat: WechatWebpageShareChannelService,
    private readonly codec: ShareLandingUriCodec,
  ) {}

  async share(channel: ShareChannel, content: ShareContent): Promise<ShareOutcome> {
    if (validationFailure(content)) return 'invalidTarget';
    const landingPage = this.codec.toLandingPage(content.navigationUri);
    // The codec has rules of its own, such as the greatest length, so content that passed the
    // first check can still fail here.
    if ('failure' in landingPage) return 'invalidTarget';
    const { uri } = landingPage;
    try {
      await this.wechat.share({
        title: content.title.trim(),
        description: content.description.trim(),
        thumbnailUrl: content.thumbnail?.text ?? `https://${uri.host}/wechat-share-thumbnail.png`,
        shareUrl: uri.text,
        target: targets[channel],
      });
      return 'shared';
    } catch (error) {
      if (error instanceof WechatWebpageShareException) return outcomes[error.reason];
      throw error;
    }
  }
}

export const sharedShareServiceProvider = provide(
  'sharedShareServiceProvider',
  (ref) => {
    const { wechatAppId, wechatUniversalLink } = Env.instance;
    return new ShareCoordinator(
      new WechatWebpageShareChannelService(ref.handle(hostBridgeProvider), wechatAppId, wechatUniversalLink),
      ref.handle(shareLandingUriCodecProvider),
    );
  },
  { keep: 'app' },
);
