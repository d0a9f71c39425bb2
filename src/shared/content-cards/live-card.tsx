/*
 * Draws a live room as a tappable card: the cover, a foot with title, anchor and view count, and
 * optional marks on top. The badge picks both the mark that Badge draws and, unless a preset is
 * given, the accent colour, which reaches the style sheet as a custom property. A blank cover
 * leaves the image out and changes the card's class.
 */
import type { CSSProperties } from 'react';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './live-card.module.css';

export type LiveCardBadgeType = 'top1' | 'top2' | 'top3' | 'hot' | 'none';
export type LiveCardColorPreset = 'pink' | 'orange' | 'purple' | 'none';

export interface LiveCardProps {
  readonly coverUrl: string;
  readonly avatarUrl: string;
  readonly anchorName: string;
  /** The anchor's name stands in for a blank one. */
  readonly title: string;
  /** A whole number is written the short way, and anything else as it is. */
  readonly viewCount: string;
  readonly badge?: LiveCardBadgeType;
  /** What the room is about. */
  readonly type?: string | undefined;
  /** By the badge unless given. */
  readonly colorPreset?: LiveCardColorPreset;
  readonly highlighted?: boolean;
  readonly onTap: () => void;
  /** The time to fetch what the tap needs. */
  readonly onTapDown?: () => void;
}

const colors = { pink: '#ff22ae', orange: '#ff9815', purple: '#7961ff', none: 'transparent' };
/**
 * The default of colorPreset reads this by badge, so badge has to stand before it in the parameter
 * list. A 'top2' card becomes 'orange' and thus #ff9815; without a badge the accent is
 * transparent.
 */
const presets = { top1: 'pink', top2: 'orange', top3: 'purple', hot: 'pink', none: 'none' } as const;
/**
 * Has no entry for 'hot' and 'none', so Badge must deal with those two before it looks here.
 */
const medals = {
  top1: AppLocalImageEnum.icTop12x,
  top2: AppLocalImageEnum.icTop22x,
  top3: AppLocalImageEnum.icTop32x,
};

/** A live room in a grid. */
export function LiveCard({
  coverUrl,
  avatarUrl,
  anchorName,
  title,
  viewCount,
  badge = 'none',
  type,
  colorPreset = presets[badge],
  highlighted = false,
  onTap,
  onTapDown,
}: LiveCardProps) {
  // React's CSSProperties knows no custom properties, hence the added Record type.
  const accent: CSSProperties & Record<'--accent', string> = { '--accent': colors[colorPreset] };
  // Blanks count as no cover, so no image is asked for with an empty address.
  const hasCover = coverUrl.trim() !== '';
  const look = hasCover ? `${styles.card} ${styles.isCovered}` : styles.card;
  return (
    <MvTapSurface className={look} style={accent} onTap={onTap} onTapDown={onTapDown}>
      {hasCover && <MvNetImage url={coverUrl} width="100%" height="100%" borderRadius={r(8)} />}
      <div className={styles.foot}>
        <div className={styles.title}>{title.trim() || anchorName}</div>
        <div className={styles.anchor}>
          <MvAvatar url={avatarUrl} size={w(14)} />
          <span className={styles.name}>{anchorName}</span>
          <MvLocalImage image={AppLocalImageEnum.icHot} width={w(12)} height={w(12)} />
          <span className={styles.count}>{formatViewCount(viewCount)}</span>
        </div>
      </div>
      <Badge badge={badge} />
      {type && <div className={styles.type}>{type}</div>}
      {highlighted && <div className={styles.highlight} />}
    </MvTapSurface>
  );
}

function Badge({ badge }: { readonly badge: LiveCardBadgeType }) {
  if (badge === 'none') return null;
  if (badge === 'hot') return <div className={styles.hot}>{pick('热', 'Hot')}</div>;
  // Just the three top badges get this far. The last character is the rank: 'top2' gives "TOP 2".
  return (
    <div className={styles.top}>
      <MvLocalImage image={medals[badge]} width={w(18)} height={w(18)} />
      TOP {badge.at(-1)}
    </div>
  );
}

/**
 * Blanks around the number and a sign are allowed: ' 42 ' gives '42' and '12345' gives '1.23万'. At
 * least one digit is required, so '' stays '' rather than being read by Number as 0.
 */
export function formatViewCount(text: string): string {
  return /^\s*[-+]?\d+\s*$/.test(text) ? formatReadableCount(Number(text)) : text;
}
