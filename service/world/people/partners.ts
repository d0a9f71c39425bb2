import { worldPart } from '../world';
import { people } from './people';

export interface Partner {
  /** Whom they have brought here, by id. */
  team: readonly string[];
  /** All that was ever earned, what waits for a higher level, and what could be taken out at first; in fen. */
  earned: number;
  frozen: number;
  withdrawable: number;
}

/** People who get a share of what others spend, by id. */
export const partners = worldPart('partners', ({ world, random }) => {
  const everybody = random.shuffled([...world.get(people).keys()]);
  const chosen = everybody.slice(0, 16).map((personId): [string, Partner] => {
    const withdrawable = random.int(50, 4_000) * 100;
    // Three tenths wait for the next level.
    const frozen = Math.round((withdrawable * 3) / 7);
    const earned = withdrawable + frozen + random.int(0, 9_000) * 100;
    const team = random.shuffled(everybody.slice(16)).slice(0, random.int(3, 40));
    return [personId, { team, earned, frozen, withdrawable }];
  });
  return new Map(chosen);
});
