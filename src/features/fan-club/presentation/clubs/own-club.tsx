/*
 * Draws the card and member list for the club that the user leads. The overview comes from the
 * caller: its member count goes straight to the list, and the card turns the rest into a name, a
 * level tag, a growth bar and a hint about the next level. Pulling to refresh renews the panel
 * data and the month rank together, while the list gets both the card and the rank row as its
 * header.
 */
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import type { FanClubLiveRoomOverviewDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { GrowthBar } from '@/shared/fan-club/cards/growth-bar';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { r } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { growthOf, highestLevel } from '../../domain/club-card';
import { ClubMembersList } from '../club/club-members-list';
import { MineFanClubMonthRankRow, readMonthRankAgain } from '../club/mine-fan-club-month-rank-row';
import styles from './own-club.module.css';

export interface OwnClubProps {
  readonly anchorId: string;
  readonly overview: FanClubLiveRoomOverviewDto;
}

/** The club that the user leads, with its place this month and its members. */
export function OwnClub({ anchorId, overview }: OwnClubProps) {
  const container = useContainer();
  // Both readings start at once. The promise handed to the list resolves when both are done, and
  // rejects as soon as either fails.
  return (
    <ClubMembersList
      anchorId={anchorId}
      memberCount={overview.memberCount ?? 0}
      onRefresh={() =>
        Promise.all([
          container.handle(fanClubLiveRoomPanelProvider(anchorId)).refreshSilently({ force: true }),
          readMonthRankAgain(container, anchorId),
        ])
      }
      header={
        <div className={styles.header}>
          <MineFanClubOwnClubCard overview={overview} />
          <MineFanClubMonthRankRow anchorId={anchorId} />
        </div>
      }
    />
  );
}

function MineFanClubOwnClubCard({ overview }: Pick<OwnClubProps, 'overview'>) {
  const screen = useScreen();
  // This anchorId comes from the overview and may be missing, unlike the prop of the same name
  // that the list uses.
  const { anchorId, anchorAvatarUrl, themeColor } = overview;
  // A name of blanks only becomes an empty string, which also keeps the tag below from being
  // drawn.
  const clubName = overview.clubName?.trim() ?? '';
  const level = overview.currentLevel ?? 0;
  // A missing total counts as 0, but a missing next-level value is passed on as it is for growthOf
  // to deal with.
  const growth = growthOf(overview.totalGrowthValue ?? 0, overview.nextLevelGrowthValue);
  // A missing, empty or non-numeric id fails the comparison, since Number gives NaN or 0, and the
  // tap then does nothing.
  const edit = () => {
    if (Number(anchorId) > 0) void AppRouteFacade.pushMineFanClubManage(screen, anchorId ?? '');
  };
  return (
    <article className={styles.card}>
      <div className={styles.top}>
        <MvAvatar url={anchorAvatarUrl ?? ''} size={r(56)} />
        <div className={styles.club}>
          <span className={styles.name}>{clubName}</span>
          {clubName && level >= 1 && (
            <LiveFanClubTag
              levelText={String(level)}
              clubName={clubName}
              color={HexColorParser.parse(themeColor, DEFAULT_FAN_CLUB_TAG_COLOR)}
            />
          )}
        </div>
        <MvTapSurface className={styles.edit} onTap={edit}>
          <span>{pick('编辑资料', 'Edit Profile')}</span>
        </MvTapSurface>
      </div>
      <div className={styles.growth}>
        <GrowthBar part={growth.part} text={growth.text} look="onGrey" />
        <b>LV.{level}</b>
      </div>
      <span className={styles.hint}>
        {growth.isHighest
          ? highestLevel()
          : growth.isNear && pick(`距离升级还需${growth.left}亲密度`, `${growth.left} intimacy to level up`)}
      </span>
    </article>
  );
}
