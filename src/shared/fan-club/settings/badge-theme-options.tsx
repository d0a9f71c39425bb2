/*
 * Draws one radio per badge theme, each holding a sample tag with the given level and the theme's
 * colour. It keeps no selection of its own: a tap hands the theme's id to `onSelect`, and the mark
 * moves once the parent passes that id back as `selectedId`.
 */
import { HexColorParser } from '@/core/format/hex-color-parser';
import type { FanClubBadgeThemeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '../live-fan-club-tag';
import styles from './badge-theme-options.module.css';

export interface BadgeThemeOptionsProps {
  readonly themes: readonly FanClubBadgeThemeDto[];
  /** Null for none yet: each theme then shows its own name. */
  readonly clubName: string | null;
  readonly level: number;
  /**
   * Null marks no theme as chosen.
   */
  readonly selectedId: string | null;
  readonly onSelect: (id: string | null) => void;
}

/** How the members' badges can look, as they would look. */
export function BadgeThemeOptions({ themes, clubName, level, selectedId, onSelect }: BadgeThemeOptionsProps) {
  return (
    <div role="radiogroup" className={styles.themes}>
      {themes.map(({ id, themeName, themeColor }) => {
        // Only a null club name gives way to the theme's own. With neither name, or with an empty
        // one, the radio stays but has no tag in it; its label for screen readers comes from the
        // theme either way.
        const shownName = clubName ?? themeName?.trim();
        return (
          <MvTapSurface
            key={id}
            role="radio"
            aria-checked={id === selectedId}
            aria-label={themeName ?? undefined}
            className={`${styles.theme} ${id === selectedId ? styles.selected : ''}`}
            onTap={() => onSelect(id)}
          >
            {shownName && (
              <LiveFanClubTag
                levelText={String(level)}
                clubName={shownName}
                color={HexColorParser.parse(themeColor, DEFAULT_FAN_CLUB_TAG_COLOR)}
              />
            )}
          </MvTapSurface>
        );
      })}
    </div>
  );
}
