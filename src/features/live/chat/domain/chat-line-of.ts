import type { ImRoomMessageExtra } from '@/shared/im/live-room/im-room-message-extra';
import { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';
import { type ChatMessage, chatMessage } from './chat-message';
import { LiveChatInputLength } from './live-chat-input-length';

/** Who says something. Nothing of it is taken from what the sender writes about themselves. */
export interface Speaker {
  /** Null for the service. */
  readonly userId: string | null;
  readonly isSelf: boolean;
  readonly isAnchor: boolean;
  readonly isSupervisor: boolean;
  readonly isStaff: boolean;
}

interface Said {
  readonly id: string;
  readonly createdAt: number;
  readonly text: string;
  readonly isSystem: boolean;
  readonly name: string | null;
  /** Name, levels and badges, in the sender's own words. */
  readonly extra: ImRoomMessageExtra | null;
}

/** The same for what the user sends and for what the room hears of it. An anchor wears no badge of their own club. */
export function chatLineOf({ name, extra, ...said }: Said, speaker: Speaker): ChatMessage {
  const { userId, isSelf, isAnchor, isSupervisor, isStaff } = speaker;
  return chatMessage({
    ...said,
    isSelf: isSelf && !said.isSystem,
    isAnchor,
    isSupervisor,
    isStaff,
    senderId: userId,
    senderName: extra?.nickname ?? name,
    fanLevel: isAnchor ? null : (extra?.fanLevel ?? null),
    anchorLevel: isAnchor ? (extra?.anchorLevel ?? null) : null,
    vipLevel: extra?.vipLevel ?? null,
    userLevel: extra?.userLevel ?? null,
    // It stands before the name, where anything longer would pass for the room's own word.
    emoji: extra?.emoji && LiveChatInputLength.isEmojiGrapheme(extra.emoji) ? extra.emoji : null,
    fanClubBadgeUrl: isAnchor ? null : (extra?.badgeUrl ?? null),
    fanClubTag: extra && !isAnchor ? LiveChatFanClubTagInfo.fromImRoomMessageExtra(extra) : null,
    hasPrettyNo: extra?.hasPrettyNo ?? false,
  });
}
