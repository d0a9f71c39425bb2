/*
 * Holds one fan club for each anchor, sells memberships and counts what members do for it. `join`
 * turns a request into an order, books its price, writes the member and then hands the price to
 * `grow`, which raises the member's growth and the club's alike. Levels aren't stored but worked
 * out from growth when asked for. Lapsed members stay in the club's map, so being in it and being
 * active are two questions. The world part at the end fills clubs, members and orders from rooms,
 * follows and sent gifts.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type ClubTheme, clubColours } from '../../pictures/club-picture';
import { follows } from '../community/follows';
import type { Ids } from '../ids';
import type { Ledger } from '../money/ledger';
import { bookSpending } from '../money/spendings';
import { type Level, ladder, levelAt } from '../people/levels';
import { worldPart } from '../world';
import { diamondsOf, sentGifts } from './gifts';
import { rooms } from './rooms';

const DAY = 86_400_000;

/** For how long one joins, and for how many diamonds; without days it is for ever. */
export interface Tier {
  id: string;
  name: string;
  days: number | null;
  price: number;
  badge: string;
}

export interface BadgeTheme {
  id: string;
  code: ClubTheme;
  name: string;
  colour: string;
}

export interface Member {
  personId: string;
  since: number;
  /** Null for a membership without an end. */
  until: number | null;
  /** What they have done for the club: a point for each diamond. */
  growth: number;
  /** Days in a row on which they were there. */
  days: number;
}

export interface Club {
  id: string;
  anchorId: string;
  name: string;
  notice: string;
  theme: BadgeTheme;
  members: Map<string, Member>;
  /** Of all who ever were members. */
  growth: number;
}

export interface ClubOrder {
  id: string;
  no: string;
  requestNo: string;
  personId: string;
  anchorId: string;
  tier: Tier;
  isRenewal: boolean;
  at: number;
  /**
   * When the bought time begins: later than `at` if an active member renews, as the new time
   * follows the old.
   */
  from: number | null;
  until: number | null;
}

export const LONGEST_NOTICE = 200;
export const clubLadder = ladder(12, 500, ['初见团', '知音团', '挚爱团']);
export const memberLadder = ladder(20, 50, ['初识', '相知', '相伴', '挚爱']);

/**
 * The end itself no longer counts: at exactly `until` the membership is over.
 */
export const isActive = ({ until }: Member): boolean => until === null || until > clock.now();
export const clubLevel = ({ growth }: Club): Level => levelAt(clubLadder, growth);
export const memberLevel = ({ growth }: Member): Level => levelAt(memberLadder, growth);

export class FanClubs {
  readonly orders: ClubOrder[] = [];

  constructor(
    private readonly clubs: Map<string, Club>,
    readonly tiers: readonly Tier[],
    readonly themes: readonly BadgeTheme[],
    private readonly ids: Ids,
  ) {}

  all(): readonly Club[] {
    return [...this.clubs.values()];
  }

  of(anchorId: string): Club | null {
    return this.clubs.get(anchorId) ?? null;
  }

  /**
   * Lapsed members are answered, too; whether the membership still runs is for `isActive` to say.
   */
  memberOf(anchorId: string, personId: string | null): Member | null {
    return this.of(anchorId)?.members.get(personId ?? '') ?? null;
  }

  /** Those in which somebody is or was a member. */
  joinedBy(personId: string): readonly Club[] {
    return this.all().filter(({ members }) => members.has(personId));
  }

  open(anchorId: string, name: string): void {
    const theme = this.themes[0] as BadgeTheme;
    const club = { id: this.ids.next(), anchorId, name, notice: '', theme, members: new Map(), growth: 0 };
    this.clubs.set(anchorId, club);
  }

  /** Asked again with the same number, it takes nothing more. */
  join(
    {
      anchorId,
      personId,
      tierId,
      requestNo,
    }: Record<'anchorId' | 'personId' | 'tierId' | 'requestNo', string>,
    isRenewal: boolean,
    money: Ledger,
  ): ClubOrder {
    // Looked up before the checks: a repeated request finds its order here, while further down it
    // would be refused because the person is a member by now.
    const done = this.orders.find((order) => order.requestNo === requestNo && order.personId === personId);
    if (done) return done;
    const club = this.of(anchorId);
    const tier = this.tiers.find(({ id }) => id === tierId);
    if (!club || !tier || !requestNo) throw new BusinessError('404', '真爱团或套餐不存在');
    if (anchorId === personId) throw new BusinessError('400', '不能加入自己的真爱团');
    const member = club.members.get(personId) ?? null;
    // A lapsed member counts as no member here but still has an entry, so they may come back with
    // or without `isRenewal`.
    const isMember = member !== null && isActive(member);
    if (isMember && !isRenewal) throw new BusinessError('409', '你已经是团成员了');
    if (!member && isRenewal) throw new BusinessError('409', '你还不是团成员');
    if (isMember && member.until === null) throw new BusinessError('409', '你已经是永久成员了');

    const at = clock.now();
    // With 10 days left, a tier of 30 days runs from the old end and is over 40 days from now; a
    // lapsed member starts again from now.
    const from = isMember ? member.until : at;
    // A tier without days passes its null on, which means for ever.
    const until = tier.days && (from ?? at) + tier.days * DAY;
    const [id, no] = [this.ids.next(), this.ids.next()];
    const order = { id, no, requestNo, personId, anchorId, tier, isRenewal, at, from, until };
    // Booked before anything is written: if this throws, there is neither a member nor an order.
    bookSpending(money, clubSpending(order, club));
    // The order of the spread matters: the values before `member` are for newcomers only, so
    // whoever was in the club before keeps `since`, `growth` and `days`, while `until` is always
    // the new one.
    club.members.set(personId, { since: at, growth: 0, days: 1, ...member, personId, until });
    this.orders.push(order);
    // Only after the member is written, since `grow` looks them up and passes over whoever is
    // missing or lapsed. A tier for 99 adds 99 to both growths.
    this.grow(anchorId, personId, tier.price);
    return order;
  }

  /** What somebody does for the anchor counts for the club while they are a member. */
  grow(anchorId: string, personId: string, by: number): void {
    const club = this.of(anchorId);
    const member = club?.members.get(personId);
    if (!club || !member || !isActive(member)) return;
    member.growth += by;
    club.growth += by;
  }
}

export const clubSpending = ({ no, personId, anchorId, tier, isRenewal, at }: ClubOrder, { name }: Club) =>
  ({
    bizType: 'fan_club_join',
    bizNo: no,
    personId,
    anchorId,
    diamonds: tier.price,
    remark: `${isRenewal ? '续费' : '加入'}真爱团-${name}`,
    at,
  }) as const;

/** Three characters each. */
const names =
  '星星糖 小月亮 向日葵 甜甜圈 晚安团 小太阳 橘子船 棉花糖 听雨轩 云朵班 奶茶社 萤火虫 星光队 桃花坞 守护团 小酒窝 好梦社 追光者 热汤面 汤圆圆 小确幸 月亮船 糖果屋 风铃草 知更鸟 小行星 草莓酱 满天星 小尾巴 毛绒团 奇妙屋 露营队 夜归人 小茶馆 灯塔下 猫爪印 小骑士 音乐盒 小板凳 加油站 夏日祭 蒲公英 爆米花 拾光社 慢慢走 不倒翁 小森林 早安团 小水滴 三明治 芝麻街 热气球 小铃铛 松果屋 海盐汽 晚风里'.split(
    ' ',
  );

const notices = [
  '欢迎回家！每晚八点见，记得点亮灯牌～',
  '团里只有三条规矩：早睡、喝水、互相夸。',
  '周六团战，大家一起冲排名！',
  '谢谢每一个陪伴，你们是我最大的底气。',
  '新来的朋友先报个到，老朋友帮忙带一带。',
];

/**
 * Those with an end come first: the world part takes the first three by position.
 */
const tiers = [
  { name: '月卡', days: 30, price: 99, badge: '' },
  { name: '季卡', days: 90, price: 268, badge: '推荐' },
  { name: '年卡', days: 365, price: 888, badge: '超值' },
  { name: '永久', days: null, price: 5_200, badge: '' },
];
/**
 * The first entry becomes `themes[0]`, which `open` gives to each new club.
 */
const themeNames: Record<ClubTheme, string> = {
  rose: '蔷薇',
  violet: '星夜',
  sky: '晴空',
  mint: '薄荷',
  sun: '暖阳',
};

/** Most anchors have one, and some of their followers are in it. */
export const fanClubs = worldPart('fanClubs', ({ world, random, ids }) => {
  const offered = tiers.map((tier): Tier => ({ id: ids.next(), ...tier }));
  const themes = Object.entries(themeNames).map(([code, name]): BadgeTheme => {
    const theme = code as ClubTheme;
    return { id: ids.next(), code: theme, name, colour: clubColours[theme][1] };
  });
  const free = random.shuffled(names);
  const clubs = new Map<string, Club>();
  // Gets the map while it is still empty; the loop below fills that same map.
  const all = new FanClubs(clubs, offered, themes, ids);
  for (const { anchorId } of world.get(rooms).values()) {
    // Taken off the list even if the anchor then gets no club, so no two clubs share a name; once
    // the names run out, the remaining anchors have none.
    const name = free.pop();
    if (!name || !random.chance(0.85)) continue;
    const members = new Map<string, Member>();
    const club = {
      id: ids.next(),
      anchorId,
      name,
      notice: random.pick(notices),
      theme: random.pick(themes),
      members,
      growth: 0,
    };
    clubs.set(anchorId, club);
    for (const [personId, followed] of world.get(follows).followersOf(anchorId)) {
      if (!random.chance(0.6)) continue;
      // The first three are in the choice twice, so each has a chance of 2 in 7 and the endless
      // one 1 in 7.
      const tier = random.pick([...offered.slice(0, 3), ...offered]);
      // Nobody joins before they follow: for a follower of 20 days, a draw of 60 days ago becomes
      // 20.
      const at = Math.max(followed, world.birth - random.int(1, 100) * DAY);
      // May lie in the past: 30 days bought 80 days ago ended 50 days ago, so some members start
      // out lapsed.
      const until = tier.days && at + tier.days * DAY;
      const gifts = world
        .get(sentGifts)
        .filter((sent) => sent.senderId === personId && sent.anchorId === anchorId && sent.at >= at);
      const growth = tier.price + gifts.reduce((sum, sent) => sum + diamondsOf(sent), 0);
      members.set(personId, { personId, since: at, until, growth, days: random.int(1, 60) });
      club.growth += growth;
      const [id, no] = [ids.next(), ids.next()];
      // Added club by club, so these orders don't stand in the order of their time.
      all.orders.push({
        id,
        no,
        requestNo: no,
        personId,
        anchorId,
        tier,
        isRenewal: false,
        at,
        from: at,
        until,
      });
    }
  }
  return all;
});
