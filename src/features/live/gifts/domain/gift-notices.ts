/** The chat's lines about gifts, the newest first. */
import type { GiftChatNotice } from '../../room/domain/gift-chat-notice';
import type { Gift } from './gift';
import { comboKey, type GiftSenderInfo } from './gift-sender-info';

/** What is given again this soon counts on in its line. */
const COMBO_MS = 2500;
const MOST = 40;

/**
 * Either begins a line or carries on the running one, which moves to the front with the new time.
 * As sentAt is renewed, the span counts from the last gift: single ones at 0, 2000 and 4000 ms
 * make one line with quantity 3.
 */
export function withNotice(
  notices: readonly GiftChatNotice[],
  {
    gift,
    sender,
    quantity,
  }: { readonly gift: Gift; readonly sender: GiftSenderInfo; readonly quantity: number },
  now: number,
): readonly GiftChatNotice[] {
  // The newest stand first, so this finds the latest line of this sender and gift. A gap of
  // exactly 2500 ms still counts.
  const running = notices.find(
    ({ senderId, giftId, sentAt }) =>
      senderId === sender.id && giftId === gift.id && now - sentAt <= COMBO_MS,
  );
  // A running line keeps its id, and whatever the sender's data leaves null is taken over from it.
  const notice: GiftChatNotice = {
    noticeId: running?.noticeId ?? `gift-notice-${comboKey(sender.id, gift.id)}-${now}`,
    senderId: sender.id,
    giftId: gift.id,
    senderName: sender.name.trim() ? sender.name : `User${sender.id}`,
    giftName: gift.name.trim() ? gift.name : gift.id,
    quantity: quantity + (running?.quantity ?? 0),
    sentAt: now,
    senderUserLevel: sender.userLevel ?? running?.senderUserLevel ?? null,
    senderFanClubLevel: sender.fanClubLevel ?? running?.senderFanClubLevel ?? null,
    senderFanClubBadgeUrl: sender.fanClubBadgeUrl ?? running?.senderFanClubBadgeUrl ?? null,
    senderFanClubBadgeThemeColor: sender.fanClubThemeColor ?? running?.senderFanClubBadgeThemeColor ?? null,
  };
  // The running line is taken out by identity, so older lines for the same gift stay. Beyond 40
  // the oldest drop off.
  return [notice, ...notices.filter((one) => one !== running)].slice(0, MOST);
}

/** Fills what the newest line of a sender lacks; what it says already stays. */
export function withBadges(
  notices: readonly GiftChatNotice[],
  { id, userLevel, fanClubLevel, fanClubThemeColor }: GiftSenderInfo,
): readonly GiftChatNotice[] {
  const level = aboveZero(userLevel);
  const clubLevel = aboveZero(fanClubLevel);
  const colour = fanClubThemeColor?.trim() || null;
  // The newest line with a gap in one of these three details, which may stand behind a fuller one
  // of the same sender.
  const lacking = notices.find(
    (notice) =>
      notice.senderId === id &&
      !(
        aboveZero(notice.senderUserLevel) &&
        aboveZero(notice.senderFanClubLevel) &&
        notice.senderFanClubBadgeThemeColor?.trim()
      ),
  );
  // The same array comes back when there is nothing to fill or nothing to fill it with.
  if (!lacking || !(level || clubLevel || colour)) return notices;
  const filled = {
    ...lacking,
    senderUserLevel: lacking.senderUserLevel ?? level,
    senderFanClubLevel: lacking.senderFanClubLevel ?? clubLevel,
    senderFanClubBadgeThemeColor: lacking.senderFanClubBadgeThemeColor ?? colour,
  };
  return notices.map((notice) => (notice === lacking ? filled : notice));
}

const aboveZero = (level: number | null) => (level !== null && level > 0 ? level : null);
