/*
 * Draws the phone number line of a sign-in form as an AuthTextField with the +86 button in front.
 * The button opens the list of area codes, but the prefix is fixed text and nothing chosen there
 * comes back. The value in the field is therefore the bare number, without +86.
 */
import { useScreen } from '@/router/use-screen';
import { allowCharacters, limitLength } from '@/uikit/form/input/input-formatters';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { showAreaCodes } from './area-code-sheet';
import styles from './auth-phone-field.module.css';
import { AuthTextField, type AuthTextFieldProps } from './auth-text-field';

/**
 * Caps the length at eleven but doesn't demand it; a shorter number is left to the field's own
 * rule.
 */
const onlyElevenDigits = [allowCharacters(/\d/), limitLength(11)];

/** A mainland number. The area code says so, and can be looked at. */
export function AuthPhoneField(props: Omit<AuthTextFieldProps, 'prefix'>) {
  const screen = useScreen();
  return (
    <AuthTextField
      {...props}
      keyboardType="tel"
      textInputAction="next"
      inputFormatters={onlyElevenDigits}
      prefix={
        <MvTapSurface className={styles.code} onTap={() => showAreaCodes(screen)}>
          +86
          <span className={styles.chevron}>
            <LineGlyph path="M20 38 50 66 80 38" strokeWidth={9} />
          </span>
        </MvTapSurface>
      }
    />
  );
}
