import type { ComponentProps } from 'react';
import styles from './mv-scroll-view.module.css';

/**
 * Scrolls down what it holds, and fills what it stands in. Pagers, pulls and sheets around it get along with it, and a
 * keyboard scrolls it even where nothing in it can take the focus.
 */
export function MvScrollView({ className = '', ...box }: ComponentProps<'div'>) {
  // biome-ignore lint/a11y/noNoninteractiveTabindex: The arrow keys scroll what has the focus.
  return <div tabIndex={0} {...box} className={`${styles.scroller} ${className}`} />;
}
