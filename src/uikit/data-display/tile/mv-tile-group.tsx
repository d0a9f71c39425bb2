import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import type { Length } from '@/uikit/foundation/length';
import styles from './mv-tile-group.module.css';

export interface MvTileGroupProps {
  readonly children: ReactNode;
  readonly margin?: Length;
  readonly borderRadius: Length;
  readonly showDividers?: boolean;
  /** How far a divider stays from either side. */
  readonly indent?: Length;
  readonly endIndent?: Length;
  readonly backgroundColor?: string;
}

/** Rows in one rounded block. */
export function MvTileGroup({
  children,
  margin,
  borderRadius,
  showDividers = false,
  indent = 14,
  endIndent = 14,
  backgroundColor,
}: MvTileGroupProps) {
  const divider = { marginInlineStart: indent, marginInlineEnd: endIndent };
  return (
    <div className={styles.group} style={{ margin, borderRadius, background: backgroundColor }}>
      {Children.toArray(children).map((row, index) => (
        // By its own key a row stays itself when another appears before it.
        <Fragment key={isValidElement(row) ? row.key : index}>
          {showDividers && index > 0 && <div className={styles.divider} style={divider} />}
          {row}
        </Fragment>
      ))}
    </div>
  );
}
