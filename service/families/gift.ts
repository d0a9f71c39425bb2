/*
 * Serves the gift catalogue, the sending of a gift and the record of what a viewer has given. A
 * send goes through the request's checks first; then `give` books the payment, stores the gift,
 * shows it to the room and lets the levels grow. `give` is exported without those checks and
 * without the new counts, so whoever calls it sees to both, as `send` does. The record joins the
 * stored gifts with the ticket orders and gives both the same shape, so that one list can be
 * filtered, sorted and paged.
 */
import { clock } from '@/core/async/clock';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import type { Addresses } from '../addresses';
import { beijingTime } from '../beijing-time';
import { BusinessError } from '../business-error';
import { type Call, type Family, get, post } from '../endpoint';
import { pageOf } from '../page-of';
import { clubPicture } from '../pictures/club-picture';
import { levelPicture } from '../pictures/level-picture';
import { happenings } from '../world/happenings';
import { type Broadcast, broadcasts, heatUp } from '../world/live/broadcasts';
import { clubLevel, fanClubs, isActive, memberLevel } from '../world/live/fan-clubs';
import {
  diamondsOf,
  type Gift,
  giftCategories,
  giftSpending,
  gifts,
  type SentGift,
  sentGifts,
} from '../world/live/gifts';
import { type TicketOrder, tickets } from '../world/live/tickets';
import { ledger } from '../world/money/ledger';
import { bookSpending } from '../world/money/spendings';
import { newIds } from '../world/new-ids';
import { anchorLadder, growBy, growth, levelAt } from '../world/people/levels';
import { type Person, people } from '../world/people/people';
import type { World } from '../world/world';
import { balanceSnapshot } from './asset/asset-wallet';
import { type Teller, tellCounts, tellRoom } from './live/live-room-news';
import { clubBadgeOf } from './live/live-room-record';

/**
 * The bound is inclusive: 1314 of a gift may go at once, 1315 are refused.
 */
const MOST_AT_ONCE = 1_314;
/**
 * Sent as `lockedReason` for a gift above the viewer's level in the club; an open gift has 0
 * there.
 */
const ONLY_FOR_MEMBERS = 2;

/** What a viewer has to be in the anchor's club for a gift; 0 for who isn't in it. */
function levelInClub(world: World, anchorId: string, personId: string): number {
  // A membership that is no longer active counts as none, so its level falls to 0 and only gifts
  // without a club level stay open.
  const member = world.get(fanClubs).memberOf(anchorId, personId);
  return member && isActive(member) ? memberLevel(member).level : 0;
}

function catalogue({ world, user, query, addresses }: Call<Person | null>) {
  // The catalogue is open to anybody, so there may be no user; the level then comes from a look-up
  // without a person's id.
  const level = levelInClub(world, query.string('anchorId'), user?.id ?? '');
  const all = [...world.get(gifts).values()];
  // A gift opens at its own level: one of club level 3 is locked for a member of level 2 and open
  // at 3.
  const record = (gift: Gift) => ({
    giftId: gift.id,
    giftName: gift.name,
    price: gift.price,
    status: 1,
    coverImgUrl: gift.picture,
    growthValue: gift.price,
    growthMultiplier: 1,
    heatWeight: 1,
    requireFanClub: gift.clubLevel > 0,
    requiredLevel: gift.clubLevel,
    locked: gift.clubLevel > level,
    lockedReason: gift.clubLevel > level ? ONLY_FOR_MEMBERS : 0,
    tagText: gift.tag?.[0],
    tagColor: gift.tag?.[1],
    effectList: gift.effect
      ? [
          {
            effectId: gift.id,
            effectType: 1,
            effectName: gift.name,
            displayDuration: gift.effect.seconds,
            triggerCondition: '{"min":1,"max":0}',
            effectConfig: filmAddress(addresses, gift.effect.clip),
            sortOrder: 0,
            status: 1,
          },
        ]
      : [],
  });
  // Ids and order are both the place in `giftCategories`, counted from 0, so moving an entry there
  // changes its `categoryId`. A category without gifts still appears, with an empty list.
  return {
    categories: giftCategories.map(({ code, name }, at) => ({
      categoryId: at,
      categoryCode: code,
      categoryName: name,
      sortOrder: at,
      gifts: all.filter(({ category }) => category === code).map(record),
    })),
  };
}

/** A film of the app's own has no address. */
const filmAddress = ({ files }: Addresses, clip: string) => (clip.startsWith('/') ? files + clip : clip);

/**
 * Each check throws before `give` is reached, so a refused gift is neither booked nor stored nor
 * shown.
 */
function send(call: Call<Person>) {
  const { world, user, body } = call;
  const broadcast = world.get(broadcasts).running(body.string('liveRoomId'), body.string('liveRecordId'));
  const { room } = broadcast;
  const gift = world.get(gifts).get(body.string('giftId'));
  const count = body.intValue('count');
  if (!gift) throw new BusinessError('404', '礼物已下架');
  if (count < 1 || count > MOST_AT_ONCE) throw new BusinessError('400', '礼物数量不正确');
  // The receiver in the body is only compared; the gift itself takes its anchor from the room.
  if (body.string('receiverId') !== room.anchorId) throw new BusinessError('400', '收礼人不是本场主播');
  if (user.id === room.anchorId) throw new BusinessError('400', '不能给自己送礼物');
  if (!broadcast.audience.has(user.id)) throw new BusinessError('409', '请先进入直播间');
  // The same level and comparison as in the catalogue, so a gift shown there as locked is refused
  // here too.
  if (gift.clubLevel > levelInClub(world, room.anchorId, user.id))
    throw new BusinessError('403', `真爱团${gift.clubLevel}级后可送`);

  const sent = give({ ...call, sender: user }, broadcast, gift, count);
  // Has to follow `give`: the counts carry the room's heat, which the gift has just raised.
  tellCounts(call, broadcast);

  // Read after the booking, so that the answer holds the balance the gift has left.
  const wallet = { personId: user.id, type: 'WALLET', asset: 'DIAMOND' } as const;
  return { success: true, transactionId: sent.id, balanceSnapshots: [balanceSnapshot(world, wallet)] };
}

/**
 * The giver stands apart from the teller's own fields because `send` passes its whole call on and
 * adds the user as `sender`. The addresses are needed for the film in the news.
 */
interface Giving extends Teller {
  sender: Person;
  addresses: Addresses;
}

/** All that a gift does, but for the new counts: it is paid, shown to the room, and makes grow. */
export function give(giving: Giving, broadcast: Broadcast, gift: Gift, count: number): SentGift {
  const { world, sender } = giving;
  const { room } = broadcast;
  // One record serves the booking, the news and the later list, so all three agree on id, count
  // and receiver.
  const sent: SentGift = {
    id: world.get(newIds).next(),
    gift,
    count,
    senderId: sender.id,
    anchorId: room.anchorId,
    roomId: room.id,
    recordId: broadcast.id,
    at: clock.now(),
  };
  // Booked before anything else: should this throw, the gift is not stored, nobody grows and the
  // room hears nothing.
  bookSpending(world.get(ledger), giftSpending(sent));
  world.get(sentGifts).push(sent);
  // First, since the giver's phone learns its user's new level from the news of the gift.
  growBy(world, sender, diamondsOf(sent));
  // Comes before `grow`, so the badge in this news is still the one from before the gift's
  // diamonds reached the club, and notices of new levels follow the gift that caused them.
  tellRoom(giving, room, giftNews(giving, sent));
  grow(giving, broadcast, diamondsOf(sent));
  return sent;
}

/** What is given makes grow: the room's heat, who got it, and their club. Steps up are told to the room. */
function grow(giving: Giving, broadcast: Broadcast, diamonds: number): void {
  const { world, sender } = giving;
  const { room } = broadcast;
  const { anchors } = world.get(growth);
  // A function, since the same reading is taken before and after the growth. An anchor without an
  // entry counts as having 0 diamonds.
  const levels = () => ({
    anchor: levelAt(anchorLadder, anchors.get(room.anchorId) ?? 0).level,
    member: levelInClub(world, room.anchorId, sender.id),
    club: world.get(fanClubs).of(room.anchorId),
  });
  const before = levels();
  // Taken out as a number now, because `before.club` may be the very object that grows below;
  // comparing the objects afterwards would then show no step.
  const clubBefore = before.club && clubLevel(before.club).level;

  heatUp(broadcast, diamonds);
  // Adds to what the anchor had: 500 and a gift of 200 make 700, and an anchor without an entry
  // starts at 200.
  anchors.set(room.anchorId, (anchors.get(room.anchorId) ?? 0) + diamonds);
  world.get(fanClubs).grow(room.anchorId, sender.id, diamonds);

  const { anchor, member, club } = levels();
  const tell = (text: string, body: object) =>
    tellRoom(giving, room, {
      kind: 'message',
      type: 'system_notice',
      body: { text, liveRecordId: broadcast.id, ...body },
    });
  // One gift may pass several levels but is told once, with the level reached: from 3 to 5 the
  // room hears of 5 alone.
  if (anchor > before.anchor) {
    // `levels` keeps just the number, while the happening wants the whole step, so it is looked up
    // again from the new total.
    const to = levelAt(anchorLadder, anchors.get(room.anchorId) ?? 0);
    world.get(happenings).tell('anchorRose', { personId: room.anchorId, to });
    tell(`恭喜主播「${world.get(people).get(room.anchorId)?.nickName}」升至${anchor}级`, {
      anchorLevel: anchor,
      anchorLevelIconUrl: levelPicture.path('anchor-icon', anchor),
      upgradedAnchorId: room.anchorId,
    });
  }
  // This is the giver's own level in the club; the club's level is compared separately below, so
  // one gift can bring both notices.
  if (club && member > before.member)
    tell(`恭喜「${sender.nickName}」在「${club.name}」真爱团亲密度升至${member}级`, {
      upgradeType: 1,
      intimacyLevel: member,
      intimacyLevelIconUrl: clubPicture.path(club.theme.code, member),
      upgradedUserId: sender.id,
      userNickName: sender.nickName,
      fanClubName: club.name,
    });
  // Without a club beforehand there is no earlier level, and 0 stands for it.
  if (club && clubLevel(club).level > (clubBefore ?? 0))
    tell(`恭喜「${club.name}」真爱团升至${clubLevel(club).level}级`, {
      upgradeType: 2,
      clubLevel: clubLevel(club).level,
      clubLevelBadgeUrl: clubPicture.path(club.theme.code, clubLevel(club).level),
      fanClubName: club.name,
    });
}

/**
 * A giver without an active membership has no badge, and the three badge fields then carry no
 * value. `effect` is left without a value for a gift that has none.
 */
function giftNews({ world, sender, addresses }: Giving, sent: SentGift) {
  const { gift, count, anchorId, recordId } = sent;
  const badge = clubBadgeOf(world, anchorId, sender.id);
  return {
    kind: 'message',
    type: 'gift',
    sender: {
      id: sender.id,
      name: sender.nickName,
      avatar: sender.avatar,
      level: sender.level,
      badgeUrl: badge && clubPicture.path(badge.theme.code, badge.level),
      clubLevel: badge?.level,
      badgeThemeColor: badge?.theme.colour,
    },
    body: {
      giftId: gift.id,
      liveRecordId: recordId,
      giftName: gift.name,
      count,
      giftIcon: gift.picture,
      effect: gift.effect && { type: '1', url: filmAddress(addresses, gift.effect.clip) },
    },
  } as const;
}

/** What somebody has given, tickets too, the last one first. */
function given({ world, user, query, body }: Call<Person>) {
  // A bound that gives no date leaves its side open: from the beginning of time, or without an
  // end.
  const from = parseBackendDateTime(body.value('startTime'))?.getTime() ?? 0;
  const to = parseBackendDateTime(body.value('endTime'))?.getTime() ?? Number.POSITIVE_INFINITY;
  // `flatMap` picks and converts in one step: an empty array drops what belongs to somebody else.
  const all = [
    ...world.get(sentGifts).flatMap((sent) => (sent.senderId === user.id ? giftRecord(sent) : [])),
    ...world.get(tickets).orders.flatMap((order) => (order.buyerId === user.id ? orderRecord(order) : [])),
  ];
  // Sorted after the joining, since gifts and orders come from separate lists. Both bounds are
  // inclusive, so something given exactly at `startTime` is shown.
  const shown = all.filter(({ at }) => at >= from && at <= to).sort((a, b) => b.at - a.at);
  // `at` stays a number for the filter and the sort and is taken out here; the answer has it as
  // `sendTime` instead.
  return pageOf(shown, query, ({ at, objectId, ...record }) => {
    const receiver = world.get(people).get(objectId);
    return {
      ...record,
      objectId,
      objectNickname: receiver?.nickName,
      objectPic: receiver?.avatar,
      sendTime: beijingTime(at),
    };
  });
}

/**
 * The price is for the whole gift, not for one piece: 10 pieces at 52 diamonds are listed as 520.
 */
const giftRecord = ({ id, anchorId, gift, count, at }: SentGift) => ({
  id,
  objectId: anchorId,
  giftId: gift.id,
  giftName: gift.name,
  coverImgUrl: gift.picture,
  giftCount: count,
  price: gift.price * count,
  recordType: 'gift',
  at,
});

/**
 * Has the same fields as `giftRecord`, which the joined list relies on. A ticket counts as one
 * piece, so its price needs no multiplying.
 */
const orderRecord = ({ id, anchorId, ticket, at }: TicketOrder) => ({
  id,
  objectId: anchorId,
  giftId: ticket.id,
  giftName: ticket.name,
  coverImgUrl: '',
  giftCount: 1,
  price: ticket.price,
  recordType: 'ticket',
  at,
});

/**
 * Only the catalogue may be asked without a user; `send` and `given` read `user.id` and so need
 * the stricter access.
 */
export const gift: Family = {
  digits: ['giftId', 'id', 'objectId', 'userId', 'transactionId', 'transactionLogId'],
  endpoints: [
    get('/p/gift/category/list', 'anybody', catalogue),
    post('/p/gift/send', 'user', send),
    post('/p/gift/record/send/page', 'user', given),
  ],
};
