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
import { ProfileHome, type ProfileTab } from '../home/profile-home';
import { ProfileIdentity } from '../identity/profile-identity';
import { ProfileStats } from '../identity/profile-stats';
import { userPostsProvider } from '../posts/profile-posts';
import { UserPostList } from '../posts/user-post-list';
import { NothingHere } from '../tabs/nothing-here';
import { ProfileInfo } from '../tabs/profile-info';
import { RelationActions, relationTo } from './relation-actions';
import { showMoreActions } from './show-more-actions';
import { BackControl, MoreControl } from './top-controls';
import { userProfileProvider } from './user-profile';
import styles from './user-profile-page.module.css';

/** Anybody's profile. Without an id it is the signed-in user's own, as others see it. */
export function UserProfilePage({ params }: PageProps<{ readonly userId?: string | undefined }>) {
  const viewer = useWatch(currentUserProfileProvider);
  const userId = params.userId?.trim() ?? '';
  return !userId || userId === viewer?.userId.trim() ? (
    <Profile profile={viewer} userId={viewer?.userId ?? ''} isOwn />
  ) : (
    <OthersProfile userId={userId} isGuest={viewer === null} />
  );
}

function OthersProfile({ userId, isGuest }: { readonly userId: string; readonly isGuest: boolean }) {
  const { status, data: profile } = useWatch(userProfileProvider(userId));
  const reading = useHandle(userProfileProvider(userId));
  const { data: block } = useWatch(communityRelationBlockStatusProvider(isGuest ? '' : userId));
  const isBlocked = Boolean(block?.blockedByMe || block?.blockedMe);
  useKeepingRelation(userId, isBlocked);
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
          <MvStateView state="error" onAction={() => void reading.read()} />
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
  useListen(
    relationTo(userId),
    ({ status, data }) => {
      if (status === 'data') seenProfiles.keep(userId, { relation: data.status });
    },
    { immediate: true },
  );
  useEffect(() => {
    // What they post isn't for the viewer any more.
    if (isBlocked) seenProfiles.keep(userId, { posts: [] });
  }, [seenProfiles, userId, isBlocked]);
}

interface ProfileProps {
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
    if (Number(userId) > 0)
      void AppRouteFacade.pushMineFanClubDetail(screen, userId, {
        pageTitle: profile?.fanClubName ?? undefined,
      });
  };
  const tabs: readonly ProfileTab[] = [
    {
      label: pick('资料', 'Profile'),
      page: <ProfileInfo profile={profile} onOpenFanClub={openFanClub} />,
    },
    {
      label: pick('动态', 'Dynamic'),
      page: <UserPostList userId={userId} />,
      onNearEnd: () => void container.handle(userPostsProvider(userId)).loadMore(),
    },
    {
      label: pick('喜欢', 'Likes'),
      page: (
        <NothingHere message={pick('该用户暂无公开喜欢的内容～', 'This user has no public likes yet.')} />
      ),
    },
  ];
  const signature =
    profile?.signature?.trim() ||
    pick('你还未设置个性签名，快去完善专属简介吧～', 'Add a bio to introduce yourself.');
  return (
    <MvAppScaffold
      showAppBar={false}
      systemBarStyle="lightContent"
      body={
        <ProfileHome
          profile={profile}
          leading={<BackControl />}
          trailing={
            !isOwn && (
              <MoreControl
                onTap={() =>
                  void showMoreActions(screen, userId, profile?.nickName ?? profile?.username ?? '')
                }
              />
            )
          }
          header={
            <>
              <ProfileIdentity profile={profile} isOwn={isOwn} />
              <ProfileStats profile={profile} isOwn={isOwn} />
              <div className={styles.signature}>{signature}</div>
              {!isOwn && <RelationActions userId={userId} isBlockedByMe={block?.blockedByMe ?? false} />}
            </>
          }
          tabs={block ? tabs.map((tab) => ({ ...tab, page: <BlockedNotice {...block} /> })) : tabs}
        />
      }
    />
  );
}

function BlockedNotice({ blockedByMe }: CommunityRelationBlockStatus) {
  return (
    <NothingHere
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
