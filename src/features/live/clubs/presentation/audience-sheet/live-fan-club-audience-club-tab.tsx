/*
 * Lays out the club page of the viewer's sheet from the club's home data, filled up with what the
 * room knows of the anchor. Membership picks what appears besides the common parts: members see
 * their closeness, others the tiers on offer, and without a club neither is there. No choice is
 * kept here: the selected tier comes in from the parent, and a new one goes back through onChoose.
 */
import { pick } from '@/core/l10n/pick';
import type { FanClubHomeDto, FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { LiveFanClubAnnouncementRow } from '@/shared/fan-club/cards/live-fan-club-announcement-row';
import { LiveFanClubInfoCard } from '@/shared/fan-club/cards/live-fan-club-info-card';
import { LiveFanClubPrivilegesRow } from '@/shared/fan-club/cards/live-fan-club-privileges-row';
import { LiveFanClubTierPlansSection } from '@/shared/fan-club/cards/live-fan-club-tier-plans-section';
import { LiveFanClubUserIntimacyCard } from '@/shared/fan-club/cards/live-fan-club-user-intimacy-card';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { useRoom } from '../../../room/state/use-room';
import styles from './live-fan-club-audience-club-tab.module.css';

export interface LiveFanClubAudienceClubTabProps {
  /** Null for a host without a club. */
  readonly home: FanClubHomeDto | null;
  /**
   * The tier marked as selected. It matters only to viewers who aren't members, since the plans
   * are shown to nobody else.
   */
  readonly tier: FanClubTierDto | null;
  readonly onChoose: (tier: FanClubTierDto) => void;
}

/** What the club is and brings; for its members how close they are, for others what it costs. */
export function LiveFanClubAudienceClubTab({ home, tier, onChoose }: LiveFanClubAudienceClubTabProps) {
  const anchor = useRoom(({ info }) => info?.anchorUser);
  // False for a missing club as well as for a non-member. When true, it also tells the compiler
  // that home isn't null, which the member's card below relies on.
  const isMember = home?.isMember === true;
  // Names fall through when blank after trimming, so the anchor's nickname steps in for a club
  // name of spaces. Numbers fall through only when missing: an intimacyLevel of 0 is kept even
  // beside a memberLevel of 3, while null gives 3.
  return (
    <MvScrollView className={styles.tab}>
      <LiveFanClubInfoCard
        displayName={home?.clubName?.trim() || anchor?.nickName?.trim() || pick('真爱团', 'Fan Club')}
        avatarUrl={home?.anchorAvatarUrl?.trim() || anchor?.pic || null}
        rank={home?.clubRank ?? 0}
        level={home?.clubLevel ?? 0}
        growth={{
          total: home?.clubTotalGrowthValue ?? 0,
          next: home?.nextClubLevelGrowthValue ?? null,
          isHighest: home?.isMaxClubLevel ?? false,
        }}
        badgeUrl={home?.badgeThemeIconUrl ?? null}
      />
      <LiveFanClubAnnouncementRow content={home?.clubNotice ?? null} />
      {isMember && (
        <LiveFanClubUserIntimacyCard
          level={home.intimacyLevel ?? home.memberLevel ?? 0}
          anchorAvatarUrl={home.anchorAvatarUrl}
          daysTogether={home.memberContinuousActiveDays ?? 0}
          intimacy={{
            total: home.memberTotalGrowthValue,
            next: home.memberNextLevelGrowthValue,
            isHighest: home.isMaxMemberLevel,
          }}
        />
      )}
      <LiveFanClubPrivilegesRow />
      {!isMember && home && (
        <div className={styles.plans}>
          <LiveFanClubTierPlansSection
            layout="row"
            tiers={home.tierList}
            selected={tier}
            onSelect={onChoose}
          />
        </div>
      )}
    </MvScrollView>
  );
}
