/*
 * Runs both ways to sign in on one page: it draws the code form or the password form, requests
 * codes, asks for the terms and tells what failed. Both forms share the phone field, the agreement
 * and one submit routine, which differs only in the second field and the request. While a WeChat
 * identity waits for an account, the page binds a number to it and offers the code form alone.
 * Handlers that wait test afterwards that the screen is still shown before they go on.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { isSmsPreviewOnlyAvailable, SmsPreviewOnlyToggle } from '@/shared/auth/sms-preview-only-toggle';
import { AnjiCaptchaDialog } from '@/shared/captcha/anji-captcha-dialog';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { SoftBlob } from '@/shared/scaffold/soft-blob';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { r } from '@/uikit/foundation/design-units';
import { mvColor, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { codeRule, passwordRule, phoneRule } from '../../domain/login-form';
import { loginProvider } from '../controllers/login-notifier';
import { AuthCodeField } from '../views/auth-code-field';
import { AuthPhoneField } from '../views/auth-phone-field';
import { AuthScaffold, closeKeyboard } from '../views/auth-scaffold';
import { AuthTextField } from '../views/auth-text-field';
import { showPreviewCode } from '../views/preview-code-sheet';
import { confirmTerms, TermsRow } from '../views/terms';
import { type LoginField, useLoginField } from '../views/use-login-field';
import { finishLogin } from './finish-login';
import { loginFailureText } from './login-failure-text';
import styles from './sms-login-page.module.css';

/** Signs in by a code or a password; after WeChat has said who the user is, it finds that identity an account. */
export function SmsLoginPage({ params: { redirectTo } }: PageProps<{ redirectTo?: string | undefined }>) {
  const screen = useScreen();
  const login = useHandle(loginProvider);
  const state = useWatch(loginProvider);
  const tabs = usePagerController();
  const tab = usePagerIndex(tabs);
  const phone = useLoginField(phoneRule);
  const code = useLoginField(codeRule);
  const password = useLoginField(passwordRule);
  const [isAgreed, setAgreed] = useState(false);
  const [isPreviewWanted, setPreviewWanted] = useState(false);
  const [isPasswordShown, setPasswordShown] = useState(false);
  const isBusy = state.busy !== null;
  // Follows the login state directly, so title, tabs and form turn back to plain sign-in as soon
  // as the uid is cleared.
  const isBinding = state.socialTempUid !== null;
  // Binding wins over the tab: with tab 1 chosen and a uid present, the code form is still the one
  // shown.
  const isCodeForm = isBinding || tab === 0;

  // Also runs on the first render, which tells the login handle the starting method. Tab 0 gives
  // 'sms' and the other 'password'.
  useEffect(() => login.switchMethod(tab === 0 ? 'sms' : 'password'), [login, tab]);

  // Drops the pending identity before going to the login page, so that it isn't carried into the
  // next sign-in.
  const exit = () => {
    closeKeyboard();
    login.clearWechatBinding();
    AppRouteFacade.replaceWithLogin(screen, redirectTo);
  };
  // Gives false whether or not it leaves, since exit replaces the page on its own. A back press
  // during a request is ignored.
  useBackGuard(() => {
    if (!isBusy) exit();
    return false;
  });

  /** Whoever writes on has seen what was wrong. */
  const changed = (field: LoginField) => () => {
    field.clearError();
    // The failure is shared by all fields, so typing in one of them also removes the message under
    // the form.
    if (state.failure) login.clearError();
  };

  // Checks the number, has the user solve the captcha, then requests the code. Each step can end
  // it quietly: a wrong number, a closed captcha, a failed request or a page that has gone.
  const sendCode = async () => {
    if (isBusy) return;
    closeKeyboard();
    if (!phone.check()) return;
    // Read before the captcha opens, so the request uses the number that was checked even if the
    // field changes meanwhile.
    const mobile = phone.read();
    const proof = await AnjiCaptchaDialog.show(screen);
    if (!proof || !screen.isShown) return;
    // The wish alone isn't enough: where the preview isn't available the code is requested the
    // normal way.
    const isPreview = isPreviewWanted && isSmsPreviewOnlyAvailable();
    const sent = await login.sendSmsCode(mobile, proof, isPreview);
    if (!sent || !screen.isShown) return;
    // Needs both the mode and a code. An answer in preview mode that carries no code falls through
    // to the toast below.
    if (sent.deliveryMode === 'PREVIEW_ONLY' && sent.previewCode) {
      return showPreviewCode(screen, sent.previewCode, sent.message, (digits) => {
        code.controller.text = digits;
        // Filling in the digits runs the same clearing as typing them, so an old error doesn't
        // stay beside the new code.
        changed(code)();
      });
    }
    // With ||, an empty message also gets the standard line, which ?? would let through as a blank
    // toast.
    MvFeedback.toast(screen, sent.message || pick('验证码发送成功', 'Verification code sent successfully'));
  };

  // The common path of both forms: terms, field checks, request, outcome. The secret is the code
  // or the password, and ask is the request that takes it. Both values are read only after the
  // checks have passed.
  const submit = async (secret: LoginField, ask: (mobile: string, secret: string) => Promise<boolean>) => {
    if (isBusy) return;
    closeKeyboard();
    if (!isAgreed) {
      // A yes counts only while the page is shown. The box is ticked before the fields are
      // checked, so a user who agreed but mistyped isn't asked again.
      if (!(await confirmTerms(screen)) || !screen.isShown) return;
      setAgreed(true);
    }
    // Both, so that the user sees all that is wrong.
    const areRight = [phone, secret].map((field) => field.check());
    if (areRight.includes(false)) return;
    const isSignedIn = await ask(phone.read(), secret.read());
    // Nothing is told on a page that has gone, whether the sign-in worked or not.
    if (!screen.isShown) return;
    if (isSignedIn) finishLogin(screen, redirectTo);
    else await tellFailure();
  };
  // Serves the submit button as well as the keyboard's action on the code field, so both pass the
  // same checks.
  const logInByCode = () => submit(code, (mobile, digits) => login.login(mobile, digits));
  const logInByPassword = () => submit(password, (mobile, secret) => login.passwordLogin(mobile, secret));

  /** What the page has no line for. */
  const tellFailure = async () => {
    // Taken from the handle, not from state: state belongs to the render in which the button was
    // pressed and can't know how the request ended.
    const { failure } = login.state;
    const [title, confirmText] = [pick('温馨提示', 'Warm Prompt'), pick('确定', 'OK')];
    // Comes first because it concerns both forms. It is a passing toast, while the other cases
    // open a dialog that needs a press.
    if (failure?.of === 'cooling')
      return MvFeedback.toast(screen, failure.message, { type: 'error', duration: mvMotion.toastLong });
    // Every kind of code failure except 'expired' gets the text about a wrong code.
    if (failure?.of === 'code') {
      const message =
        failure.kind === 'expired'
          ? pick('验证码已过期，请重新获取', 'The verification code has expired. Please request a new one')
          : pick('验证码错误，请重新输入', 'The verification code is incorrect. Please re-enter it');
      await MvModal.showConfirm(screen, message, {
        title,
        confirmText,
        preset: 'singleAction',
        barrierDismissible: false,
      });
    } else if (!isCodeForm) {
      // Only the password form gets here, as it has no failure line of its own. On the code form
      // such failures show above the button, so a dialog would tell them twice.
      const message =
        loginFailureText(failure) ??
        pick('密码错误，请重新输入', 'The password is incorrect. Please re-enter it');
      await MvModal.showAlert(screen, title, message, { confirmText, barrierDismissible: false });
    }
  };

  // Built once for both forms, which keeps one box and one wording; only the leading text depends
  // on binding.
  const terms = (
    <TermsRow
      value={isAgreed}
      onChanged={setAgreed}
      leadingText={
        isBinding
          ? pick('绑定即表示同意', 'Binding means you agree to the terms')
          : pick('登录即表示同意', 'Logging in means you agree to the terms')
      }
    />
  );
  const phoneHint = pick('请输入手机号', 'Enter phone number');
  return (
    <AuthScaffold background={<Glow />} onBack={exit} isBackDisabled={isBusy}>
      <h1 className={styles.title}>
        {isBinding
          ? pick('绑定手机号', 'Bind Mobile Number')
          : pick('手机验证码登录', 'Mobile Verification Login')}
      </h1>
      <p className={styles.subtitle}>
        {isBinding
          ? pick('为保障账号安全，需绑定手机号', 'Bind a mobile number to keep your account secure')
          : pick(
              '未注册的手机号验证后将自动创建账户',
              'Unregistered mobile numbers will create an account after verification',
            )}
      </p>
      {!isBinding && (
        <div className={styles.tabs}>
          <MvTabBar
            controller={tabs}
            labelMode="animated"
            labels={[pick('验证码登录', 'Verification Code'), pick('密码登录', 'Password')]}
            labelPadding="0 24px 0 0"
            isScrollable
          />
        </div>
      )}
      {isCodeForm ? (
        <div className={styles.form}>
          <AuthPhoneField
            field={phone}
            hint={phoneHint}
            onChanged={changed(phone)}
            onEditingComplete={() => (phone.check() ? code.focusNode.requestFocus() : closeKeyboard())}
          />
          <AuthCodeField
            field={code}
            hint={pick('请输入验证码', 'Enter verification code')}
            pause={state.codePause}
            isSendingCode={state.busy === 'sendingCode'}
            canSendCode={!phone.isEmpty}
            onSendCode={sendCode}
            onChanged={changed(code)}
            onEditingComplete={logInByCode}
          />
          {isSmsPreviewOnlyAvailable() && (
            <div className={styles.preview}>
              <SmsPreviewOnlyToggle
                value={isPreviewWanted}
                disabled={isBusy}
                onChanged={(isWanted) => {
                  // The toggle sits below the fields, so the keyboard may still be open from
                  // typing when it is tapped.
                  closeKeyboard();
                  setPreviewWanted(isWanted);
                }}
              />
            </div>
          )}
          <p className={styles.failure} role="alert">
            {loginFailureText(state.failure)}
          </p>
          <SubmitButton
            label={isBinding ? pick('验证并绑定', 'Verify and Bind') : pick('登录', 'Login')}
            isReady={!phone.isEmpty && state.busy !== 'sendingCode'}
            isLoading={state.busy === 'code'}
            onPressed={logInByCode}
          />
          {terms}
        </div>
      ) : (
        <div className={styles.form}>
          <AuthTextField
            field={phone}
            hint={phoneHint}
            textInputAction="next"
            onChanged={changed(phone)}
            onEditingComplete={() => phone.check() && password.focusNode.requestFocus()}
          />
          <AuthTextField
            field={password}
            hint={pick('请输入密码', 'Enter password')}
            obscureText={!isPasswordShown}
            textInputAction="go"
            suffix={
              <MvTapSurface
                className={styles.eye}
                aria-label={pick('显示密码', 'Show password')}
                aria-pressed={isPasswordShown}
                onTap={() => setPasswordShown(!isPasswordShown)}
              >
                <MvSvg
                  icon={isPasswordShown ? AppSvgIcon.iconOpenEye : AppSvgIcon.iconCloseEye}
                  color={mvColor.textTertiary}
                  size={r(20)}
                />
              </MvTapSurface>
            }
            onChanged={changed(password)}
            onEditingComplete={logInByPassword}
          />
          <div className={styles.space} />
          <SubmitButton
            label={pick('登录', 'Login')}
            isReady={!phone.isEmpty && !password.isEmpty}
            isLoading={state.busy === 'password'}
            onPressed={logInByPassword}
          />
          {terms}
        </div>
      )}
    </AuthScaffold>
  );
}

interface SubmitButtonProps {
  readonly label: string;
  /**
   * Set by each form. The code form asks for a phone number and no code request under way, so a
   * missing code is left to the check in submit; the password form wants both fields filled.
   */
  readonly isReady: boolean;
  readonly isLoading: boolean;
  readonly onPressed: () => void;
}

/** Pale until there is something to send; it never turns grey. */
function SubmitButton({ label, isReady, isLoading, onPressed }: SubmitButtonProps) {
  // isReady does two things here: without it the button is pale and also has no handler, so a
  // press can't start a submit.
  return (
    <div className={`${styles.submit} ${isReady ? '' : styles.pale}`}>
      <MvButton
        size="large"
        width={Number.POSITIVE_INFINITY}
        height={r(48)}
        label={label}
        loading={isLoading}
        onPressed={isReady ? onPressed : undefined}
      />
    </div>
  );
}

/**
 * Background only: it takes no props and stays the same for sign-in and binding.
 */
function Glow() {
  return (
    <>
      <SoftBlob color="#d7ecff" width={240} height={220} top={-90} left={-80} />
      <SoftBlob color="#e9dcff" width={220} height={200} top={-100} left={90} />
      <SoftBlob color="#ffdcf1" width={240} height={240} top={-80} right={-90} />
      <img className={styles.mascot} src={AppLocalImageEnum.smsLoginIp} alt="" />
    </>
  );
}
