/*
 * Draws one member of a club: avatar, name, gender, user level, club tag and intimacy. What the
 * record leaves out is settled before drawing or on the spot, from the room's club or with 0, so a
 * sparse record still gives a whole row. The row keeps no state; the screen it takes from the
 * router serves only to open the member's profile.
 */
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { genderOfWord } from '@/core/network/api/live/live-audience-dto';
import { useScreen } from '@/router/use-screen';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { r, w } from '@/uikit/foundation/design-units';
import { MvGenderBadge } from '../../badges/mv-gender-badge';
import { MvUserLevelBadge } from '../../badges/mv-user-level-badge';
import { AppRouteFacade } from '../../navigation/app-route-facade';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '../live-fan-club-tag';
import styles from './live-fan-club-member-row.module.css';

export interface LiveFanClubMemberRowProps {
  readonly member: FanClubMemberItemDto;
  /** What the room knows of its host's club, for a member whose record doesn't say. */
  readonly roomsClub: { readonly name: string; readonly color: string | null };
}

export function LiveFanClubMemberRow({ member, roomsClub }: LiveFanClubMemberRowProps) {
  const screen = useScreen();
  const { userId, nickName, avatarUrl, sex, userLevel, userLevelIconUrl, currentLevel } = member;
  // A missing id becomes 0 or NaN and fails this test, as does 0 itself. The avatar then gets no
  // `onTap`, so no profile is opened for an empty id.
  const isKnown = Number(userId) > 0;
  // A name of mere spaces counts as none and gives way to the room's. If that is empty too, the
  // tag is left out, as it is for a level below 1.
  const clubName = member.clubName?.trim() || roomsClub.name;
  // The fraction is cut off, so 12.9 shows as 12. What can't be read becomes NaN and then 0.
  const month = Math.trunc(Number(member.monthContributionAmount)) || 0;
  // Null counts as 0, which reads "0 days" in English; only exactly 1 takes the singular.
  const days = member.totalIntimateDays ?? 0;
  return (
    <div className={styles.row}>
      <MvAvatar
        url={avatarUrl ?? ''}
        size={r(42)}
        {...(isKnown && { onTap: () => void AppRouteFacade.pushUserProfile(screen, userId ?? '') })}
      />
      <div className={styles.member}>
        <div className={styles.line}>
          <span className={styles.name}>{nickName}</span>
          <MvGenderBadge gender={genderOfWord(sex)} />
        </div>
        <div className={styles.line}>
          {userLevelIconUrl?.trim() ? (
            <MvNetImage url={userLevelIconUrl} height={w(14)} fit="contain" />
          ) : (
            <MvUserLevelBadge level={userLevel} />
          )}
          {clubName && (currentLevel ?? 0) >= 1 && (
            <LiveFanClubTag
              levelText={String(currentLevel)}
              clubName={clubName}
              color={HexColorParser.parse(member.themeColor || roomsClub.color, DEFAULT_FAN_CLUB_TAG_COLOR)}
            />
          )}
        </div>
        <div className={styles.intimacy}>
          {pick(
            `本月亲密度 ${month} | 累计亲密${days}天`,
            `This month ${month} | ${days} ${days === 1 ? 'day' : 'days'} total`,
          )}
        </div>
      </div>
    </div>
  );
}
