import type { Gift } from './gift';

/** One tab of the gift sheet. */
export interface GiftCategory {
  readonly id: number;
  readonly name: string;
  readonly code: string;
  readonly sortOrder: number;
}

/** What can be given in a room. The gifts stand category after category, as the service sent them. */
export interface GiftCatalog {
  readonly categories: readonly GiftCategory[];
  readonly gifts: readonly Gift[];
}

export const emptyCatalog: GiftCatalog = { categories: [], gifts: [] };
