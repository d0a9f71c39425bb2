export type TencentImLoginPhase = 'loggedOut' | 'loggingIn' | 'loggedIn' | 'kicked' | 'userSigExpired';

/** What the SDK itself says; null where it can't tell. */
export interface SdkLoginSnapshot {
  /** 1 signed in, 2 signing in. */
  readonly status: number | null;
  readonly userId: string | null;
}

export interface TencentImLoginDecision {
  readonly action: 'reuseSession' | 'waitInFlight' | 'callSdkLogin';
  readonly reason: string;
}

/** Who is signed in to the messaging cloud, as far as the app knows, and what a sign-in has to do. */
export class TencentImLoginStateMachine {
  phase: TencentImLoginPhase = 'loggedOut';
  /** Of a sign-in that runs too, and of one that ended without a sign-out. */
  userId: string | null = null;

  markLoggingIn(userId: string): void {
    [this.phase, this.userId] = ['loggingIn', userId];
  }

  markLoggedIn(userId: string): void {
    [this.phase, this.userId] = ['loggedIn', userId];
  }

  markLoggedOut(): void {
    [this.phase, this.userId] = ['loggedOut', null];
  }

  /** The service has ended the session. */
  markEnded(phase: 'kicked' | 'userSigExpired'): void {
    this.phase = phase;
  }

  decideBeforeLogin(userId: string, sdk: SdkLoginSnapshot): TencentImLoginDecision {
    if (sdk.status === 1) {
      return (sdk.userId?.trim() || this.userId) === userId
        ? { action: 'reuseSession', reason: 'SDK 已 LOGINED 且 userId 相同' }
        : { action: 'callSdkLogin', reason: 'SDK 已 LOGINED 但 userId 不同，允许换号登录' };
    }
    if (sdk.status === 2 || this.phase === 'loggingIn')
      return { action: 'waitInFlight', reason: '登录中，禁止重复 login' };
    // Where the SDK says that nobody is signed in, the app's own memory is worth nothing.
    if (sdk.status === null && this.phase === 'loggedIn' && this.userId === userId)
      return { action: 'reuseSession', reason: '本地已 loggedIn 且 userId 相同' };
    return { action: 'callSdkLogin', reason: '需要调用 SDK login' };
  }
}
