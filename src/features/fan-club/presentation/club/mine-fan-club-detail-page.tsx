/*
 * Shows one club, chosen by the anchor id in the route. The user's own club goes to the managing
 * page; for another's, the club's home is loaded first, and then a card, the month's rank and the
 * members appear in one scrolling list. The card is fed from the home data, reshaped to the item
 * that the list of clubs uses too. Paying and leaving are handed to the shared club actions, and a
 * refresh reads home, rank and members again.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { FanClubHomeDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { isFanClubExpiredMember } from '@/shared/fan-club/fan-club-membership';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import type { CardItem } from '../../domain/club-card';
import { MineFanClubOwnPage } from '../manage/mine-fan-club-own-page';
import { ClubMembersList } from './club-members-list';
import { quitMineFanClub, showMineFanClubMembershipFlow } from './fan-club-actions';
import styles from './mine-fan-club-detail-page.module.css';
import { MineFanClubListCard } from './mine-fan-club-list-card';
import { MineFanClubMonthRankRow, readMonthRankAgain } from './mine-fan-club-month-rank-row';

/** An anchor's club as the user sees it. Their own one is the page that they manage it on. */
export function MineFanClubDetailPage({ params }: PageProps<{ anchorId: string; pageTitle?: string }>) {
  const { anchorId, pageTitle } = params;
  // Without a signed-in user the ids don't match, so the page shows the club as another's.
  const isOwn = useWatch(currentUserIdProvider, (id) => id === anchorId);
  return isOwn ? (
    <MineFanClubOwnPage params={{ anchorId }} />
  ) : (
    <OthersClub anchorId={anchorId} title={pageTitle} />
  );
}

function OthersClub({ anchorId, title }: { readonly anchorId: string; readonly title: string | undefined }) {
  const provider = fanClubHomeProvider(anchorId);
  const club = useHandle(provider);
  const clubName = useWatch(provider, ({ data }) => data?.clubName?.trim());
  // The title from the route comes first, as it is known before the club has loaded. Using ||
  // rather than ?? lets a blank title or name fall through to the next.
  const name = title?.trim() || clubName || pick('真爱团', 'My Fan Clubs');
  // Serves two cases: LoadedView's own empty state, and a home that did arrive but whose clubId
  // isn't a number of at least 1.
  const none = (
    <EmptyView
      message={pick('暂无内容', 'No content yet')}
      actionLabel={pick('重试', 'Retry')}
      onAction={() => void club.refreshSilently()}
    />
  );
  return (
    <MvAppScaffold
      title={name}
      backgroundMode="fanClubList"
      backgroundColor="#f7f8fa"
      body={
        <LoadedView
          provider={provider}
          none={none}
          failedMessage={pick('真爱团加载失败，请稍后重试', 'Failed to load the fan club. Please try again.')}
        >
          {(home) => (Number(home.clubId) >= 1 ? <Club anchorId={anchorId} home={home} /> : none)}
        </LoadedView>
      }
    />
  );
}

function Club({ anchorId, home }: { readonly anchorId: string; readonly home: FanClubHomeDto }) {
  const screen = useScreen();
  // The club itself doesn't say its colour, but each of its members bears it.
  const color = useWatch(fanClubMembersControllerProvider(anchorId), ({ items }) => items[0]?.themeColor);
  // The colour comes from the first loaded member, so it is null until the members are there and
  // the card falls back to its default. cardOf leaves this field out of its type, which makes the
  // compiler ask for it here.
  const item = { ...cardOf(anchorId, home), badgeThemeColor: color ?? null };
  // A member whose time has run out joins again rather than renews. The same flag sets the
  // button's words and the way that is paid for, so the two agree.
  const joins = !home.isMember || isFanClubExpiredMember(item.expireTime, item.status);
  // One question at a time: a second tap must not ask again while the first is still open or the
  // club is being left.
  const [, quit] = useOneAtATime(() => quitMineFanClub(screen, anchorId, home.clubName ?? ''));
  return (
    <ClubMembersList
      anchorId={anchorId}
      memberCount={home.memberCount ?? 0}
      onRefresh={() =>
        Promise.all([
          screen.container.handle(fanClubHomeProvider(anchorId)).refreshSilently(),
          readMonthRankAgain(screen.container, anchorId),
        ])
      }
      header={
        <div className={styles.header}>
          <MineFanClubListCard
            item={item}
            joins={joins}
            onPay={() => showMineFanClubMembershipFlow(screen, anchorId, joins ? 'join' : 'renew')}
            {...(home.isMember && {
              // Given to members alone, those who have expired included. The card also hides its
              // growth bar when it gets this.
              onQuit: () => void quit(),
            })}
          />
          <MineFanClubMonthRankRow anchorId={anchorId} />
        </div>
      }
    />
  );
}

/**
 * Home and list name the same things differently, so the fields are matched here. The status is
 * worked out: null for who isn't a member, 2 for a membership whose time has run out, else 1. If
 * home brings no anchor id of at least 1, the one from the route stands in. With liveRoomId null
 * the card shows no live mark, and its avatar leads to the anchor's page.
 */
const cardOf = (anchorId: string, home: FanClubHomeDto): Omit<CardItem, 'badgeThemeColor'> => ({
  anchorId: Number(home.anchorId) >= 1 ? home.anchorId : anchorId,
  clubName: home.clubName,
  anchorAvatarUrl: home.anchorAvatarUrl,
  clubLevel: home.clubLevel,
  clubTotalGrowthValue: home.clubTotalGrowthValue,
  clubNextLevelGrowthValue: home.nextClubLevelGrowthValue,
  nextLevelNeedGrowthValue: home.memberNextLevelGrowthValue,
  isMaxClubLevel: home.isMaxClubLevel,
  continuousActiveDays: home.memberContinuousActiveDays,
  expireTime: home.memberExpireTime,
  status: home.isMember ? (isFanClubExpiredMember(home.memberExpireTime) ? 2 : 1) : null,
  liveRoomId: null,
});
