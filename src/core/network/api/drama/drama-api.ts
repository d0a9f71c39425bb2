/*
 * Fetches drama categories, search results, details, episodes and play sources as typed records.
 * `apiOf` turns the table of rows into the methods callers use: each one fills in its path, sends
 * the request and gives the answer's data to the row's `read`. An answer without data goes to
 * `empty` instead, which builds the same shape, so callers needn't check for null.
 */
import { asJsonObject } from '../../../json/json-object';
import {
  commaList,
  flag,
  from,
  int,
  type RecordOf,
  type RecordReader,
  real,
  record,
  text,
} from '../../../json/record';
import { provide } from '../../../state/provider';
import { EsPage } from '../../es-page';
import { type ApiOf, apiOf, get } from '../endpoint';
import { DramaPlaySourceDto } from './drama-play-source-dto';

export const DramaCategoryDto = record({ categoryId: text, categoryName: text });
export type DramaCategoryDto = RecordOf<typeof DramaCategoryDto>;

export const DramaListItemDto = record({
  videoId: text,
  videoName: text,
  coverUrl: from(['coverUrl', 'converUrl'], text),
  /** How many episodes there are. */
  episode: int,
  /** 1: all of them. */
  serializeStatus: int,
  heatNum: int,
});
export type DramaListItemDto = RecordOf<typeof DramaListItemDto>;

export const DramaDetailDto = record({
  videoId: text,
  // A list or a single text will do; anything else, null included, gives an empty list rather than
  // an error.
  categoryIds: (value): readonly string[] =>
    Array.isArray(value) ? value.map(text) : typeof value === 'string' ? commaList(value) : [],
  videoName: text,
  content: text,
  coverUrl: text,
  episode: int,
  lockType: int,
  serializeStatus: int,
  commentNum: int,
  heatNum: int,
  rating: real,
});
export type DramaDetailDto = RecordOf<typeof DramaDetailDto>;

export const DramaEpisodeDto = record({
  videoFileId: text,
  videoId: text,
  episode: int,
  /** In seconds. */
  duration: real,
  lockType: int,
  /** Whether this user may watch it. */
  isWatch: flag,
});
export type DramaEpisodeDto = RecordOf<typeof DramaEpisodeDto>;

/** Here a list must be one, and a null in it is an empty record. */
function list<T>({ fromJson }: RecordReader<T>) {
  // `fromJson` is taken out of its record and called alone, so it must not depend on `this`.
  return (data: unknown): readonly T[] => {
    if (!Array.isArray(data)) throw new TypeError('Expected an array');
    // A null keeps its place: two items, one of them null, still give two records.
    return data.map((item) => fromJson(item ?? {}));
  };
}

const rows = {
  getCategories: get('/p/video/category/list', { read: list(DramaCategoryDto), empty: () => [] }),
  search: get('/p/video/search', {
    // The page is fixed at 1, so `size` limits how many items a caller can get. A blank
    // `categoryId` becomes undefined, which keeps it out of the address: size 7 with '' asks for
    // `?current=1&size=7`.
    query: ({ size, categoryId }: { size: number; categoryId?: string }) => ({
      current: 1,
      size,
      categoryId: categoryId || undefined,
    }),
    read: (data) => EsPage.fromJson(asJsonObject(data), DramaListItemDto.fromJson),
    // Read from an empty object, so that a missing page has the same fields as one that came.
    empty: () => EsPage.fromJson({}, DramaListItemDto.fromJson),
  }),
  getDetail: get('/p/video/detail/{videoId}', {
    read: DramaDetailDto.fromJson,
    empty: () => DramaDetailDto.fromJson({}),
  }),
  getEpisodes: get('/p/video/episode/{videoId}', { read: list(DramaEpisodeDto), empty: () => [] }),
  getPlaySource: get('/p/video/playSource/{videoFileId}', {
    read: DramaPlaySourceDto.fromJson,
    empty: () => DramaPlaySourceDto.fromJson({}),
  }),
};

export type DramaApi = ApiOf<typeof rows>;

export const dramaApiProvider = provide('dramaApiProvider', (ref): DramaApi => apiOf(ref, rows), {
  keep: 'app',
});
