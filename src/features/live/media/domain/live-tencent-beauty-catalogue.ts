/*
 * Holds the effects that an anchor can set on the picture, with their groups, labels and limits,
 * and answers questions about them. Small builders fill one fixed list of categories, and a map by
 * id is made from it once, when the module loads. Limiting a value and listing the starting values
 * go through that map; finding a group and narrowing the list for a device go through the
 * categories. The values in use now are not kept here.
 */
import { pick } from '@/core/l10n/pick';
import {
  type LiveBeautyDeviceProfile,
  supportsEffect,
} from '@/shared/media/beauty/live-beauty-device-profile';
import type { LiveBeautyEffectGroup, LiveBeautyEffectId } from '@/shared/media/live/live-beauty-effect-id';

export interface LiveTencentBeautyValueRange {
  readonly min: number;
  readonly max: number;
  readonly defaultValue: number;
  /** It goes both ways from 0. */
  readonly isTwoSided: boolean;
}

export interface LiveTencentBeautyItem {
  readonly id: LiveBeautyEffectId;
  readonly label: string;
  readonly range: LiveTencentBeautyValueRange;
}

export interface LiveTencentBeautyCategory {
  readonly group: LiveBeautyEffectGroup;
  readonly items: readonly LiveTencentBeautyItem[];
}

const upTo = (max: number, defaultValue = 0) => ({ min: 0, max, defaultValue, isTwoSided: false });
/**
 * The reach counts for both sides: bothWays(120) allows -120 to 120.
 */
const bothWays = (reach: number) => ({ min: -reach, max: reach, defaultValue: 0, isTwoSided: true });
/**
 * Spreading an entry would read the label once and fix its language, so entries are handed on as
 * they are.
 */
const item = (id: LiveBeautyEffectId, range: LiveTencentBeautyValueRange, zh: string, en: string) => ({
  id,
  range,
  /** Picked when it is read, since the language is settled after this file was. */
  get label() {
    return pick(zh, en);
  },
});
/**
 * The 60 is only the range's default; liveTencentBeautyDefaultValues still starts a filter at 0.
 */
const filter = (id: LiveBeautyEffectId, zh: string, en: string) => item(id, upTo(100, 60), zh, en);

/** All that an anchor can change about the picture. */
export const liveTencentBeautyCategories: readonly LiveTencentBeautyCategory[] = [
  {
    group: 'skinBeauty',
    items: [
      item('whiten', upTo(130), '美白', 'Whiten'),
      item('beautyBlack', upTo(120), '美黑', 'Tan'),
      item('smooth', upTo(120), '磨皮', 'Smooth'),
      item('rosy', upTo(120), '红润', 'Rosy'),
    ],
  },
  {
    group: 'imageQuality',
    items: [
      item('contrast', bothWays(120), '对比度', 'Contrast'),
      item('saturation', bothWays(120), '饱和度', 'Saturation'),
      item('clarity', upTo(120), '清晰度', 'Clarity'),
      item('sharpen', upTo(120), '锐化', 'Sharpen'),
      item('brightness', bothWays(120), '亮度', 'Brightness'),
      item('denoise', upTo(120), '弱光降噪', 'Low-light denoise'),
      item('warmth', bothWays(120), '色温', 'Warmth'),
      item('tint', bothWays(120), '色调', 'Tint'),
    ],
  },
  {
    group: 'basicFaceShape',
    items: [
      item('enlargeEye', upTo(120), '大眼', 'Big eyes'),
      item('natureFace', upTo(120), '自然', 'Natural'),
      item('goddessFace', upTo(120), '女神', 'Goddess'),
      item('maleFace', upTo(120), '英俊', 'Handsome'),
    ],
  },
  {
    group: 'generalFaceShape',
    items: [
      item('thinFace', upTo(120), '窄脸', 'Narrow face'),
      item('chin', bothWays(120), '下巴', 'Chin'),
      item('forehead', bothWays(120), '发际线', 'Hairline'),
      item('thinNose', upTo(120), '瘦鼻', 'Nose size'),
      item('nosePosition', bothWays(130), '鼻子位置', 'Nose position'),
      item('basicFace', upTo(120), '脸型', 'Face shape'),
      item('mouthSize', bothWays(120), '嘴型', 'Lip shape'),
    ],
  },
  {
    group: 'filter',
    items: [
      filter('filterBaixi', '白皙', 'White'),
      filter('filterMoren', '清新', 'Refreshing'),
      filter('filterDongjing', '东京', 'Tokyo'),
      filter('filterXindong', '心动', 'Allure'),
      filter('filterZiran', '自然', 'Natural'),
    ],
  },
];

/**
 * Keeps the order of the categories and of the items in them, which the starting values follow. If
 * an id were listed twice, the later entry would win here, while groupOfEffect would name the
 * first group.
 */
const items = new Map(
  liveTencentBeautyCategories.flatMap((category) => category.items).map((entry) => [entry.id, entry]),
);

/** Null for no filter, and for those that aren't offered. */
export const liveTencentBeautyItemOf = (id: LiveBeautyEffectId): LiveTencentBeautyItem | null =>
  items.get(id) ?? null;

/**
 * Null, 'filterNone' and ids in no category match nothing and give null.
 */
export const groupOfEffect = (id: LiveBeautyEffectId | null): LiveBeautyEffectGroup | null =>
  liveTencentBeautyCategories.find((category) => category.items.some((entry) => entry.id === id))?.group ??
  null;

/** Within what the item allows; 0 for no item. */
export function clampBeautyValue(id: LiveBeautyEffectId, value: number): number {
  const range = items.get(id)?.range;
  // For contrast 150 becomes 120 and -200 becomes -120; for rosy -5 becomes 0.
  return range ? Math.max(range.min, Math.min(range.max, value)) : 0;
}

export type BeautyValues = Readonly<Partial<Record<LiveBeautyEffectId, number>>>;

/** Nothing changed. The order is the one in which values are given to the engine. */
export const liveTencentBeautyDefaultValues = (): BeautyValues =>
  Object.fromEntries([...items.keys(), 'filterNone' as const].map((id) => [id, 0]));

/**
 * Inside the callback, items are those of one category and hide the map of that name. A group with
 * nothing left stays in the list, empty.
 */
export const liveTencentBeautyCategoriesForDevice = (
  profile: LiveBeautyDeviceProfile,
): readonly LiveTencentBeautyCategory[] =>
  liveTencentBeautyCategories.map(({ group, items }) => ({
    group,
    items: items.filter(({ id }) => supportsEffect(profile, id)),
  }));
