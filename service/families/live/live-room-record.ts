/** What many answers say of a room, its broadcast and the people in it, in the words of the wire. */
import { beijingTime } from '../../beijing-time';
import { type AnchorBan, anchorBans } from '../../world/live/anchor-bans';
import { audienceOf } from '../../world/live/audience';
import { type Broadcast, broadcasts, endsAt } from '../../world/live/broadcasts';
import { activeControl } from '../../world/live/controls';
import { type BadgeTheme, fanClubs, isActive, memberLevel } from '../../world/live/fan-clubs';
import { moderation, type PunishmentKind } from '../../world/live/moderation';
import type { Room } from '../../world/live/rooms';
import { type Ticket, type TicketSetting, tickets } from '../../world/live/tickets';
import type { Person } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import type { World } from '../../world/world';

/**
 * Length of one day; ticketRecord multiplies it by the days that a ticket is good for.
 */
const DAY_SECONDS = 86_400;

/**
 * A sex that isn't set is passed on as it is; otherwise the wire wants '1' for a man and '0' for a
 * woman, as strings. The user number goes out as a string too.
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

/** What the several words for a room's state say while a broadcast is in one, and while there is none. */
const states = {
  off: ['ENDED', undefined, 'ENDED', 'UNAVAILABLE', 'ENDED', 0],
  announced: ['PREPARING', undefined, 'PREPARING', 'UNAVAILABLE', undefined, 2],
  PREPARING: ['RECOVERING', 'INTERRUPTED', 'RECOVERING', 'TEMPORARILY_UNAVAILABLE', 'ANCHOR_AWAY', 2],
  LIVE: ['LIVING', 'HEALTHY', 'LIVING', 'WATCHABLE', 'WATCHING', 1],
  PAUSED: ['PAUSED', 'INTERRUPTED', 'PAUSED', 'TEMPORARILY_UNAVAILABLE', 'ANCHOR_AWAY', 2],
  INTERRUPTED: ['RECOVERING', 'INTERRUPTED', 'PAUSED', 'TEMPORARILY_UNAVAILABLE', 'ANCHOR_AWAY', 2],
} as const;

/**
 * Picks the row of `states`. The end is asked for first, so a broadcast that ended without ever
 * being published is 'off' and not 'announced'. Until the first publishing the broadcast's own
 * state is passed over: PREPARING reads as 'announced' before it, and as the PREPARING row,
 * "RECOVERING", once something has been published.
 */
function stateNow(broadcast: Broadcast | null): keyof typeof states {
  if (!broadcast || broadcast.state === 'ENDED') return 'off';
  return broadcast.publishedAt === null ? 'announced' : broadcast.state;
}

/**
 * Works without a broadcast too, on the 'off' row. tellingStates calls it before and after a
 * change and compares the two results, so it has to stay a plain reading that changes nothing.
 */
export function statesOf(broadcast: Broadcast | null) {
  const now = stateNow(broadcast);
  // Taken by position, so the columns of the table may not be moved. The sixth, a number, is left
  // out here; roomRecord reads it by its index.
  const [publisherSession, mediaHealth, roomState, roomAvailability, audienceState] = states[now];
  const control = broadcast && activeControl(broadcast);
  const deadline = broadcast && endsAt(broadcast);
  return {
    accountPresence: now === 'off' || now === 'INTERRUPTED' ? 'OFFLINE' : 'ONLINE',
    publisherSession,
    mediaHealth,
    roomState,
    roomAvailability,
    audienceState,
    publishIntent: 'NONE',
    sourceMode: broadcast?.source === 'OBS' ? 'OBS_WEBRTC' : 'MOBILE_SDK',
    // What nobody's phone sends comes from one sender, too.
    currentSessionId: control?.id ?? broadcast?.id,
    // A device that waits to take over is no new sender yet.
    currentGeneration: control ? broadcast.controls.indexOf(control) + 1 : broadcast && 0,
    resumeAvailable: now === 'PAUSED' || now === 'INTERRUPTED',
    resumeDeadline: deadline,
    playbackSourceVersion: broadcast?.room.news.playbackSource,
  };
}

/** The room as its anchor has it, without the addresses to send to. */
export function roomRecord(world: World, room: Room) {
  // No broadcast is a normal case: the record id is then missing, the states come from the 'off'
  // row, and liveStatus is 0.
  const broadcast = world.get(broadcasts).of(room.id);
  // A ban hangs on the anchor and not on the room or the broadcast, so it shows between broadcasts
  // as well.
  const ban = world.get(anchorBans).of(room.anchorId);
  // The states are spread last and would win over a field of the same name above them. Both times
  // are the start of the broadcast.
  return {
    roomId: room.id,
    recordId: broadcast?.id,
    userId: room.anchorId,
    name: room.title,
    coverImg: room.cover,
    liveStatus: states[stateNow(broadcast)][5],
    banned: ban ? 1 : 0,
    banPromptDto: ban && banRecord(ban),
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
 * A ban without an end is the permanent one: `until` of null gives 1, any other value 0.
 */
export const banRecord = (ban: AnchorBan) => ({
  punishId: ban.id,
  reason: ban.reason,
  durationMinutes: ban.minutes,
  durationName: ban.durationName,
  permanent: ban.until === null ? 1 : 0,
  startTime: beijingTime(ban.at),
  endTime: beijingTime(ban.until),
});

/**
 * Serves both getRoomInfo and the metrics news, so the two name their fields alike. The top three
 * are the first three in the order that audienceOf gives; nothing is sorted here.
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
 * Reads the counters that the news raises, without raising them. An app that read metricsVersion 7
 * here gets 8 with the next metrics_updated.
 */
export const versionsOf = ({ news }: Room) => ({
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
  // One lookup answers for all three kinds. Somebody may be muted and kicked at once, so the flags
  // don't shut each other out.
  const against = world.get(moderation).against(room, recordId, personId);
  const has = (kind: PunishmentKind) => against.some((one) => one.kind === kind);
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
  // An anchor without a club gives no member either, and the answer is null.
  const club = world.get(fanClubs).of(anchorId);
  const member = club?.members.get(personId);
  // Being on the club's list isn't enough: a membership that isn't active shows no badge.
  if (!club || !member || !isActive(member)) return null;
  return { name: club.name, level: memberLevel(member).level, theme: club.theme };
}

/**
 * The single ticket comes before the monthly one, and a room that sells neither gives an empty
 * list. The return type rests on the compiler reading the null check as a narrowing one.
 */
export const soldIn = ({ single, monthly }: TicketSetting): readonly Ticket[] =>
  [single, monthly].filter((ticket) => ticket !== null);

/**
 * A monthly ticket is good for 30 days, which makes 2,592,000 seconds or 720 hours; the other kind
 * for one day, 86,400 seconds or 24 hours. The price goes out three times, once within a text, and
 * all three come from the same field.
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
