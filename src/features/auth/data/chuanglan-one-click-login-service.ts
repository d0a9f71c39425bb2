/*
 * Gets a masked phone number or a login token from the carrier SDK through the host bridge. Both
 * requests go through ask, which starts the SDK if needed, puts the question, and turns time-outs
 * and host errors into OneClickLoginException. An answer that arrives but says no goes through
 * refusal, which picks a reason from its code and words. The state shared between calls is the
 * ready flag and the start under way.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { Env } from '@/core/config/env';
import { provide } from '@/core/state/provider';
import { type ShanYanResult, shanyanChannel } from '@/host/channels/shanyan';
import { shanyanSdkOptionsChannel } from '@/host/channels/shanyan-sdk-options';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';
import {
  OneClickLoginException,
  type OneClickLoginFailureReason,
  type OneClickLoginService,
  type OneClickLoginToken,
  type OneClickPrePhoneInfo,
} from '../domain/one-click-login';

/** The SDK may never answer, and nobody could sign in by any way while one is under way. */
const MOST_MS = 30_000;

const OK = 1000;
const NUMBER_KNOWN = 1022;
const AUTHENTICATED = 2000;
const NOT_SUPPORTED = 1003;

const reasonsOfHost: Readonly<Record<string, OneClickLoginFailureReason>> = {
  not_configured: 'sdkNotConfigured',
  cancelled: 'cancelled',
  unavailable: 'unavailable',
  platform_unsupported: 'platformUnsupported',
};

/**
 * Without the token, so the helpers that word a failure have no typed access to it.
 */
type Outcome = Omit<ShanYanResult, 'token'>;

/** The carrier's SDK, made ready once; whoever comes while that goes on shares it, and after a failure it starts anew. */
export class ChuanglanOneClickLoginService implements OneClickLoginService {
  private readonly starting = new SingleFlight();
  private isReady = false;

  constructor(
    private readonly bridge: HostBridge,
    private readonly configuredAppId: string,
  ) {}

  prefetch(): Promise<OneClickPrePhoneInfo> {
    return this.ask(async () => {
      const answer = await this.bridge.invoke(shanyanChannel, 'getPrePhoneInfo');
      // The inner code counts as well: an answer with some other outer code but innerCode 1022
      // still passes. A blank number is refused further down all the same.
      const isKnown = answer.code === OK || [answer.code, answer.innerCode].includes(NUMBER_KNOWN);
      if (!isKnown) throw refusal(answer, '当前网络暂不支持本机号码一键登录');
      const maskedNumber = answer.number?.trim();
      if (!maskedNumber) throw new OneClickLoginException('sdkFailed', '创蓝闪验未返回脱敏手机号');
      return {
        maskedNumber,
        carrier: answer.telecom?.trim() || null,
        protocolName: answer.protocolName?.trim() || null,
        protocolUrl: answer.protocolUrl?.trim() || null,
      };
    });
  }

  requestToken(): Promise<OneClickLoginToken> {
    return this.ask(async () => {
      const answer = await this.bridge.invoke(shanyanChannel, 'authentication');
      const token = answer.token?.trim();
      // Both are needed: code 2000 with a blank token is refused, and so is a token that comes
      // with any code but 1000 or 2000.
      if (!token || (answer.code !== OK && answer.code !== AUTHENTICATED))
        throw refusal(answer, '未获取到一键登录授权 token');
      const sdkVersion = await this.bridge.invoke(shanyanChannel, 'getShanyanVersion');
      return { token, platform: 'android', carrier: null, sdkVersion };
    });
  }

  private async ask<T>(question: () => Promise<T>): Promise<T> {
    try {
      // The start and the question have a limit each, so a first call can wait up to 60 seconds in
      // all. Running out ends only the wait, not the native call.
      if (!this.isReady) await this.starting.run('', () => withTimeOut(this.start(), MOST_MS));
      return await withTimeOut(question(), MOST_MS);
    } catch (error) {
      if (error instanceof TimeOutError) throw new OneClickLoginException('unavailable', '一键登录没有回应');
      if (error instanceof HostUnsupportedError)
        throw new OneClickLoginException('platformUnsupported', '当前平台暂不支持一键登录');
      // A host code outside the table, or one without a message, falls back to sdkFailed and the
      // general text.
      if (error instanceof HostReportedError)
        throw new OneClickLoginException(
          reasonsOfHost[error.code] ?? 'sdkFailed',
          error.message || '一键登录失败',
        );
      // Refusals raised by the question or the start are OneClickLoginExceptions already and pass
      // unchanged.
      throw error;
    }
  }

  private async start(): Promise<void> {
    const appId = this.configuredAppId.trim();
    if (!appId) throw new OneClickLoginException('sdkNotConfigured', '一键登录 SDK 未配置');
    // Neither decides whether the number can be had.
    await this.bridge.invoke(shanyanSdkOptionsChannel, 'enableIpv6', { enable: true }).catch(() => {});
    // Not awaited, unlike the call before it, so init doesn't wait for its answer. The empty catch
    // keeps a failure from becoming an unhandled rejection.
    this.bridge.invoke(shanyanChannel, 'getIEnable', { IEnable: false }).catch(() => {});
    const answer = await this.bridge.invoke(shanyanChannel, 'init', { appId });
    if (answer.code !== OK) {
      const hint = isBindingFailure(wordsOf(answer))
        ? '；请核对创蓝后台 Android AppID 绑定的包名、签名与当前安装包是否一致'
        : '';
      throw refusal(answer, '一键登录 SDK 初始化失败', hint);
    }
    // Set only after init has answered 1000, so any earlier failure leaves it false and the next
    // request starts again.
    this.isReady = true;
  }
}

/** What the SDK and the carrier say, each thing once. */
function wordsOf({ message, innerDesc }: Outcome): string {
  // Trimmed before they are compared: "A " and "A" give "A", while "A" and "B" give "A；B". With
  // neither, the result is empty and refusal uses its fallback text.
  const words = [message, innerDesc].map((text) => text?.trim()).filter(Boolean);
  return [...new Set(words)].join('；');
}

const isBindingFailure = (words: string) => words.includes('SDK未初始化完成') || words.includes('000102');

function refusal(answer: Outcome, otherwise: string, hint = ''): OneClickLoginException {
  const words = wordsOf(answer);
  return new OneClickLoginException(reasonOf(answer.code, words), (words || otherwise) + hint);
}

/**
 * The order matters, since the first match wins: code 1003 with 000102 in the words gives
 * sdkNotConfigured, not platformUnsupported. What matches nothing is unavailable.
 */
function reasonOf(code: number | null, words: string): OneClickLoginFailureReason {
  if (isBindingFailure(words)) return 'sdkNotConfigured';
  if (code === NOT_SUPPORTED || words.includes('不支持')) return 'platformUnsupported';
  return /取消|关闭|cancel/i.test(words) ? 'cancelled' : 'unavailable';
}

export const oneClickLoginServiceProvider = provide<OneClickLoginService>(
  'oneClickLoginServiceProvider',
  (ref) =>
    new ChuanglanOneClickLoginService(
      ref.handle(hostBridgeProvider),
      Env.instance.chuanglanShanyanAndroidAppId,
    ),
  { keep: 'app' },
);
