/*
 * Loads the mall's categories and turns them into tabs. Each version the repository yields
 * replaces the one before. A tab for the recommended products always comes first, so there is one
 * to show even while the list is empty or can't be had.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { MallCategoryDto } from '@/core/network/api/mall/mall-category-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import { homeRepositoryProvider } from '../../data/home-repository';

export interface HomeMallCategoryTabState {
  readonly categories: readonly MallCategoryDto[];
}

/** The mall's topmost categories. */
export class HomeMallCategoryTabController extends Controller<HomeMallCategoryTabState> {
  protected override build(): HomeMallCategoryTabState {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      // There is no error flag: an empty list counts as reason enough to ask again, whether the
      // load failed or brought nothing.
      if (this.state.categories.length === 0) void this.loadCategories();
    });
    return { categories: [] };
  }

  protected override start(): void {
    void this.loadCategories();
  }

  /** Never fails: what is known stays, and there is always what sells best. */
  async loadCategories(forceRefresh = false): Promise<void> {
    try {
      const versions = this.ref.handle(homeRepositoryProvider).watchHomeMallCategories({ forceRefresh });
      for await (const categories of versions) {
        if (!this.ref.isCurrent) return;
        this.state = { categories };
      }
    } catch (error) {
      // The state isn't touched, so versions that came before the failure stay.
      Log.w('首页商城分类加载失败', error);
    }
  }
}

export const homeMallCategoryTabControllerProvider = provideController(
  'homeMallCategoryTabControllerProvider',
  () => new HomeMallCategoryTabController(),
);

export interface HomeMallCategoryTabData {
  /**
   * Tells a tab apart across reloads: the selection, the pager's pages and the map of scrollers go
   * by it, so it must be unique.
   */
  readonly key: string;
  readonly label: string;
  /** Null for what sells best of all. */
  readonly categoryId: string | null;
}

/**
 * Keeps the order given and shifts it by one: two categories make three tabs, the first category
 * at place 1.
 */
export function buildHomeMallCategoryTabs(
  categories: readonly MallCategoryDto[],
): readonly HomeMallCategoryTabData[] {
  return [
    { key: 'recommended', label: pick('推荐', 'For you'), categoryId: null },
    ...categories.map(({ categoryId, categoryName }) => ({
      key: categoryId,
      label: categoryName,
      categoryId,
    })),
  ];
}
