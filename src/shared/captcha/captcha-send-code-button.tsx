import { useState } from 'react';
import { Deadline } from '@/core/async/deadline';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { useSecondsLeft } from '@/core/async/use-seconds-left';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { mvAccent, mvColor } from '@/uikit/foundation/theme/mv-theme';
import { AnjiCaptchaDialog } from './anji-captcha-dialog';

export interface CaptchaSendCodeButtonProps {
  /** Asks the service for the message, with the proof that a person does. */
  readonly onSend: (proof: string) => Promise<unknown>;
  readonly enabled: boolean;
  /** So long no other code can be asked for. */
  readonly countdownSeconds: number;
}

/** Asks for a code by SMS: first the puzzle, then the message, then a pause that it counts down. */
export function CaptchaSendCodeButton({ onSend, enabled, countdownSeconds }: CaptchaSendCodeButtonProps) {
  const screen = useScreen();
  const [pause, setPause] = useState<Deadline | null>(null);
  const secondsLeft = useSecondsLeft(pause);

  const [isLoading, send] = useOneAtATime(async () => {
    try {
      const proof = await AnjiCaptchaDialog.show(screen);
      if (!proof || !screen.isShown) return;
      await onSend(proof);
      setPause(Deadline.in(countdownSeconds * 1000));
    } catch (error) {
      if (screen.isShown)
        MvFeedback.toast(
          screen,
          userWordsOf(error) ?? pick('获取验证码失败，请重试', 'Failed to load captcha, please retry'),
        );
    }
  });
  const isFree = enabled && !isLoading && secondsLeft === 0;

  const label = isLoading ? pick('加载中...', 'Loading...') : pick('获取验证码', 'Get Code');
  return (
    <MvButton
      variant="text"
      size="small"
      label={secondsLeft > 0 && !isLoading ? `${secondsLeft} s` : label}
      foregroundColor={isFree ? mvAccent : mvColor.textTertiary}
      disabled={!isFree}
      onPressed={send}
    />
  );
}
