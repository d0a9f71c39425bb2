/*
 * Draws the three top places of a support rank, each with a framed portrait, a name and a
 * pedestal. It takes the full rows and looks up each place by rank number, so the order of the
 * rows does not matter and a gap leaves that place vacant.
 */
import { pick } from '@/core/l10n/pick';
import type { FanClubRankItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { genderOfWord } from '@/core/network/api/live/live-audience-dto';
import { useScreen } from '@/router/use-screen';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-fan-assist-rank-podium.module.css';

/**
 * The order of drawing, which puts the first place between the second and the third.
 */
const places = [
  { rank: 2, look: styles.second, frame: AppLocalImageEnum.fanHelpTop2 },
  { rank: 1, look: styles.first, frame: AppLocalImageEnum.fanHelpTop1 },
  { rank: 3, look: styles.third, frame: AppLocalImageEnum.fanHelpTop3 },
];

/** The first three. A place may be vacant. */
export function MineFanAssistRankPodium({ rows }: { readonly rows: readonly FanClubRankItemDto[] }) {
  // If the rows hold only ranks 1 and 3, find returns undefined for 2 and that place is drawn
  // vacant; nobody moves up.
  return (
    <div className={styles.podium}>
      {places.map(({ rank, look, frame }) => (
        <Place
          key={rank}
          rank={rank}
          className={`${styles.place} ${look}`}
          frame={frame}
          who={rows.find(({ rankNo }) => rankNo === rank)}
        />
      ))}
    </div>
  );
}

interface PlaceProps {
  readonly rank: number;
  readonly className: string;
  readonly frame: string;
  readonly who: FanClubRankItemDto | undefined;
}

function Place({ rank, className, frame, who }: PlaceProps) {
  const screen = useScreen();
  // Undefined for a vacant place and empty for a blank id. Either way the place cannot be tapped.
  const userId = who?.userId?.trim();
  return (
    <MvTapSurface
      className={className}
      onTap={userId ? () => void AppRouteFacade.pushUserProfile(screen, userId) : undefined}
    >
      <span className={styles.portrait}>
        <MvAvatar url={who?.avatarUrl ?? ''} size="65.5%" />
        <img src={frame} alt="" />
      </span>
      <span className={styles.name}>
        {who ? (
          <>
            <span>{who.nickName}</span>
            <MvGenderBadge gender={genderOfWord(who.sex)} />
          </>
        ) : (
          pick('暂无排名', 'No ranking yet')
        )}
      </span>
      <span className={styles.pedestal} aria-hidden="true">
        {rank}
      </span>
    </MvTapSurface>
  );
}
