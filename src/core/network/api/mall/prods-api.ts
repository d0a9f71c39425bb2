/*
 * Describes the calls for products, reviews and searches, and brings the differing answers of the
 * searches into one shape, MallProductPageResult. An answer passes through `searched`, or through
 * the reader of getRenovationPage, and then through `found`, which mends the page numbers; where
 * there is no page to read, `nothingFound` stands in. Lists therefore get a page in either case,
 * while a product or its reviews may come back as null.
 */
import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { intOr, many, one, type RecordOf, record, text } from '../../../json/record';
import { type ApiOf, get, post } from '../endpoint';
import { MallProdCommDataDto, parseMallProdCommPage } from './mall-prod-comm-dto';
import { MallProductDetailDto } from './mall-product-detail-dto';
import { MallProductListItemDto } from './mall-product-list-item-dto';

export interface MallProductPageResult {
  readonly current: number;
  readonly pages: number;
  readonly products: readonly MallProductListItemDto[];
}

export interface ProductSearch {
  readonly current: number;
  readonly keyword: string;
  readonly hasStock?: boolean;
  /** As the user typed them; what is no price is left out. */
  readonly minPrice?: string;
  readonly maxPrice?: string;
  readonly sort?: number;
  readonly userId?: string;
}

export const MallHotSearchItem = record({ title: text, content: text });
export type MallHotSearchItem = RecordOf<typeof MallHotSearchItem>;

/** A search answers in groups, of which the first holds what was found. */
const MallSearchProductPageDto = record({
  records: many(record({ products: many(MallProductListItemDto) })),
  current: intOr(1),
  pages: intOr(1),
});

const MallRenovationProductPageDto = record({
  records: many(MallProductListItemDto),
  current: intOr(1),
  pages: intOr(1),
});

/**
 * The part of a query that reading needs again: the page asked for, in case the answer doesn't
 * give a usable one.
 */
interface Asked {
  readonly current: number;
}

/**
 * Says that there is one page, the least that `found` gives as well.
 */
const nothingFound = ({ current }: Asked): MallProductPageResult => ({ current, pages: 1, products: [] });

/**
 * Only the first group is read; an answer without groups gives an empty list but keeps its page
 * numbers.
 */
const searched = (data: unknown, asked: Asked): MallProductPageResult => {
  const page = one(MallSearchProductPageDto)(data);
  return page ? found(page, page.records[0]?.products ?? [], asked) : nothingFound(asked);
};

function found(
  { current, pages }: Omit<MallProductPageResult, 'products'>,
  products: MallProductPageResult['products'],
  asked: Asked,
): MallProductPageResult {
  // Zero and negative numbers are replaced: if page 3 was asked for and the answer says current 0
  // and pages 0, the result is page 3 of 1.
  return { current: current > 0 ? current : asked.current, pages: pages > 0 ? pages : 1, products };
}

/**
 * Takes digits with an optional fraction and gives them back as text, so ' 12.50 ' becomes '12.50'
 * with its last zero. '1e5', '.5', '-3' and an empty field give undefined, which drops the
 * parameter from the query.
 */
const price = (typed = '') => (/^\d+(?:\.\d+)?$/.test(typed.trim()) ? typed.trim() : undefined);

/** Products, their reviews, and every list of the shop that is a search. */
export const prodsRows = {
  getProdInfo: get('/prod/prodInfo', {
    query: ({ prodId }: { prodId: string }) => ({ prodId, addrId: 0 }),
    read: one(MallProductDetailDto),
  }),
  getProdCommData: get('/prod/prodCommData', {
    query: ({ prodId, stationId = '' }: { prodId: string; stationId?: string }) => ({ prodId, stationId }),
    read: one(MallProdCommDataDto),
  }),
  getProdCommPageByProd: get('/prod/prodCommPageByProd', {
    query: (ask: { prodId: string; current: number; evaluate: number; stationId?: string }) => ({
      prodId: ask.prodId,
      current: ask.current,
      size: 10,
      evaluate: ask.evaluate,
      stationId: ask.stationId ?? '',
    }),
    // An answer that is no object gives null, not an empty page.
    read: (data) => (isJsonObject(data) ? parseMallProdCommPage(data) : null),
  }),
  submitProdComm: post('/p/prodComm', {
    happensOnce: true,
    // The service gets a bare list of reviews.
    body: ({ reviews }: { reviews: readonly JsonObject[] }) => reviews,
    digits: ['orderItemId'],
    digitsIfWhole: ['prodId'],
  }),
  getGuessYouLikePage: get('/search/page', {
    query: () => ({ current: 1, size: 10, sort: 27, needActivity: 1 }),
    // The query takes no page number and asks for page 1, so the reader is given the same 1 to
    // fall back on. Change both together.
    read: (data) => searched(data, { current: 1 }),
    empty: () => nothingFound({ current: 1 }),
  }),
  getHotSalesPage: get('/search/page', {
    // An empty userId becomes undefined, as an empty text would still be sent as a parameter
    // without a value.
    query: ({ current, size, userId }: { current: number; size: number; userId?: string }) => ({
      current,
      size,
      sort: 2,
      orderBy: 1,
      isActive: 1,
      needActivity: 1,
      userId: userId || undefined,
    }),
    read: searched,
    empty: nothingFound,
  }),
  searchProductPage: get('/search/page', {
    contentType: null,
    // hasStock is passed on as it is, because false and undefined differ: the first is sent, the
    // second left out. userId is dropped when empty, and the prices when they aren't numbers.
    query: (search: ProductSearch) => ({
      current: search.current,
      size: 20,
      keyword: search.keyword,
      orderBy: 0,
      isAllProdType: true,
      isActive: 1,
      needActivity: 1,
      userId: search.userId || undefined,
      sort: search.sort,
      hasStock: search.hasStock,
      minPrice: price(search.minPrice),
      maxPrice: price(search.maxPrice),
    }),
    read: searched,
    empty: nothingFound,
  }),
  /** The products of a category, or of all. */
  getRenovationPage: get('/search/renovationPage', {
    query: ({ current, primaryCategoryId = '' }: { current: number; primaryCategoryId?: string }) => ({
      current,
      size: 20,
      sort: 0,
      orderBy: 1,
      isAllProdType: true,
      isActive: 1,
      showSpuType: 1,
      esRenovationSpuSort: 0,
      esTimeRange: 0,
      primaryCategoryId: primaryCategoryId.trim() || undefined,
    }),
    // Here the records are the products themselves, not groups of them, so `searched` can't read
    // this answer.
    read: (data, asked): MallProductPageResult => {
      const page = one(MallRenovationProductPageDto)(data);
      return page ? found(page, page.records, asked) : nothingFound(asked);
    },
    empty: nothingFound,
  }),
  getHotSearch: get('/search/hotSearch', {
    query: () => ({ type: 1 }),
    read: many(MallHotSearchItem),
    empty: () => [],
  }),
};

export type ProdsApi = ApiOf<typeof prodsRows>;
