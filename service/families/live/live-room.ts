/*
 * Answers what a viewer's app asks about a live room and lets an anchor change how the room is
 * sold. The reading endpoints put their answers together from the world's stores through the
 * record helpers, with the broadcast as the part that may be missing. Changing the settings goes
 * the other way: it checks the whole request, writes the ticket setting and the lock, and then
 * tells the room. That order matters, since a refused request must leave nothing half changed and
 * the news must speak of what already holds.
 */
import { isJsonObject } from '@/core/json/json-object';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, put } from '../../endpoint';
import { follows } from '../../world/community/follows';
import { audienceOf } from '../../world/live/audience';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import { clubLevel, fanClubs, isActive, memberLevel } from '../../world/live/fan-clubs';
import { moderation } from '../../world/live/moderation';
import { roomLocks } from '../../world/live/room-locks';
import { findRoom, openRoom, ownRoomOf, type Room, roomOf } from '../../world/live/rooms';
import { DEFAULT_PREVIEW, previewChoices, tickets } from '../../world/live/tickets';
import { GUEST, watchRights } from '../../world/live/watch-rights';
import { anchorAuths } from '../../world/people/anchor-auths';
import { type Person, people } from '../../world/people/people';
import type { World } from '../../world/world';
import { tellDirty, tellTickets } from './live-room-news';
import {
  countsOf,
  mayRecord,
  personRecord,
  punishmentFlags,
  roomRecord,
  soldIn,
  statesOf,
  ticketRecord,
  versionsOf,
} from './live-room-record';

/**
 * Guests may ask too: without a user the viewer is GUEST in every lookup below. The rights hang on
 * a broadcast, so without one they are null, and canWatch and canChat come out false or undefined,
 * never true.
 */
function roomInfo({ world, user, query }: Call<Person | null>) {
  const room = findRoom(world, query.string('roomId'));
  const broadcast = world.get(broadcasts).of(room.id);
  const anchor = world.get(people).get(room.anchorId);
  const viewerId = user?.id ?? GUEST;
  const club = world.get(fanClubs).of(room.anchorId);
  const rights = broadcast && watchRights(world, broadcast, viewerId);
  const isShown = world.get(broadcasts).isShown(room.id);
  // Spreads further down win over earlier fields of the same name. ticketEnabled appears twice in
  // two shapes: 1 or 0 at the top, from ticketOffer, and a boolean within viewerAccess, from
  // ticketAccess.
  return {
    roomId: room.id,
    liveRoom: roomRecord(world, room),
    anchorUser: anchor && personRecord(world, anchor),
    ...statesOf(broadcast),
    channelId: room.channelId,
    imChannelState: 'READY',
    imChannelReady: true,
    publishReady: broadcast?.state === 'LIVE',
    playbackReady: broadcast?.state === 'LIVE',
    readinessVersion: room.news.roomState,
    canWatch: isShown && rights?.mayWatch,
    canChat: isShown && !rights?.isShutOut && rights?.knowsPassword,
    liveRecordId: broadcast?.id,
    ...versionsOf(room),
    ...(broadcast && {
      ...countsOf(world, broadcast),
      totalViews: broadcast.totalViews,
    }),
    ...ticketOffer(world, room),
    clubName: club?.name,
    clubLevel: club && clubLevel(club).level,
    themeColor: club?.theme.colour,
    badgeThemeId: club?.theme.id,
    viewerAccess: {
      ...ticketAccess(world, room, broadcast, viewerId),
      ...punishmentFlags(world, room, viewerId),
    },
    anchorSocial: { isFollowing: world.get(follows).has(viewerId, room.anchorId) },
    userPermission: {
      encryptEnabled: world.get(roomLocks).of(room).password !== null,
      encryptRequired: world.get(roomLocks).of(room).password !== null && viewerId !== room.anchorId,
      hasEncryptPermission: world.get(roomLocks).admits(room, viewerId),
      hasRecordPermission: mayRecord(world, room, viewerId),
    },
  };
}

/**
 * The single ticket's fields lie flat in the answer, and spreading null adds none when the room is
 * free. Whether the room counts as paid depends on the single ticket alone; a monthly one is an
 * extra, and its missing id goes out as an empty string.
 */
function ticketOffer(world: World, room: Room) {
  const setting = world.get(tickets).settingOf(room);
  const { single, monthly, monthlyVersion } = setting;
  return {
    ...(single && { ...ticketRecord(single), payAssetName: '钻石', typeCode: single.type }),
    ticketEnabled: single ? 1 : 0,
    monthlyTicketConfigId: monthly?.id ?? '',
    monthlyTicketVersion: monthlyVersion,
    ticketOptions: soldIn(setting).map(ticketRecord),
  };
}

/**
 * Without a broadcast there is nothing to pay for: the viewer counts as permitted, isn't on the
 * free list, holds no monthly ticket and has no preview left. The preview length of the room is
 * told regardless, next to what this viewer still has of it.
 */
function ticketAccess(world: World, room: Room, broadcast: Broadcast | null, viewerId: string) {
  const all = world.get(tickets);
  const { single, previewSeconds } = all.settingOf(room);
  const rights = broadcast && watchRights(world, broadcast, viewerId);
  const remaining = rights?.previewLeft ?? 0;
  return {
    ticketEnabled: single !== null,
    hasTicketPermission: rights?.hasTicket ?? true,
    white: broadcast !== null && all.isFree(broadcast, viewerId),
    monthlyTicketUser: broadcast !== null && all.ticketOf(broadcast, viewerId)?.ticket.type === 'MONTHLY',
    canPreview: remaining > 0,
    previewDurationSeconds: previewSeconds,
    remainingPreviewSeconds: remaining,
    recordId: broadcast?.id ?? '',
  };
}

/** Whoever may be live has a room, and gets one when they first look. */
function ownRoom({ world, user }: Call<Person>) {
  // The right to be live is asked for just when a room would have to be opened. Whoever has one
  // gets it back without that question; others who aren't admitted get null and not an error.
  const found = roomOf(world, user.id);
  if (!found && !world.get(anchorAuths).admits(user.id)) return null;
  return roomRecord(world, found ?? openRoom(world, user.id));
}

/**
 * Each refusal below is thrown before the first write, so a request that fails them leaves lock,
 * tickets and version as they were. Keep new checks above the line that lifts the lock.
 */
function changeSettings(call: Call<Person>) {
  const { world, user, body, wholeBody } = call;
  const room = ownRoomOf(world, user.id);
  const all = world.get(tickets);
  const [setting, locks] = [all.settingOf(room), world.get(roomLocks)];
  const isLocked = locks.of(room).password !== null;
  const [isPaid, staysLocked] = [body.boolValue('ticketEnabled'), body.boolValue('encryptEnabled')];
  const preview = body.intValue('previewDurationSeconds');
  const expected = body.intOrNull('expectedMonthlyTicketVersion');
  // A room is locked or paid, never both.
  if (isPaid && staysLocked) throw new BusinessError('400', '加密直播已开启，不可同时开启付费直播');
  // A lock can be kept or lifted here but not set, as the request carries no password.
  if (staysLocked && !isLocked) throw new BusinessError('400', '请先设置直播间密码');
  if (!previewChoices.includes(preview)) throw new BusinessError('400', '免费观看时长不正确');
  // Guards against two devices overwriting each other: whoever read version 3 is refused once it
  // is 4. A request that names no version skips the check.
  if (expected !== null && expected !== setting.monthlyVersion)
    throw new BusinessError('409', '月票设置已变更，请刷新后重试');

  const tierId = body.string('ticketPriceTierId');
  // A free room has no single ticket. A paid one takes the tier that is named, and keeps its
  // present ticket when none is.
  const single = !isPaid ? null : tierId ? all.find(tierId, 'SINGLE') : setting.single;
  if (isPaid && !single) throw new BusinessError('400', '请选择门票价格');
  const monthlyId = body.string('monthlyTicketConfigId');
  // A field that is missing leaves the monthly ticket as it is, an empty one takes it back.
  const isKept = isJsonObject(wholeBody) && !('monthlyTicketConfigId' in wholeBody);
  const chosen = monthlyId ? all.find(monthlyId, 'MONTHLY') : null;
  // Turning payment off drops the monthly ticket as well, whatever the request says of it.
  const monthly = !isPaid ? null : isKept ? setting.monthly : chosen;

  // Has to be worked out before the setting is overwritten, as it compares with the old values.
  // `charge` is just the step between free and paid: going from one price to another leaves it
  // false, and no ticket news tells of that.
  const hasChanged = {
    charge: Boolean(setting.single) !== isPaid,
    monthly: setting.monthly !== monthly,
    preview: setting.previewSeconds !== preview,
  };
  if (isLocked && !staysLocked) locks.change(room, null);
  // Raised for a real change alone, so saving the same monthly ticket again doesn't spoil the
  // version that buyers hold.
  if (hasChanged.monthly) setting.monthlyVersion++;
  // Writes into the object that settingOf handed out, and so replaces the old values that
  // hasChanged needed.
  Object.assign(setting, { single, monthly, previewSeconds: preview });
  const broadcast = world.get(broadcasts).of(room.id);
  // Who is there already may look on for as long as those who come now.
  if (broadcast && isPaid && hasChanged.charge)
    for (const viewerId of [...broadcast.audience.keys(), ...broadcast.watchers])
      all.beginPreview(broadcast, viewerId);
  // From here on the room is told, after everything is written. Each ticket event raises the
  // ticket version by one, so a request that changes all three uses up three versions, in the
  // order charge, monthly ticket, preview.
  if (hasChanged.charge) tellTickets(call, room, isPaid ? 'ticket_activated' : 'ticket_charge_disabled');
  if (hasChanged.monthly) tellTickets(call, room, 'monthly_ticket_changed');
  if (hasChanged.preview)
    tellTickets(call, room, 'preview_duration_changed', { previewDurationSeconds: preview });
  // Comes last, so that whoever reads the room again finds the new settings. It carries the
  // broadcast's id and is left out when there is none.
  if (broadcast) tellDirty(call, broadcast);
  return roomRecord(world, room);
}

/**
 * Takes the world and the broadcast first and gives back the function for one person, which can
 * then be handed to `map` directly.
 */
const onlineRecord =
  (world: World, { room, audience }: Broadcast) =>
  (person: Person) => ({
    ...personRecord(world, person),
    activeAt: audience.get(person.id)?.since,
    isSupervisor: world.get(moderation).supervisorsOf(room).has(person.id) ? 1 : 0,
  });

/** Live rooms as viewers find them, and as their anchors set them. */
export const liveRoom: Family = {
  endpoints: [
    get('/p/live/liveRoom/getRoomInfo', 'anybody', roomInfo),
    get('/p/live/liveRoom/getUserLivingRoom', 'user', ownRoom),
    put('/p/live/liveRoom/updateLivingSettings', 'user', changeSettings),
    get('/p/live/liveRoom/ticket/start-options', 'user', ({ world }) => ({
      priceTierOptions: world
        .get(tickets)
        .catalogue.filter(({ type }) => type === 'SINGLE')
        .map(({ id, price }, at) => ({
          id,
          description: `${price}钻石/场`,
          payAssetAmount: price,
          payAssetCode: 'DIAMOND',
          sortOrder: at,
        })),
      previewDurationOptions: previewChoices,
      defaultPreviewDurationSeconds: DEFAULT_PREVIEW,
    })),

    get('/p/live/liveRoom/getOnlineUsers', 'anybody', ({ world, query }) => {
      const broadcast = world.get(broadcasts).of(query.string('roomId'));
      if (!broadcast) return [];
      // Fifty when no size is asked for, and a hundred at most: a size of 500 gives 100.
      const most = Math.min(query.intValue('size', 50), 100);
      return audienceOf(world, broadcast).slice(0, most).map(onlineRecord(world, broadcast));
    }),
    get('/p/live/liveRoom/getClubOnlineUsers', 'anybody', ({ world, query }) => {
      const broadcast = world.get(broadcasts).of(query.string('roomId'));
      if (!broadcast) return [];
      // flatMap filters and maps in one go: an empty list drops the person, a record stays as one
      // entry. The order of the audience is kept.
      return audienceOf(world, broadcast).flatMap((person) => {
        const member = world.get(fanClubs).memberOf(broadcast.room.anchorId, person.id);
        if (!member || !isActive(member)) return [];
        return {
          ...onlineRecord(world, broadcast)(person),
          uid: person.id,
          clubLevel: memberLevel(member).level,
          isFansTeam: 1,
          totalGrowthValue: member.growth,
        };
      });
    }),
  ],
};
