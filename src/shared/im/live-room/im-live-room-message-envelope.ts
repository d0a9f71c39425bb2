/** What a room shows of itself: who came, what was given, what it is told. */
import { clock } from '@/core/async/clock';
import { filled, firstOf, intOrNull, type RecordOf, record, trimmed } from '@/core/json/record';
import type { ImLiveRoomEnvelopeFrame } from './im-live-room-envelope';
import type { ImRoomGiftMessage } from './im-room-gift-message';

export const ImLiveRoomEnvelopeSender = record({
  id: filled,
  name: filled,
  avatar: filled,
  level: firstOf(['level', 'userLevel'], intOrNull),
  badgeUrl: filled,
  clubLevel: firstOf(['clubLevel', 'fanClubLevel'], intOrNull),
  badgeThemeColor: firstOf(['badgeThemeColor', 'themeColor'], filled),
});
export type ImLiveRoomEnvelopeSender = RecordOf<typeof ImLiveRoomEnvelopeSender>;

interface Message extends ImLiveRoomEnvelopeFrame {
  readonly kind: 'message';
  /** What an app shows that doesn't know the type. */
  readonly fallback: string | null;
  readonly sender: ImLiveRoomEnvelopeSender | null;
}

export const memberEnterBody = record({
  liveRecordId: trimmed,
  userId: trimmed,
  /** The envelope's fallback where the service names nobody. */
  name: trimmed,
  level: intOrNull,
  levelType: intOrNull,
  levelName: filled,
  levelImg: filled,
  fanClubName: filled,
  fanClubLevel: intOrNull,
  fanClubTheme: filled,
});
export interface ImLiveRoomMemberEnterEnvelope extends Message, RecordOf<typeof memberEnterBody> {
  readonly type: 'member_enter';
}

export const systemNoticeBody = record({
  /** The envelope's fallback where the body has none. */
  text: trimmed,
  liveRecordId: filled,
  clubLevel: intOrNull,
  clubLevelBadgeUrl: filled,
  intimacyLevel: intOrNull,
  intimacyLevelIconUrl: filled,
  upgradedUserId: filled,
  userNickName: filled,
  fanClubName: filled,
  targetUid: filled,
  targetUserId: filled,
  anchorLevel: intOrNull,
  anchorLevelIconUrl: filled,
  upgradedAnchorId: filled,
  upgradeType: intOrNull,
});
export interface ImLiveRoomSystemNoticeEnvelope extends Message, RecordOf<typeof systemNoticeBody> {
  readonly type: 'system_notice';
}

export interface ImLiveRoomGiftEnvelope extends Message {
  readonly type: 'gift';
  readonly liveRecordId: string;
  readonly gift: ImRoomGiftMessage;
}

export type ImLiveRoomMessageEnvelope =
  ImLiveRoomMemberEnterEnvelope | ImLiveRoomSystemNoticeEnvelope | ImLiveRoomGiftEnvelope;

/** Nobody is greeted this long after they came. */
const STALE_AFTER_MS = 5000;

/** Too late for the card that greets an arrival. */
export const isStaleForOverlay = ({ sentAt }: ImLiveRoomMemberEnterEnvelope): boolean =>
  sentAt > 0 && clock.now() - sentAt > STALE_AFTER_MS;

/** Among what a group pushes right after the viewer has joined it, only this arrival is news. */
export const shouldDispatchDuringJoinPersist = (arrival: ImLiveRoomMemberEnterEnvelope): boolean =>
  arrival.sentAt > 0 && !isStaleForOverlay(arrival);

export const hasLevelUpgradeDisplayFields = (arrival: ImLiveRoomMemberEnterEnvelope): boolean =>
  arrival.levelType !== null || arrival.levelName !== null || arrival.levelImg !== null;
