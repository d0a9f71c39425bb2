/*
 * Frames a sub-page with a bar of back button, title and optional action, and puts the content
 * beneath it. It holds no state: going back is left to the caller's `onBack`. The title action is
 * a separate component that a caller can hand in as `action`.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './subpage-shell.module.css';

export interface LiveStreamingPaidSettingsSubpageShellProps {
  readonly title: string;
  readonly onBack: () => void;
  /**
   * Without it the bar still renders the slot's empty element.
   */
  readonly action?: ReactNode;
  readonly children: ReactNode;
}

/** What takes the place of the ticket sheet's tabs, with a way back to them. */
export function LiveStreamingPaidSettingsSubpageShell({
  title,
  onBack,
  action,
  children,
}: LiveStreamingPaidSettingsSubpageShellProps) {
  return (
    <div className={styles.page}>
      <div className={styles.bar}>
        <MvTapSurface className={styles.back} aria-label={pick('返回', 'Back')} onTap={onBack}>
          <LineGlyph path="M62 20 38 50 62 80" strokeWidth={10} />
        </MvTapSurface>
        <h2 className={styles.title}>{title}</h2>
        <div className={styles.action}>{action}</div>
      </div>
      {children}
    </div>
  );
}

export interface LiveStreamingPaidSettingsSubpageTitleActionProps {
  readonly label: string;
  /**
   * Left out, it puts no inline colour on the element, so the colour comes from the styles.
   */
  readonly color?: string;
  readonly onTap: () => void;
}

export function LiveStreamingPaidSettingsSubpageTitleAction({
  label,
  color,
  onTap,
}: LiveStreamingPaidSettingsSubpageTitleActionProps) {
  return (
    <MvTapSurface className={styles.titleAction} style={{ color }} onTap={onTap}>
      {label}
    </MvTapSurface>
  );
}
