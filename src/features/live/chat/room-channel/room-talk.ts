import { clock } from '@/core/async/clock';
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import type { ImLiveRoomEnvelope } from '@/shared/im/live-room/im-live-room-envelope';
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';
import type { ImRoomTextMessage } from '@/shared/im/live-room/im-room-text-message';
import { normalizeLiveModerationUserId } from '../../room/domain/live-moderation';
import { heardGiftsProvider } from '../../room/signals/heard-gifts';
import { ownStandingProvider } from '../../room/state/own-standing';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { isLiveTicketPreviewEndedNoticeText } from '../../tickets/domain/ticket-texts';
import {
  classifyLiveRoomActivity,
  liveRoomActivityProvider,
} from '../activity/live-room-activity-controller';
import type { ChatMessage } from '../domain/chat-message';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { LiveRoomEnterHistoryReplay } from '../lines/live-room-enter-history-replay';
import { hearEnvelope } from './hear-envelope';
import type { LiveImIngressPriority } from './live-im-ingress-scheduler';
import { SYSTEM_NOTICE_PREFIX, TextReader } from './text-reader';

/** Takes what a room's channel brings, each in its turn, and gives it its place: the chat, a card, the room's state. */
export class RoomTalk {
  private readonly texts: TextReader;
  private readonly replay: LiveRoomEnterHistoryReplay;

  constructor(
    private readonly container: Container,
    onHistoryShown: () => void,
  ) {
    this.texts = new TextReader(container);
    this.replay = new LiveRoomEnterHistoryReplay(container.handle(liveRoomChatProvider), onHistoryShown);
  }

  /** Only what others say may be dropped when there is too much of it. */
  priorityOf(message: ImRoomTextMessage): LiveImIngressPriority {
    if (isEndOfPreview(message)) return 'control';
    const isKept = message.text.startsWith(SYSTEM_NOTICE_PREFIX) || this.texts.isOwn(message);
    return isKept ? 'reliable' : 'chat';
  }

  hearText(message: ImRoomTextMessage): void {
    if (isEndOfPreview(message))
      return void this.container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();
    const line = this.texts.read(message, clock.now());
    // Who comes or likes has a place of their own, where nothing waits for what was said before.
    if (line && (classifyLiveRoomActivity(line) || !this.replay.tryHoldLiveMessage(line))) this.say(line);
  }

  /** The oldest first. What is read at once keeps its order by its times. */
  hearHistory(messages: readonly ImRoomTextMessage[]): void {
    const now = clock.now();
    const lines = messages
      .filter((message) => !isEndOfPreview(message))
      .map((message, at) => this.texts.read(message, now - messages.length + at))
      .filter((line) => line !== null && classifyLiveRoomActivity(line) === null);
    this.replay.holdHistory(lines as ChatMessage[]);
  }

  settleHistory(): void {
    this.replay.markHistorySettled();
  }

  hearGift(gift: ImRoomGiftMessage): void {
    const { senderProfileId, senderLevel, senderClubLevel, senderBadgeUrl, senderBadgeThemeColor } = gift;
    if (this.texts.isOwnId(senderProfileId ?? normalizeLiveModerationUserId(gift.fromUid))) {
      const standing = this.container.handle(ownStandingProvider);
      standing.riseTo(senderLevel ?? 0);
      if ((senderLevel ?? 0) > (this.container.read(currentUserProfileProvider)?.level ?? 0))
        void this.container.handle(currentUserActionsProvider).refreshUser({ force: true });
      if ((senderClubLevel ?? 0) > 0)
        standing.wearClub({
          clubLevel: senderClubLevel,
          badgeUrl: senderBadgeUrl,
          themeColor: senderBadgeThemeColor,
        });
    }
    this.container.handle(heardGiftsProvider).emit(gift);
  }

  hearEnvelope(envelope: Exclude<ImLiveRoomEnvelope, { type: 'gift' }>): void {
    hearEnvelope(this.container, envelope, (line) => this.say(line));
  }

  dispose(): void {
    this.replay.dispose();
  }

  private say(line: ChatMessage): void {
    if (!this.container.handle(liveRoomActivityProvider).project(line))
      this.container.handle(liveRoomChatProvider).enqueueMessage(line);
  }
}

/** The service tells a viewer in the chat that their free seconds are over. Its word on the broadcast says more. */
const isEndOfPreview = ({ isFromService, text }: ImRoomTextMessage) =>
  isFromService && isLiveTicketPreviewEndedNoticeText(text);
