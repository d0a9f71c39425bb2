import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { jsonParseDoubleOrNull } from '../../../json/json-readers';
import {
  each,
  type FieldReader,
  from,
  int,
  intOr,
  intOrNull,
  type RecordOf,
  record,
  trimmed,
  trimmedFlag,
} from '../../../json/record';

const realOr = (fallback: number) => (value: unknown) => jsonParseDoubleOrNull(value) ?? fallback;

/** What is shown when so many of a gift are sent. */
export const GiftEffectConfigResVo = record({
  effectId: trimmed,
  /** 1 for an animation over the whole screen, 2 for one without a file. */
  effectType: int,
  effectName: trimmed,
  /** In seconds. */
  displayDuration: intOr(4),
  /** From how many gifts on, and up to how many. */
  triggerCondition: trimmed,
  /** Where the animation's file is. */
  effectConfig: trimmed,
  sortOrder: int,
  status: intOr(1),
});
export type GiftEffectConfigResVo = RecordOf<typeof GiftEffectConfigResVo>;

const GiftRow = record({
  giftId: trimmed,
  /** In diamonds. */
  price: (value) => Math.trunc(jsonParseDoubleOrNull(value) ?? 0),
  giftName: trimmed,
  status: intOr(1),
  coverImgUrl: trimmed,
  svgaUrl: trimmed,
  categoryId: int,
  growthValue: int,
  growthMultiplier: realOr(1),
  heatWeight: realOr(1),
  requireFanClub: trimmedFlag,
  requiredLevel: from(['requiredLevel', 'fanClubLevelMin'], int),
  locked: trimmedFlag,
  /** 2 for a gift that only members of the fan club send. */
  lockedReason: int,
  badgeType: trimmed,
  tagText: trimmed,
  tagColor: trimmed,
  effectList: each(GiftEffectConfigResVo),
});

export interface GiftConfigResVo extends RecordOf<typeof GiftRow> {
  readonly categoryCode: string;
  readonly categoryName: string;
}

const category = {
  /** Null where the category's place among the others stands for it. */
  categoryId: intOrNull,
  categoryName: trimmed,
  categoryCode: trimmed,
};
const Category = record(category);

/** A gift knows its category only by the one in which it was sent. A locked one can't be sent, whatever it says. */
const gifts: FieldReader<readonly GiftConfigResVo[]> = (value, json) => {
  const { categoryId, categoryCode, categoryName } = Category.fromJson(json);
  return each(GiftRow)(value).map((gift) => ({
    ...gift,
    status: gift.locked ? 0 : gift.status,
    categoryId: categoryId ?? gift.categoryId,
    categoryCode,
    categoryName,
  }));
};

export const GiftCategoryResVo = record({
  ...category,
  requireGrowthValue: trimmedFlag,
  requireCommissionRate: trimmedFlag,
  sortOrder: int,
  gifts,
});
export type GiftCategoryResVo = RecordOf<typeof GiftCategoryResVo>;

export const GiftCategoryListResVo = record({ categories: each(GiftCategoryResVo) });
export type GiftCategoryListResVo = RecordOf<typeof GiftCategoryListResVo>;

/** What an anchor's viewers can send, and the same as it came, for whoever keeps it on the device. */
export interface GiftCategoryListFetchResult {
  readonly list: GiftCategoryListResVo;
  readonly rawCategories: readonly JsonObject[];
}

/** The categories come in an object or by themselves. */
export function readGiftCategories(data: unknown): GiftCategoryListFetchResult {
  const categories = isJsonObject(data) ? data.categories : data;
  return {
    list: GiftCategoryListResVo.fromJson({ categories }),
    rawCategories: Array.isArray(categories) ? categories : [],
  };
}
