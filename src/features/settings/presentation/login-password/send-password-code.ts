import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { AnjiCaptchaDialog } from '@/shared/captcha/anji-captcha-dialog';
import { authRepositoryProvider } from '@/shared/ports/auth';

/** Has a code sent to the phone, after the user has shown that they are a person. False when they didn't want to. */
export async function sendPasswordCode(screen: ScreenContext, mobile: string): Promise<boolean> {
  const proof = await AnjiCaptchaDialog.show(screen);
  if (!proof || !screen.isShown) return false;
  await screen.container.read(authRepositoryProvider).sendUpdatePwdSms(proof, mobile);
  return screen.isShown;
}

export const sendingFailed = (): string =>
  pick('发送验证码失败，请稍后重试', 'Failed to send the code, please try again later');
