import type { ReactNode } from 'react';
import { MvButton } from '@/uikit/common/button/mv-button';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import styles from './main-act-bar.module.css';

export interface MainActBarProps {
  readonly label: string;
  readonly onPressed: () => void;
  readonly disabled?: boolean;
  readonly loading?: boolean;
  /** Stands above the button: what is agreed to, or a sum. */
  readonly children?: ReactNode;
}

/** The foot of a page that is there for one act: to submit, to pay, to save. */
export function MainActBar({ children, ...act }: MainActBarProps) {
  return (
    <div className={styles.bar}>
      {children}
      <MvButton
        size="large"
        width={Number.POSITIVE_INFINITY}
        height={44}
        gradient={mvAccentGradient}
        {...act}
      />
    </div>
  );
}
