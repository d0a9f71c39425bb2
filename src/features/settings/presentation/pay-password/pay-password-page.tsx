/*
 * Runs the form for the payment password: a code sent to the phone, six digits, and the same
 * digits again. Submitting checks the whole form, encrypts the password and passes it to the
 * balance service; a fault or a failed request becomes an error toast, and the fields keep their
 * text. After a success the page lingers briefly and then closes with true. The code is requested
 * apart from this, by the captcha button through sendCode, which uses the same phone number.
 */
import { type ReactNode, useState } from 'react';
import { sleep } from '@/core/async/sleep';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { PayPasswordCipher } from '@/core/crypto/pay-password-cipher';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { forOneUser } from '@/shared/account/for-one-user';
import { CaptchaSendCodeButton } from '@/shared/captcha/captcha-send-code-button';
import { userBalancePayServiceProvider } from '@/shared/payment/user-balance-pay-service';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { allowCharacters, limitLength } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { accountPhone } from '../../domain/account-phone';
import { faultOfPayPassword } from '../../domain/pay-password-form';
import styles from './pay-password-page.module.css';

/**
 * Seconds that the send button is told to count down.
 */
const RESEND_SECONDS = 60;
/** So long its success can be read. */
const GOODBYE_MS = 900;
/**
 * Kept outside the component, like the formatters below, so that every render passes on the same
 * object.
 */
const hint = { color: 'var(--mv-color-text-tertiary)' };
/**
 * Shared by the code and both password fields: digits only, and six at most.
 */
const sixDigits = [allowCharacters(/\d/), limitLength(6)];

/** Where the user sets the password for payments from the balance. Ends with true when there is one. */
export const PayPasswordPage = forOneUser(function PayPasswordPage() {
  const screen = useScreen();
  const service = useHandle(userBalancePayServiceProvider);
  // Watched and not read once, so a number that changes while the page is open is the one shown,
  // checked and sent from then on.
  const phone = accountPhone(useWatch(currentUserProfileProvider));
  // Made once per page. The texts are read from these controllers only on submitting, so the page
  // itself needn't follow the typing.
  const [fields] = useState(() => ({
    code: new TextEditingController(),
    password: new TextEditingController(),
    again: new TextEditingController(),
  }));

  // Reached from the bar at the bottom and from the action key of the last field; both go through
  // the same guard, so a second call can't start a second request.
  const [isSubmitting, submit] = useOneAtATime(async () => {
    const { code, password, again } = fields;
    // Silent once the page has been left, so a late failure doesn't raise a toast over whatever is
    // shown by then.
    const fail = (words: string) => screen.isShown && MvToast.show(screen, words, { type: 'error' });
    // Gets the texts trimmed, just as they are sent below, so what was checked is what is stored.
    const fault = faultOfPayPassword({
      phone,
      code: code.text.trim(),
      password: password.text.trim(),
      again: again.text.trim(),
    });
    if (fault) return void fail(fault);
    // Taking the focus away closes the on-screen keyboard, which could otherwise cover the toast.
    // The test is needed because activeElement may be null or an element that isn't an
    // HTMLElement.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    try {
      // The password is encrypted before it reaches the service; the code and the phone number are
      // passed as they are.
      await service.setPayPassword(code.text.trim(), PayPasswordCipher.encrypt(password.text.trim()), phone);
    } catch (error) {
      fail(userWordsOf(error) ?? pick('操作失败，请稍后重试', 'Operation failed, please try again later'));
      return;
    }
    // The password is set by now, but a page that was already left must neither show a toast nor
    // be closed with a result.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('设置成功', 'Set successfully'), { type: 'success' });
    // isSubmitting stays true during this wait, so the form remains inert and can't be sent again
    // before the page closes.
    await sleep(GOODBYE_MS);
    screen.close(true);
  });
  // Called by the captcha button with the proof it has obtained. Failures aren't caught here but
  // passed back to the button, so a missing phone number is thrown too, as an exception that
  // carries words for the user.
  const sendCode = async (proof: string) => {
    if (!phone) throw new ApiException(pick('请先绑定手机号', 'Bind a phone number first'));
    await service.sendUpdatePwdCode(proof, phone);
    // The request was made either way; only the toast depends on the page still being there.
    if (screen.isShown)
      MvToast.show(screen, pick('验证码发送成功', 'Verification code sent successfully'), {
        type: 'success',
      });
  };
  return (
    <MvAppScaffold
      title={pick('设置支付密码', 'Set payment password')}
      body={
        <MvScrollView className={styles.page} inert={isSubmitting}>
          <Row label={pick('手机号', 'Phone')}>
            <span className={phone ? styles.phone : styles.none}>
              {phone || pick('未绑定手机号', 'No phone number bound')}
            </span>
            <CaptchaSendCodeButton
              enabled={!isSubmitting}
              countdownSeconds={RESEND_SECONDS}
              onSend={sendCode}
            />
          </Row>
          <Row label={pick('验证码', 'Verification Code')}>
            <AppEditableTextField
              controller={fields.code}
              hintStyle={hint}
              hintText={pick('请输入验证码', 'Enter verification code')}
              keyboardType="numeric"
              textInputAction="next"
              inputFormatters={sixDigits}
            />
          </Row>
          <Row label={pick('支付密码', 'Payment password')}>
            <AppEditableTextField
              controller={fields.password}
              hintStyle={hint}
              hintText={pick('请输入6位数字支付密码', 'Enter a 6-digit payment password')}
              keyboardType="numeric"
              textInputAction="next"
              obscured
              inputFormatters={sixDigits}
            />
          </Row>
          <Row label={pick('确认密码', 'Confirm password')}>
            <AppEditableTextField
              controller={fields.again}
              hintStyle={hint}
              hintText={pick('请再次输入新密码', 'Enter the new password again')}
              keyboardType="numeric"
              textInputAction="done"
              obscured
              inputFormatters={sixDigits}
              onSubmitted={() => void submit()}
            />
          </Row>
        </MvScrollView>
      }
      bottomBar={
        <MainActBar label={pick('确认', 'Confirm')} loading={isSubmitting} onPressed={() => void submit()} />
      }
    />
  );
});

/**
 * One line of the form. The label element wraps its control, which ties the two together without
 * an id.
 */
function Row({ label, children }: { readonly label: string; readonly children: ReactNode }) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the field is in the component.
    <label className={styles.row}>
      <span className={styles.label}>{label}</span>
      {children}
    </label>
  );
}
