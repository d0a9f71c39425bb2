import { useWatch } from '@/core/state/react-binding';
import { LevelBadgeImage, LevelBadgePlaceholder } from './level-badge-image';
import { anchorLevelListProvider } from './level-lists';

export interface MineAnchorLevelBadgeProps {
  /** Null for somebody who is no anchor. Anchors begin at 0. */
  readonly level: number | null;
  /** Of the badge, where it is known already. */
  readonly imageUrl?: string | null;
}

/** What shows an anchor's level beside their name. */
export function MineAnchorLevelBadge({ level, imageUrl }: MineAnchorLevelBadgeProps) {
  const known = imageUrl?.trim();
  if (level === null || level < 0) return null;
  return known ? <LevelBadgeImage url={known} /> : <ListedBadge level={level} />;
}

function ListedBadge({ level }: { readonly level: number }) {
  const { data: levels } = useWatch(anchorLevelListProvider);
  if (!levels) return <LevelBadgePlaceholder />;
  const image = levels.find((item) => item.level === level)?.levelBadge;
  return image ? <LevelBadgeImage url={image} /> : null;
}
