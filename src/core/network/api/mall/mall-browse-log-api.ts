import { isJsonObject } from '../../../json/json-object';
import { many, type RecordOf, record, text } from '../../../json/record';
import { strictField } from '../../../json/strict-field';
import { type ApiOf, get, post, remove } from '../endpoint';

/** A product that the user has looked at. */
export const MallProdBrowseLogItemDto = record({
  prodBrowseLogId: text,
  browseTime: text,
  prodId: text,
  pic: text,
  prodName: text,
  price: (value) => (typeof value === 'number' ? value : 0),
});
export type MallProdBrowseLogItemDto = RecordOf<typeof MallProdBrowseLogItemDto>;

export interface MallProdBrowseLogPageDto {
  readonly records: readonly MallProdBrowseLogItemDto[];
  readonly total: number;
  readonly current: number;
  readonly pages: number;
}

function readPage(data: unknown): MallProdBrowseLogPageDto {
  const page = isJsonObject(data) ? data : {};
  const records = many(MallProdBrowseLogItemDto)(page.records);
  const count = (key: string, absent: number) => Math.trunc(strictField(page, key, 'number', absent));
  return {
    records,
    total: count('total', records.length),
    current: count('current', 1),
    pages: count('pages', 1),
  };
}

export const mallBrowseLogRows = {
  save: post('/p/prodBrowseLog', { body: ({ prodId }: { prodId: string }) => ({ prodId }) }),
  getPage: get('/p/prodBrowseLog/page', {
    query: ({ current }: { current: number }) => ({ current, size: 20 }),
    read: readPage,
    empty: () => readPage(null),
  }),
  deleteBrowseLogs: remove('/p/prodBrowseLog', {
    skipIf: ({ ids }: { ids: readonly string[] }) => ids.length === 0,
    body: ({ ids }) => ids,
  }),
};

export type MallBrowseLogApi = ApiOf<typeof mallBrowseLogRows>;
