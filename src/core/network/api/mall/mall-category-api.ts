import { isJsonObject } from '../../../json/json-object';
import { many, type RecordOf, record, trimmed } from '../../../json/record';
import { type ApiOf, get } from '../endpoint';

export const MallCategoryDto = record({ categoryId: trimmed, categoryName: trimmed });
export type MallCategoryDto = RecordOf<typeof MallCategoryDto>;

export const mallCategoryRows = {
  /** The shop's topmost categories; they come as a list or inside an object. */
  getCategoryInfo: get('/category/categoryInfo', {
    query: () => ({ parentId: '' }),
    read: (data) => many(MallCategoryDto)(isJsonObject(data) ? data.categoryInfo : data),
    empty: () => [],
  }),
};

export type MallCategoryApi = ApiOf<typeof mallCategoryRows>;
