/*
 * Draws one row as a single `MvTapSurface` holding the leading node, the title and the trailing
 * node in that order. It keeps no state: the tap handler and `disabled` go straight to the
 * surface, and `disabled` also picks a class for the looks.
 */
import type { ReactNode } from 'react';
import type { Length } from '@/uikit/foundation/length';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-tile.module.css';

export interface MvTileProps {
  readonly title: ReactNode;
  readonly leading?: ReactNode;
  /**
   * Gets a box of its own, which is left out with it, so a row without it has no empty box at its
   * end.
   */
  readonly trailing?: ReactNode;
  readonly onTap?: (() => void) | undefined;
  readonly disabled?: boolean;
  readonly padding?: Length;
  readonly gap?: Length;
  readonly minHeight?: Length;
}

/** One row of a list of settings: its title takes the width that the other two leave. */
export function MvTile({
  title,
  leading,
  trailing,
  onTap,
  disabled,
  padding = 12,
  gap = 32,
  minHeight,
}: MvTileProps) {
  return (
    <MvTapSurface
      className={`${styles.tile} ${disabled ? styles.disabled : ''}`}
      style={{ padding, gap, minHeight }}
      onTap={onTap}
      disabled={disabled}
    >
      {leading}
      <div className={styles.title}>{title}</div>
      {trailing && <div className={styles.trailing}>{trailing}</div>}
    </MvTapSurface>
  );
}
