/*
 * Shows the products of one mall search under its toolbar. A new order or filter goes up through
 * onSearch as a new search and comes back as a prop. The JSON of that search picks the list
 * controller and is also the key of Products, so another question mounts a new view on its own
 * list. Products then shows loading, failure or emptiness, or draws what was found and asks for
 * more near the end.
 */
import { useMemo } from 'react';
import { pick } from '@/core/l10n/pick';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { mallProductCardPriceDecimalDigits } from '@/shared/mall/mall-product-card-price-decimal-digits';
import { ProductWaterfall } from '@/shared/mall/product-waterfall';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { sp, w } from '@/uikit/foundation/design-units';
import { loadAhead } from '@/uikit/gestures/load-ahead';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { inOrder, isFiltering, type MallSearch } from '../../domain/mall-search';
import { chooseMallSearchFilter } from './home-mall-search-filter-sheet';
import { homeMallSearchProductsProvider } from './home-mall-search-products';
import styles from './home-mall-search-results.module.css';
import { HomeMallSearchResultsToolbar } from './home-mall-search-results-toolbar';

/**
 * How far before the end the next page is asked for, so that scrolling needn't reach the bottom
 * first.
 */
const AHEAD_PX = 240;

export interface HomeMallSearchResultsProps {
  readonly search: MallSearch;
  /**
   * Takes a whole search, not a change: spread the present one, or the keyword and the other
   * choices are lost.
   */
  readonly onSearch: (search: MallSearch) => void;
  readonly isGrid: boolean;
  readonly onToggleLayout: () => void;
}

/** What a keyword finds in the mall, in the order and within the bounds that one chooses. */
export function HomeMallSearchResults({
  search,
  onSearch,
  isGrid,
  onToggleLayout,
}: HomeMallSearchResultsProps) {
  const screen = useScreen();
  // The search itself can be passed as the filter, since it holds the same fields. The answer has
  // just stock and prices; spread last, they replace the old values, while keyword and sort stay.
  const narrow = async () => {
    const chosen = await chooseMallSearchFilter(screen, search);
    // A dismissed sheet gives undefined and leaves the search alone. Confirming unchanged values
    // gives the same JSON, so the view isn't mounted anew.
    if (chosen) onSearch({ ...search, ...chosen });
  };
  return (
    <>
      <HomeMallSearchResultsToolbar
        sort={search.sort}
        isFiltering={isFiltering(search)}
        onSort={(sort) => onSearch({ ...search, sort })}
        onToggleLayout={onToggleLayout}
        onFilter={() => void narrow()}
      />
      <Products key={JSON.stringify(search)} search={search} isGrid={isGrid} />
    </>
  );
}

interface ProductsProps {
  readonly search: MallSearch;
  readonly isGrid: boolean;
}

/**
 * The order of the checks matters: loading and failure come before emptiness, so "No products
 * found" isn't shown for a list that is still loading or has failed.
 */
function Products({ search, isGrid }: ProductsProps) {
  // Looked up on each render, also with a new search object: the key is its JSON, so equal
  // searches reach the same list.
  const list = homeMallSearchProductsProvider(search);
  const { status, items, isLoadingMore } = useWatch(list);
  const controller = useHandle(list);
  // Works on the items loaded so far, not on one page, and runs again when they or the order
  // change, not when the layout does.
  const products = useMemo(() => inOrder(items, search.sort), [items, search.sort]);
  if (status === 'loading')
    return (
      <div className={styles.state}>
        <MvLoadingIndicator />
      </div>
    );
  if (status === 'failed')
    return (
      <MvStateView
        state="error"
        message={pick('商品加载失败，请稍后重试', 'Failed to load products. Please try again.')}
        onAction={() => void controller.load(true)}
      />
    );
  if (products.length === 0)
    return (
      <EmptyView message={pick('暂无相关商品', 'No products found')} picture={AppSvgIcon.noFavoritesYet} />
    );
  return (
    <MvScrollView className={styles.products} onScroll={loadAhead(AHEAD_PX, () => controller.loadMore())}>
      {isGrid ? (
        <ProductWaterfall products={products} cardOf={cardOf} />
      ) : (
        products.map((product, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: One page may name a product twice.
          <SearchResultListTile key={`${product.prodId}-${at}`} product={product} />
        ))
      )}
      {isLoadingMore && (
        <div className={styles.more}>
          <MvLoadingIndicator />
        </div>
      )}
    </MvScrollView>
  );
}

/**
 * Outside the component, so the waterfall gets the same function on each render. The brief goes
 * along as a fallback title; the list tiles below don't use it.
 */
const cardOf = ({ prodId, pic, prodName, brief, price, soldNum }: MallProductListItemDto) => ({
  id: prodId,
  imageUrl: pic,
  title: prodName,
  fallbackTitle: brief,
  price,
  soldCount: soldNum,
});

const PRICE = { fontSize: sp(16), fontWeight: 700, color: '#ff2741' };
/**
 * Shared by the currency sign and the decimals, which stand smaller than the whole amount.
 */
const SMALL = { fontSize: sp(12), fontWeight: 500 };

/**
 * A product with an empty id is still drawn, but a tap on it opens nothing. The sold note compares
 * with 0 because React leaves out false but would print a bare 0.
 */
function SearchResultListTile({ product }: { readonly product: MallProductListItemDto }) {
  const screen = useScreen();
  const { prodId, pic, prodName, price, soldNum } = product;
  return (
    <MvTapSurface
      className={styles.tile}
      onTap={() => prodId && void AppRouteFacade.pushMallProductDetail(screen, prodId)}
    >
      <div className={styles.picture}>
        <MvNetImage url={pic} width={w(120)} height={w(120)} />
      </div>
      <div className={styles.words}>
        <span className={styles.name}>{prodName}</span>
        <span className={styles.price}>
          <MvPrice
            price={price}
            decimals={mallProductCardPriceDecimalDigits(price)}
            style={PRICE}
            symbolStyle={SMALL}
            decimalStyle={SMALL}
            exactStyles
          />
          {soldNum > 0 && <small>{pick(`已售${soldNum}`, `Sold ${soldNum}`)}</small>}
        </span>
      </div>
    </MvTapSurface>
  );
}
