/*
 * Shows a club's place in the monthly ranking and opens that ranking on a tap. The row and the
 * function that reads the rank again both get their provider from one helper, so a refresh started
 * elsewhere on the page reaches what the row shows.
 */
import { pick } from '@/core/l10n/pick';
import type { Container } from '@/core/state/container';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { fanClubPlatformCurrentRankProvider } from '@/shared/fan-club/fan-club-management';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-fan-club-month-rank-row.module.css';

/**
 * Anchor and period together pick the entry. Were they written out twice and came to differ, a
 * refresh would miss the row.
 */
const monthRank = (anchorId: string) => fanClubPlatformCurrentRankProvider({ anchorId, period: 'monthly' });

/**
 * Hands back what the refresh returns, so that the club's page can wait for it along with its
 * other reads.
 */
export const readMonthRankAgain = (container: Container, anchorId: string) =>
  container.refresh(monthRank(anchorId));

/** Where a club stands among all clubs this month. */
export function MineFanClubMonthRankRow({ anchorId }: { readonly anchorId: string }) {
  const screen = useScreen();
  const { status, data } = useWatch(monthRank(anchorId));
  // A club off the ranking and one without a rank number both become 0, and below 1 the row says
  // "Not ranked".
  const rank = data?.isOnRank ? (data.rank ?? 0) : 0;
  const place = rank >= 1 ? pick(`第${rank}名`, `Rank #${rank}`) : pick('未上榜', 'Not ranked');
  // The dots stand for a first load. While a known rank is read again, it stays in sight.
  return (
    <MvTapSurface
      className={styles.row}
      onTap={() => void AppRouteFacade.pushLiveFanClubPlatformRank(screen, 'monthly')}
    >
      <img src={AppLocalImageEnum.fanCrown} alt="" />
      <span className={styles.title}>{pick('本月团排名', 'Monthly club rank')}</span>
      <span>{status === 'loading' && !data ? '...' : place}</span>
      <MvSvg icon={MvSvgIcon.rightArrow} size={w(14)} color="#a6a6a6" />
    </MvTapSurface>
  );
}
