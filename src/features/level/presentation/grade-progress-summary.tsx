/*
 * Draws the head of a level tab: the person, the level and the way to the next one. Name and
 * avatar come from the current profile, which is watched here, while progress and total are worked
 * out by the caller. Without a next level the summary shows the total and a full bar.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import type { BandProgress } from '@/shared/badges/resolve-band-progress';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { r, w } from '@/uikit/foundation/design-units';
import styles from './grade-progress-summary.module.css';

export interface GradeProgressSummaryProps {
  /**
   * Also the name of a class in the style module, so a new look needs a class there.
   */
  readonly look: 'user' | 'anchor';
  readonly progress: BandProgress;
  /**
   * Shown only when there is no next level; otherwise the figures within the band take its place.
   */
  readonly total: number;
  readonly picture: string;
  readonly icon: MvSvgIconSource;
}

/**
 * Blank names are passed over like missing ones: a nickname of two spaces and the username "mo"
 * give "mo". Without a profile the general name is used.
 */
export const displayName = (profile: { nickName: string | null; username: string | null } | null) =>
  profile?.nickName?.trim() || profile?.username?.trim() || pick('墨凡用户', 'Morvane User');

/** Who one is, which level one has, and how far it is to the next. */
export function GradeProgressSummary({ look, progress, total, picture, icon }: GradeProgressSummaryProps) {
  const me = useWatch(currentUserProfileProvider);
  // No next level means the top of the ladder. The bar then takes 1 as its fraction and is drawn
  // at 100%; a fraction of 0.25 gives 25%. The line on missing experience also disappears when
  // nothing is missing.
  const { level, next } = progress;
  // What was gained within the current band over the width of that band, not over the total.
  const growth = next
    ? `${formatReadableCount(next.gained)}/${formatReadableCount(next.span)}`
    : formatReadableCount(total);
  return (
    <section className={`${styles.summary} ${styles[look]}`}>
      <div className={styles.person}>
        <MvAvatar url={me?.avatarUrl ?? ''} size={r(48)} />
        <span>{displayName(me)}</span>
      </div>
      <div className={styles.standing}>
        <div className={styles.level}>
          <b>LV.{level}</b>
          <span className={styles.growth}>
            <MvSvg icon={icon} size={w(14)} color="currentColor" />
            {growth}
          </span>
          <span className={styles.bar}>
            <span style={{ width: `${(next?.fraction ?? 1) * 100}%` }} />
          </span>
          {next && next.missing > 0 && (
            <small>
              {pick(
                `还差${next.missing}经验值升级到Lv.${next.level}`,
                `${next.missing} XP left to reach Lv.${next.level}`,
              )}
            </small>
          )}
        </div>
        <img src={picture} alt="" />
      </div>
    </section>
  );
}
