import { pick } from '@/core/l10n/pick';
import type { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { isFanClubExpiredMember } from '@/shared/fan-club/fan-club-membership';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import type { CardItem } from '../../domain/club-card';
import { MineFanClubOwnPage } from '../manage/mine-fan-club-own-page';
import { ClubMembersList } from './club-members-list';
import { quitMineFanClub, showMineFanClubMembershipFlow } from './fan-club-actions';
import styles from './mine-fan-club-detail-page.module.css';
import { MineFanClubListCard } from './mine-fan-club-list-card';
import { MineFanClubMonthRankRow } from './mine-fan-club-month-rank-row';

/** An anchor's club as the user sees it. Their own one is the page that they manage it on. */
export function MineFanClubDetailPage({ params }: PageProps<{ anchorId: string; pageTitle?: string }>) {
  const { anchorId, pageTitle } = params;
  const isOwn = useWatch(currentUserIdProvider, (id) => id === anchorId);
  return isOwn ? (
    <MineFanClubOwnPage params={{ anchorId }} />
  ) : (
    <OthersClub anchorId={anchorId} title={pageTitle} />
  );
}

function OthersClub({ anchorId, title }: { readonly anchorId: string; readonly title: string | undefined }) {
  const { status, data: home } = useWatch(fanClubHomeProvider(anchorId));
  const club = useHandle(fanClubHomeProvider(anchorId));
  const name = title?.trim() || home?.clubName?.trim() || pick('真爱团', 'My Fan Clubs');
  const retry = () => void club.refreshSilently();
  const body = () => {
    if (home && Number(home.clubId) >= 1) return <Club anchorId={anchorId} home={home} />;
    if (status === 'loading') return <MvLoadingIndicator />;
    if (status === 'error')
      return (
        <MvStateView
          state="error"
          message={pick('真爱团加载失败，请稍后重试', 'Failed to load the fan club. Please try again.')}
          onAction={retry}
        />
      );
    return (
      <EmptyView
        message={pick('暂无内容', 'No content yet')}
        actionLabel={pick('重试', 'Retry')}
        onAction={retry}
      />
    );
  };
  return <MvAppScaffold title={name} backgroundMode="fanClubList" backgroundColor="#f7f8fa" body={body()} />;
}

function Club({ anchorId, home }: { readonly anchorId: string; readonly home: FanClubHomeDto }) {
  const screen = useScreen();
  const item = cardOf(anchorId, home);
  const joins = !home.isMember || isFanClubExpiredMember(item.expireTime, item.status);
  return (
    <ClubMembersList
      anchorId={anchorId}
      memberCount={home.memberCount ?? 0}
      header={
        <div className={styles.header}>
          <MineFanClubListCard
            item={item}
            joins={joins}
            onPay={() => showMineFanClubMembershipFlow(screen, anchorId, joins ? 'join' : 'renew')}
            {...(home.isMember && {
              onQuit: () => void quitMineFanClub(screen, anchorId, home.clubName ?? ''),
            })}
          />
          <MineFanClubMonthRankRow anchorId={anchorId} />
        </div>
      }
    />
  );
}

const cardOf = (anchorId: string, home: FanClubHomeDto): CardItem => ({
  anchorId: Number(home.anchorId) >= 1 ? home.anchorId : anchorId,
  clubName: home.clubName,
  anchorAvatarUrl: home.anchorAvatarUrl,
  clubLevel: home.clubLevel,
  badgeThemeColor: null,
  clubTotalGrowthValue: home.clubTotalGrowthValue,
  clubNextLevelGrowthValue: home.nextClubLevelGrowthValue,
  nextLevelNeedGrowthValue: home.memberNextLevelGrowthValue,
  isMaxClubLevel: home.isMaxClubLevel,
  continuousActiveDays: home.memberContinuousActiveDays,
  expireTime: home.memberExpireTime,
  status: home.isMember ? (isFanClubExpiredMember(home.memberExpireTime) ? 2 : 1) : null,
  liveRoomId: null,
});
