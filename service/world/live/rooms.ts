import { BusinessError } from '../../business-error';
import { roomCover } from '../../pictures/room-cover';
import type { Ids } from '../ids';
import { keepApart } from '../keep-apart';
import { newIds } from '../new-ids';
import { people } from '../people/people';
import { type World, worldPart } from '../world';

/** What live rooms are about. Code 0 is the outdoors, to which the app asks for a statement first. */
export const liveTypes = [
  { code: 1, label: '唱歌', theme: 'singing' },
  { code: 2, label: '跳舞', theme: 'dancing' },
  { code: 3, label: '聊天', theme: 'talking' },
  { code: 4, label: '游戏', theme: 'gaming' },
  { code: 5, label: '美食', theme: 'cooking' },
  { code: 6, label: '手作', theme: 'crafts' },
  { code: 0, label: '户外', theme: 'outdoor' },
] as const;

/** The kinds of news from a room. Each is counted by itself, so that whoever hears an old one knows it. */
export const newsKinds = [
  'metrics',
  'heat',
  'roomState',
  'session',
  'mediaHealth',
  'audienceState',
  'playbackSource',
] as const;
export type NewsKind = (typeof newsKinds)[number];

const firstNews = () => Object.fromEntries(newsKinds.map((kind) => [kind, 1])) as Record<NewsKind, number>;

export interface Room {
  /** Its anchor's id. */
  id: string;
  anchorId: string;
  /** Its group at the messaging cloud, whose id says nothing of the room's: nobody can take one for the other. */
  channelId: string;
  title: string;
  notice: string;
  /** A path on the files' address. */
  cover: string;
  /** The code of one of the live types. */
  category: number;
  heat: number;
  /** When the anchor went live last, in milliseconds; 0 for never. */
  startedAt: number;
  news: Record<NewsKind, number>;
}

const titles: Record<(typeof liveTypes)[number]['theme'], readonly string[]> = {
  singing: [
    '深夜点歌台，今晚唱给你听',
    '吉他弹唱｜慢慢唱慢慢聊',
    '老歌新唱，进来坐坐',
    '新人开播，求个小心心',
    '民谣专场，窗外在下雨',
    '粤语金曲点唱中',
    '治愈系女声陪你下班',
    '练了一周的新歌首唱',
  ],
  dancing: [
    '零基础跟我跳，十分钟出汗',
    '古典舞基本功日常',
    '今晚街舞 battle',
    '一起动起来，不许躺平',
    '国风舞蹈换装中',
    '舞蹈房下课后的加练',
    '爵士新编舞首秀',
    '妈妈们的广场舞课堂',
  ],
  talking: [
    '睡前聊聊，今天过得好吗',
    '树洞时间，只听不劝',
    '一个人吃饭的进来搭个伴',
    '聊聊你坚持最久的一件事',
    '异地的朋友报个到',
    '读几封大家的来信',
    '下班路上，陪你走一段',
    '深夜电台｜晚安故事',
  ],
  gaming: [
    '单排上分，输了唱歌',
    '双人闯关找搭子',
    '种田游戏佛系直播',
    '恐怖游戏胆小勿入',
    '带新人过副本，不骂人',
    '怀旧像素游戏通关中',
    '休闲小游戏一起猜',
    '今晚必通最终关',
  ],
  cooking: [
    '外婆的红烧肉，手把手教',
    '一人食｜二十分钟晚餐',
    '烤个面包，满屋子香',
    '深夜炸鸡，谁还没睡',
    '家常川菜，微辣警告',
    '今天包三百个饺子',
    '减脂餐也可以很好吃',
    '糖水铺子开张啦',
  ],
  crafts: [
    '手织围巾第八天',
    '捏一只和你家一样的猫',
    '水彩花卉，零基础可学',
    '旧毛衣改造现场',
    '木勺制作，听刨花的声音',
    '串珠小铺，现场挑珠子',
    '滴胶小夜灯制作中',
    '给大家画头像',
  ],
  outdoor: [
    '海边等日出',
    '徒步进村，听溪水声',
    '带你逛古镇夜市',
    '骑行环湖第三天',
    '钓鱼佬永不空军',
    '山顶露营，风很温柔',
    '赶海啦，今天退大潮',
    '陪我遛狗吹海风',
  ],
};

/** Before the title of a room that is about to end. */
export const GOODBYE = '马上下播｜';

const notices = [
  '欢迎新来的朋友，点个关注不迷路～',
  '文明聊天，友善发言，爱你们哟。',
  '每晚八点开播，周三休息。',
  '礼物随缘，陪伴最重要。',
  '点歌请发弹幕，按顺序来哦。',
  '不加私人联系方式，谨防受骗。',
  '今天的目标：让大家都笑一笑。',
];

const channelOf = (ids: Ids) => `live_${ids.next()}`;

/** Null for an anchor who has never been live. */
export function roomOf(world: World, anchorId: string): Room | null {
  return world.get(rooms).get(anchorId) ?? null;
}

/** The room of somebody who hasn't been live yet. */
export function openRoom(world: World, anchorId: string): Room {
  const channelId = channelOf(world.get(newIds));
  const empty = { title: '', notice: '', cover: '', category: 1, heat: 0, startedAt: 0, news: firstNews() };
  const room: Room = { id: anchorId, anchorId, channelId, ...empty };
  world.get(rooms).set(room.id, room);
  return room;
}

/** All live rooms by id, each with an anchor of its own. Most are live. */
export const rooms = worldPart('rooms', ({ world, random, ids }) => {
  const anchors = random.shuffled([...world.get(people).values()]);
  const plans = random.shuffled(
    liveTypes.flatMap((type) => titles[type.theme].map((title) => ({ type, title }))),
  );
  const all = plans.map(({ type, title }, at): Room => {
    const anchor = anchors[at];
    if (!anchor) throw new Error('There are more rooms than people');
    return {
      id: anchor.id,
      anchorId: anchor.id,
      channelId: channelOf(ids),
      title,
      notice: random.pick(notices),
      cover: roomCover.path(type.theme, `${anchor.sex}-${anchor.id}`),
      category: type.code,
      heat: Math.floor(80 + 60_000 * random.next() ** 4),
      startedAt: world.birth - random.int(3, 300) * 60_000,
      news: firstNews(),
    };
  });
  // The hottest stand first: there each shows something else than its neighbours. Outdoors comes last, since the app asks
  // for a statement first.
  const heats = all.map(({ heat }) => heat).sort((a, b) => b - a);
  const indoorsFirst = all.toSorted((a, b) => Number(a.category === 0) - Number(b.category === 0));
  const inOrder = keepApart(indoorsFirst, liveTypes.length - 1, ({ category }) => String(category));
  for (const [at, room] of inOrder.entries()) room.heat = heats[at] as number;
  return new Map(all.map((room) => [room.id, room]));
});

export function findRoom(world: World, id: string): Room {
  const room = world.get(rooms).get(id);
  if (!room) throw new BusinessError('404', '直播间不存在');
  return room;
}

export function ownRoomOf(world: World, anchorId: string): Room {
  const room = roomOf(world, anchorId);
  if (!room) throw new BusinessError('404', '你还没有直播间');
  return room;
}
