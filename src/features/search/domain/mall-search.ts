import type { ProductSearch } from '@/core/network/api/mall/prods-api';

export type MallSearchSort = 'all' | 'sales' | 'cheap' | 'dear';

export interface MallSearchFilter {
  readonly inStockOnly: boolean;
  /** As they were typed; what is no price narrows nothing. */
  readonly minPrice: string;
  readonly maxPrice: string;
}

export const noFilter: MallSearchFilter = { inStockOnly: false, minPrice: '', maxPrice: '' };

export const isFiltering = ({ inStockOnly, minPrice, maxPrice }: MallSearchFilter) =>
  inStockOnly || minPrice !== '' || maxPrice !== '';

/** What is asked for; with another question the list is another one. */
export interface MallSearch extends MallSearchFilter {
  readonly keyword: string;
  readonly sort: MallSearchSort;
}

const codes: Readonly<Record<MallSearchSort, number | undefined>> = {
  all: undefined,
  sales: 2,
  dear: 4,
  cheap: 5,
};

export const asked = (search: MallSearch, current: number): ProductSearch => ({
  current,
  keyword: search.keyword,
  sort: codes[search.sort],
  ...(search.inStockOnly && { hasStock: true }),
  minPrice: search.minPrice,
  maxPrice: search.maxPrice,
});

/** A later page may hold what belongs before an earlier one. What costs the same stays as it came. */
export function inOrder<P extends { readonly price: number }>(
  products: readonly P[],
  sort: MallSearchSort,
): readonly P[] {
  if (sort !== 'cheap' && sort !== 'dear') return products;
  const way = sort === 'cheap' ? 1 : -1;
  return products.toSorted((a, b) => way * (a.price - b.price));
}

/** Words that many search for, as far as they have to do with what is being typed. */
export function suggestionsFor(
  typed: string,
  words: readonly { readonly title: string; readonly content: string }[],
): readonly string[] {
  const query = typed.trim().toLowerCase();
  if (!query) return [];
  const fitting = words.filter(({ title, content }) =>
    [title, content].some((word) => word.toLowerCase().includes(query)),
  );
  return [...new Set(fitting.map(({ title, content }) => content || title).filter(Boolean))];
}
