import { readFileSync } from 'node:fs';
import { worldPart } from '../world';

export interface Area {
  id: number;
  name: string;
  /** 1 a province, 2 a city, 3 a district. */
  level: number;
  /** 0 for a province. */
  parentId: number;
}

/** The country as it is divided: a province, then a line for each of its cities, `name: its districts`. */
const lines = readFileSync(new URL('areas.txt', import.meta.url), 'utf8')
  .trimEnd()
  .split('\n');

/** Where parcels can go. A municipality has one city, which has its name. */
export const areas = worldPart('areas', () => {
  const all: Area[] = [];
  const within = new Map<number, number>();
  const add = (level: number, parentId: number, name: string): number => {
    const at = (within.get(parentId) ?? 0) + 1;
    within.set(parentId, at);
    const id = parentId + at * 100 ** (3 - level) + (level === 1 ? 100_000 : 0);
    all.push({ id, name, level, parentId });
    return id;
  };
  let province = 0;
  for (const line of lines) {
    const [name = '', districts] = line.trim().split(': ');
    if (!districts) province = add(1, 0, name);
    else {
      const city = add(2, province, name);
      for (const district of districts.split(' ')) add(3, city, district);
    }
  }
  return all;
});
