/*
 * Draws one keyword as a tag that is either plain or deletable. A long press makes it deletable
 * and shows the close button; a tap on it, a press elsewhere or the deletion itself makes it plain
 * again.
 */
import { useEffect, useRef, useState } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { hapticImpact } from '@/shared/device/haptic-impact';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import { sp } from '@/uikit/foundation/design-units';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import styles from './search-history-tag.module.css';

const HOLD_MS = 600;

export interface SearchHistoryTagProps {
  readonly keyword: string;
  readonly onTap: () => void;
  readonly onDelete: () => void;
}

/** A word that was searched for. Held for a moment, it can be taken away. */
export function SearchHistoryTag({ keyword, onTap, onDelete }: SearchHistoryTagProps) {
  const container = useContainer();
  const tag = useRef<HTMLDivElement>(null);
  const [isDeletable, setDeletable] = useState(false);
  useEffect(() => {
    if (!isDeletable) return;
    const hide = ({ target }: PointerEvent) => {
      // Presses inside are left alone, since hiding the close button on the way down would take it
      // away before its own tap arrives.
      if (!tag.current?.contains(target as Node)) setDeletable(false);
    };
    // Listens in the capture phase, so a press is noticed even where something below stops it.
    // Removing needs the same flag, or the listener would stay.
    addEventListener('pointerdown', hide, true);
    return () => removeEventListener('pointerdown', hide, true);
  }, [isDeletable]);
  return (
    <div
      ref={tag}
      className={styles.tag}
      {...tapTarget({
        onTap: () => (isDeletable ? setDeletable(false) : onTap()),
        onLongPress() {
          hapticImpact(container, 'medium');
          setDeletable(true);
        },
        longPressMs: HOLD_MS,
      })}
    >
      <MvTag
        label={keyword}
        borderRadius={999}
        maxLines={1}
        textStyle={{ fontSize: sp(12), fontWeight: 500 }}
        foregroundColor="#333"
        action={isDeletable ? 'close' : 'none'}
        onAction={() => {
          setDeletable(false);
          onDelete();
        }}
      />
    </div>
  );
}
