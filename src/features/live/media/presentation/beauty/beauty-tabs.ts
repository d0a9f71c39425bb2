/*
 * Sorts the groups of the beauty catalogue into tabs, and answers which items a tab holds, which
 * tab to show and at what value an untouched item starts.
 */
import { pick } from '@/core/l10n/pick';
import type { LiveBeautyEffectGroup, LiveBeautyEffectId } from '@/shared/media/live/live-beauty-effect-id';
import {
  type LiveTencentBeautyCategory,
  type LiveTencentBeautyItem,
  liveTencentBeautyCategories,
} from '../../domain/live-tencent-beauty-catalogue';

export interface BeautyTab {
  readonly label: string;
  /** The first stands for the tab. */
  readonly groups: readonly [LiveBeautyEffectGroup, ...LiveBeautyEffectGroup[]];
}

export const beautyTabs: readonly BeautyTab[] = [
  {
    // A getter, so `pick` runs when the label is read and not once while the module loads.
    get label() {
      return pick('美颜', 'Beauty');
    },
    groups: ['skinBeauty'],
  },
  {
    get label() {
      return pick('画质', 'Image');
    },
    groups: ['imageQuality'],
  },
  {
    get label() {
      return pick('美型', 'Face');
    },
    groups: ['basicFaceShape', 'generalFaceShape'],
  },
  {
    get label() {
      return pick('滤镜', 'Filter');
    },
    groups: ['filter'],
  },
];

export const itemsOf = (
  { groups }: BeautyTab,
  categories: readonly LiveTencentBeautyCategory[] = liveTencentBeautyCategories,
): readonly LiveTencentBeautyItem[] =>
  groups.flatMap((group) => categories.find((category) => category.group === group)?.items ?? []);

/** The tab of what was changed last, else of the group. */
export function tabIndexOf(effect: LiveBeautyEffectId | null, group: LiveBeautyEffectGroup): number {
  // Searches the full catalogue, so an item that this phone lacks still finds its tab. A null
  // effect matches no item, and the group decides.
  const ofEffect = beautyTabs.findIndex((tab) => itemsOf(tab).some(({ id }) => id === effect));
  return ofEffect >= 0 ? ofEffect : beautyTabs.findIndex(({ groups }) => groups.includes(group));
}

/** What the first tap on an untouched item sets: half of the way. */
export function firstValueOf({ range: { min, max, isTwoSided } }: LiveTencentBeautyItem): number {
  // The middle of a two-sided -100 to 100 would be 0 and change nothing, so half of max is taken:
  // 50. A one-sided 0 to 130 gives 65.
  return Math.trunc(isTwoSided ? max / 2 : (min + max) / 2);
}
