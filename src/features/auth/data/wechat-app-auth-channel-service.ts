/*
 * Asks the host app, over its bridge, whether WeChat is installed and for a sign-in code. Both
 * calls send the trimmed app id and link, and a blank id ends them before the host is reached. A
 * request for a code carries a fresh random state and waits a limited time; its answer is passed
 * on only if it holds a code and the same state. Time-outs and the host's own errors leave as one
 * exception type with a reason, while other errors pass through unchanged.
 */
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { Env } from '@/core/config/env';
import { randomHex } from '@/core/crypto/random-hex';
import { provide } from '@/core/state/provider';
import { wechatAppAuthChannel } from '@/host/channels/wechat-app-auth';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';
import {
  type WechatAppAuthCode,
  WechatAppAuthException,
  type WechatAppAuthFailureReason,
  type WechatAppAuthService,
} from '@/shared/account/wechat-app-auth';

/** The user may look for a while at what they are asked. */
const MOST_MS = 120_000;

/**
 * A code that isn't listed here becomes 'sdkFailed' in `exceptionFor`.
 */
const reasonsOfHost: Readonly<Record<string, WechatAppAuthFailureReason>> = {
  not_configured: 'sdkNotConfigured',
  not_installed: 'notInstalled',
  cancelled: 'cancelled',
  in_progress: 'unavailable',
  unavailable: 'unavailable',
  platform_unsupported: 'platformUnsupported',
};

export class WechatAppAuthChannelService implements WechatAppAuthService {
  private readonly app: { readonly appId: string; readonly universalLink: string };

  constructor(
    private readonly bridge: HostBridge,
    { wechatAppId, wechatUniversalLink }: Pick<Env, 'wechatAppId' | 'wechatUniversalLink'>,
  ) {
    this.app = { appId: wechatAppId.trim(), universalLink: wechatUniversalLink.trim() };
  }

  /** False also where nobody can tell. */
  async isInstalled(): Promise<boolean> {
    if (!this.app.appId) return false;
    try {
      // The await keeps a rejection inside this try; a bare return would carry it past the catch.
      // An answer of null counts as false.
      return (await this.bridge.invoke(wechatAppAuthChannel, 'isInstalled', this.app)) ?? false;
    } catch (error) {
      if (error instanceof HostUnsupportedError || error instanceof HostReportedError) return false;
      throw error;
    }
  }

  async authorize(): Promise<WechatAppAuthCode> {
    if (!this.app.appId) throw new WechatAppAuthException('sdkNotConfigured', '微信登录未配置');
    // An answer that doesn't repeat it belongs to another question.
    const state = randomHex(16);
    const question = { ...this.app, scope: 'snsapi_userinfo', state };
    const answer = await withTimeOut(
      this.bridge.invoke(wechatAppAuthChannel, 'authorize', question),
      MOST_MS,
    ).catch((error) => {
      throw exceptionFor(error);
    });
    if (!answer.code) throw new WechatAppAuthException('sdkFailed', '微信授权未返回 code');
    if (answer.state !== state) throw new WechatAppAuthException('sdkFailed', '微信登录失败');
    // The check above narrows only the property, so the code is set again to give the result its
    // non-null type.
    return { ...answer, code: answer.code };
  }
}

function exceptionFor(error: unknown): unknown {
  if (error instanceof TimeOutError)
    return new WechatAppAuthException('unavailable', '微信授权结果未返回，请重新授权');
  if (error instanceof HostUnsupportedError)
    return new WechatAppAuthException('platformUnsupported', '当前平台暂不支持微信登录');
  // With the code 'in_progress' and an empty message this gives 'unavailable' and the general
  // words, since `||` replaces an empty string too.
  if (error instanceof HostReportedError)
    return new WechatAppAuthException(
      reasonsOfHost[error.code] ?? 'sdkFailed',
      error.message || '微信登录失败',
    );
  return error;
}

export const wechatAppAuthServiceProvider = provide(
  'wechatAppAuthServiceProvider',
  (ref) => new WechatAppAuthChannelService(ref.handle(hostBridgeProvider), Env.instance),
  { keep: 'app' },
);
