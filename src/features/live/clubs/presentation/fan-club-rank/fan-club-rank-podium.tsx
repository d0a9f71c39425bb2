/*
 * Draws the clubs ranked 1 to 3 on their pillars. `places` holds what sets the places apart; the
 * podium looks up the club for each of them, `Slot` draws it or a vacant place, and `Portrait`
 * puts the avatar and its frame together for both cases.
 */
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import type { FanClubClubRankItem } from '@/shared/fan-club/fan-club-club-rank-item';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { r } from '@/uikit/foundation/design-units';
import { ClubTapSurface } from './club-tap-surface';
import styles from './fan-club-rank-podium.module.css';
import { memberCountText } from './member-count-text';

/**
 * The keys serve as class names in `Slot` as well, so a new name here needs one in the style
 * sheet.
 */
const places = {
  first: {
    rank: 1,
    pillar: AppSvgIcon.fanPillarFirst,
    frame: AppLocalImageEnum.fanPillarFirstAvatar,
    avatarSize: r(54),
  },
  second: {
    rank: 2,
    pillar: AppSvgIcon.fanPillarSecond,
    frame: AppLocalImageEnum.fanPillarSecondAvatar,
    avatarSize: r(46),
  },
  third: {
    rank: 3,
    pillar: AppSvgIcon.fanPillarThird,
    frame: AppLocalImageEnum.fanPillarThirdAvatar,
    avatarSize: r(46),
  },
};
type Place = keyof typeof places;

/** The first three clubs on their pillars; a place may be vacant. What follows it covers the pillars' feet. */
export function FanClubRankPodium({ entries }: { readonly entries: readonly FanClubClubRankItem[] }) {
  // Found by rank, so the order of `entries` doesn't matter: with only the ranks 3 and 1, the
  // second place is vacant. Of two clubs with the same rank, the one that comes first in `entries`
  // is shown.
  const slot = (place: Place) => (
    <Slot place={place} club={entries.find(({ rank }) => rank === places[place].rank)} />
  );
  // The winner stands in the middle, so the second place comes first.
  return (
    <div className={styles.podium}>
      {slot('second')}
      {slot('first')}
      {slot('third')}
    </div>
  );
}

interface OnPlace {
  readonly place: Place;
  readonly club: FanClubClubRankItem | undefined;
}

/**
 * A vacant place has no tap surface but keeps the same `profile` box and pillar. A club without a
 * name shows no number of members either. The English label ends in a space because the figure is
 * appended to it directly; the Chinese one does without.
 */
function Slot({ place, club }: OnPlace) {
  const { rank, pillar } = places[place];
  return (
    <div className={`${styles.slot} ${styles[place]}`}>
      {club ? (
        <ClubTapSurface club={club} className={styles.profile}>
          <Portrait place={place} club={club} />
          {club.displayClubName && (
            <>
              <div className={styles.name}>{club.displayClubName}</div>
              <div className={styles.members}>{memberCountText(club)}</div>
            </>
          )}
        </ClubTapSurface>
      ) : (
        <div className={styles.profile}>
          <Portrait place={place} club={club} />
          <div className={styles.nobody}>{pick('暂无排名', 'No ranking yet')}</div>
        </div>
      )}
      <div className={styles.pillar} style={{ backgroundImage: `url("${pillar}")` }}>
        <div className={styles.intimacy}>
          {club && pick('亲密度', 'Intimacy ') + formatReadableCount(club.totalGrowthValue)}
        </div>
        <div className={styles.top}>TOP.{rank}</div>
      </div>
    </div>
  );
}

/**
 * The frame is drawn with or without a club, and after the avatar.
 */
function Portrait({ place, club }: OnPlace) {
  const { frame, avatarSize } = places[place];
  return (
    <div className={styles.portrait}>
      <MvAvatar url={club?.anchorAvatarUrl ?? ''} size={avatarSize} />
      <div className={styles.frame}>
        <MvLocalImage image={frame} width="100%" height="100%" fit="contain" />
      </div>
    </div>
  );
}
