/*
 * Puts the follow lists of one user side by side under a tab bar, two for other users and three
 * for the viewer. Both exported pages trim the id from the route and differ in the list that opens
 * first. One pager controller links the tabs with the pages, and a listener on it reloads a list
 * when the user returns to it.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import type { MineFollowListType } from '../../domain/relation-look';
import { MineFollowListBody } from './mine-follow-list-body';
import { mineFollowListControllerProvider } from './mine-follow-list-controller';

type Props = PageProps<{ readonly userId: string }>;

export const FollowingPage = ({ params }: Props) => (
  <MineFollowListPage userId={params.userId.trim()} first="following" />
);
export const FollowersPage = ({ params }: Props) => (
  <MineFollowListPage userId={params.userId.trim()} first="followers" />
);

const label: Record<MineFollowListType, () => string> = {
  mutual: () => pick('互关', 'Mutual'),
  following: () => pick('关注', 'Following'),
  followers: () => pick('粉丝', 'Fans'),
};

interface MineFollowListPageProps {
  readonly userId: string;
  /** The list that is shown first. */
  readonly first: MineFollowListType;
}

/** Whom somebody follows and who follows them; on the viewer's own page also who does both. */
function MineFollowListPage({ userId, first }: MineFollowListPageProps) {
  const container = useContainer();
  // Signed out, the viewer is null and no page counts as their own. The id was trimmed by the
  // callers, so the viewer's is trimmed too before they are compared.
  const isOwn = useWatch(currentUserIdProvider, (viewer) => viewer !== null && viewer.trim() === userId);
  // The order here is the order of tabs and pages, and the pager's index points into it.
  const lists: readonly MineFollowListType[] = isOwn
    ? ['mutual', 'following', 'followers']
    : ['following', 'followers'];
  // The start depends on whose page it is: 'followers' is index 2 on the viewer's own page and 1
  // on anybody else's.
  const controller = usePagerController(lists.indexOf(first));

  // Without a dependency list the effect runs after each render, so the listener works with the
  // current `lists` and `userId`. The value returned by listen is the cleanup that removes the
  // previous listener.
  useEffect(() => {
    let shown = controller.index;
    return controller.listen(() => {
      // The controller may notify without a change of page; comparing with the last index keeps
      // that from reloading the list.
      if (controller.index === shown) return;
      shown = controller.index;
      // Whoever comes back to a list sees who has come to it since.
      const list = mineFollowListControllerProvider({ type: lists[shown] ?? first, userId });
      // A list that doesn't exist yet has nothing to renew, so it is left to load when its page is
      // first built.
      if (container.exists(list)) void container.handle(list).load(true);
    });
  });

  return (
    <MvAppScaffold
      backgroundColor="#fff"
      backgroundMode="twoColors"
      titleView={
        <MvTabBar
          controller={controller}
          type="bar"
          tabs={lists.map((type) => label[type]())}
          tabAlignment="center"
          labelPadding={`0 ${w(16)}`}
          indicatorColor={mvAccent}
          indicatorWidth={w(14)}
          indicatorHeight={2}
          indicatorRadius={r(1)}
          labelStyle={{ fontSize: sp(16), fontWeight: 600, color: '#272727' }}
          unselectedLabelStyle={{ fontSize: sp(16), fontWeight: 400, color: '#757575' }}
        />
      }
      body={
        <Pager
          controller={controller}
          count={lists.length}
          keepPages
          page={(index) => <MineFollowListBody type={lists[index] ?? first} userId={userId} isOwn={isOwn} />}
        />
      }
    />
  );
}
