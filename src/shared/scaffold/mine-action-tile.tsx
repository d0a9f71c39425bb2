import type { ReactNode } from 'react';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-action-tile.module.css';

export interface MineActionTileProps {
  readonly title: string;
  /** What is set, in a word. */
  readonly value?: string | undefined;
  readonly valueColor?: string;
  /** Stands in the value's place. */
  readonly trailing?: ReactNode;
  /** In design units of the width. */
  readonly arrowSize?: number;
  readonly arrowColor?: string;
  readonly onTap?: () => void;
}

/** A row of a settings page: what it is about, what is set, and an arrow where that can be changed. */
export function MineActionTile({
  title,
  value,
  valueColor = mvColor.textTertiary,
  trailing,
  arrowSize = 20,
  arrowColor = mvColor.textDisabled,
  onTap,
}: MineActionTileProps) {
  return (
    <MvTapSurface className={styles.tile} onTap={onTap}>
      <div className={styles.title}>{title}</div>
      {trailing ? (
        <div className={styles.trailing}>{trailing}</div>
      ) : (
        value !== undefined && (
          <div className={styles.value} style={{ color: valueColor }}>
            {value}
          </div>
        )
      )}
      {onTap && <MvSvg icon={MvSvgIcon.rightArrow} size={w(arrowSize)} color={arrowColor} />}
    </MvTapSurface>
  );
}
