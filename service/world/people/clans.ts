/*
 * Deals anchors who have rooms out at random to up to four chiefs, who have none.
 */
import { rooms } from '../live/rooms';
import { worldPart } from '../world';
import { people } from './people';

export interface BoundAnchor {
  anchorId: string;
  since: number;
}

/** The anchors who belong to a clan, by its chief's id. */
export const clans = worldPart('clans', ({ world, random }) => {
  const anchors = random.shuffled([...world.get(rooms).values()].map(({ anchorId }) => anchorId));
  const chiefs = random.shuffled([...world.get(people).keys()].filter((id) => !anchors.includes(id)));
  // Splicing takes the anchors off the shared list, so nobody is in two clans; a late clan may get
  // fewer.
  const bound = (): BoundAnchor[] =>
    anchors.splice(0, random.int(3, 24)).map((anchorId) => ({
      anchorId,
      since: world.birth - random.int(1, 300) * 86_400_000,
    }));
  return new Map(chiefs.slice(0, 4).map((chiefId) => [chiefId, bound()]));
});
