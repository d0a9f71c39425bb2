/*
 * Puts a profile page together, for the viewer or for somebody else. UserProfilePage decides
 * which: one's own profile comes straight from the account, while OthersProfile watches the
 * profile controller and the block status, with a spinner or a retry until there is something to
 * draw. Both end in Profile, which fills the shell with header, tabs and controls and leaves the
 * actions towards others out for oneself. On somebody else's page the relation and a block are
 * also noted in the seen profiles.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useListen, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import {
  type CommunityRelationBlockStatus,
  communityRelationBlockStatusProvider,
} from '@/shared/community/blocks/community-relation-block-status';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { seenProfilesProvider } from '../../data/seen-profiles';
import { MineProfileHomeShell, type ProfileTab } from '../home/mine-profile-home-shell';
import { MineStatsSection } from '../identity/mine-stats-section';
import { ProfileIdentity } from '../identity/profile-identity';
import { MineDynamicWaterfallFeedList } from '../posts/mine-dynamic-waterfall-feed-list';
import { mineDynamicFeedControllerProvider } from '../posts/profile-posts';
import { MineDynamicEmptyState } from '../tabs/mine-dynamic-empty-state';
import { MineProfileInfoPanel } from '../tabs/mine-profile-info-panel';
import { RelationActions, relationTo } from './relation-actions';
import { showUserProfileMoreActionsSheet } from './show-user-profile-more-actions-sheet';
import { BackControl, MoreControl } from './top-controls';
import { userProfileControllerProvider } from './user-profile-controller';
import styles from './user-profile-page.module.css';

/** Anybody's profile. Without an id it is the signed-in user's own, as others see it. */
export function UserProfilePage({ params }: PageProps<{ readonly userId?: string | undefined }>) {
  const viewer = useWatch(currentUserProfileProvider);
  // A blank id counts as none, and spaces around one don't make it somebody else: ' 7 ' is user 7.
  const userId = params.userId?.trim() ?? '';
  // The viewer's own id leads to the same page as no id: for viewer 7, both '' and '7' take the
  // first branch. When nobody is signed in, no id gives a page with a null profile and a blank id.
  return !userId || userId === viewer?.userId.trim() ? (
    <Profile profile={viewer} userId={viewer?.userId ?? ''} isOwn />
  ) : (
    <OthersProfile userId={userId} isGuest={viewer === null} />
  );
}

function OthersProfile({ userId, isGuest }: { readonly userId: string; readonly isGuest: boolean }) {
  // Data can come with a loading status, as the kept copy or the last answer. That is why the
  // profile is tested below before the status is.
  const { status, data: profile } = useWatch(userProfileControllerProvider(userId));
  const reading = useHandle(userProfileControllerProvider(userId));
  const container = useContainer();
  // Hooks must run in the same order on each render, so this one can't be skipped for a guest;
  // only the id it is given changes.
  const { data: block } = useWatch(communityRelationBlockStatusProvider(isGuest ? '' : userId));
  // A block in either direction counts; which one it is matters later, for the button and the
  // notice.
  const isBlocked = Boolean(block?.blockedByMe || block?.blockedMe);
  useKeepingRelation(userId, isBlocked);
  // What the two are to each other couldn't be read either.
  const retry = () => {
    container.invalidate(communityRelationBlockStatusProvider(userId));
    container.invalidate(relationTo(userId));
    // The profile is read again through its controller and not invalidated like the other two.
    void reading.read();
  };
  // A block is enough to draw the page without a profile: the tabs then tell the reason and the
  // header still offers to unblock where that is possible. So this comes before the error view,
  // which would hide both.
  if (profile || isBlocked)
    return (
      <Profile
        profile={profile ?? null}
        userId={userId}
        isOwn={false}
        block={isBlocked ? block : undefined}
      />
    );
  return (
    <MvAppScaffold
      body={
        status === 'error' ? (
          <MvStateView state="error" onAction={retry} />
        ) : (
          <div className={styles.loading}>
            <MvLoadingIndicator />
          </div>
        )
      }
    />
  );
}

/** The profile opens with it the next time. */
function useKeepingRelation(userId: string, isBlocked: boolean): void {
  const seenProfiles = useHandle(seenProfilesProvider);
  // immediate also hands over a relation that is known before the page listens, not only later
  // changes.
  useListen(
    relationTo(userId),
    ({ status, data }) => {
      // Loading and failed states are passed over, so they can't replace the relation kept from
      // before.
      if (status === 'data') seenProfiles.keep(userId, { relation: data.status });
    },
    { immediate: true },
  );
  // Writing to the shared store is a side effect and has no place in the render itself. The effect
  // runs again when the user or the block changes, and does nothing while there is no block.
  useEffect(() => {
    // What they post isn't for the viewer any more.
    if (isBlocked) seenProfiles.keep(userId, { posts: [] });
  }, [seenProfiles, userId, isBlocked]);
}

interface ProfileProps {
  /**
   * Null for a signed-out viewer's own page, and where a block is known but no profile could be
   * had.
   */
  readonly profile: CurrentUserProfile | null;
  readonly userId: string;
  readonly isOwn: boolean;
  /** One of the two has blocked the other. */
  readonly block?: CommunityRelationBlockStatus | undefined;
}

function Profile({ profile, userId, isOwn, block }: ProfileProps) {
  const screen = useScreen();
  const container = useContainer();
  const openFanClub = () => {
    // Number('') is 0 and Number('abc') is NaN, and neither is above 0, so such ids open nothing.
    // The number serves for the test only: the id goes on as a string, since a long one would lose
    // digits as a number.
    if (Number(userId) > 0)
      void AppRouteFacade.pushMineFanClubDetail(screen, userId, {
        pageTitle: profile?.fanClubName ?? undefined,
      });
  };
  const tabs: readonly ProfileTab[] = [
    {
      label: pick('资料', 'Profile'),
      page: <MineProfileInfoPanel profile={profile} onOpenFanClub={openFanClub} />,
    },
    {
      label: pick('动态', 'Dynamic'),
      page: <MineDynamicWaterfallFeedList userId={userId} />,
      // Carried by the tab and not by the list, so it is the shell that sets off the next page. It
      // must name the same userId as the list to reach the same feed.
      onNearEnd: () => void container.handle(mineDynamicFeedControllerProvider(userId)).loadMore(),
    },
    {
      label: pick('喜欢', 'Likes'),
      page: (
        <MineDynamicEmptyState
          message={pick('该用户暂无公开喜欢的内容～', 'This user has no public likes yet.')}
        />
      ),
    },
  ];
  const signature =
    profile?.signature?.trim() ||
    pick('你还未设置个性签名，快去完善专属简介吧～', 'Add a bio to introduce yourself.');
  // When block is given, the tabs keep their labels and order and only their pages are swapped for
  // the notice, so the shell has the same tabs in both cases.
  return (
    <MvAppScaffold
      showAppBar={false}
      systemBarStyle="lightContent"
      body={
        <MineProfileHomeShell
          profile={profile}
          leading={<BackControl />}
          trailing={
            !isOwn && (
              <MoreControl
                onTap={() =>
                  void showUserProfileMoreActionsSheet(
                    screen,
                    userId,
                    profile?.nickName ?? profile?.username ?? '',
                  )
                }
              />
            )
          }
          header={
            <>
              <ProfileIdentity profile={profile} isOwn={isOwn} />
              <MineStatsSection profile={profile} isOwn={isOwn} />
              <div className={styles.signature}>{signature}</div>
              {!isOwn && <RelationActions userId={userId} isBlockedByMe={block?.blockedByMe ?? false} />}
            </>
          }
          tabs={
            block ? tabs.map((tab) => ({ ...tab, page: <UserProfileBlockedEmptyState {...block} /> })) : tabs
          }
        />
      }
    />
  );
}

/**
 * If both have blocked each other, the viewer's own block is named, the one that the button in the
 * header can lift.
 */
function UserProfileBlockedEmptyState({ blockedByMe }: CommunityRelationBlockStatus) {
  return (
    <MineDynamicEmptyState
      message={
        blockedByMe
          ? pick(
              '你已经拉黑对方，无法查看TA的内容～',
              'You have blocked this user and cannot view their content~',
            )
          : pick(
              '由于对方设置，你无法查看TA的内容～',
              'Due to their settings, you cannot view their content~',
            )
      }
    />
  );
}
