import type { CSSProperties } from 'react';
import { fanClubTagLayout } from './fan-club-tag-layout';
import styles from './live-fan-club-tag.module.css';

/** For clubs without a colour. The tag has colours of its own for it. */
export const DEFAULT_FAN_CLUB_TAG_COLOR = '#00008a';

export interface LiveFanClubTagProps {
  readonly levelText: string;
  readonly clubName: string;
  /** The club's. */
  readonly color: string;
  /** Whether it follows the frame's height. */
  readonly adaptiveScale?: boolean;
}

/** The capsule beside the name of a club's member: the club's heart, the member's level, and what the club is called. */
export function LiveFanClubTag({ levelText, clubName, color, adaptiveScale = true }: LiveFanClubTagProps) {
  const { width, levelWidth, labelStart } = fanClubTagLayout(levelText, clubName);
  const style: CSSProperties & Record<`--${string}`, string | number> = {
    '--color': color,
    '--width': width,
    '--level-width': levelWidth,
    '--label-start': labelStart,
  };
  const look = [styles.tag, !isDefault(color) && styles.tinted, adaptiveScale && styles.adaptive];
  return (
    <span
      role="img"
      aria-label={`LV${levelText} ${clubName}`}
      className={look.filter(Boolean).join(' ')}
      style={style}
    >
      <span className={styles.level}>{levelText}</span>
      <span className={styles.name}>{clubName}</span>
    </span>
  );
}

const isDefault = (color: string) => /^#00008a(ff)?$/i.test(color);
