/*
 * Draws a tappable row of a search icon and a placeholder; it holds no text, focus or state of its
 * own, and a tap goes straight to the caller's `onTap`, which decides what follows.
 */
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { sp } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './search-box.module.css';

export interface SearchBoxProps {
  /**
   * Kept to one line with an ellipsis, however long it is.
   */
  readonly placeholder: string;
  readonly onTap: () => void;
}

/** Looks like a search field, and leads to the page that has one. */
export function SearchBox({ placeholder, onTap }: SearchBoxProps) {
  return (
    <MvTapSurface className={styles.box} onTap={onTap}>
      <MvSvg icon={MvSvgIcon.search} size={sp(18)} color={mvColor.textSecondary} />
      <MvTypography text={placeholder} size="bodySmall" tone="tertiary" ellipsis={{ maxLines: 1 }} />
    </MvTapSurface>
  );
}
