/*
 * Takes the code from the SMS, offers to send another one once the pause is over, and leads on to
 * the confirmation. The digits, the preview wish, the sending and the pause all live in
 * accountDeletionProvider; this step only turns the pause into a countdown and reports taps and
 * digits back. The phone number comes from the current user's profile and is spaced for reading.
 */
import { useSecondsLeft } from '@/core/async/use-seconds-left';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { isSmsPreviewOnlyAvailable, SmsPreviewOnlyToggle } from '@/shared/account/sms-preview-only-toggle';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvDigitCells } from '@/uikit/form/digit-cells/mv-digit-cells';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { accountPhone, spacedPhone } from '../../domain/account-phone';
import { accountDeletionProvider, CODE_DIGITS } from './account-deletion';
import styles from './steps.module.css';

/** The user proves that the bound phone is theirs. */
export function VerifyStep() {
  const screen = useScreen();
  const deletion = useHandle(accountDeletionProvider);
  const { code, isPreviewWanted, isSendingSms, pause } = useWatch(accountDeletionProvider);
  const secondsLeft = useSecondsLeft(pause);
  const phone = spacedPhone(accountPhone(useWatch(currentUserProfileProvider)));
  // Both must hold. If the pause has run out while a request is still on its way, the countdown
  // text stays at 0s, and no tap can ask for a second SMS.
  const canResend = secondsLeft === 0 && !isSendingSms;
  return (
    <MvScrollView className={styles.verify}>
      <h2 className={styles.title}>{pick('短信验证', 'SMS Verification')}</h2>
      <p className={styles.sent}>
        {pick('已向绑定手机号', 'A code was sent to')} <strong>{phone}</strong> {pick('发送验证码', '')}
      </p>
      <MvDigitCells
        length={CODE_DIGITS}
        label={pick('验证码', 'Verification Code')}
        look="lines"
        value={code}
        onChanged={(digits) => {
          deletion.set({ code: digits });
          // The last digit puts the keyboard away but doesn't go on by itself: the user still
          // presses Next, which is disabled while the code is shorter than CODE_DIGITS.
          if (digits.length === CODE_DIGITS) closeKeyboard();
        }}
        autoComplete="one-time-code"
      />
      {isSmsPreviewOnlyAvailable() && (
        <SmsPreviewOnlyToggle
          value={isPreviewWanted}
          onChanged={(isWanted) => deletion.set({ isPreviewWanted: isWanted })}
          disabled={isSendingSms}
        />
      )}
      {canResend ? (
        <MvTapSurface
          className={styles.resend}
          onTap={() => {
            closeKeyboard();
            void deletion.sendSms(screen);
          }}
        >
          {pick('重新发送验证码', 'Resend code')}
        </MvTapSurface>
      ) : (
        <span className={styles.pause}>{pick(`${secondsLeft}s后重新获取`, `Resend in ${secondsLeft}s`)}</span>
      )}
      <MainActButton
        label={pick('下一步', 'Next')}
        disabled={code.length < CODE_DIGITS}
        onPressed={() => {
          closeKeyboard();
          deletion.goToConfirmation(screen);
        }}
      />
      <p className={styles.foot}>
        {pick('如收不到验证码，请联系客服处理', 'If you do not receive the code, contact customer support.')}
      </p>
    </MvScrollView>
  );
}

function closeKeyboard(): void {
  // activeElement can be null, and its type Element has no blur; the instanceof check rules out
  // both cases. On a phone the loss of focus is what makes the on-screen keyboard go.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
