import type { ReactNode } from 'react';
import styles from './mv-scaffold.module.css';

export interface MvScaffoldProps {
  /** Keeps clear of the device's upper edge by itself. */
  readonly appBar?: ReactNode;
  readonly body: ReactNode;
  readonly bottomNavigationBar?: ReactNode;
  /** Puts 10 pixels around the body. */
  readonly pagePadding?: 'padding10' | undefined;
  readonly backgroundColor?: string;
  /** The body runs on beneath the bottom bar. */
  readonly extendBody?: boolean;
  /** The body begins at the page's upper edge, beneath the app bar. */
  readonly extendBodyBehindAppBar?: boolean;
  /** Keeps the body out of what the device covers, unless it is extended. */
  readonly safeArea?: boolean;
}

/** The frame of a page: a bar above, a bar below, and the body in exactly the room between them. */
export function MvScaffold({
  appBar,
  body,
  bottomNavigationBar,
  pagePadding,
  backgroundColor,
  extendBody = false,
  extendBodyBehindAppBar = false,
  safeArea = false,
}: MvScaffoldProps) {
  const isSafe = safeArea && !extendBody && !extendBodyBehindAppBar;
  const place = [
    styles.body,
    extendBody && styles.toBottom,
    extendBodyBehindAppBar && styles.toTop,
    isSafe && styles.safe,
    isSafe && !appBar && styles.safeTop,
  ];
  return (
    <div className={styles.page} style={{ background: backgroundColor }}>
      {/* First for keys and screen readers, too. */}
      {appBar && <div className={styles.appBar}>{appBar}</div>}
      <div className={place.filter(Boolean).join(' ')}>
        {pagePadding ? <div className={styles[pagePadding]}>{body}</div> : body}
      </div>
      {bottomNavigationBar && <div className={styles.bottomBar}>{bottomNavigationBar}</div>}
    </div>
  );
}
