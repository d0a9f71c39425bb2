/*
 * Searches teen videos and fetches their details and play sources as typed records. `apiOf` makes
 * a method of each row, which passes the answer's data to `read`; without data `empty` reads an
 * empty object, so the result has the same fields either way.
 */
import { asJsonObject } from '../../../json/json-object';
import { filled, from, intOrNull, type RecordOf, record, text } from '../../../json/record';
import { provide } from '../../../state/provider';
import { EsPage } from '../../es-page';
import { type ApiOf, apiOf, get } from '../endpoint';

/**
 * Shared by the three records below. The second spelling is a key of the answer, so correcting it
 * would lose covers sent under it.
 */
const coverUrl = from(['coverUrl', 'converUrl'], text);

export const TeenVideoListItemDto = record({ videoId: text, videoName: text, coverUrl });
export type TeenVideoListItemDto = RecordOf<typeof TeenVideoListItemDto>;

export const TeenVideoDetailDto = record({ videoId: text, videoName: text, content: text, coverUrl });
export type TeenVideoDetailDto = RecordOf<typeof TeenVideoDetailDto>;

export const TeenVideoPlaySourceDto = record({
  title: text,
  coverUrl,
  appId: intOrNull,
  fileId: filled,
  psign: filled,
  encryptType: filled,
});
export type TeenVideoPlaySourceDto = RecordOf<typeof TeenVideoPlaySourceDto>;

/** Lessons for the youth mode. */
const rows = {
  search: get('/p/teen-video/search', {
    // The caller turns the pages here. Naming the two fields keeps whatever else the argument
    // holds out of the address.
    query: ({ current, size }: { current: number; size: number }) => ({ current, size }),
    read: (data) => EsPage.fromJson(asJsonObject(data), TeenVideoListItemDto.fromJson),
    empty: () => EsPage.fromJson({}, TeenVideoListItemDto.fromJson),
  }),
  getDetail: get('/p/teen-video/detail/{videoId}', {
    read: TeenVideoDetailDto.fromJson,
    empty: () => TeenVideoDetailDto.fromJson({}),
  }),
  getPlaySource: get('/p/teen-video/playSource/{videoId}', {
    read: TeenVideoPlaySourceDto.fromJson,
    empty: () => TeenVideoPlaySourceDto.fromJson({}),
  }),
};

export type TeenVideoApi = ApiOf<typeof rows>;

export const teenVideoApiProvider = provide('teenVideoApiProvider', (ref): TeenVideoApi => apiOf(ref, rows), {
  keep: 'app',
});
