/** What a decision about order in the room changes: for this user, for the anchor's own broadcast, and what everybody reads. */
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  type ImLiveRoomModerationEnvelope as Decision,
  displayNotice,
  noticeForViewer,
  publicNotice,
} from '@/shared/im/live-room/im-live-room-event-envelope';
import { isLiveModerationSelfTarget, normalizeLiveModerationUserId } from '../../room/domain/live-moderation';
import { anchorForceEndedSignal } from '../../room/signals/anchor-force-ended';
import { type SelfModeration, selfModerationSignal } from '../../room/signals/self-moderation';
import { onlineAudienceProvider } from '../../room/state/online-audience';
import { ownMuteProvider } from '../../room/state/own-mute';
import { ownStandingProvider } from '../../room/state/own-standing';
import { roomProvider } from '../../room/state/room';
import { roomKeepersProvider } from '../../room/state/room-keepers';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { type LiveRoomSystemTip, liveRoomSystemTipProvider } from '../tips/live-room-system-tip-overlay';

/**
 * Sorts a decision by whom it concerns. Bans and moderators have ways of their own; of the rest,
 * what isn't about this user is at most a public notice, and only what is about them reaches the
 * switch.
 */
export function hearModeration(container: Container, decision: Decision): void {
  const { type, targetUserId } = decision;
  const isForAll = type === 'moderation_updated' || type === 'anchor_warned' || type === 'anchor_banned';
  // A decision about one person is dropped when it names nobody. Only the three kinds for the
  // whole room may come without a target.
  if (!targetUserId && !isForAll) return;
  if (type === 'anchor_banned') return hearBan(container, decision);
  if (type === 'live_moderator_add' || type === 'live_moderator_remove')
    return hearModerator(container, decision);
  const isAboutMe = isLiveModerationSelfTarget(targetUserId, container.read(currentUserIdProvider));
  const isAnchor = container.read(roomProvider).visit?.role === 'anchor';
  // An update goes to everybody even when it names this user, so the switch below has no case for
  // it.
  if (type === 'moderation_updated' || !isAboutMe) return tellAll(container, decision);

  const tell = (news: SelfModeration['type']) => tellMe(container, news, decision);
  const tip = (kind: 'memberMuted' | 'memberUnmuted') =>
    show(container, { kind, name: nameOf(container, targetUserId) });
  const mute = container.handle(ownMuteProvider);
  switch (type) {
    case 'member_kicked':
      return tell('kicked');
    case 'member_muted':
      tip('memberMuted');
      // Read in the background: the tip and the page's news don't wait for the answer.
      void mute.readAgain();
      return tell('muted');
    case 'member_unmuted':
      tip('memberUnmuted');
      // Lifted at once, so the user needn't wait for the reading that follows.
      mute.lift();
      void mute.readAgain();
      return tell('unmuted');
    case 'anchor_warned':
      // A warning aimed at this user is told only while they visit as the anchor; in any other
      // role nothing happens.
      if (isAnchor) tell('anchorWarned');
  }
}

/** The user's own news is told by the page, anybody else's by a tip. */
function hearModerator(container: Container, decision: Decision): void {
  const { targetUserId } = decision;
  const isGranted = decision.type === 'live_moderator_add';
  const isAboutMe = isLiveModerationSelfTarget(targetUserId, container.read(currentUserIdProvider));
  // Done for whoever is named, before the part that concerns this user alone.
  container.handle(roomKeepersProvider).appoint(targetUserId, isGranted);
  // The tip about a grant is for this user's own, or for another's that has no public notice. A
  // removal without a public notice shows no tip.
  if (!isAboutMe && publicNotice(decision)) tellAll(container, decision);
  else if (isGranted) show(container, { kind: 'supervisorGranted', name: nameOf(container, targetUserId) });
  if (!isAboutMe) return;
  container.handle(ownStandingProvider).keepOrder(isGranted);
  tellMe(container, isGranted ? 'supervisorGranted' : 'supervisorRevoked', decision);
}

/**
 * The anchor gets a signal that their broadcast was ended, everybody else the public notice if
 * there is one.
 */
function hearBan(container: Container, decision: Decision): void {
  const { targetUserId, durationName, permanent, endTime, reason } = decision;
  const isAboutMe = isLiveModerationSelfTarget(targetUserId, container.read(currentUserIdProvider));
  const notice = noticeForViewer(decision, isAboutMe);
  if (container.read(roomProvider).visit?.role === 'anchor') {
    // Only a ban that names nobody falls back on the general notice; with a target, the notice
    // stays as noticeForViewer gave it, even when empty.
    container.handle(anchorForceEndedSignal).post({
      notice: targetUserId ? notice : (notice ?? displayNotice(decision)),
      durationName,
      permanent: permanent ?? false,
      endTime,
    });
  } else tellAll(container, decision);
  // Posted in either role and whether or not the ban names this user; isAboutMe only shapes the
  // notice.
  container.handle(selfModerationSignal).post({ type: 'anchorBanned', notice, reason });
}

function tellMe(container: Container, type: SelfModeration['type'], decision: Decision): void {
  const { reason } = decision;
  container.handle(selfModerationSignal).post({ type, notice: displayNotice(decision), reason });
}

function tellAll(container: Container, decision: Decision): void {
  // Without a public text nothing is shown, so a decision may pass silently.
  const text = publicNotice(decision);
  if (text) show(container, { kind: 'moderationPublicNotice', text });
}

const show = (container: Container, tip: LiveRoomSystemTip) =>
  container.handle(liveRoomSystemTipProvider).enqueue(tip);

/** Empty when nobody knows it. Who came after the list was read is known by what they have said. */
function nameOf(container: Container, userId: string | null): string {
  // The lists are searched by the normalized id, so a raw one mustn't be compared with senderId
  // here.
  const id = normalizeLiveModerationUserId(userId);
  const known =
    container.handle(onlineAudienceProvider).find(id)?.nickName ??
    container.read(liveRoomChatProvider).find(({ senderId }) => senderId === id)?.senderName;
  // The profile is the last resort and for the user's own id only. For another person found
  // neither in the audience nor in the chat the name is empty.
  const isMe = isLiveModerationSelfTarget(userId, container.read(currentUserIdProvider));
  return (known ?? (isMe ? container.read(currentUserProfileProvider)?.nickName : null))?.trim() ?? '';
}
