/** The phone number of the SIM card, as far as the carrier shows it before the user agrees. */
export interface OneClickPrePhoneInfo {
  readonly maskedNumber: string;
  /** As the SDK names it. */
  readonly carrier: string | null;
  /** The carrier's own agreement, and its address. */
  readonly protocolName: string | null;
  readonly protocolUrl: string | null;
}

/** The carrier's word for the number, for the service alone to read. */
export interface OneClickLoginToken {
  readonly token: string;
  readonly platform: string;
  readonly carrier: string | null;
  readonly sdkVersion: string | null;
}

export type OneClickLoginFailureReason =
  'sdkNotConfigured' | 'cancelled' | 'unavailable' | 'platformUnsupported' | 'sdkFailed';

export class OneClickLoginException extends Error {
  override readonly name = 'OneClickLoginException';
  constructor(
    readonly reason: OneClickLoginFailureReason,
    message: string,
  ) {
    super(message);
  }
}

export interface OneClickLoginService {
  /** Fails with a `OneClickLoginException`, like the next one. */
  prefetch(): Promise<OneClickPrePhoneInfo>;
  requestToken(): Promise<OneClickLoginToken>;
}
