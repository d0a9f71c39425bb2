/*
 * Draws a user's level as the picture that a watched list has for it, and as plain text where the
 * list has none.
 */
import { useWatch } from '@/core/state/react-binding';
import styles from './level-badge.module.css';
import { LevelBadgeImage, LevelBadgePlaceholder } from './level-badge-image';
import { scoreLevelListProvider } from './level-lists';

/** What shows a user's level beside their name. There is none below the first. */
export function MvUserLevelBadge({ level }: { readonly level: number | null }) {
  // The list is watched in a component of its own, so null or 0 ends here without watching it.
  return level !== null && level >= 1 ? <Badge level={level} /> : null;
}

function Badge({ level }: { readonly level: number }) {
  const levels = useWatch(scoreLevelListProvider);
  // A reload that still has data keeps the picture. A failed load without data goes on to the
  // "Lv." capsule.
  if (levels.status === 'loading' && !levels.data) return <LevelBadgePlaceholder />;
  const image = levels.data?.find((item) => item.level === level)?.img;
  if (image) return <LevelBadgeImage url={image} />;
  return <span className={`${styles.badge} ${styles.capsule}`}>Lv.{level}</span>;
}
