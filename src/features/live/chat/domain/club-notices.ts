/**
 * What the service tells a room of the anchor's fan club: somebody has joined it, it has risen a level, or a member has. Older
 * notices say it in their text alone.
 */
import type { ImLiveRoomSystemNoticeEnvelope as Notice } from '@/shared/im/live-room/im-live-room-message-envelope';
import type { ChatMessage } from './chat-message';

export type ClubNews = 'intimacy' | 'club' | 'join';
/**
 * Any other number finds nothing here and so stands for no club news.
 */
const newsByType: Readonly<Record<number, ClubNews>> = { 1: 'intimacy', 2: 'club', 3: 'join' };

/**
 * The brackets capture, so each pattern built with this has one group more, which the
 * destructuring below must count.
 */
const CLUB = '(粉丝团|真爱团)';
const joined = /^恭喜「(.+?)」成功加入「(.+?)」真爱团$/;
const clubRose = new RegExp(`^恭喜「(.+?)」${CLUB}升至\\s*(\\d+)\\s*级$`);
/**
 * Not tied to the start or end of the text, since it only has to tell the kind of notice; clubRose
 * must match the whole text to read its parts.
 */
const clubRises = new RegExp(`恭喜「.+」${CLUB}升至\\s*\\d+\\s*级`);
const memberRose = new RegExp(`^恭喜「(.+?)」在「(.+?)」${CLUB}(?:亲密度)?升至\\s*(\\d+)\\s*级$`);
const memberRoseHere = /^恭喜「(.+?)」亲密度升至\s*(\d+)\s*级$/;

/**
 * Zero counts as no level, like null.
 */
const atLeastOne = (level: number | null): level is number => level !== null && level >= 1;
const first = (text: string, pattern: RegExp) => pattern.exec(text)?.[1]?.trim() ?? '';

/** For everybody in the room rather than for one person. */
export const isRoomBroadcast = ({ targetUid, targetUserId }: Notice): boolean => !targetUid && !targetUserId;

/** Null for a notice about anything else. */
export function clubNewsOf(notice: Notice): ClubNews | null {
  const news = kindOf(notice);
  const isForOne = !isRoomBroadcast(notice);
  // A join addressed to one person is not shown to the room.
  if (news === 'join' && isForOne) return null;
  // The null check matters: without it a notice lacking both ids would pass as being about its
  // target.
  const isAboutTarget = notice.upgradedUserId !== null && notice.upgradedUserId === notice.targetUserId;
  return news === 'intimacy' && isForOne && !isAboutTarget ? null : news;
}

function kindOf(notice: Notice): ClubNews | null {
  const { upgradeType, clubLevel, intimacyLevel, userNickName, fanClubName, text } = notice;
  // A given type decides alone; an unknown one gives null even if levels or text would say more.
  if (upgradeType !== null) return newsByType[upgradeType] ?? null;
  // Asked before the club's level, so a notice with both counts as a member's rise.
  if (atLeastOne(intimacyLevel)) return 'intimacy';
  if (atLeastOne(clubLevel)) return 'club';
  // A member's rise, as in "恭喜「Ann」在「Stars」真爱团升至 2 级", would match clubRises as well, since its
  // name part may run across both brackets. The check for "在「" keeps it out.
  if (isRoomBroadcast(notice) && !text.includes('在「') && clubRises.test(text)) return 'club';
  return userNickName && fanClubName ? 'join' : null;
}

/** What the chat's line says beyond its text. Nothing, where that can't be found: the text is shown as it is. */
export function clubNoticeLook(news: ClubNews, notice: Notice, roomsClub: string): Partial<ChatMessage> {
  // The style is null when no level is found, which leaves the line without a look.
  if (news === 'club') return { clubLevelUpStyle: clubRiseOf(notice) };
  const { upgradedUserId, targetUserId, sender } = notice;
  const userLevel = atLeastOne(sender?.level ?? null) ? (sender?.level ?? null) : null;
  if (news === 'join') {
    const senderId = upgradedUserId ?? targetUserId;
    const joinStyle = joinOf(notice, senderId);
    return joinStyle ? { joinStyle, senderId, senderName: joinStyle.nickName, userLevel } : {};
  }
  const intimacyLevelUpStyle = memberRiseOf(notice, roomsClub);
  if (!intimacyLevelUpStyle) return {};
  const senderName = intimacyLevelUpStyle.nickName;
  return { intimacyLevelUpStyle, senderId: upgradedUserId, senderName, userLevel };
}

function joinOf({ userNickName, fanClubName, text }: Notice, userId: string | null) {
  // The fields go before the text, and only they connect the user id with the name.
  if (userNickName && fanClubName) return { userId, nickName: userNickName, clubName: fanClubName };
  // A text that doesn't match leaves both names empty, which ends in null below.
  const [, nickName = '', clubName = ''] = joined.exec(text.trim()) ?? [];
  return nickName.trim() && clubName.trim()
    ? { userId: null, nickName: nickName.trim(), clubName: clubName.trim() }
    : null;
}

function clubRiseOf({ clubLevel, text }: Notice) {
  const [, name = '', type = '', told = ''] = clubRose.exec(text.trim()) ?? [];
  // The field wins over the text. When neither has a level, Number('') is 0 and the next line
  // gives up.
  const level = atLeastOne(clubLevel) ? clubLevel : Number(told);
  if (level < 1) return null;
  return {
    clubName: name.trim() || first(text, /「([^」]+)」/) || '该',
    clubType: type || first(text, new RegExp(CLUB)) || '粉丝团',
    level,
  };
}

function memberRiseOf({ upgradedUserId: userId, intimacyLevel, text }: Notice, roomsClub: string) {
  // The gap skips the word for the club's kind: "恭喜「Ann」在「Stars」真爱团亲密度升至 2 级" gives Ann, Stars and
  // 2.
  const [, name, club, , told] = memberRose.exec(text.trim()) ?? [];
  const [, nameHere, toldHere] = memberRoseHere.exec(text.trim()) ?? [];
  const nickName = (name ?? nameHere ?? first(text, /恭喜「(.+?)」/)).trim();
  // A club name that is missing or blank becomes that of the room's own club.
  const clubName = (club ?? first(text, /在「(.+?)」/)).trim() || roomsClub.trim();
  // The text's level comes from whichever pattern matched, or is 0, which makes the whole result
  // null.
  const level = atLeastOne(intimacyLevel) ? intimacyLevel : Number(told ?? toldHere ?? 0);
  return nickName && clubName && level > 0 ? { userId, nickName, clubName, level } : null;
}
