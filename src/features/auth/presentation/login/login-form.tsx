import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { r } from '@/uikit/foundation/design-units';
import styles from './login-form.module.css';
import { TermsRow } from './terms-row';
import type { Agreement } from './use-agreement';

interface LoginFormProps {
  readonly children: ReactNode;
  readonly submitLabel?: string | undefined;
  /** There is something to send. Until then the button is pale; it never turns grey. */
  readonly isReady: boolean;
  readonly isLoading: boolean;
  readonly onSubmit: () => void;
  readonly agreement: Agreement;
  readonly termsText?: string | undefined;
}

/** The fields of one way to sign in, and beneath them what all ways end with. */
export function LoginForm({
  children,
  submitLabel = pick('登录', 'Login'),
  isReady,
  isLoading,
  onSubmit,
  agreement,
  termsText,
}: LoginFormProps) {
  return (
    <div className={styles.form}>
      {children}
      <div className={`${styles.submit} ${isReady ? '' : styles.pale}`}>
        <MvButton
          size="large"
          width={Number.POSITIVE_INFINITY}
          height={r(48)}
          label={submitLabel}
          loading={isLoading}
          onPressed={isReady ? onSubmit : undefined}
        />
      </div>
      <TermsRow agreement={agreement} leadingText={termsText} />
    </div>
  );
}
