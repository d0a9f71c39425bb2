/** What many answers say of a room, its broadcast and the people in it, in the words of the wire. */
import { beijingTime } from '../beijing-time';
import { audienceOf } from '../world/audience';
import { type Broadcast, broadcasts } from '../world/broadcasts';
import { type BadgeTheme, fanClubs, isActive, memberLevel } from '../world/fan-clubs';
import { moderation, type PunishmentKind } from '../world/moderation';
import type { Person } from '../world/people';
import { prettyNumbers } from '../world/pretty-numbers';
import type { Room } from '../world/rooms';
import { type Ticket, type TicketSetting, tickets } from '../world/tickets';
import type { World } from '../world/world';

const DAY_SECONDS = 86_400;

/**
 * The person's part of larger answers, to be spread into them. `sex` becomes the text 1 or 0, and
 * a person who hasn't given it keeps the empty value; `userNo` goes out as text as well.
 */
export function personRecord(world: World, person: Person) {
  return {
    userId: person.id,
    nickName: person.nickName,
    pic: person.avatar,
    sex: person.sex && { man: '1', woman: '0' }[person.sex],
    level: person.level,
    userNo: String(person.userNo),
    prettyNo: world.get(prettyNumbers).wornBy(person.id),
  };
}

/** What holds while a broadcast runs, and what while there is none. */
export const statesOf = (broadcast: Broadcast | null) =>
  broadcast
    ? {
        accountPresence: 'ONLINE',
        publisherSession: 'LIVING',
        mediaHealth: 'HEALTHY',
        roomState: 'LIVING',
        roomAvailability: 'WATCHABLE',
        publishIntent: 'NONE',
        sourceMode: 'MOBILE_SDK',
        audienceState: 'WATCHING',
      }
    : {
        accountPresence: 'OFFLINE',
        publisherSession: 'ENDED',
        roomState: 'ENDED',
        roomAvailability: 'UNAVAILABLE',
        publishIntent: 'NONE',
        audienceState: 'ENDED',
      };

/** The room as its anchor has it, without the addresses to send to. */
export function roomRecord(world: World, room: Room) {
  // A room without a running broadcast still gets a record: `recordId` is missing, `liveStatus` is
  // 0 and the states are those of an ended one. Both times are the start of the broadcast, not of
  // the room.
  const broadcast = world.get(broadcasts).of(room.id);
  return {
    roomId: room.id,
    recordId: broadcast?.id,
    userId: room.anchorId,
    name: room.title,
    coverImg: room.cover,
    liveStatus: broadcast ? 1 : 0,
    banned: 0,
    notice: room.notice,
    category: room.category,
    createTime: beijingTime(broadcast?.startedAt),
    updateTime: beijingTime(broadcast?.startedAt),
    channelId: room.channelId,
    previewDurationSeconds: world.get(tickets).settingOf(room).previewSeconds,
    ...statesOf(broadcast),
  };
}

/**
 * The heat belongs to the room, the numbers of people to the broadcast. The three top users are
 * simply the first of `audienceOf`, so its order decides who they are.
 */
export function countsOf(world: World, broadcast: Broadcast) {
  return {
    onlineCount: broadcast.audience.size,
    peakOnlineCount: broadcast.peakOnline,
    displayHeat: broadcast.room.heat,
    topOnlineUsers: audienceOf(world, broadcast)
      .slice(0, 3)
      .map(({ id, nickName, avatar }) => ({ userId: id, nickName, avatarUrl: avatar })),
  };
}

/**
 * The broadcast's own counters, one for each family of news. `tellCounts` raises `metrics` before
 * each telling, so the version here is that of the last one told.
 */
export const versionsOf = ({ news }: Broadcast) => ({
  metricsVersion: news.metrics,
  roomStateVersion: news.roomState,
  heatVersion: news.heat,
  sessionVersion: news.session,
  mediaHealthVersion: news.mediaHealth,
  audienceStateVersion: news.audienceState,
  playbackSourceEventVersion: news.playbackSource,
});

/** What stands against somebody in a room. */
export function punishmentFlags(world: World, room: Room, personId: string) {
  const recordId = world.get(broadcasts).of(room.id)?.id ?? '';
  const against = world.get(moderation).against(room, recordId, personId);
  // Each kind is looked for on its own, so several flags can hold at once.
  const has = (kind: PunishmentKind) => against.some((one) => one.kind === kind);
  // The wire has its own words: a mute is told as `banned` and a kick as `kickedOut`.
  return { banned: has('mute'), kickedOut: has('kick'), black: has('black'), timeBanned: false };
}

/** The room's screen, that is; whoever keeps order there may. */
export const mayRecord = (world: World, room: Room, personId: string): boolean =>
  world.get(moderation).keepsOrder(room, personId);

/** A member wears the badge of the anchor's club, with their own level in it. */
export function clubBadgeOf(
  world: World,
  anchorId: string,
  personId: string,
): { name: string; level: number; theme: BadgeTheme } | null {
  const club = world.get(fanClubs).of(anchorId);
  const member = club?.members.get(personId);
  // Three cases end without a badge: the anchor has no club, the person was never in it, or their
  // membership isn't active. Callers must expect null.
  if (!club || !member || !isActive(member)) return null;
  return { name: club.name, level: memberLevel(member).level, theme: club.theme };
}

/**
 * Either ticket may be missing, so the list has none, one or two, the single one first.
 */
export const soldIn = ({ single, monthly }: TicketSetting): readonly Ticket[] =>
  [single, monthly].filter((ticket) => ticket !== null);

/**
 * A monthly ticket holds for 30 days, which is 2,592,000 seconds or 720 hours; any other type for
 * one day, 86,400 seconds or 24 hours. The price appears as text and twice as a number, all from
 * the same value, so they can't drift apart.
 */
export const ticketRecord = ({ id, type, name, price }: Ticket) => ({
  configId: id,
  ticketTypeCode: type,
  ticketTypeName: name,
  priceName: `${price}钻石`,
  payAssetCode: 'DIAMOND',
  payAssetAmount: price,
  diamondPrice: price,
  validDurationSeconds: (type === 'MONTHLY' ? 30 : 1) * DAY_SECONDS,
  validDurationHours: (type === 'MONTHLY' ? 30 : 1) * 24,
  singleBase: type === 'SINGLE',
});
