import { type ReactNode, useState } from 'react';
import { useScreen } from '@/router/use-screen';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvBackButton } from '../back-button/mv-back-button';
import styles from './mv-app-bar.module.css';

export interface MvAppBarProps {
  readonly title?: string;
  /** Stands in the title's place. */
  readonly titleView?: ReactNode;
  /** Stands in the back button's place. */
  readonly leading?: ReactNode;
  readonly actions?: ReactNode;
  readonly centerTitle?: boolean;
  /** How far it stands out from the page, in pixels. */
  readonly elevation?: number;
  readonly backgroundColor?: string;
  /** False shows no back button, though there is a way back. */
  readonly automaticallyImplyLeading?: boolean;
  /** In place of going back. */
  readonly onBack?: () => void;
}

/** The bar at the top of a page, with a way back wherever there is one. It keeps clear of the status bar. */
export function MvAppBar({
  title,
  titleView,
  leading,
  actions,
  centerTitle = true,
  elevation = 0,
  backgroundColor = mvColor.surface,
  automaticallyImplyLeading = true,
  onBack,
}: MvAppBarProps) {
  const { navigator } = useScreen();
  // The page was on top when it was opened; what covers it later changes nothing.
  const [canPop] = useState(() => navigator.canPop);
  const back = automaticallyImplyLeading && canPop && (
    <MvBackButton onPressed={onBack ?? (() => navigator.back())} />
  );
  const start = leading ?? back;
  return (
    <header
      className={styles.bar}
      style={{
        background: backgroundColor,
        boxShadow: elevation > 0 ? `0 ${elevation}px ${2 * elevation}px var(--mv-state-shadow)` : undefined,
      }}
    >
      <div className={`${styles.toolbar} ${centerTitle ? '' : styles.atStart}`}>
        <div>{start && <div className={styles.leading}>{start}</div>}</div>
        <div className={styles.title}>{titleView ?? title}</div>
        <div className={styles.actions}>{actions}</div>
      </div>
    </header>
  );
}
