import type { ReactNode } from 'react';
import styles from './dark-page.module.css';
import { MvAppScaffold, type MvAppScaffoldProps } from './mv-app-scaffold';

export interface DarkPageProps extends Pick<MvAppScaffoldProps, 'title' | 'actions' | 'body' | 'showAppBar'> {
  readonly color?: string;
  /** On the colour, behind the bar and the body. */
  readonly background?: ReactNode;
}

/** The frame of a page on a dark ground: its words are light, and so are the system's above it. */
export function DarkPage({ color = '#110e0e', background, ...page }: DarkPageProps) {
  return (
    <div className={styles.page} style={{ background: color }} data-mv-theme="dark">
      {background}
      <MvAppScaffold {...page} backgroundColor="transparent" systemBarStyle="lightContent" />
    </div>
  );
}
