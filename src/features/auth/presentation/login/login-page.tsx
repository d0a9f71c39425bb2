/*
 * Shows the page that signs in with the phone's own number and offers SMS and WeChat login
 * beneath. On opening it asks the login notifier whether WeChat is there and what the number is,
 * then draws whatever the shared state says. Both sign-ins ask for the agreement first and end in
 * finishLogin. A WeChat identity without an account goes on to the SMS page, where the notifier's
 * socialTempUid ties it to a phone number.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { HomeRoute } from '@/shared/routes/home-routes';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { r } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { carrierName } from '../../domain/carrier-name';
import type { OneClickPrePhoneInfo } from '../../domain/one-click-login';
import { AuthScaffold, closeKeyboard } from './auth-scaffold';
import { finishLogin } from './finish-login';
import { loginFailureText } from './login-failure-text';
import { loginProvider } from './login-notifier';
import styles from './login-page.module.css';
import { TermsRow } from './terms-row';
import { useAgreement } from './use-agreement';
import { useCarrierTerms } from './use-carrier-terms';

/** The first way in: the number of the phone itself, with one tap. The others stand beneath. */
export function LoginPage({ params: { redirectTo } }: PageProps<{ redirectTo?: string | undefined }>) {
  const screen = useScreen();
  const login = useHandle(loginProvider);
  const state = useWatch(loginProvider);
  const { busy, prePhoneInfo, isPrefetchingOneClick } = state;
  const agreement = useAgreement();
  // Follows the prefetched number, so the terms can change once prePhoneInfo arrives.
  const carrierTerms = useCarrierTerms(prePhoneInfo);
  // Hides the line about the WeChat binding while this page is being replaced; otherwise it would
  // show up on the way out, as socialTempUid is already set.
  const [isLeavingForSms, setLeavingForSms] = useState(false);
  // Covers the first render, before the effect has started the request. isPrefetchingOneClick is
  // still false then, and without this the page would briefly say that the number is unavailable.
  const [hasAsked, setAsked] = useState(false);

  useEffect(() => {
    void login.refreshWechatLoginAvailability();
    // Must come before the warm-up: it drops a remembered failure, so that the number is asked for
    // again even within the 30 seconds' pause. While a sign-in is running it does nothing.
    login.switchMethod('oneClick');
    void login.warmUpOneClickLogin();
    setAsked(true);
  }, [login]);
  // Picks up a sign-in that was started before this page was mounted. The notifier outlives its
  // page for a short grace, and without this a success in that time would leave the user standing
  // here.
  useEffect(() => {
    // No catch is needed, since the notifier turns a failed sign-in into false and keeps the
    // reason in its state.
    void login.running?.then((isSignedIn) => {
      if (isSignedIn && screen.isShown) finishLogin(screen, redirectTo);
    });
  }, [login, screen, redirectTo]);

  const openSms = () => {
    closeKeyboard();
    setLeavingForSms(true);
    // Clears the old failure so that the SMS page doesn't open with it. socialTempUid is left
    // alone, which is what carries a WeChat identity over to the next sign-in.
    login.switchMethod('sms');
    AppRouteFacade.replaceWithSmsLogin(screen, redirectTo);
  };
  const logInByNumber = async () => {
    // The carrier's terms are asked for along with the usual ones, as they are for this way only;
    // the WeChat login asks without them.
    if (busy || !(await agreement.ask(carrierTerms))) return;
    if ((await login.oneClickLogin()) && screen.isShown) finishLogin(screen, redirectTo);
  };
  const logInByWechat = async () => {
    if (busy || !(await agreement.ask())) return;
    // False means failed or not yet bound. Only a socialTempUid tells them apart, and it is read
    // from login.state because `state` here is from the render before the tap.
    const isSignedIn = await login.wechatLogin();
    if (!screen.isShown) return;
    if (isSignedIn) finishLogin(screen, redirectTo);
    else if (login.state.socialTempUid) openSms();
  };

  // Null for failures of a code login, which have no line on this page.
  const failure = loginFailureText(state.failure);
  return (
    <AuthScaffold
      background={<img className={styles.background} src={AppLocalImageEnum.loginBackground} alt="" />}
      onBack={() => popRouteSafely(screen, HomeRoute.at())}
      foot={<TermsRow agreement={agreement} further={carrierTerms} />}
    >
      <div className={styles.content}>
        <h1 className={styles.brand} aria-label={pick('墨凡', 'Morvane')}>
          <img src={AppLocalImageEnum.loginMor} alt="" />
          <img src={AppLocalImageEnum.loginVane} alt="" />
        </h1>
        <p className={styles.subtitle}>{pick('直播 · 短剧 · 好物', 'Live · Drama · Goods')}</p>

        <div className={styles.room} />
        <div className={styles.number}>
          {state.socialTempUid && !isLeavingForSms && (
            <p className={styles.binding} role="status">
              {pick(
                '微信授权成功，请继续绑定手机号',
                'WeChat authorized. Continue by binding your phone number',
              )}
            </p>
          )}
          <OwnNumber known={prePhoneInfo} isComing={isPrefetchingOneClick || !hasAsked} />
        </div>

        <MvButton
          size="large"
          width={Number.POSITIVE_INFINITY}
          height={r(48)}
          label={pick('本机号码一键登录', 'One-click Login')}
          loading={busy === 'oneClick'}
          disabled={busy !== null && busy !== 'oneClick'}
          onPressed={logInByNumber}
        />
        <p className={styles.failure} role="alert">
          {failure}
        </p>

        <div className={styles.others}>
          <Method
            icon={AppSvgIcon.phone}
            label={pick('短信登录', 'SMS Login')}
            isDisabled={busy !== null}
            onTap={openSms}
          />
          {state.isWechatLoginAvailable && (
            <Method
              icon={MvSvgIcon.wechat}
              color="#07c160"
              label={pick('微信登录', 'WeChat Login')}
              isDisabled={busy !== null}
              isBusy={busy === 'wechat'}
              onTap={logInByWechat}
            />
          )}
        </div>
      </div>
    </AuthScaffold>
  );
}

/** The phone's own number, as far as the carrier shows it. */
function OwnNumber({ known, isComing }: { known: OneClickPrePhoneInfo | null; isComing: boolean }) {
  // A known number wins over isComing, so it stays on show whatever is fetched later.
  if (known)
    return (
      <>
        <strong>{known.maskedNumber}</strong>
        <span>{carrierName(known.carrier) + pick('提供认证服务', ' provides authentication service')}</span>
      </>
    );
  // Without a number there are two looks: while it is coming, the waiting text alone; after that,
  // a row of stars and the reason beneath.
  return (
    <>
      <strong>
        {isComing ? pick('正在获取本机号码...', 'Getting your phone number...') : '***-****-****'}
      </strong>
      <span>
        {!isComing &&
          pick('当前网络暂不支持本机号码认证', 'Local phone authentication is unavailable on this network')}
      </span>
    </>
  );
}

interface MethodProps {
  readonly icon: string;
  readonly color?: string;
  readonly label: string;
  readonly isDisabled: boolean;
  /**
   * Swaps the icon for a spinner and nothing more; taps are blocked by isDisabled, which the page
   * sets for as long as anything is busy.
   */
  readonly isBusy?: boolean;
  readonly onTap: () => void;
}

/**
 * Draws a round of one icon without visible text, so the label reaches the user only as the
 * aria-label.
 */
function Method({
  icon,
  color = mvColor.textPrimary,
  label,
  isDisabled,
  isBusy = false,
  onTap,
}: MethodProps) {
  return (
    <MvTapSurface className={styles.method} aria-label={label} disabled={isDisabled} onTap={onTap}>
      {isBusy ? <MvSpinner color={color} size={r(22)} /> : <MvSvg icon={icon} color={color} size={r(24)} />}
    </MvTapSurface>
  );
}
