/**
 * Tells the room that the user has come, once in a visit and as soon as its channel can be heard, and keeps their lines as they
 * are known now: a new level or badge counts for what they have said already.
 */
import { provide } from '@/core/state/provider';
import { imRepositoryProvider } from '../../room/data/im-repository';
import { recordIdOf } from '../../room/domain/room-facts';
import { ownNoticeSignal } from '../../room/signals/own-notice';
import { hear } from '../../room/signals/room-signal';
import { type OwnStanding, ownStandingProvider } from '../../room/state/own-standing';
import { roomProvider } from '../../room/state/room';
import type { ChatMessage } from '../domain/chat-message';
import { namedNotice } from '../domain/named-notices';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { chatSpeechProvider } from './chat-speech';

export const ownPresenceProvider = provide(
  'ownPresence',
  (ref) => {
    const { container } = ref;
    const speech = ref.handle(chatSpeechProvider);
    const chat = ref.handle(liveRoomChatProvider);
    let hasCome = false;
    const come = () => {
      const room = container.read(roomProvider);
      const liveRecordId = recordIdOf(room);
      // Runs on each change of the room, so a call that comes before the channel is bound, or
      // while the role isn't audience, returns without using up the one arrival.
      if (hasCome || !room.boundChannelId || room.visit?.role !== 'audience') return;
      // Set before the notice goes out: publishNamedNotice may wait for the channel, and a change
      // of the room in that time would otherwise announce the user twice.
      hasCome = true;
      void speech.publishNamedNotice(namedNotice('arrival'));
      if (!liveRecordId) return;
      void container
        .handle(imRepositoryProvider)
        .sendLevelEntryNotice({ roomId: room.visit.roomId, liveRecordId });
    };
    ref.listen(roomProvider, come, { immediate: true });
    ref.onDispose(hear(container, ownNoticeSignal, (told) => void speech.publishNamedNotice(told)));
    ref.listen(ownStandingProvider, (standing) => chat.patchOwn((line) => asNow(line, standing)));
    return null;
  },
  { keep: 'visit' },
);

function asNow(line: ChatMessage, { clubTag, badgeUrl, level, ...standing }: OwnStanding): ChatMessage {
  // The level never falls: a line of level 12 becomes 15 with a standing of 15, and stays 12 with
  // one of 10 or none. Without a level on either side the 0 turns into null. The supervisor's mark
  // likewise stays once it is set.
  const userLevel = Math.max(line.userLevel ?? 0, level ?? 0) || null;
  const isSupervisor = line.isSupervisor || standing.isSupervisor;
  const club = line.isAnchor
    ? { fanClubTag: null, fanClubBadgeUrl: null }
    : { fanClubTag: clubTag ?? line.fanClubTag, fanClubBadgeUrl: badgeUrl ?? line.fanClubBadgeUrl };
  const isSame =
    userLevel === line.userLevel &&
    isSupervisor === line.isSupervisor &&
    club.fanClubTag === line.fanClubTag &&
    club.fanClubBadgeUrl === line.fanClubBadgeUrl;
  // The same object goes back when nothing differs, so a line that is up to date isn't replaced by
  // an equal copy.
  return isSame ? line : { ...line, ...club, userLevel, isSupervisor };
}
