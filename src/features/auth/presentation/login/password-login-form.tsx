/*
 * Shows the phone and password fields and signs the user in with what they hold. The fields and
 * the agreement come from the caller, so their content outlives this form; only the switch that
 * reveals the password is kept here. Both the submit button and the keyboard's action on the
 * password field run the same logIn, which ends in finishLogin or in an alert with the reason.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { r } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { AuthTextField } from './fields/auth-text-field';
import { areAllRight, type LoginField } from './fields/use-login-field';
import { finishLogin } from './finish-login';
import { loginFailureText } from './login-failure-text';
import { LoginForm } from './login-form';
import { loginProvider } from './login-notifier';
import styles from './password-login-form.module.css';
import type { Agreement } from './use-agreement';

interface PasswordLoginFormProps {
  readonly phone: LoginField;
  readonly password: LoginField;
  readonly agreement: Agreement;
  readonly redirectTo: string | undefined;
}

export function PasswordLoginForm({ phone, password, agreement, redirectTo }: PasswordLoginFormProps) {
  const screen = useScreen();
  const login = useHandle(loginProvider);
  // Names the action under way, not just whether there is one: any action blocks logIn, but only
  // 'password' makes the button of this form show its loading state.
  const busy = useWatch(loginProvider, (state) => state.busy);
  const [isShown, setShown] = useState(false);

  // The order matters: a running action stops it before any dialog appears, then the terms are
  // settled, and only then are the fields checked and sent. A refusal of the terms or a wrong
  // field ends it without a request.
  const logIn = async () => {
    if (busy || !(await agreement.ask()) || !areAllRight(phone, password)) return;
    const isSignedIn = await login.passwordLogin(phone.read(), password.read());
    // The request may outlast the page, and neither the redirect nor the alert may come from a
    // page that is no longer shown.
    if (!screen.isShown) return;
    if (isSignedIn) return finishLogin(screen, redirectTo);
    // Read from the handle after the await, since values taken at render would still be those from
    // before the request. A failure without a text of its own gets the line about the password.
    const message =
      loginFailureText(login.state.failure) ??
      pick('密码错误，请重新输入', 'The password is incorrect. Please re-enter it');
    void MvModal.showAlert(screen, pick('温馨提示', 'Warm Prompt'), message, {
      confirmText: pick('确定', 'OK'),
      barrierDismissible: false,
    });
  };

  return (
    <LoginForm
      isReady={!phone.isEmpty && !password.isEmpty}
      isLoading={busy === 'password'}
      onSubmit={logIn}
      agreement={agreement}
    >
      <AuthTextField
        field={phone}
        hint={pick('请输入手机号', 'Enter phone number')}
        textInputAction="next"
        onEditingComplete={() => phone.check() && password.focusNode.requestFocus()}
      />
      <AuthTextField
        field={password}
        hint={pick('请输入密码', 'Enter password')}
        obscureText={!isShown}
        textInputAction="go"
        suffix={
          <MvTapSurface
            className={styles.eye}
            aria-label={pick('显示密码', 'Show password')}
            aria-pressed={isShown}
            onTap={() => setShown(!isShown)}
          >
            <MvSvg
              icon={isShown ? AppSvgIcon.iconOpenEye : AppSvgIcon.iconCloseEye}
              color={mvColor.textTertiary}
              size={r(20)}
            />
          </MvTapSurface>
        }
        onEditingComplete={logIn}
      />
      <div className={styles.space} />
    </LoginForm>
  );
}
