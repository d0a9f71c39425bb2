/**
 * One slider puzzle after another, until the service says that a person has solved one. What proves it is handed to
 * whoever asks the service for a message.
 */
import { clock } from '@/core/async/clock';
import { AesEncryption } from '@/core/crypto/aes-encryption';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { type CaptchaDto, captchaApiProvider } from '@/core/network/api/auth/captcha-api';
import { Controller, provideController } from '@/core/state/provider';

export type CaptchaState =
  | { readonly face: 'loading' }
  | { readonly face: 'puzzle'; readonly captcha: CaptchaDto; readonly isChecking: boolean }
  | { readonly face: 'failed'; readonly message: string };

/** So long the user sees that it was wrong. */
const REJECTION_MS = 1000;

export class CaptchaChallenge extends Controller<CaptchaState> {
  protected override build(): CaptchaState {
    return { face: 'loading' };
  }

  protected override start(): void {
    void this.load();
  }

  async load(): Promise<void> {
    const loading: CaptchaState = { face: 'loading' };
    this.state = loading;
    let next: CaptchaState;
    try {
      next = { face: 'puzzle', captcha: await this.api.getCaptcha(), isChecking: false };
    } catch (error) {
      Log.e('[CaptchaChallenge] captcha failed to load', error);
      next = {
        face: 'failed',
        message: pick('获取验证码失败，请重试', 'Failed to load captcha, please retry'),
      };
    }
    // A newer one may have been asked for.
    if (this.state === loading) this.state = next;
  }

  /** `x`: where the piece was left, in the puzzle's own 310 units. Answers the proof, or null when it was wrong. */
  async answer(x: number): Promise<string | null> {
    const { state } = this;
    if (state.face !== 'puzzle' || state.isChecking) return null;
    const { token, secretKey } = state.captcha;
    const sealed = (text: string) => (secretKey ? AesEncryption.encrypt(text, secretKey) : text);
    const point = `{"x":${Number.isInteger(x) ? `${x}.0` : x},"y":5.0}`;
    const checking: CaptchaState = { ...state, isChecking: true };
    this.state = checking;
    try {
      await this.api.checkCaptcha(sealed(point), token);
      return sealed(`${token}---${point}`);
    } catch (error) {
      Log.e('Captcha verification failed', error);
      // The user may have asked for another one meanwhile, and be at work on it.
      if (this.state !== checking) return null;
      const rejected: CaptchaState = {
        face: 'failed',
        message: pick('验证失败，请重试', 'Verification failed, please retry'),
      };
      this.state = rejected;
      clock.after(REJECTION_MS, () => {
        if (this.ref.isCurrent && this.state === rejected) void this.load();
      });
      return null;
    }
  }

  private get api() {
    return this.ref.container.read(captchaApiProvider);
  }
}

export const captchaChallengeProvider = provideController(
  'captchaChallengeProvider',
  () => new CaptchaChallenge(),
);
