import type { CSSProperties, ReactNode } from 'react';
import type { Length } from '@/uikit/foundation/length';
import styles from './mv-badge.module.css';

export type MvBadgePlacement = 'topStart' | 'topEnd' | 'bottomStart' | 'bottomEnd';

/** What one badge says against the usual look. */
export interface MvBadgeStyle {
  readonly textStyle?: CSSProperties;
  readonly padding?: Length;
  readonly borderRadius?: Length;
  readonly minSize?: Length;
}

export interface MvBadgeProps {
  /** What the badge is pinned to; without it the badge stands alone. */
  readonly children?: ReactNode;
  /** Shown from 1 on. */
  readonly count?: number | null | undefined;
  readonly maxCount?: number;
  /** Stands in the count's place. */
  readonly content?: ReactNode;
  readonly backgroundColor?: string;
  readonly placement?: MvBadgePlacement;
  /** How far inside that corner. */
  readonly offset?: { readonly x: Length; readonly y: Length };
  readonly style?: MvBadgeStyle;
  /** Read out in place of what is shown. */
  readonly semanticsLabel?: string;
}

/** A small bubble with a number: alone, or on a corner of something. */
export function MvBadge({ children, placement = 'topEnd', offset = CORNER, ...badge }: MvBadgeProps) {
  const bubble = <Bubble {...badge} />;
  if (!children) return bubble;
  const inset: CSSProperties = {
    [placement.startsWith('top') ? 'top' : 'bottom']: offset.y,
    [placement.endsWith('Start') ? 'insetInlineStart' : 'insetInlineEnd']: offset.x,
  };
  return (
    <span className={styles.host}>
      {children}
      <span className={styles.pinned} style={inset}>
        {bubble}
      </span>
    </span>
  );
}

const CORNER = { x: 0, y: 0 };

function Bubble({
  count,
  maxCount = 99,
  content,
  backgroundColor,
  style = {},
  semanticsLabel,
}: MvBadgeProps) {
  const label = badgeLabel(count, maxCount);
  if (!content && !label) return null;
  const name = semanticsLabel ? { role: 'img', 'aria-label': semanticsLabel } : {};
  if (content) {
    return (
      <span {...name} className={styles.content}>
        {content}
      </span>
    );
  }
  const { textStyle, padding, borderRadius, minSize } = style;
  const box = { padding, borderRadius, minWidth: minSize, minHeight: minSize, background: backgroundColor };
  return (
    <span {...name} className={styles.bubble} style={{ ...textStyle, color: undefined, ...box }}>
      <span className={styles.label}>{label}</span>
    </span>
  );
}

export function badgeLabel(count: number | null | undefined, maxCount: number): string | null {
  if (!count || count < 0) return null;
  return count > maxCount ? `${maxCount}+` : String(count);
}
