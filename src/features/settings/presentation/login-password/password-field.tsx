/*
 * Draws a password input with an eye button that switches between hidden and readable text. The
 * text lives in the controller that the parent passes in, so the parent reads and checks it; the
 * only state kept here is whether the text is shown.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import type { FocusNode } from '@/uikit/form/input/focus-node';
import { MvInput } from '@/uikit/form/input/mv-input';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './password-field.module.css';

const MOST_CHARACTERS = 20;

export interface PasswordFieldProps {
  readonly controller: TextEditingController;
  readonly focusNode?: FocusNode;
  readonly hint: string;
  /**
   * Picks the keyboard's action key, 'go' on the last field and 'next' on others. It doesn't
   * change what onSubmitted does, so the parent has to supply the action that fits.
   */
  readonly isLast?: boolean;
  readonly onSubmitted: () => void;
}

/** A password that can be looked at while it is typed. */
export function PasswordField({
  controller,
  focusNode,
  hint,
  isLast = false,
  onSubmitted,
}: PasswordFieldProps) {
  // Starts out hidden. Two fields on one page each have their own, so uncovering one leaves the
  // other covered.
  const [isShown, setShown] = useState(false);
  return (
    <div className={styles.field}>
      <MvInput
        controller={controller}
        focusNode={focusNode}
        placeholder={hint}
        obscureText={!isShown}
        maxLength={MOST_CHARACTERS}
        counterText=""
        borderRadius={8}
        textInputAction={isLast ? 'go' : 'next'}
        onSubmitted={onSubmitted}
        suffixConstraints={{ minWidth: 32, minHeight: 24 }}
        suffix={
          <MvTapSurface
            className={styles.eye}
            aria-label={pick('显示密码', 'Show password')}
            aria-pressed={isShown}
            onTap={() => setShown(!isShown)}
          >
            <MvSvg
              icon={isShown ? AppSvgIcon.iconOpenEye : AppSvgIcon.iconCloseEye}
              size={20}
              color={mvColor.textTertiary}
            />
          </MvTapSurface>
        }
      />
    </div>
  );
}
