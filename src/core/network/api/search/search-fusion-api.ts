/*
 * Searches products, dramas, live rooms and users with one request and reads the hits into one
 * kind of record. The query goes out with the trimmed keyword, and read then turns the answer into
 * a page, filling gaps from what was asked.
 */
import { isJsonObject } from '../../../json/json-object';
import { int, intOrNull, many, type RecordOf, real, record, trimmed } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get } from '../endpoint';

export const SearchFusionItemDto = record({
  id: trimmed,
  /** 1 a product, 2 a drama, 3 a live room, 4 a user. */
  dataType: int,
  title: trimmed,
  desc: trimmed,
  cover: trimmed,
  price: real,
  stock: int,
  hot: int,
  ownerId: trimmed,
  ownerName: trimmed,
  /** What only things of its kind have. */
  ext: (value) => (isJsonObject(value) ? value : {}),
});
export type SearchFusionItemDto = RecordOf<typeof SearchFusionItemDto>;

const SearchFusionPageDto = record({
  records: many(SearchFusionItemDto),
  current: intOrNull,
  size: intOrNull,
  total: int,
  pages: int,
});

interface Asked {
  readonly current: number;
  readonly size: number;
  readonly keyword: string;
}

const read = (data: unknown, asked: Asked) => {
  const page = SearchFusionPageDto.fromJson(isJsonObject(data) ? data : {});
  // Only null falls back to what was asked for; a 0 that the service sends stays 0.
  return { ...page, current: page.current ?? asked.current, size: page.size ?? asked.size };
};
/**
 * The const of this name reads a page whose "current" and "size" may be null; the type is the page
 * after they are filled in.
 */
export type SearchFusionPageDto = ReturnType<typeof read>;

const rows = {
  page: get('/p/search/fusion/page', {
    query: ({ current, size, keyword }: Asked) => ({
      current,
      size,
      keyword: keyword.trim() || undefined,
      status: 1,
    }),
    read,
    // Asked for page 3 with size 20, an empty answer still says 3 and 20.
    empty: (asked) => read({}, asked),
  }),
};

export type SearchFusionApi = ApiOf<typeof rows>;

export const searchFusionApiProvider = provide(
  'searchFusionApiProvider',
  (ref): SearchFusionApi => apiOf(ref, rows),
  { keep: 'app' },
);
