/*
 * Draws the code line of a sign-in form, with a button at its end that asks for a code. It wraps
 * AuthTextField and fills its suffix, so text, focus and errors stay with the field that is passed
 * in. The button shows a spinner, a countdown or its label, in that order of precedence.
 */
import type { Deadline } from '@/core/async/deadline';
import { useSecondsLeft } from '@/core/async/use-seconds-left';
import { pick } from '@/core/l10n/pick';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { allowCharacters, limitLength } from '@/uikit/form/input/input-formatters';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './auth-code-field.module.css';
import { AuthTextField, type AuthTextFieldProps } from './auth-text-field';

export interface AuthCodeFieldProps extends Omit<AuthTextFieldProps, 'suffix'> {
  /** No other code can be asked for before then. */
  readonly pause: Deadline | null;
  readonly isSendingCode: boolean;
  /** There is a number to send one to. */
  readonly canSendCode: boolean;
  readonly onSendCode: () => void;
}

/**
 * Kept outside the component, so each render passes the same array.
 */
const onlySixDigits = [allowCharacters(/\d/), limitLength(6)];

/** The code from a message, and the way to have one sent. */
export function AuthCodeField({
  pause,
  isSendingCode,
  canSendCode,
  onSendCode,
  ...props
}: AuthCodeFieldProps) {
  const secondsLeft = useSecondsLeft(pause);
  // With 12 seconds left the button reads "12s" and can't be tapped; at 0 it is free if there is a
  // number. Sending isn't counted here, so the button keeps its free look under the spinner and is
  // only disabled.
  const isFree = canSendCode && secondsLeft === 0;
  return (
    <AuthTextField
      {...props}
      keyboardType="numeric"
      textInputAction="go"
      inputFormatters={onlySixDigits}
      suffix={
        <MvTapSurface
          className={`${styles.send} ${isFree ? styles.free : ''}`}
          disabled={!isFree || isSendingCode}
          onTap={onSendCode}
        >
          {isSendingCode ? (
            <MvSpinner size={16} color={mvAccent} />
          ) : secondsLeft > 0 ? (
            `${secondsLeft}s`
          ) : (
            pick('获取验证码', 'Get Code')
          )}
        </MvTapSurface>
      }
    />
  );
}
