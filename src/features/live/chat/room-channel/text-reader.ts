/*
 * Turns a raw channel text into a chat line, or into null when it claims to be a system notice
 * without the right to. It first strips the notice prefix and caps the length, then works out who
 * speaks and which marks they carry, and hands both to the line's builder. Who the sender is
 * depends on whether the service sent the message, and ownership, role and pretty number all hang
 * on that id.
 */
import { isValidPrettyNoValue } from '@/core/json/user-field-readers';
import type { Container } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { type ImRoomMessageExtra, isStaff } from '@/shared/im/live-room/im-room-message-extra';
import type { ImRoomTextMessage } from '@/shared/im/live-room/im-room-text-message';
import { normalizeLiveModerationUserId } from '../../room/domain/live-moderation';
import { anchorIdOf } from '../../room/domain/room-facts';
import { type OnlineAudience, onlineAudienceProvider } from '../../room/state/online-audience';
import { ownStandingProvider } from '../../room/state/own-standing';
import { type Room, roomProvider } from '../../room/state/room';
import { type RoomKeepers, roomKeepersProvider } from '../../room/state/room-keepers';
import { chatLineOf, type Speaker } from '../domain/chat-line-of';
import type { ChatMessage } from '../domain/chat-message';
import { namedNoticeOf } from '../domain/named-notices';
import { LiveRoomChatRetentionConfig } from '../domain/room-limits';

/** Before a text that is drawn as the room's own word. It is never shown. */
export const SYSTEM_NOTICE_PREFIX = '__mv_system_notice__:';

/** Makes lines of the texts that a room's channel brings. */
export class TextReader {
  private readonly ownId: string | null;
  private readonly room: Room;
  private readonly audience: OnlineAudience;
  private readonly keepers: RoomKeepers;

  constructor(private readonly container: Container) {
    // Read once, so a reader keeps the user it was made for. The room, the audience and the
    // keepers are held as handles and asked anew for each text.
    this.ownId = container.read(currentUserIdProvider);
    this.room = container.handle(roomProvider);
    this.audience = container.handle(onlineAudienceProvider);
    this.keepers = container.handle(roomKeepersProvider);
  }

  isOwn = (message: ImRoomTextMessage): boolean => this.isOwnId(senderIdOf(message));

  /**
   * The null check matters: without it, a text with no known sender would count as one's own
   * whenever no user id is there.
   */
  isOwnId = (userId: string | null): boolean => userId !== null && userId === this.ownId;

  /** Null for a text that only the service may say, said by somebody else. */
  read(message: ImRoomTextMessage, createdAt: number): ChatMessage | null {
    const { dedupeKey, viewerMeta, senderName, isFromService } = message;
    const isSystem = message.text.startsWith(SYSTEM_NOTICE_PREFIX);
    const start = isSystem ? SYSTEM_NOTICE_PREFIX.length : 0;
    // The cap counts from after the prefix. That is 21 characters long, so a notice is cut from 21
    // to 21 plus the limit, and a plain text from 0 to the limit.
    const text = message.text.slice(start, start + LiveRoomChatRetentionConfig.mostLetters);
    const name = viewerMeta?.nickname ?? senderName;
    // A prefixed text from another sender passes only if it is one of the named notices for that
    // very name.
    if (isSystem && !isFromService && !namedNoticeOf(text, name)) return null;
    const speaker = this.speakerOf(message);
    const extra = viewerMeta && this.withPrettyNo(viewerMeta, speaker);
    return chatLineOf({ id: dedupeKey, createdAt, text, isSystem, name, extra }, speaker);
  }

  private speakerOf(message: ImRoomTextMessage): Speaker {
    const userId = senderIdOf(message);
    const isSelf = this.isOwnId(userId);
    // One's own supervisor role comes from the own standing, everybody else's from the list of
    // keepers. The staff mark counts only on a message of the service, so a viewer can't claim it
    // through their own extra data.
    return {
      userId,
      isSelf,
      isAnchor: userId !== null && userId === anchorIdOf(this.room.state),
      isSupervisor: isSelf ? this.container.read(ownStandingProvider).isSupervisor : this.keepers.has(userId),
      isStaff: message.isFromService && isStaff(message.viewerMeta),
    };
  }

  private withPrettyNo(extra: ImRoomMessageExtra, { userId }: Speaker): ImRoomMessageExtra {
    if (extra.hasPrettyNo) return extra;
    // Fills the flag in from the audience list when the message lacks it. It is only ever added,
    // and on a copy, so the message's own data stays as it came.
    const prettyNo = this.audience.find(userId)?.prettyNo ?? null;
    return prettyNo && isValidPrettyNoValue(prettyNo) ? { ...extra, hasPrettyNo: true } : extra;
  }
}

/** By the messaging cloud's word. Whom the service speaks for, only it can say. */
const senderIdOf = ({ isFromService, viewerMeta, fromUid }: ImRoomTextMessage): string | null =>
  isFromService ? (viewerMeta?.profileId ?? null) : normalizeLiveModerationUserId(fromUid) || null;
