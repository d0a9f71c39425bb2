import type { ReactNode } from 'react';
import styles from './online-sheet-frame.module.css';

/** The ground of the sheets about people in a room: white, with a breath of colour. */
export function OnlineSheetFrame({ children }: { readonly children: ReactNode }) {
  return <div className={styles.frame}>{children}</div>;
}
