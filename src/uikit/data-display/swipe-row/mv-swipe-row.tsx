import { type ReactNode, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { pick } from '@/core/l10n/pick';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-swipe-row.module.css';
import type { OpenRow } from './open-row';
import { type RowSlide, slideRow } from './slide-row';

export interface MvSwipeAction {
  readonly label: string;
  readonly color: string;
  /** The row has closed by then. */
  readonly onTap: () => void;
}

export interface MvSwipeRowProps {
  /** Which of the list's rows it is. */
  readonly rowKey: string;
  readonly openRow: OpenRow;
  readonly actions: readonly MvSwipeAction[];
  /** Of each action, in design units, as is the room before the first. */
  readonly actionWidth?: number;
  readonly leadingGap?: number;
  /** Without it the row stays closed. */
  readonly enabled?: boolean;
  readonly borderRadius?: number | string;
  /** Needs a ground of its own. */
  readonly children: ReactNode;
}

/** A row that a finger pushes aside, to what can be done with it. One of a list is open at a time. */
export function MvSwipeRow({
  rowKey,
  openRow,
  actions,
  actionWidth = 70,
  leadingGap = 0,
  enabled = true,
  borderRadius,
  children,
}: MvSwipeRowProps) {
  const row = useRef<HTMLDivElement>(null);
  const front = useRef<HTMLDivElement>(null);
  const strip = useRef<HTMLDivElement>(null);
  const slide = useRef<RowSlide | null>(null);
  const isOpen = useSyncExternalStore(openRow.listen, () => enabled && openRow.key === rowKey);
  const width = useRef(0);
  width.current = leadingGap + actions.length * actionWidth;

  useLayoutEffect(() => {
    if (!enabled) return;
    const isOpen = () => openRow.key === rowKey;
    const started = slideRow({
      row: row.current as HTMLElement,
      front: front.current as HTMLElement,
      actions: strip.current as HTMLElement,
      width: () => mvScale.width(width.current),
      isOpen,
      settle: (opens) => {
        if (opens === isOpen()) started.show(opens);
        else openRow.open(opens ? rowKey : null);
      },
    });
    slide.current = started;
    started.show(isOpen(), 'at once');
    return () => {
      started.show(false, 'at once');
      started.stop();
      slide.current = null;
    };
  }, [enabled, openRow, rowKey]);
  useLayoutEffect(() => slide.current?.show(isOpen), [isOpen]);

  const close = () => openRow.close(rowKey);
  return (
    <div ref={row} className={styles.row} style={{ borderRadius }}>
      <div ref={front} className={styles.front}>
        {children}
        {isOpen && (
          <MvTapSurface
            className={styles.cover}
            tabIndex={-1}
            aria-label={pick('收起', 'Close')}
            onTap={close}
          />
        )}
      </div>
      {enabled && (
        <div ref={strip} className={styles.actions}>
          <div style={{ flex: leadingGap }} />
          {actions.map(({ label, color, onTap }) => (
            <MvTapSurface
              key={label}
              className={styles.action}
              style={{ flex: actionWidth, backgroundColor: color }}
              // A keyboard comes to them, and leaves them, without a swipe.
              onFocus={() => openRow.open(rowKey)}
              onBlur={({ relatedTarget }) => {
                if (!strip.current?.contains(relatedTarget)) close();
              }}
              onTap={() => {
                close();
                onTap();
              }}
            >
              <span>{label}</span>
            </MvTapSurface>
          ))}
        </div>
      )}
    </div>
  );
}
