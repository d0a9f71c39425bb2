/** One line of a room's public chat. */
import type { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';

export interface ChatMessage {
  /** Unique in the room's list. A line that the user sees before the service has it begins with "local_echo_". */
  readonly id: string;
  /** In milliseconds since the epoch. */
  readonly createdAt: number;
  readonly text: string;
  readonly isSystem: boolean;
  readonly isSelf: boolean;
  readonly isAnchor: boolean;
  /** Keeps order in this room. */
  readonly isSupervisor: boolean;
  /** Works for the platform. */
  readonly isStaff: boolean;
  readonly senderId: string | null;
  readonly senderName: string | null;
  readonly fanLevel: number | null;
  readonly anchorLevel: number | null;
  readonly vipLevel: number | null;
  readonly userLevel: number | null;
  /** Stands before the text. */
  readonly emoji: string | null;
  readonly fanClubBadgeUrl: string | null;
  readonly fanClubTag: LiveChatFanClubTagInfo | null;
  /** A system line about a fan club has a look of its own: one of these three says which. */
  readonly clubLevelUpStyle: LiveFanClubLevelUpChatNotice | null;
  readonly intimacyLevelUpStyle: LiveFanClubIntimacyLevelUpChatNotice | null;
  readonly joinStyle: LiveFanClubJoinChatNotice | null;
  readonly giftName: string | null;
  readonly giftCount: number | null;
  /** In place of the sender's name, for staff who look after the room. */
  readonly displayName: string | null;
  readonly hasPrettyNo: boolean;
  /** Was said before the user came in. */
  readonly isOlderEnterHistory: boolean;
}

/** A club has reached a level. */
export interface LiveFanClubLevelUpChatNotice {
  readonly clubName: string;
  /** The club's word for what it is, such as "粉丝团". */
  readonly clubType: string;
  readonly level: number;
}

/** A member has reached a level in a club. */
export interface LiveFanClubIntimacyLevelUpChatNotice {
  readonly userId: string | null;
  readonly nickName: string;
  readonly clubName: string;
  readonly level: number;
}

/** Somebody has joined a club. */
export interface LiveFanClubJoinChatNotice {
  readonly userId: string | null;
  readonly nickName: string;
  readonly clubName: string;
}

const blank: ChatMessage = {
  id: '',
  createdAt: 0,
  text: '',
  isSystem: false,
  isSelf: false,
  isAnchor: false,
  isSupervisor: false,
  isStaff: false,
  senderId: null,
  senderName: null,
  fanLevel: null,
  anchorLevel: null,
  vipLevel: null,
  userLevel: null,
  emoji: null,
  fanClubBadgeUrl: null,
  fanClubTag: null,
  clubLevelUpStyle: null,
  intimacyLevelUpStyle: null,
  joinStyle: null,
  giftName: null,
  giftCount: null,
  displayName: null,
  hasPrettyNo: false,
  isOlderEnterHistory: false,
};

/** A line with what is known of it. */
export function chatMessage(
  known: Pick<ChatMessage, 'id' | 'createdAt' | 'text'> & Partial<ChatMessage>,
): ChatMessage {
  return { ...blank, ...known };
}

export const asOlderEnterHistory = (line: ChatMessage): ChatMessage => ({
  ...line,
  isOlderEnterHistory: true,
});
