import type { ReactNode } from 'react';
import styles from './main-act-bar.module.css';
import { MainActButton } from './main-act-button';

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
      <MainActButton height={44} {...act} />
    </div>
  );
}
