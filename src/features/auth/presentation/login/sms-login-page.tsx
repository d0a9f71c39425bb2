/*
 * Holds the fields, the agreement and the tabs of the login page and hands them to one of two
 * forms, by code or by password. The login state decides between plain sign-in and binding a phone
 * number to a WeChat identity; binding hides the tabs and leaves only the code form. The chosen
 * tab is reported back to the login handle, and every way out goes through one exit that also
 * drops the pending binding.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { SoftBlob } from '@/shared/scaffold/soft-blob';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { endsWechatBinding } from '../../domain/login-failure';
import { codeRule, passwordRule, phoneRule } from '../../domain/login-field-rules';
import { AuthScaffold, closeKeyboard } from './auth-scaffold';
import { CodeLoginForm } from './code-login-form';
import { useLoginField } from './fields/use-login-field';
import { loginProvider } from './login-notifier';
import { PasswordLoginForm } from './password-login-form';
import styles from './sms-login-page.module.css';
import { useAgreement } from './use-agreement';

/** Signs in by a code or a password; after WeChat has said who the user is, it finds that identity an account. */
export function SmsLoginPage({ params: { redirectTo } }: PageProps<{ redirectTo?: string | undefined }>) {
  const screen = useScreen();
  const login = useHandle(loginProvider);
  const { busy, failure, socialTempUid } = useWatch(loginProvider);
  const tabs = usePagerController();
  const tab = usePagerIndex(tabs);
  // What is typed stays when the user turns to the other way and back.
  const phone = useLoginField(phoneRule);
  const code = useLoginField(codeRule);
  const password = useLoginField(passwordRule);
  // One agreement serves both forms, so a box ticked on one tab is still ticked on the other.
  const agreement = useAgreement();
  const form = { phone, agreement, redirectTo };
  // Not as the state has it: a page that is done looks the same on its way out.
  const [isBinding, setBinding] = useState(socialTempUid !== null);
  // Set during render, so React renders again at once with the new value instead of showing the
  // old form first. The condition can't repeat, as isBinding is false by then. Nothing sets it
  // back to true: a page leaves binding once at most.
  if (isBinding && endsWechatBinding(failure)) setBinding(false);

  // Runs on the first render too, so the login handle knows the method before the user touches a
  // tab. Tab 0 reports 'sms', tab 1 'password'.
  useEffect(() => login.switchMethod(tab === 0 ? 'sms' : 'password'), [login, tab]);

  // The binding is dropped before the login page takes over. isBinding keeps its own copy, so
  // clearing the uid doesn't by itself turn the headings back while this page leaves.
  const exit = () => {
    closeKeyboard();
    login.clearWechatBinding();
    AppRouteFacade.replaceWithLogin(screen, redirectTo);
  };
  // Answers false in either case, because exit does the leaving itself by replacing the page.
  // While an action runs, back does nothing, in step with the disabled back button of the
  // scaffold.
  useBackGuard(() => {
    if (!busy) exit();
    return false;
  });

  return (
    <AuthScaffold background={<Glow />} onBack={exit} isBackDisabled={busy !== null}>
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
      <div className={styles.tabs}>
        {!isBinding && (
          <MvTabBar
            controller={tabs}
            labelMode="animated"
            labels={[pick('验证码登录', 'Verification Code'), pick('密码登录', 'Password')]}
            labelPadding="0 24px 0 0"
            isScrollable
          />
        )}
      </div>
      {isBinding || tab === 0 ? (
        <CodeLoginForm {...form} code={code} isBinding={isBinding} />
      ) : (
        <PasswordLoginForm {...form} password={password} />
      )}
    </AuthScaffold>
  );
}

/**
 * Decoration behind the page: three soft patches of colour and the mascot, with no state.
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
