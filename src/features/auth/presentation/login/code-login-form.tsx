/*
 * Renders the form that signs in with a phone number and a code, and runs its two actions. Sending
 * a code goes through the number check, the captcha and the login notifier; signing in goes
 * through the agreement, both field checks and the notifier, then on to finishLogin. The fields
 * and the agreement come from the caller, while busy, failure and codePause are watched from the
 * shared login state. Both actions wait for the user or the server, so they look at screen.isShown
 * before they touch the screen again.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { showPreviewCode } from '@/shared/account/preview-code-sheet';
import { isSmsPreviewOnlyAvailable, SmsPreviewOnlyToggle } from '@/shared/account/sms-preview-only-toggle';
import { AnjiCaptchaDialog } from '@/shared/captcha/anji-captcha-dialog';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import type { LoginFailure } from '../../domain/login-failure';
import { closeKeyboard } from './auth-scaffold';
import styles from './code-login-form.module.css';
import { AuthCodeField } from './fields/auth-code-field';
import { AuthPhoneField } from './fields/auth-phone-field';
import { areAllRight, type LoginField } from './fields/use-login-field';
import { finishLogin } from './finish-login';
import { loginFailureText } from './login-failure-text';
import { LoginForm } from './login-form';
import { loginProvider } from './login-notifier';
import type { Agreement } from './use-agreement';

interface CodeLoginFormProps {
  readonly phone: LoginField;
  readonly code: LoginField;
  readonly agreement: Agreement;
  /** The number is for a WeChat identity that has no account yet. */
  readonly isBinding: boolean;
  /**
   * Handed unchanged to finishLogin, which decides where an absent target leads.
   */
  readonly redirectTo: string | undefined;
}

/** Signs in by a code that is sent to the phone. */
export function CodeLoginForm({ phone, code, agreement, isBinding, redirectTo }: CodeLoginFormProps) {
  const screen = useScreen();
  const login = useHandle(loginProvider);
  const { busy, failure, codePause } = useWatch(loginProvider);
  // Goes with each code request as its previewOnly argument, so flipping the toggle affects the
  // next request and not one that has already been made.
  const [isPreviewWanted, setPreviewWanted] = useState(false);

  const sendCode = async () => {
    if (busy) return;
    closeKeyboard();
    if (!phone.check()) return;
    // Read before the captcha opens, so the code goes to the number that was just checked,
    // whatever the field holds once the dialog is done.
    const mobile = phone.read();
    const proof = await AnjiCaptchaDialog.show(screen);
    if (!proof || !screen.isShown) return;
    const sent = await login.sendSmsCode(mobile, proof, isPreviewWanted);
    // The notifier answers null when it was busy, still pausing or failed. A failure is then in
    // its state, so nothing is told here.
    if (!sent || !screen.isShown) return;
    if (sent.deliveryMode === 'PREVIEW_ONLY' && sent.previewCode) {
      // fill also runs the field's changed(), which takes away the field's error and the last
      // sign-in failure along with the old text.
      if (await showPreviewCode(screen, sent.previewCode, sent.message)) code.fill(sent.previewCode);
      return;
    }
    MvFeedback.toast(screen, sent.message || pick('验证码发送成功', 'Verification code sent successfully'));
  };
  const logIn = async () => {
    // The agreement comes first, so nobody who declines it sees field errors. areAllRight then
    // checks both fields even when the first is wrong, so both errors appear at once.
    if (busy || !(await agreement.ask()) || !areAllRight(phone, code)) return;
    const isSignedIn = await login.login(phone.read(), code.read());
    if (!screen.isShown) return;
    // login.state is read afresh because `failure` in this closure belongs to the render before
    // the sign-in started.
    if (isSignedIn) finishLogin(screen, redirectTo);
    else tellFailure(screen, login.state.failure);
  };

  return (
    <LoginForm
      submitLabel={isBinding ? pick('验证并绑定', 'Verify and Bind') : undefined}
      isReady={!phone.isEmpty && busy !== 'sendingCode'}
      isLoading={busy === 'code'}
      onSubmit={logIn}
      agreement={agreement}
      termsText={isBinding ? pick('绑定即表示同意', 'Binding means you agree to the terms') : undefined}
    >
      <AuthPhoneField
        field={phone}
        hint={pick('请输入手机号', 'Enter phone number')}
        onEditingComplete={() => (phone.check() ? code.focusNode.requestFocus() : closeKeyboard())}
      />
      <AuthCodeField
        field={code}
        hint={pick('请输入验证码', 'Enter verification code')}
        pause={codePause}
        isSendingCode={busy === 'sendingCode'}
        canSendCode={!phone.isEmpty}
        onSendCode={sendCode}
        onEditingComplete={logIn}
      />
      {isSmsPreviewOnlyAvailable() && (
        <div className={styles.preview}>
          <SmsPreviewOnlyToggle
            value={isPreviewWanted}
            disabled={busy !== null}
            onChanged={(isWanted) => {
              closeKeyboard();
              setPreviewWanted(isWanted);
            }}
          />
        </div>
      )}
      <p className={styles.failure} role="alert">
        {loginFailureText(failure)}
      </p>
    </LoginForm>
  );
}

/** What the form has no line for. */
function tellFailure(screen: ScreenContext, failure: LoginFailure | null): void {
  // A 'cooling' failure gets its toast here and then leaves by the next check, since its `of` is
  // not 'code'.
  if (failure?.of === 'cooling')
    MvFeedback.toast(screen, failure.message, { type: 'error', duration: mvMotion.toastLong });
  // Failures of kind 'oneClick', 'wechat', 'network' and 'words' already stand in the form's alert
  // line, so a dialog would tell them twice.
  if (failure?.of !== 'code') return;
  const message =
    failure.kind === 'expired'
      ? pick('验证码已过期，请重新获取', 'The verification code has expired. Please request a new one')
      : pick('验证码错误，请重新输入', 'The verification code is incorrect. Please re-enter it');
  void MvModal.showConfirm(screen, message, {
    title: pick('温馨提示', 'Warm Prompt'),
    confirmText: pick('确定', 'OK'),
    preset: 'singleAction',
    barrierDismissible: false,
  });
}
