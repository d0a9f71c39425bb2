/*
 * Takes a new login password twice and, once both entries pass the checks, has a code sent to the
 * account's phone. Nothing is saved here: the number, the trimmed password and the length of the
 * countdown travel as route arguments to the page that checks the code. Each check gives a message
 * or null, and the first message found is shown in a dialog and ends the attempt.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { forOneUser } from '@/shared/account/for-one-user';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { SetPasswordVerifyCodeRoute } from '@/shared/routes/settings-routes';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { accountPhone } from '../../domain/account-phone';
import { LoginPasswordRules } from '../../domain/login-password-rules';
import { PasswordField } from './password-field';
import { sayInDialog } from './say-in-dialog';
import { sendingFailed, sendPasswordCode } from './send-password-code';
import styles from './set-password-page.module.css';

/**
 * Handed to the next page, which counts it down before another code can be asked for.
 */
const RESEND_SECONDS = 60;

/** The user chooses a new login password; a code to their phone then makes it theirs. */
export const SetPasswordPage = forOneUser(function SetPasswordPage() {
  const screen = useScreen();
  const container = useContainer();
  // Read once and not watched, so the number that the code goes to is also the one handed on to
  // the next page.
  const [mobile] = useState(() => accountPhone(container.read(currentUserProfileProvider)));
  // Made in the initializer so that the same objects survive every render; new controllers on each
  // render would lose what has been typed.
  const [{ password, again, againFocus }] = useState(() => ({
    password: new TextEditingController(),
    again: new TextEditingController(),
    againFocus: new FocusNode(),
  }));
  // Text of nothing but spaces counts as empty here, as it does in the checks below, so the button
  // stays disabled for it.
  const hasPassword = useTextEditing(password, ({ text }) => text.trim() !== '');
  const hasAgain = useTextEditing(again, ({ text }) => text.trim() !== '');

  /** What is wrong with the password, in words; null when nothing is. */
  const faultOfPassword = () => {
    if (!password.text.trim()) return pick('请输入密码', 'Please enter the password');
    return LoginPasswordRules.isValid(password.text) ? null : LoginPasswordRules.inWords();
  };
  // A fault of the first entry comes before one of the second. The two are compared trimmed, and
  // the trimmed text is also what is sent on, so a space at the end of one entry isn't a mismatch.
  const faultOfBoth = () => {
    const fault = faultOfPassword();
    if (fault) return fault;
    if (!again.text.trim()) return pick('请输入密码', 'Please enter the password');
    return again.text.trim() === password.text.trim()
      ? null
      : pick('两次输入的密码不一致', 'Passwords do not match');
  };
  // Runs on the action key of the first field: the focus moves on only when that entry is in
  // order.
  const goToConfirmation = () => {
    const fault = faultOfPassword();
    if (fault) void sayInDialog(screen, fault);
    else againFocus.requestFocus();
  };

  const [isSending, send] = useOneAtATime(async () => {
    const fault = faultOfBoth();
    if (fault) return sayInDialog(screen, fault);
    // The button is disabled without a number, but the action key of the second field calls send
    // directly, so this has to be asked here too.
    if (!mobile) return sayInDialog(screen, pick('请先绑定手机号', 'Bind a phone number first'));
    try {
      // False stands for a captcha that was given up as well as for a page that was left
      // meanwhile. Neither calls for a message.
      if (!(await sendPasswordCode(screen, mobile))) return;
    } catch (error) {
      return sayInDialog(screen, userWordsOf(error) ?? sendingFailed());
    }
    const args = { mobile, password: password.text.trim(), countdownSeconds: RESEND_SECONDS };
    // Not awaited, so isSending ends now and doesn't keep this page inert for as long as the next
    // one is open.
    void screen.push(SetPasswordVerifyCodeRoute.to({}, args));
  });
  return (
    <MvAppScaffold
      title={pick('设置密码', 'Set Password')}
      body={
        <ForSignedIn invitation={pick('登录后设置你的密码', 'Sign in to set your password')}>
          <MvScrollView className={styles.page} inert={isSending}>
            <PasswordField
              controller={password}
              hint={pick('请输入密码', 'Enter password')}
              onSubmitted={goToConfirmation}
            />
            <PasswordField
              controller={again}
              focusNode={againFocus}
              hint={pick('请再次输入密码', 'Enter password again')}
              isLast
              onSubmitted={() => void send()}
            />
            <p className={styles.rule}>{LoginPasswordRules.inWords()}</p>
            <MainActButton
              label={pick('获取验证码', 'Get verification code')}
              disabled={!mobile || !hasPassword || !hasAgain}
              loading={isSending}
              onPressed={() => void send()}
            />
          </MvScrollView>
        </ForSignedIn>
      }
    />
  );
});
