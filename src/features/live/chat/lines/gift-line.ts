import type { GiftChatNotice } from '../../room/domain/gift-chat-notice';
import { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';
import type { RoomsClub } from '../../room/state/rooms-club';
import { type ChatMessage, chatMessage } from '../domain/chat-message';

const lines = new WeakMap<GiftChatNotice, ChatMessage>();

/** The same notice is always the same line, so that it isn't drawn again. A room's club has one name for all its members. */
export function giftLineOf(notice: GiftChatNotice, club: RoomsClub): ChatMessage {
  const known = lines.get(notice);
  if (known) return known;
  const line = chatMessage({
    id: notice.noticeId,
    createdAt: notice.sentAt,
    text: '',
    isSystem: true,
    senderId: notice.senderId,
    senderName: notice.senderName,
    userLevel: notice.senderUserLevel,
    giftName: notice.giftName,
    giftCount: notice.quantity,
    fanClubTag: LiveChatFanClubTagInfo.of({
      clubName: club.name,
      clubLevel: notice.senderFanClubLevel,
      themeColor: notice.senderFanClubBadgeThemeColor?.trim() || club.color,
    }),
  });
  lines.set(notice, line);
  return line;
}
