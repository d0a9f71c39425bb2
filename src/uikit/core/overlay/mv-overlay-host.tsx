import { useLayoutEffect, useSyncExternalStore } from 'react';
import type { MvOverlayEntry } from './mv-overlay-entry';
import styles from './mv-overlay-host.module.css';
import { shownOverlays } from './shown-overlays';

/**
 * The place of all that the overlay queues show. It stands once, above the page stack; the rest of the screen stays
 * usable, and what comes up is read out.
 */
export function MvOverlayHost() {
  const entries = useSyncExternalStore(shownOverlays.listen, () => shownOverlays.entries);
  return (
    <div className={styles.host} aria-live="polite">
      {entries.map((entry) => (
        <Shown key={entry.id} entry={entry} />
      ))}
    </div>
  );
}

function Shown({ entry }: { entry: MvOverlayEntry }) {
  useLayoutEffect(() => entry.enter(), [entry]);
  return entry.draw(entry);
}
