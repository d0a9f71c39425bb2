import { clock } from '@/core/async/clock';
import { giftPicture } from '../../pictures/gift';
import type { Random } from '../../random';
import { follows } from '../community/follows';
import { worldPart } from '../world';
import { broadcasts } from './broadcasts';
import { rooms } from './rooms';

export const giftCategories = [
  { code: 'hot', name: '热门' },
  { code: 'fun', name: '趣味' },
  { code: 'privilege', name: '真爱团' },
  { code: 'luxury', name: '豪华' },
  { code: 'exclusive', name: '星空' },
] as const;

export interface Gift {
  id: string;
  name: string;
  /** In diamonds. */
  price: number;
  picture: string;
  category: (typeof giftCategories)[number]['code'];
  /** Only members of the anchor's fan club from this level on may send it; 0 for everybody. */
  clubLevel: number;
  /** A word on it, and its colour. */
  tag: readonly [text: string, colour: string] | null;
  /** What plays over the whole screen, and how long it is: a clip's path on the files' address, or a film of the app's own. */
  effect: { clip: string; seconds: number } | null;
}

export interface SentGift {
  id: string;
  gift: Gift;
  count: number;
  senderId: string;
  anchorId: string;
  roomId: string;
  /** The broadcast's id; empty for one that is long over. */
  recordId: string;
  at: number;
}

export const diamondsOf = ({ gift, count }: SentGift): number => gift.price * count;

export const giftSpending = (sent: SentGift) =>
  ({
    bizType: 'gift_send',
    bizNo: sent.id,
    personId: sent.senderId,
    anchorId: sent.anchorId,
    diamonds: diamondsOf(sent),
    remark: `${sent.gift.name}×${sent.count}`,
    at: sent.at,
  }) as const;

type Theme = Parameters<typeof giftPicture.path>[0];

const hot = ['热', '#FF5401'] as const;
const fresh = ['新', '#8D4FE8'] as const;

const catalogue: readonly [
  Theme,
  name: string,
  price: number,
  Gift['category'],
  Gift['tag']?,
  clubLevel?: number,
][] = [
  ['heart', '小心心', 1, 'hot', hot],
  ['rose', '玫瑰', 5, 'hot'],
  ['lollipop', '棒棒糖', 9, 'hot'],
  ['coffee', '暖手咖啡', 19, 'hot'],
  ['balloon', '心愿气球', 52, 'hot', hot],
  ['bear', '抱抱熊', 99, 'hot'],
  ['cake', '生日蛋糕', 199, 'hot'],
  ['melon', '西瓜', 3, 'fun'],
  ['ice-cream', '三球冰淇淋', 9, 'fun'],
  ['soda', '橘子汽水', 15, 'fun', fresh],
  ['wand', '魔法棒', 29, 'fun'],
  ['popper', '开心礼花', 66, 'fun'],
  ['cat', '喵喵', 88, 'fun'],
  ['rainbow', '彩虹', 128, 'fun'],
  ['light-stick', '真爱灯牌', 1, 'privilege', null, 1],
  ['badge', '团徽', 20, 'privilege', null, 2],
  ['letter', '一封情书', 52, 'privilege', null, 3],
  ['wings', '守护之翼', 520, 'privilege', null, 5],
  ['ring', '钻戒', 999, 'luxury'],
  ['crown', '皇冠', 1_314, 'luxury', hot],
  ['car', '粉红跑车', 2_888, 'luxury'],
  ['yacht', '扬帆起航', 5_200, 'luxury'],
  ['rocket', '火箭', 8_888, 'luxury'],
  ['castle', '梦幻城堡', 13_140, 'luxury'],
  ['moon', '月亮船', 520, 'exclusive', fresh],
  ['planet', '小行星', 1_888, 'exclusive'],
  ['meteors', '流星雨', 3_344, 'exclusive'],
  ['bouquet', '花束', 131, 'hot', fresh],
  ['crane', '纸鹤', 33, 'fun'],
  ['heart-shot', '发射爱心', 99, 'fun'],
  ['bunny', '比心兔兔', 166, 'fun', fresh],
];

/** The great gifts have a clip; its length in seconds. */
const clips: Partial<Record<Theme, number>> = { rocket: 5, car: 4, castle: 6, meteors: 5 };
/** What the app itself can play. */
const ownFilms: Partial<Record<Theme, string>> = {
  bouquet: 'huashu',
  crane: 'zhihe',
  'heart-shot': 'fashe_aixin',
  bunny: 'bixin_tutu',
};

function effectOf(theme: Theme): Gift['effect'] {
  const seconds = clips[theme];
  if (seconds) return { clip: `/clips/gift-${theme}.mp4`, seconds };
  const film = ownFilms[theme];
  return film ? { clip: `assets/pag/live_gift/${film}.pag`, seconds: 4 } : null;
}

/** All gifts by id, in the order in which they are offered. */
export const gifts = worldPart('gifts', ({ ids }) => {
  const all = catalogue.map(([theme, name, price, category, tag = null, clubLevel = 0]): Gift => {
    const picture = giftPicture.path(theme, 1);
    return { id: ids.next(), name, price, picture, category, clubLevel, tag, effect: effectOf(theme) };
  });
  return new Map(all.map((gift) => [gift.id, gift]));
});

/** Mostly small ones; now and then somebody makes an evening. */
function someGift(random: Random, choice: readonly Gift[]): Gift {
  return choice[Math.floor(choice.length * random.next() ** 3)] as Gift;
}

/** What has been given in the live rooms, the last one last: to those who are live now, and to all in the weeks before. */
export const sentGifts = worldPart('sentGifts', ({ world, random, ids }) => {
  const choice = [...world.get(gifts).values()]
    .filter(({ clubLevel, price }) => clubLevel === 0 && price < 2_000)
    .sort((a, b) => a.price - b.price);
  const all: SentGift[] = [];
  const give = (senderId: string, anchorId: string, roomId: string, recordId: string, at: number) => {
    const gift = someGift(random, choice);
    const count = gift.price < 30 ? random.pick([1, 1, 1, 5, 10]) : 1;
    all.push({ id: ids.next(), gift, count, senderId, anchorId, roomId, recordId, at });
  };
  for (const { id, anchorId } of world.get(rooms).values())
    for (const [fanId] of random
      .shuffled(world.get(follows).followersOf(anchorId))
      .slice(0, random.int(4, 16)))
      give(fanId, anchorId, id, '', world.birth - random.int(6 * 60, 40 * 24 * 60) * 60_000);
  for (const { id, room, audience } of world.get(broadcasts).all())
    for (const [viewerId, { since }] of audience)
      if (random.chance(0.3)) give(viewerId, room.anchorId, room.id, id, random.int(since, world.birth));
  return all.sort((a, b) => a.at - b.at);
});

/** How many diamonds each has given of those gifts that count, by id. */
export function givenBy(all: readonly SentGift[], counts: (sent: SentGift) => boolean): Map<string, number> {
  const given = new Map<string, number>();
  for (const sent of all)
    if (counts(sent)) given.set(sent.senderId, (given.get(sent.senderId) ?? 0) + diamondsOf(sent));
  return given;
}

const DAY = 86_400_000;
const days = new Map([
  [1, 1],
  [2, 7],
  [3, 30],
]);

/** Since when a rank of the day (1), the week (2) or the month (3) counts: back from now, so that none is ever empty. */
export const rankedSince = (periodType: number): number => clock.now() - (days.get(periodType) ?? 30) * DAY;
