/*
 * Shows the saved products of a signed-in user as cards, above the recommendations, and lets the
 * user select some and remove them. The list comes from mallCollectListProvider; useManaging keeps
 * the selection over it, and the cards, the title bar's action and the bottom bar all read that
 * one selection. Removing sends the chosen ids through collectProducts and then waits for the
 * list's future, so the page redraws from what the provider holds and not from a copy of its own.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { collectProducts, mallCollectListProvider } from '../../data/favourites';
import { GuessYouLikeSliver } from '../guess-you-like/guess-you-like-sliver';
import { ManageBar } from '../manage/manage-bar';
import { useManaging } from '../manage/use-managing';
import styles from './mall-collect-page.module.css';
import { MallCollectProductCard } from './mall-collect-product-card';

const idOf = ({ prodId }: MallProductListItemDto) => prodId;
/**
 * One array for all renders: a fresh [] in its place would look like a changed list to useManaging
 * each time the page draws without data.
 */
const NO_PRODUCTS: readonly MallProductListItemDto[] = [];

/** The products that the user keeps, and where they are thrown out again. */
export function MallCollectPage() {
  const screen = useScreen();
  const { container } = screen;
  // While there is no data this is the empty list, which also hides everything for managing, since
  // canManage looks at the length.
  const products = useWatch(mallCollectListProvider, ({ data }) => data) ?? NO_PRODUCTS;
  const managing = useManaging(products, idOf);
  const { isManaging, chosen } = managing;

  // The finally block runs on success and on failure, and its await is part of the task, so the
  // button goes on loading until the list's future has settled as well.
  const [isDeleting, remove] = useOneAtATime(async () => {
    try {
      // The ids are taken from the selection before the first wait, so nothing that changes
      // meanwhile alters what is sent. The false asks for them to be no favourites, where
      // addFavourites passes true.
      await collectProducts(container, chosen.map(idOf), false);
      // Reached only if the removal went through: after an error the page stays in managing with
      // its selection, ready for another try. The user may have left during the wait, hence the
      // look at the screen first.
      if (screen.isShown) managing.manage(false);
    } finally {
      // Some may be gone although others couldn't be removed.
      await container.future(mallCollectListProvider);
    }
  });

  // Guests have none.
  const canManage = products.length > 0;
  // The bottom bar needs both isManaging and canManage: when the last product is removed or a
  // refresh brings none, the bar and the title's action go, even if managing is still on.
  return (
    <MvAppScaffold
      title={pick('商品收藏', 'Saved items')}
      backgroundMode="mallOrder"
      actions={canManage && managing.action}
      body={
        <ForSignedIn
          picture={AppSvgIcon.noFavoritesYet}
          invitation={pick('登录后，喜欢的商品都收在这里', 'Sign in to see what you have saved')}
        >
          <LoadedView
            provider={mallCollectListProvider}
            loading={<MvLoadingIndicator />}
            failedMessage={pick('收藏加载失败，请稍后重试', 'Failed to load your saved items')}
          >
            {() => (
              <MvPullToRefreshHost onRefresh={() => container.refresh(mallCollectListProvider)}>
                <MvScrollView>
                  {products.length === 0 ? (
                    <div className={styles.none}>
                      <EmptyView
                        picture={AppSvgIcon.noFavoritesYet}
                        message={pick('没有收藏商品哦～', 'No saved items yet')}
                      />
                    </div>
                  ) : (
                    <Cards
                      products={products}
                      managing={managing}
                      isLocked={isManaging && isDeleting}
                      onOpen={(prodId) => void AppRouteFacade.pushMallProductDetail(screen, prodId)}
                    />
                  )}
                  <GuessYouLikeSliver />
                </MvScrollView>
              </MvPullToRefreshHost>
            )}
          </LoadedView>
        </ForSignedIn>
      }
      bottomBar={
        isManaging &&
        canManage && (
          <ManageBar
            isAllSelected={managing.isAllChosen}
            isBusy={isDeleting}
            onToggleAll={managing.toggleAll}
          >
            <MvButton
              size="large"
              height={44}
              gradient={mvAccentGradient}
              label={pick(`删除(${chosen.length})`, `Delete (${chosen.length})`)}
              disabled={chosen.length === 0}
              loading={isDeleting}
              onPressed={remove}
            />
          </ManageBar>
        )
      }
    />
  );
}

interface CardsProps {
  readonly products: readonly MallProductListItemDto[];
  /**
   * Taken from the hook's own return type for this item type, so it follows when useManaging
   * changes.
   */
  readonly managing: ReturnType<typeof useManaging<MallProductListItemDto>>;
  /**
   * True while chosen products are being removed. The cards are then inert, so neither a tap nor
   * the keyboard can change the selection under way.
   */
  readonly isLocked: boolean;
  readonly onOpen: (prodId: string) => void;
}

/**
 * A tap hands choose a list of one with the opposite of its present mark, so the same callback
 * selects and clears. The product id is the key, so a card keeps its place in React when others
 * are removed.
 */
function Cards({ products, managing, isLocked, onOpen }: CardsProps) {
  return (
    <div className={styles.cards} inert={isLocked}>
      {products.map((product) => (
        <MallCollectProductCard
          key={product.prodId}
          product={product}
          isManaging={managing.isManaging}
          isSelected={managing.isChosen(product)}
          onToggle={() => managing.choose([product], !managing.isChosen(product))}
          onOpen={() => onOpen(product.prodId)}
        />
      ))}
    </div>
  );
}
