/*
 * Reads from the follow controller whether the user follows the host, and turns that into nothing,
 * a follow button or the fan club entry. A new follow made with the button runs through the
 * callbacks of useFollowOfAnchor, which write it into the room and then have a named notice
 * published in the chat. Once the watched status is no longer 'unfollowed', the next render swaps
 * the button for ClubOfHost, which gathers the user's club level and opens the club sheet on a
 * tap.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { sp, w } from '@/uikit/foundation/design-units';
import { AppLocalizations } from '../../../chat/domain/named-notices';
import { chatSpeechProvider } from '../../../chat/speech/chat-speech';
import { isFollowing } from '../../../room/domain/room-facts';
import { openClubSheetSignal } from '../../../room/signals/open-club-sheet';
import { clubMembershipProvider } from '../../../room/state/club-membership';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { useRoom } from '../../../room/state/use-room';
import { useInVisit } from '../../../room/visit/use-visit';
import { useFollowOfAnchor } from '../use-follow-of-anchor';
import { resolveLiveHeaderAudienceMemberLevel } from './club-levels';
import { FanClubEntry } from './fan-club-entry';

/** Follows the host; for whoever does so already it leads into the fan club. */
export function HostAction({ anchorId }: { readonly anchorId: string }) {
  // Both values pick the watched controller and are also spread into the button below, so the
  // choice made here and the button go by the same key.
  const key = { authorId: anchorId, useSeededStatus: false };
  const { status, data } = useWatch(communityFollowActionControllerProvider(key));
  const wasFollowing = useRoom(isFollowing);
  const container = useContainer();
  const follow = useFollowOfAnchor(
    anchorId,
    () =>
      void container
        .handle(chatSpeechProvider)
        .publishNamedNotice(AppLocalizations.live_user_followed_anchor),
  );
  // The room's own description stands in until the service answers, and when it can't.
  const follows = data ? data.status !== 'unfollowed' : wasFollowing;
  // Null means that neither the service nor the room has said anything. Nothing is drawn while
  // loading, so that a follower doesn't see a follow button flash by; if loading ends without an
  // answer, the button is shown after all.
  if (follows === null && status === 'loading') return null;
  if (follows) return <ClubOfHost anchorId={anchorId} />;
  return (
    <CommunityFollowAction
      {...key}
      {...follow}
      width={pick(w(40), w(48))}
      height={w(29)}
      size="small"
      mode="liveGradient"
      label={pick('关注', 'Follow')}
      style={{ padding: 0, textStyle: { fontSize: pick(sp(12), sp(10)) } }}
    />
  );
}

/**
 * The level has three sources: the club's home data, the tag in the user's own standing and
 * whether the membership is active. With `invites` set, a level of null shows a plus sign in place
 * of a number.
 */
function ClubOfHost({ anchorId }: { readonly anchorId: string }) {
  const screen = useScreen();
  const container = useContainer();
  const { data: home } = useWatch(fanClubHomeProvider(anchorId));
  const worn = useInVisit(ownStandingProvider, ({ clubTag }) => clubTag?.clubLevel);
  const isMember = useInVisit(clubMembershipProvider, (isActive) => isActive);
  return (
    <FanClubEntry
      invites
      level={resolveLiveHeaderAudienceMemberLevel(isMember, home?.memberLevel, worn)}
      onTap={() => container.handle(openClubSheetSignal).post(screen)}
    />
  );
}
