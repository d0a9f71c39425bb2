/*
 * Derives two things from one set of facts about the user: the extra that travels with a message,
 * and the speaker for the line on their own screen. Being the anchor decides much of it: an anchor
 * may carry an anchor level, but no fan level, badge or club tag.
 */
import { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { type ImRoomMessageExtra, imRoomMessageExtra } from '@/shared/im/live-room/im-room-message-extra';
import { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';
import type { OwnStanding } from '../../room/state/own-standing';
import type { Speaker } from '../domain/chat-line-of';

interface Me {
  readonly profile: CurrentUserProfile;
  readonly standing: OwnStanding;
  readonly isAnchor: boolean;
  readonly anchorLevel: number | null;
}

/** How the user's words are shown: the same way to themselves and to the room. */
export function ownExtra(name: string, { profile, standing, isAnchor, anchorLevel }: Me): ImRoomMessageExtra {
  // Either source may lack a level, so the higher one counts: 7 and 9 give 9. When both come to 0,
  // userLevel goes out as null.
  const level = Math.max(profile.level ?? 0, standing.level ?? 0);
  const extra = imRoomMessageExtra({
    nickname: name,
    profileId: profile.userId,
    fanLevel: isAnchor ? null : 1,
    anchorLevel: isAnchor ? anchorLevel : null,
    vipLevel: profile.isVip >= 1 ? profile.isVip : null,
    userLevel: level >= 1 ? level : null,
    badgeUrl: isAnchor ? null : standing.badgeUrl,
    isSupervisor: standing.isSupervisor || null,
    hasPrettyNo: CurrentUserProfile.hasActivePrettyNo(profile) || null,
  });
  const { clubTag } = standing;
  return clubTag && !isAnchor ? LiveChatFanClubTagInfo.mergeInto(extra, clubTag) : extra;
}

export const ownVoice = ({ profile, standing, isAnchor }: Me): Speaker => ({
  userId: profile.userId,
  isSelf: true,
  isAnchor,
  isSupervisor: standing.isSupervisor,
  isStaff: false,
});
