/*
 * Draws the strip that shows the viewer's level, a track filled by the fraction already covered,
 * and the experience still missing. The watched score data passes through resolveBandProgress, and
 * the next level it finds decides between the full strip and a mere gap.
 */
import type { CSSProperties } from 'react';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { resolveBandProgress } from '@/shared/badges/resolve-band-progress';
import { scoreLevelProvider } from '../score-level/score-level';
import styles from './live-gift-select-user-level-bar.module.css';

/** How far the viewer is from the next level, which gifts bring nearer. Who has reached the top sees none. */
export function LiveGiftSelectUserLevelBar() {
  const info = useWatch(scoreLevelProvider, ({ data }) => data);
  if (info === undefined) return <div className={styles.bar} />;
  // Null is an answer, unlike undefined: it gives no next level and so ends in the gap, while
  // undefined has already drawn the empty bar.
  const { level, next } = info ? resolveBandProgress(info) : { level: 0, next: null };
  if (!next) return <div className={styles.gap} />;
  const missing = formatReadableCount(next.missing);
  return (
    <div className={styles.bar}>
      <span className={styles.level}>LV.{level}</span>
      <span
        className={`${styles.track} ${next.fraction > 0 ? styles.begun : ''}`}
        style={{ '--filled': next.fraction } as CSSProperties}
      />
      <span className={styles.next}>LV.{next.level}</span>
      {next.missing > 0 && (
        <span className={styles.missing}>{pick(`需${missing}经验升级`, `${missing} EXP to level up`)}</span>
      )}
    </div>
  );
}
