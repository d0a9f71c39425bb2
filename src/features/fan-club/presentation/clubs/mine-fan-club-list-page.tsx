/*
 * Lists the clubs that the user has joined, and beside them the club that they lead, if there is
 * one. Without a signed-in user there is just an invitation to sign in. Two reads feed the page,
 * the list of joined clubs and the panel of the user's own club, and both are started anew on each
 * visit and on each pull. Which of them has something to show decides the title and whether tabs
 * are needed. The cards hand joining, renewing and clearing to the shared club actions.
 */
import { type ReactNode, useEffect } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { FanClubMyItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { fanClubLiveRoomPanelProvider } from '@/shared/fan-club/fan-club-live-room-panel';
import { fanClubMyListProvider } from '@/shared/fan-club/fan-club-my-list';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { isExpired } from '../../domain/club-card';
import { clearExpiredMineFanClubs, showMineFanClubMembershipFlow } from '../club/fan-club-actions';
import { MineFanClubListCard } from '../club/mine-fan-club-list-card';
import styles from './mine-fan-club-list-page.module.css';
import { OwnClub } from './own-club';

/** The clubs that the user belongs to, and the one that they lead. */
export function MineFanClubListPage() {
  const userId = useWatch(currentUserIdProvider);
  // A component of its own gets an id that is surely there, since the own club's provider can't be
  // chosen without one.
  if (userId) return <FanClubsOf userId={userId} />;
  return (
    <Frame title={pick('真爱团', 'My Fan Clubs')}>
      <ForSignedIn
        invitation={pick('登录后查看你加入的真爱团', 'Sign in to see the fan clubs that you belong to')}
      >
        {null}
      </ForSignedIn>
    </Frame>
  );
}

function Frame({ title, children }: { readonly title: string; readonly children: ReactNode }) {
  return (
    <MvAppScaffold title={title} backgroundMode="fanClubList" backgroundColor="#f7f8fa" body={children} />
  );
}

function FanClubsOf({ userId }: { readonly userId: string }) {
  // The default stands in while there is no data yet, so an empty list alone doesn't tell whether
  // loading is over; status has to be asked too.
  const { status, data: joined = [] } = useWatch(fanClubMyListProvider);
  const panel = useWatch(fanClubLiveRoomPanelProvider(userId));
  const overview = panel.data?.overview;
  const list = useHandle(fanClubMyListProvider);
  const club = useHandle(fanClubLiveRoomPanelProvider(userId));
  // Reads both quietly, and the promise settles when both are done, so a pull on the list lasts as
  // long as the slower of the two.
  const readAgain = () => Promise.all([list.refreshSilently(), club.refreshSilently()]);
  // What is known stays in sight while it is read anew.
  // biome-ignore lint/correctness/useExhaustiveDependencies: Once for each visit.
  useEffect(() => void readAgain(), []);
  // Waits for both first reads, because title and layout depend on both: shown too early, a plain
  // list could turn into tabs under the user's finger. With data at hand, a new read doesn't bring
  // the loading view back.
  const isLoading =
    (status === 'loading' && joined.length === 0) || (panel.status === 'loading' && !panel.data);
  // Stays undefined without an overview, be it that the user leads no club or that reading it
  // failed. The page then shows the joined clubs alone.
  const own = overview && <OwnClub anchorId={userId} overview={overview} />;
  const others = <JoinedClubs onRefresh={readAgain} />;
  const titles = {
    own: pick('我的团', 'My Club'),
    joined: pick('加入的真爱团', 'Joined Clubs'),
    all: pick('真爱团', 'My Fan Clubs'),
  };
  // With no own club the joined list fills the page, even when it is empty, and brings its own
  // empty and error views. With an own club and nothing joined, that club stands alone. Tabs come
  // just when both are there: an own club and two joined ones give "My Club" and "Joined Clubs"
  // under the general title.
  const [title, body] = isLoading
    ? [titles.all, <MvStateView key="loading" state="loading" message="" />]
    : !own
      ? [joined.length > 0 ? titles.joined : titles.all, others]
      : joined.length === 0
        ? [titles.own, own]
        : [
            titles.all,
            <MvTabPages
              key="both"
              type="bar"
              tabs={[
                { label: titles.own, page: own },
                { label: titles.joined, page: others },
              ]}
            />,
          ];
  return <Frame title={title}>{body}</Frame>;
}

/**
 * Reads the same provider as the page around it, so clearing or refreshing changes both together.
 * The refresh comes from outside, as it has to include the own club.
 */
function JoinedClubs({ onRefresh }: { readonly onRefresh: () => Promise<unknown> }) {
  const screen = useScreen();
  const { status, data: clubs = [] } = useWatch(fanClubMyListProvider);
  // Marks the button as loading while the clearing runs, and keeps a second tap from starting
  // another.
  const [isClearing, clear] = useOneAtATime(() => clearExpiredMineFanClubs(screen));
  // One expired club is enough to bring up the button, and it goes once the list read after
  // clearing holds none.
  const hasExpired = clubs.some(isExpired);
  // The spinner and the error view are for a list without clubs; those already known stay while
  // they are read again. Everything comes in one piece, so hasMore is false. A card's onPay picks
  // "join" for an expired club and "renew" otherwise, by the same test that sets the words on the
  // card's button.
  return (
    <div className={styles.joined}>
      <div className={styles.list}>
        <MvListView
          items={clubs}
          expectedHeight={160}
          hasMore={false}
          loading={status === 'loading' && clubs.length === 0}
          onRefresh={onRefresh}
          endText=""
          emptyView={
            status === 'error' ? (
              <MvStateView
                state="error"
                message={pick(
                  '真爱团加载失败，请稍后重试',
                  'Failed to load your fan clubs. Please try again.',
                )}
                onAction={() => {
                  // Drops the failed result first, so that the retry doesn't start from the error.
                  screen.container.invalidate(fanClubMyListProvider);
                  // The user's own club may have failed with them.
                  void onRefresh();
                }}
              />
            ) : (
              <EmptyView
                message={pick('还没有加入的真爱团', 'You haven’t joined any fan clubs yet')}
                picture={AppSvgIcon.mineNull}
              />
            )
          }
          itemBuilder={(club: FanClubMyItemDto) => (
            <div className={styles.item}>
              <MineFanClubListCard
                item={club}
                onOpen={() =>
                  void AppRouteFacade.pushMineFanClubDetail(screen, club.anchorId ?? '', {
                    pageTitle: club.clubName ?? '',
                  })
                }
                onPay={() =>
                  showMineFanClubMembershipFlow(
                    screen,
                    club.anchorId ?? '',
                    isExpired(club) ? 'join' : 'renew',
                  )
                }
              />
            </div>
          )}
        />
      </div>
      {hasExpired && (
        <div className={styles.clear}>
          <MvButton
            variant="outline"
            width={Number.POSITIVE_INFINITY}
            label={pick('一键清除过期的团', 'Clear expired clubs')}
            loading={isClearing}
            onPressed={() => void clear()}
          />
        </div>
      )}
    </div>
  );
}
