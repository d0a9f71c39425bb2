/*
 * Draws a checkbox for selecting everything, followed by whatever the caller passes as children.
 * It keeps no state: the tick comes in as `isAllSelected` and a tap calls `onToggleAll`, so the
 * owner has to hand back the new value.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './manage-bar.module.css';
import { SelectMark } from './select-mark';

interface ManageBarProps {
  readonly isAllSelected: boolean;
  /**
   * Disables the checkbox only; the children aren't told.
   */
  readonly isBusy?: boolean;
  readonly onToggleAll: () => void;
  /** What can be done with the selection. */
  readonly children: ReactNode;
}

/** The foot of a list that is being tidied up. */
export function ManageBar({ isAllSelected, isBusy = false, onToggleAll, children }: ManageBarProps) {
  return (
    <div className={styles.bar}>
      <MvTapSurface
        className={styles.all}
        role="checkbox"
        aria-checked={isAllSelected}
        disabled={isBusy}
        onTap={onToggleAll}
      >
        <SelectMark isSelected={isAllSelected} />
        {pick('全选', 'Select all')}
      </MvTapSurface>
      {children}
    </div>
  );
}
