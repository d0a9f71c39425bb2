import { type ReactNode, useState } from 'react';
import { useScreen } from '@/router/use-screen';
import type { Length } from '@/uikit/foundation/length';
import { type SystemBarStyle, useSystemBarStyle } from '@/uikit/foundation/system-bars';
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
  /** Without the status bar, in pixels. */
  readonly height?: number;
  /** The room for whatever stands before the title. */
  readonly leadingWidth?: Length;
  /** Between the title and what stands beside it, in pixels. */
  readonly titleSpacing?: number | undefined;
  /** How far it stands out from the page, in pixels. */
  readonly elevation?: number;
  readonly backgroundColor?: string;
  /** How the system draws its own bars over this page; by the theme unless given. */
  readonly systemOverlayStyle?: SystemBarStyle | undefined;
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
  height = 56,
  leadingWidth = 56,
  titleSpacing = 16,
  elevation = 0,
  backgroundColor = mvColor.surface,
  systemOverlayStyle,
  automaticallyImplyLeading = true,
  onBack,
}: MvAppBarProps) {
  const screen = useScreen();
  useSystemBarStyle(systemOverlayStyle);
  // The arrow stays while the page leaves.
  const [canPop] = useState(() => screen.canPop);
  const back = automaticallyImplyLeading && canPop && (
    <MvBackButton onPressed={onBack ?? (() => screen.navigator.back())} />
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
      <div
        className={`${styles.toolbar} ${centerTitle ? '' : styles.atStart}`}
        style={{ height, columnGap: titleSpacing }}
      >
        <div>
          {start && (
            <div className={styles.leading} style={{ width: leadingWidth }}>
              {start}
            </div>
          )}
        </div>
        {title && !titleView ? (
          <h1 className={styles.title}>{title}</h1>
        ) : (
          <div className={styles.title}>{titleView}</div>
        )}
        <div className={styles.actions}>{actions}</div>
      </div>
    </header>
  );
}
