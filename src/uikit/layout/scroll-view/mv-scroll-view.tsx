import type { ComponentProps } from 'react';
import styles from './mv-scroll-view.module.css';

/** Scrolls down what it holds, and fills what it stands in. Pagers, pulls and sheets around it get along with it. */
export function MvScrollView({ className = '', ...box }: ComponentProps<'div'>) {
  return <div {...box} className={`${styles.scroller} ${className}`} />;
}
