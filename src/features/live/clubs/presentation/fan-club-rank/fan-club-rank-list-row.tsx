/*
 * Shows one club of the rank as a row: its place, the anchor's avatar, its name over the number of
 * members, and its growth value. The whole row is one tap surface, which takes the profile to open
 * from the item.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import type { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { r } from '@/uikit/foundation/design-units';
import { ClubTapSurface } from './club-tap-surface';
import styles from './fan-club-rank-list-row.module.css';
import { memberCountText } from './member-count-text';

export function FanClubRankListRow({ item }: { readonly item: FanClubClubRankItem }) {
  // The current club's name wears `own` on top of `name`. The figure labelled as intimacy is
  // `totalGrowthValue`.
  return (
    <ClubTapSurface club={item} className={styles.row}>
      <span className={styles.rank}>{item.rank}</span>
      <MvAvatar url={item.anchorAvatarUrl} size={r(42)} />
      <div className={styles.club}>
        <div className={item.isCurrentClub ? `${styles.name} ${styles.own}` : styles.name}>
          {item.displayClubName}
        </div>
        <div className={styles.note}>{memberCountText(item)}</div>
      </div>
      <div className={styles.intimacy}>
        <div className={styles.count}>{formatReadableCount(item.totalGrowthValue)}</div>
        <div className={styles.note}>{pick('亲密度', 'Intimacy')}</div>
      </div>
    </ClubTapSurface>
  );
}
