import { happenings } from '../happenings';
import { rooms } from '../live/rooms';
import { type World, worldPart } from '../world';
import { anchorAuths } from './anchor-auths';
import { type Person, people } from './people';

export interface Level {
  level: number;
  name: string;
  /** The growth at which it begins. */
  from: number;
}

/** A ladder: each step is somewhat longer than the one before. */
export function ladder(steps: number, first: number, names: readonly string[]): readonly Level[] {
  return Array.from({ length: steps }, (_, at) => ({
    level: at + 1,
    name: `${names[Math.floor((at / steps) * names.length)]}${['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'Ⅴ', 'Ⅵ'][at % 6]}`,
    from: Math.round((first * at * (at + 1)) / 20) * 10,
  }));
}

export const userLadder = ladder(60, 100, ['新芽', '微光', '繁星', '皓月', '朝阳', '银河']);
export const anchorLadder = ladder(30, 2_000, ['练习生', '新声', '亮嗓', '人气', '闪耀']);

export const nextOf = (all: readonly Level[], { level }: Level): Level | null => all[level] ?? null;

/** How much everybody has grown, by person: users as `level` of people says, anchors as their rooms are liked. */
export const growth = worldPart('growth', ({ world, random }) => {
  const inside = (all: readonly Level[], level: number) => {
    const from = all[level - 1]?.from ?? 0;
    return random.int(from, (all[level]?.from ?? from + 1) - 1);
  };
  const users = [...world.get(people).values()].map(
    ({ id, level }) => [id, inside(userLadder, level)] as const,
  );
  const anchors = [...world.get(rooms).values()].map(({ anchorId, heat }) => {
    const level = Math.min(1 + Math.floor(Math.sqrt(heat) / 9), anchorLadder.length);
    return [anchorId, inside(anchorLadder, level)] as const;
  });
  return { users: new Map(users), anchors: new Map(anchors) };
});

export function levelAt(all: readonly Level[], total: number): Level {
  return all.findLast(({ from }) => from <= total) ?? (all[0] as Level);
}

/** Null for who isn't an anchor. Whoever has just become one stands on the first step. */
export function anchorLevelOf(world: World, personId: string): Level | null {
  if (!world.get(anchorAuths).admits(personId)) return null;
  return levelAt(anchorLadder, world.get(growth).anchors.get(personId) ?? 0);
}

/** The user has done something for which one grows; the level follows. */
export function growBy(world: World, person: Person, amount: number): void {
  const { users } = world.get(growth);
  const total = (users.get(person.id) ?? 0) + amount;
  users.set(person.id, total);
  const to = levelAt(userLadder, total);
  const isHigher = to.level > person.level;
  person.level = to.level;
  if (isHigher) world.get(happenings).tell('userRose', { personId: person.id, to });
}
