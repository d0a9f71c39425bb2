/*
 * Draws the two achievement cards of a profile: the support rank, which opens its own page, and
 * the fan club, whose tap is handed back to the caller. Both go through Card, whose leader keeps
 * three cases apart: an address, a blank string for somebody without a picture, and null for
 * nobody. The two flags on the profile decide whether there is a leader; a missing address alone
 * never takes the avatar away.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-achievement-section.module.css';

export interface MineAchievementSectionProps {
  readonly profile: CurrentUserProfile;
  readonly onOpenFanClub: () => void;
}

/** Who helps an anchor most, and their fan club. */
export function MineAchievementSection({ profile, onOpenFanClub }: MineAchievementSectionProps) {
  const screen = useScreen();
  const { userId, fanClubName, hasIntimacyRankTop, hasContributionRankTop } = profile;
  // The || also catches a name made of spaces: '  ' trims to '' and gives way to the general name,
  // where ?? would let the blank through.
  const clubName = fanClubName?.trim() || pick('真爱团', 'Fan Club');
  return (
    <section>
      <h2 className={styles.heading}>{pick('成就', 'Achievements')}</h2>
      <div className={styles.cards}>
        <Card
          title={pick('粉丝助力榜', 'Fan Support Rank')}
          look={styles.support}
          picture={AppLocalImageEnum.fanHelpIcon}
          leader={hasContributionRankTop ? (profile.contributionRankTopAvatarUrl ?? '') : null}
          onTap={() => void AppRouteFacade.pushMineFanAssistRank(screen, userId.trim())}
        />
        <Card
          title={hasIntimacyRankTop ? clubName : pick('暂未开团', 'No club yet')}
          look={styles.club}
          picture={AppLocalImageEnum.liveFanLoveIcon}
          leader={hasIntimacyRankTop ? (profile.intimacyRankTopAvatarUrl ?? '') : null}
          onTap={onOpenFanClub}
        />
      </div>
    </section>
  );
}

interface CardProps {
  readonly title: string;
  readonly look: string | undefined;
  readonly picture: string;
  /** The picture of who stands first; blank for one without, null for nobody. */
  readonly leader: string | null;
  readonly onTap: () => void;
}

/**
 * The leader is compared with null and not tested for truth, because a blank one must still get
 * its avatar; `leader && …` would drop it.
 */
function Card({ title, look, picture, leader, onTap }: CardProps) {
  return (
    <MvTapSurface className={`${styles.card} ${look}`} borderRadius={10} onTap={onTap}>
      <img className={styles.picture} src={picture} alt="" />
      <span className={styles.title}>{title}</span>
      {leader !== null && <MvAvatar url={leader} size={w(32)} />}
    </MvTapSurface>
  );
}
