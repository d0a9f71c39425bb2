/*
 * Draws the panel that a drawer slides in, sized by its caller and filled with the caller's
 * children. The placement is only looked up for an axis and a direction, which turn the shadow;
 * opening, moving and closing are left to whoever holds the panel.
 */
import type { ReactNode } from 'react';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { drawerSides, type MvDrawerPlacement } from './drawer-geometry';
import styles from './mv-drawer.module.css';

export interface MvDrawerProps {
  readonly placement: MvDrawerPlacement;
  readonly width: number | string;
  readonly height: number | string;
  /**
   * The length of the list decides whether there is a header, so a list that holds nothing but
   * null still draws an empty one.
   */
  readonly headerActions?: readonly ReactNode[];
  readonly showHeaderClose?: boolean;
  readonly onClose?: () => void;
  readonly children: ReactNode;
}

/** The panel of a drawer: a surface that throws its shadow on the page, with a header if there is anything in it. */
export function MvDrawer({
  placement,
  width,
  height,
  headerActions = [],
  showHeaderClose = false,
  onClose,
  children,
}: MvDrawerProps) {
  const { axis, out } = drawerSides[placement];
  // The shadow falls against `out`: with axis 'x' and `out` 1 the offset is "-4px 0", with any
  // other axis "0 -4px".
  const offset = axis === 'x' ? `${-4 * out}px 0` : `0 ${-4 * out}px`;
  return (
    <div
      className={styles.surface}
      style={{ width, height, boxShadow: `${offset} 24px var(--mv-state-shadow)` }}
    >
      {(headerActions.length > 0 || showHeaderClose) && (
        <div className={styles.header}>
          {headerActions}
          {showHeaderClose && (
            <MvIconButton icon={MvSvgIcon.close} semanticLabel={MvUikitTexts.close} onPressed={onClose} />
          )}
        </div>
      )}
      <div className={styles.body}>{children}</div>
    </div>
  );
}
