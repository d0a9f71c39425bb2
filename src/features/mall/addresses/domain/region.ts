import type { MallAreaOption } from '../../shop/domain/address';

export interface MallRegionSelection {
  readonly province: MallAreaOption;
  readonly city: MallAreaOption;
  readonly district: MallAreaOption;
}

/** The areas within another; "0" asks for the provinces. */
export type ListAreas = (parentId: string) => Promise<readonly MallAreaOption[]>;

export interface MallRegionResolveResult {
  readonly selection: MallRegionSelection;
  /** What follows the district, without blanks. */
  readonly remainder: string;
}

/** Finds the region that an address begins with. Null unless it is there down to the district. */
export async function resolveMallRegionFromHint(
  listAreas: ListAreas,
  hint: string,
): Promise<MallRegionResolveResult | null> {
  let rest = hint.replace(/\s+/g, '');
  if (!rest) return null;
  const found: MallAreaOption[] = [];
  for (const level of ['province', 'city', 'district']) {
    const areas = await listAreas(found.at(-1)?.areaId ?? '0');
    const [area, length] = longestPrefix(rest, areas);
    // The one city of a municipality is rarely written out.
    const chosen = area ?? (level === 'city' && areas.length === 1 ? areas[0] : undefined);
    if (!chosen) return null;
    found.push(chosen);
    rest = rest.slice(length);
  }
  const [province, city, district] = found as [MallAreaOption, MallAreaOption, MallAreaOption];
  return { selection: { province, city, district }, remainder: rest };
}

function longestPrefix(
  text: string,
  areas: readonly MallAreaOption[],
): [area: MallAreaOption | undefined, length: number] {
  let best: [MallAreaOption | undefined, number] = [undefined, 0];
  for (const area of areas) {
    const length = Math.max(
      0,
      ...waysToWrite(area.areaName).map((name) => (text.startsWith(name) ? name.length : 0)),
    );
    if (length > best[1]) best = [area, length];
  }
  return best;
}

const AUTONOMOUS = /(?:壮族自治区|回族自治区|维吾尔自治区|自治区)$/;

/** 广东省 is also 广东, 南山区 also 南山; but a district of two letters keeps its last. */
function waysToWrite(areaName: string): readonly string[] {
  const name = areaName.trim();
  const ways = [name, name.replace(AUTONOMOUS, '')];
  if (/.[省市州盟县]$/.test(name) || /..区$/.test(name)) ways.push(name.slice(0, -1));
  return ways.filter(Boolean);
}
