/*
 * Puts the user's own profile together from the shared shell, the identity header and four tabs,
 * and joins it to the side panel and the pull to refresh. Both gestures are bound to the same root
 * element, so the page has to keep them apart: it listens to the panel and switches pulling off
 * for as long as that is out. One pull controller serves the refresh wrapper and the shell, and
 * the user id ties shell, lists and feed controllers to one person.
 */
import { useEffect, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { h } from '@/uikit/foundation/design-units';
import { MvPullToRefresh } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MineProfileHomeShell } from '../home/mine-profile-home-shell';
import { MineStatsSection } from '../identity/mine-stats-section';
import { ProfileIdentity } from '../identity/profile-identity';
import { MineDynamicWaterfallFeedList } from '../posts/mine-dynamic-waterfall-feed-list';
import { MineLikesWaterfallFeedList } from '../posts/mine-likes-waterfall-feed-list';
import { mineDynamicFeedControllerProvider, mineLikesFeedControllerProvider } from '../posts/profile-posts';
import { MineDynamicEmptyState } from '../tabs/mine-dynamic-empty-state';
import { MineProfileInfoPanel } from '../tabs/mine-profile-info-panel';
import { followSidePanel } from './follow-side-panel';
import { MineProfileTopActions } from './mine-profile-top-actions';
import { MineQuickActions } from './mine-quick-actions';
import { refreshOwnProfile } from './refresh-own-profile';
import { useProfilePull } from './use-profile-pull';
import { useSidePanel } from './use-side-panel';

/** The tab "我的": the signed-in user's own profile, and the way to everything that is theirs. */
export function MinePage() {
  const screen = useScreen();
  const container = useContainer();
  const profile = useWatch(currentUserProfileProvider);
  // Blank while there is no profile. As the shell's key, a change from blank to an id builds the
  // shell anew, with scroll position and chosen tab at their start.
  const userId = profile?.userId ?? '';
  const root = useRef<HTMLDivElement>(null);
  // A finger that comes down on these is left to them and never drags the panel.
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
        // Both must hold: a panel that counts as closed but still shows a little keeps the pull
        // switched off.
        if (panel.state === 'closed' && panel.progress === 0) return pull.enableRefresh();
        // Runs at every change while the panel is out, not just the first, so this and the next
        // call have to bear being repeated.
        dismiss();
        pull.disableRefresh();
      }),
    [panel, pull, dismiss],
  );
  const openFanClubs = () => void AppRouteFacade.pushMineFanClubList(screen);

  // `translateChild` is off because the shell listens to the same controller and moves its own
  // parts: the picture grows while the rest goes down. Shifting the whole child as well would add
  // a second movement on top.
  return (
    <MvAppScaffold
      showAppBar={false}
      systemBarStyle="lightContent"
      body={
        <div ref={root} style={{ height: '100%' }}>
          <MvPullToRefresh controller={pull} translateChild={false} indicatorTop={h(96)} onRefresh={refresh}>
            <MineProfileHomeShell
              // Whoever signs in sees their own name first, not the place where somebody else has read.
              key={userId}
              profile={profile}
              pull={pull}
              trailing={<MineProfileTopActions onOpenPanel={() => void panel.open()} />}
              header={
                <>
                  <ProfileIdentity profile={profile} isOwn />
                  <MineStatsSection profile={profile} isOwn />
                  <MineQuickActions ref={quickActions} />
                </>
              }
              tabs={[
                {
                  label: pick('资料', 'Profile'),
                  page: <MineProfileInfoPanel profile={profile} onOpenFanClub={openFanClubs} />,
                },
                {
                  label: pick('动态', 'Dynamic'),
                  page: <MineDynamicWaterfallFeedList userId={userId} />,
                  // The shell calls this from scrolling, with less than three screens left: on a
                  // list 800 pixels high, below 2400. It can come many times in a row. Tabs
                  // without it, the first and the last, are passed over.
                  onNearEnd: () =>
                    void container.handle(mineDynamicFeedControllerProvider(userId)).loadMore(),
                },
                {
                  label: pick('喜欢', 'Likes'),
                  page: <MineLikesWaterfallFeedList userId={userId} />,
                  // Takes the same `userId` as the list above, since each id has a feed controller
                  // of its own.
                  onNearEnd: () => void container.handle(mineLikesFeedControllerProvider(userId)).loadMore(),
                },
                {
                  label: pick('收藏', 'Favorites'),
                  page: <MineDynamicEmptyState message={pick('还没有收藏的内容～', 'No favorites yet.')} />,
                },
              ]}
            />
          </MvPullToRefresh>
        </div>
      }
    />
  );
}
