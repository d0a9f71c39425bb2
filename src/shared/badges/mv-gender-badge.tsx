/*
 * Looks a gender up in one table that holds both the icon and the name to be read out, and draws
 * the icon under that name.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';

export interface MvGenderBadgeProps {
  /** 1 for men, 2 for women; nobody else has a badge. */
  readonly gender: number;
  readonly size?: Length;
}

/**
 * The names are functions, so `pick` runs when a badge is drawn and not once when the module
 * loads.
 */
const badges: Readonly<Record<number, { icon: string; name: () => string }>> = {
  1: { icon: AppSvgIcon.man, name: () => pick('男', 'Male') },
  2: { icon: AppSvgIcon.girl, name: () => pick('女', 'Female') },
};

export function MvGenderBadge({ gender, size = w(12) }: MvGenderBadgeProps) {
  const badge = badges[gender];
  // 0 or 3, say, finds no entry and draws nothing.
  if (!badge) return null;
  return (
    <span role="img" aria-label={badge.name()} style={{ display: 'inline-flex' }}>
      <MvSvg icon={badge.icon} size={size} />
    </span>
  );
}
