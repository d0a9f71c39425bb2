import type { ReactNode } from 'react';
import { MvAppScaffold, type MvAppScaffoldProps } from '@/shared/scaffold/mv-app-scaffold';
import styles from './dark-page.module.css';

export interface DarkPageProps extends Pick<MvAppScaffoldProps, 'title' | 'actions' | 'body'> {
  /** Behind the bar and the body. */
  readonly background?: ReactNode;
}

/** The frame of a partner's pages. */
export function DarkPage({ background, ...page }: DarkPageProps) {
  return (
    <div className={styles.page} data-mv-theme="dark">
      {background}
      <MvAppScaffold {...page} backgroundColor="transparent" systemBarStyle="lightContent" />
    </div>
  );
}
