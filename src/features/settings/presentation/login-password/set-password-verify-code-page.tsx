/*
 * Exchanges the phone number and the typed code for a check flag, and uses that flag to update the
 * password before leaving for home. Number and password arrive only in the route's extra; without
 * it the page for choosing a password is drawn instead. A failure is told on this page, where the
 * user can try again or, once the countdown has ended, ask for another code.
 */
import { useState } from 'react';
import { Deadline } from '@/core/async/deadline';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { useSecondsLeft } from '@/core/async/use-seconds-left';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { forOneUser } from '@/shared/account/for-one-user';
import { authRepositoryProvider } from '@/shared/ports/auth';
import type { SetPasswordVerifyCodeArgs } from '@/shared/routes/settings-routes';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvDigitCells } from '@/uikit/form/digit-cells/mv-digit-cells';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { spacedPhone } from '../../domain/account-phone';
import { navigateToHomeRecommendAfterSetPassword } from './navigate-to-home-recommend-after-set-password';
import { sayInDialog } from './say-in-dialog';
import { sendingFailed, sendPasswordCode } from './send-password-code';
import { SetPasswordPage } from './set-password-page';
import styles from './set-password-verify-code-page.module.css';

const CODE_DIGITS = 6;

/** The code from the message makes the new password count. A reload has forgotten that password, so it begins afresh. */
export const SetPasswordVerifyCodePage = forOneUser(function SetPasswordVerifyCodePage({
  extra,
}: PageProps<unknown, SetPasswordVerifyCodeArgs>) {
  return extra ? <VerifyCode {...extra} /> : <SetPasswordPage />;
});

/**
 * A component of its own, so that its hooks run on every render of it and its arguments are
 * certain to be there; the page above could not call them behind a condition. A number of 11
 * characters is shown spaced with +86 in front, any other just as it came.
 */
function VerifyCode({ mobile, password, countdownSeconds }: SetPasswordVerifyCodeArgs) {
  const screen = useScreen();
  const [code, setCode] = useState('');
  // Counts from the moment of the call, so the first wait and every resend get their full time: 60
  // seconds become a deadline 60,000 milliseconds away.
  const newPause = () => Deadline.in(countdownSeconds * 1000);
  // Given as a function, which React calls on the first render only. Calling it here would build a
  // deadline on each render and throw it away.
  const [pause, setPause] = useState(newPause);
  const secondsLeft = useSecondsLeft(pause);

  const [isSubmitting, submit] = useOneAtATime(async () => {
    const { container } = screen;
    // Taken before the first request, since only then can the answer be matched with the account
    // that asked.
    const owner = container.read(currentUserIdProvider);
    try {
      // The flag from this check is needed by the update below, so the two calls can't change
      // places.
      const checkFlag = await container.read(authRepositoryProvider).checkUpdatePwdSms(mobile, code);
      // A new password signs in anew: whoever has taken over meanwhile stays.
      if (container.read(currentUserIdProvider) !== owner) return;
      await container.read(currentUserActionsProvider).updatePassword(checkFlag, mobile, password);
    } catch (error) {
      // No look at the screen is needed first, because sayInDialog itself stays silent once the
      // page is gone.
      return sayInDialog(
        screen,
        userWordsOf(error) ?? pick('操作失败，请稍后重试', 'Operation failed, please try again later'),
      );
    }
    // Someone who has left the page during the requests isn't pulled away to the home page.
    if (screen.isShown)
      await navigateToHomeRecommendAfterSetPassword(
        container,
        pick('设置密码成功', 'Password set successfully'),
      );
  });
  // In here, code is the text from when the resend began. If 123 stood there and still does when
  // the answer comes, the cells are emptied; if they hold 456 by then, that stays.
  const [isResending, resend] = useOneAtATime(async () => {
    try {
      if (!(await sendPasswordCode(screen, mobile))) return;
      // The new one may have come before this answer.
      setCode((now) => (now === code ? '' : now));
      // Restarted only after a code was sent, so a captcha given up or a failed request leaves the
      // button usable without another wait.
      setPause(newPause());
      MvToast.show(screen, pick('验证码发送成功', 'Verification code sent successfully'), {
        type: 'success',
      });
    } catch (error) {
      if (screen.isShown) MvToast.show(screen, userWordsOf(error) ?? sendingFailed(), { type: 'error' });
    }
  });
  // Besides the countdown, both requests block a resend, so no new code is asked for while the
  // current one is being checked.
  const canResend = secondsLeft === 0 && !isResending && !isSubmitting;
  return (
    <MvAppScaffold
      backgroundColor="#fff"
      body={
        <MvScrollView className={styles.page}>
          <h1 className={styles.title}>{pick('请输入验证码', 'Enter verification code')}</h1>
          <p className={styles.sent}>{pick('验证码已发送至', 'Verification code sent to')}</p>
          <p className={styles.mobile}>{mobile.length === 11 ? `+86 ${spacedPhone(mobile)}` : mobile}</p>
          <MvDigitCells
            length={CODE_DIGITS}
            label={pick('验证码', 'Verification Code')}
            look="lines"
            value={code}
            onChanged={setCode}
            busy={isSubmitting}
            autoFocus
            autoComplete="one-time-code"
          />
          <div className={styles.act}>
            <MainActButton
              label={pick('确定', 'OK')}
              disabled={code.length < CODE_DIGITS}
              loading={isSubmitting}
              onPressed={() => void submit()}
            />
          </div>
          <MvTapSurface className={styles.resend} disabled={!canResend} onTap={() => void resend()}>
            {secondsLeft > 0 ? `${secondsLeft}s` : pick('重新获取验证码', 'Resend code')}
          </MvTapSurface>
        </MvScrollView>
      }
    />
  );
}
