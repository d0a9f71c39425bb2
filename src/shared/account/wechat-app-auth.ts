/** WeChat's word that the user is who they are there. */
export interface WechatAppAuthCode {
  readonly code: string;
  readonly state: string | null;
  readonly lang: string | null;
  readonly country: string | null;
}

export type WechatAppAuthFailureReason =
  'sdkNotConfigured' | 'platformUnsupported' | 'notInstalled' | 'cancelled' | 'unavailable' | 'sdkFailed';

/** The message is made for the user. */
export class WechatAppAuthException extends Error {
  override readonly name = 'WechatAppAuthException';
  constructor(
    readonly reason: WechatAppAuthFailureReason,
    message: string,
  ) {
    super(message);
  }
}

export interface WechatAppAuthService {
  /** Fails with a `WechatAppAuthException`. */
  authorize(): Promise<WechatAppAuthCode>;
}
