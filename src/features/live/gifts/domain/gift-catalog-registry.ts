const CODES = ['hot', 'fun', 'privilege', 'luxury', 'exclusive'] as const;

/** The tabs of the gift sheet, by the service's numbers for them. */
export const GiftCatalogRegistry = {
  codeForCategoryId: (id: number): (typeof CODES)[number] => CODES[id] ?? 'hot',
};
