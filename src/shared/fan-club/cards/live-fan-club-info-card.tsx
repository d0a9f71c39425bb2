/*
 * Draws the head of a club's sheet from plain props: avatar, name, rank, growth and badge. The
 * growth goes through `progressOf`, whose part and text are spread straight into the bar. The rank
 * is also a button that opens the ranking of clubs on the current screen.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { AppRouteFacade } from '../../navigation/app-route-facade';
import { type Growth, progressOf } from './club-growth';
import { GrowthBar } from './growth-bar';
import styles from './live-fan-club-info-card.module.css';

export interface LiveFanClubInfoCardProps {
  readonly displayName: string;
  /**
   * Null is passed on to the avatar as an empty address.
   */
  readonly avatarUrl: string | null;
  /** Among all clubs; 0 for none. */
  readonly rank: number;
  /**
   * The level already reached, written beside the bar that fills towards the next one.
   */
  readonly level: number;
  /**
   * A total of 30 with 120 needed gives a bar filled to 0.25 and the text `30/120`.
   */
  readonly growth: Growth;
  /**
   * Null or blank leaves the image out altogether.
   */
  readonly badgeUrl: string | null;
}

/** The club: whose it is, how far it has come, and where it stands among the others. */
export function LiveFanClubInfoCard({
  displayName,
  avatarUrl,
  rank,
  level,
  growth,
  badgeUrl,
}: LiveFanClubInfoCardProps) {
  const screen = useScreen();
  return (
    <div className={styles.card}>
      <MvAvatar url={avatarUrl ?? ''} size={r(56)} />
      <div className={styles.club}>
        <div className={styles.name}>{displayName}</div>
        <MvTapSurface
          className={styles.rank}
          onTap={() => void AppRouteFacade.pushLiveFanClubPlatformRank(screen)}
        >
          {rankLabelOf(rank)}
          <MvSvg icon={MvSvgIcon.rightArrow} size={w(12)} color="currentColor" />
        </MvTapSurface>
        <div className={styles.growth}>
          <GrowthBar {...progressOf(growth)} look="onPink" />
          <span className={styles.level}>LV.{level}</span>
        </div>
      </div>
      {badgeUrl?.trim() && <MvNetImage url={badgeUrl} width={w(80)} height={w(62)} fit="contain" />}
    </div>
  );
}

/**
 * Ranks count from 1, so 0 and anything below it read as not ranked.
 */
const rankLabelOf = (rank: number): string =>
  rank > 0 ? pick(`团排名 ${rank}`, `Rank ${rank}`) : pick('未进入排名', 'Not ranked');
