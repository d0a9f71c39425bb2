/** What the service tells the people of a room in words. Most of it becomes a line of the chat. */
import { clock } from '@/core/async/clock';
import type { Container } from '@/core/state/container';
import { runtimeSyncedAnchorLevelProvider } from '@/shared/account/anchor-level';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImLiveRoomSystemNoticeEnvelope as Notice } from '@/shared/im/live-room/im-live-room-message-envelope';
import { heardClubNewsProvider } from '../../room/signals/heard-club-news';
import { ownStandingProvider } from '../../room/state/own-standing';
import { roomsClubProvider } from '../../room/state/rooms-club';
import { type ChatMessage, chatMessage } from '../domain/chat-message';
import { clubNewsOf, clubNoticeLook, isRoomBroadcast } from '../domain/club-notices';

/**
 * The lazy group takes the name between 「 and 」, and either ending, 巡查 or 巡检, fits. Both anchors
 * must hold, so a text that merely quotes the sentence doesn't match.
 */
const inspection = /^超管「(.+?)」已进入直播间进行巡[查检]$/;

/** Null for what isn't said aloud. */
export function hearNotice(container: Container, notice: Notice): ChatMessage | null {
  const line = chatMessage({
    id: notice.dedupeKey,
    createdAt: clock.now(),
    text: notice.text,
    isSystem: true,
  });
  // Club news is settled first: a notice that counts as such is emitted and returned here,
  // whatever anchor level it also carries.
  const news = clubNewsOf(notice);
  if (news) {
    const roomsClub = container.read(roomsClubProvider).name;
    container.handle(heardClubNewsProvider).emit(notice);
    if (news === 'intimacy') wearNewLevel(container, notice, roomsClub);
    return { ...line, ...clubNoticeLook(news, notice, roomsClub) };
  }
  // A broadcast that carries a level above 0 yields no line for anybody. Only the user whose id it
  // names takes the level over.
  if ((notice.anchorLevel ?? 0) > 0 && isRoomBroadcast(notice)) {
    const isMine = notice.upgradedAnchorId === container.read(currentUserIdProvider);
    if (isMine) container.handle(runtimeSyncedAnchorLevelProvider).apply(notice.anchorLevel ?? 0);
    return null;
  }
  // 「超管「Li」已进入直播间进行巡查」 without the outer brackets gives a line whose sender is Li. A name of
  // nothing but blanks trims to an empty string and leaves the plain system line.
  const inspector = inspection.exec(notice.text.trim())?.[1]?.trim() ?? null;
  return inspector ? { ...line, senderName: inspector, displayName: inspector } : line;
}

function wearNewLevel(container: Container, notice: Notice, roomsClub: string): void {
  // Everybody in the room hears of the new level, but only the one who reached it changes their
  // own badge.
  if (notice.upgradedUserId !== container.read(currentUserIdProvider)) return;
  container.handle(ownStandingProvider).wearClub({
    clubName: notice.fanClubName ?? roomsClub,
    clubLevel: notice.intimacyLevel,
    badgeUrl: notice.intimacyLevelIconUrl,
  });
}
