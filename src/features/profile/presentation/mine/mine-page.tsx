import { useEffect, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { h } from '@/uikit/foundation/design-units';
import { MvPullToRefresh } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { ProfileHome } from '../home/profile-home';
import { ProfileIdentity } from '../identity/profile-identity';
import { ProfileStats } from '../identity/profile-stats';
import { LikedPostList } from '../posts/liked-post-list';
import { likedPostsProvider, userPostsProvider } from '../posts/profile-posts';
import { UserPostList } from '../posts/user-post-list';
import { NothingHere } from '../tabs/nothing-here';
import { ProfileInfo } from '../tabs/profile-info';
import { followSidePanel } from './follow-side-panel';
import { QuickActions } from './quick-actions';
import { refreshOwnProfile } from './refresh-own-profile';
import { TopActions } from './top-actions';
import { useProfilePull } from './use-profile-pull';
import { useSidePanel } from './use-side-panel';

/** The tab "我的": the signed-in user's own profile, and the way to everything that is theirs. */
export function MinePage() {
  const screen = useScreen();
  const container = useContainer();
  const profile = useWatch(currentUserProfileProvider);
  const userId = profile?.userId ?? '';
  const root = useRef<HTMLDivElement>(null);
  const quickActions = useRef<HTMLDivElement>(null);
  const panel = useSidePanel();
  const { pull, refresh, dismiss } = useProfilePull(root, () => refreshOwnProfile(container));

  useLayoutEffect(
    () => followSidePanel(root.current as HTMLElement, panel, () => quickActions.current),
    [panel],
  );
  // While the panel is out, the page beneath isn't pulled.
  useEffect(
    () =>
      panel.listen(() => {
        if (panel.state === 'closed' && panel.progress === 0) return pull.enableRefresh();
        dismiss();
        pull.disableRefresh();
      }),
    [panel, pull, dismiss],
  );
  const openFanClubs = () => void AppRouteFacade.pushMineFanClubList(screen);

  return (
    <MvAppScaffold
      showAppBar={false}
      systemBarStyle="lightContent"
      body={
        <div ref={root} style={{ height: '100%' }}>
          <MvPullToRefresh controller={pull} translateChild={false} indicatorTop={h(96)} onRefresh={refresh}>
            <ProfileHome
              profile={profile}
              pull={pull}
              trailing={<TopActions onOpenPanel={() => void panel.open()} />}
              header={
                <>
                  <ProfileIdentity profile={profile} isOwn />
                  <ProfileStats profile={profile} isOwn />
                  <QuickActions ref={quickActions} />
                </>
              }
              tabs={[
                {
                  label: pick('资料', 'Profile'),
                  page: <ProfileInfo profile={profile} onOpenFanClub={openFanClubs} />,
                },
                {
                  label: pick('动态', 'Dynamic'),
                  page: <UserPostList userId={userId} />,
                  onNearEnd: () => void container.handle(userPostsProvider(userId)).loadMore(),
                },
                {
                  label: pick('喜欢', 'Likes'),
                  page: <LikedPostList userId={userId} />,
                  onNearEnd: () => void container.handle(likedPostsProvider(userId)).loadMore(),
                },
                {
                  label: pick('收藏', 'Favorites'),
                  page: <NothingHere message={pick('还没有收藏的内容～', 'No favorites yet.')} />,
                },
              ]}
            />
          </MvPullToRefresh>
        </div>
      }
    />
  );
}
