/*
 * Lists the products a user has looked at under the heads of their days, opens them, and in
 * managing mode makes them favourites or deletes them from the history. The list and the facts
 * beside it, the total and the products found gone, come from two providers, and a third is held
 * so that both are kept on the device. Loaded items are cut into rows for the list view, while the
 * selection works on the items themselves. A tap reads the product first, and the outcome updates
 * the facts that the tiles are drawn from.
 */
import { useMemo, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { MallProdBrowseLogItemDto } from '@/core/network/api/mall/mall-browse-log-api';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { readForAct } from '../../../shop/presentation/read-for-act';
import { goodsRepositoryProvider, isProductGone } from '../../data/goods-repository';
import { dayLabel, footprintDays } from '../../domain/footprint-days';
import { addFavourites } from '../favourites/add-favourites';
import { ManageBar } from '../manage/manage-bar';
import { SelectMark } from '../manage/select-mark';
import { useManaging } from '../manage/use-managing';
import { mallProductDetailProvider } from '../product/mall-product-detail-provider';
import {
  keptFootprintsProvider,
  mallFootprintFactsProvider,
  mallFootprintsControllerProvider,
} from './footprints';
import { MallFootprintCell } from './mall-footprint-cell';
import styles from './mall-footprints-page.module.css';

type Footprint = MallProdBrowseLogItemDto;

/** What the list draws at a time: the head of a day, or up to three products of it. */
type Row =
  { readonly day: string; readonly all: readonly Footprint[] } | { readonly cells: readonly Footprint[] };

const IN_A_ROW = 3;
/**
 * Selection and deletion go by the log entry, not by the product.
 */
const idOf = ({ prodBrowseLogId }: Footprint) => prodBrowseLogId;

/** The products that the user has looked at, by days. */
export function MallFootprintsPage() {
  const screen = useScreen();
  const { container } = screen;
  const { status, items, hasMore } = useWatch(mallFootprintsControllerProvider);
  const { total, offShelf } = useWatch(mallFootprintFactsProvider);
  const list = useHandle(mallFootprintsControllerProvider);
  // Its value isn't used. Holding it keeps the snapshot being written while the page stands, and
  // letting go of it writes what is still pending.
  useHandle(keptFootprintsProvider);
  const managing = useManaging(items, idOf);
  const { isManaging, chosen } = managing;
  // Cut anew only when the items change, not each time something is selected or opened.
  const rows = useMemo(() => rowsOf(items), [items]);

  // The id of the log entry being opened, or empty for none. With the product's id, two footprints
  // of one product would both show the spinner.
  const [openingId, setOpening] = useState('');
  // Reads the product before going to its page, so one that is gone is marked here and not opened.
  // Each way out has to let go of the listener: after the push has ended, at once if there is no
  // push, or in the catch.
  const [, open] = useOneAtATime(async ({ prodId, prodBrowseLogId }: Footprint) => {
    const facts = container.handle(mallFootprintFactsProvider);
    const provider = mallProductDetailProvider(prodId);
    // The product's page finds it read.
    const letGo = container.listen(provider, () => {});
    setOpening(prodBrowseLogId);
    try {
      await readForAct(screen, provider);
      // Clears a mark from an earlier try, in case the product is on sale again.
      facts.markOffShelf(prodId, false);
      // If something else has come on top during the read, a push would surprise the user there,
      // so the product is just let go. Otherwise the listener stays until the push's promise
      // settles; the push isn't awaited, so the spinner doesn't wait for the user's return.
      if (screen.isOnTop) void AppRouteFacade.pushMallProductDetail(screen, prodId).finally(letGo);
      else letGo();
    } catch (error) {
      letGo();
      // Any other error, such as a lost connection, says nothing about the product. It is passed
      // on and the tile stays unmarked.
      if (!isProductGone(error)) throw error;
      facts.markOffShelf(prodId, true);
      if (screen.isShown) MvToast.show(screen, pick('商品已下架', 'Product unavailable'));
    } finally {
      setOpening('');
    }
  });

  // Takes product ids, as favourites know nothing of log entries; two chosen footprints of one
  // product count once in addFavourites. An error skips the toast, and managing stays on either
  // way, so the same selection can still be deleted.
  const [isCollecting, collect] = useOneAtATime(async () => {
    await addFavourites(
      screen,
      chosen.map(({ prodId }) => prodId),
    );
    if (screen.isShown) MvToast.show(screen, pick('收藏成功', 'Added to favorites'), { type: 'success' });
  });

  // Asks first, then deletes, then loads the list again. The dialog is part of the task, so the
  // button counts as busy while it is open.
  const [isDeleting, remove] = useOneAtATime(async () => {
    const isSure = await MvDialog.show(screen, pick('提示', 'Notice'), {
      variant: 'mallGradient',
      message: pick('确定删除所选浏览记录？', 'Remove selected browsing history?'),
    });
    if (!isSure) return;
    try {
      // Log ids, so just the chosen entries are asked to go and not other footprints of the same
      // product.
      const ids = chosen.map(({ prodBrowseLogId }) => prodBrowseLogId);
      await container.read(goodsRepositoryProvider).deleteProductBrowseLogs(ids);
    } catch {
      const words = pick('网络请求失败，请稍后重试', 'Network request failed, please try again later');
      if (screen.isShown) MvToast.show(screen, words, { type: 'error' });
      // Leaves managing on and the selection as it was, so the user can simply try again.
      return;
    }
    // Managing ends before the reload, but the reload runs even if the page is out of sight, so
    // that the list doesn't keep the deleted entries.
    if (screen.isShown) managing.manage(false);
    await list.load();
  });

  // Only the head of a day has the key 'day', which tells the two kinds of row apart for the
  // compiler too.
  const draw = (row: Row) =>
    'day' in row ? (
      <Day row={row} managing={managing} />
    ) : (
      <div className={styles.cells}>
        {row.cells.map((footprint) => {
          // Worked out while managing is off as well, but then passed on as null, so the tile
          // shows no checkbox.
          const isSelected = managing.isChosen(footprint);
          return (
            <MallFootprintCell
              key={footprint.prodBrowseLogId}
              footprint={footprint}
              isGone={offShelf.has(footprint.prodId)}
              isOpening={openingId === footprint.prodBrowseLogId}
              isSelected={isManaging ? isSelected : null}
              onTap={() => (isManaging ? managing.choose([footprint], !isSelected) : void open(footprint))}
            />
          );
        })}
      </div>
    );

  // Guests have none.
  const canManage = items.length > 0;
  // The title counts what the service has, not what is loaded. While managing, the list gets no
  // way to load more; while deleting, each row is inert so that the selection can't change.
  return (
    <MvAppScaffold
      title={pick(`商品足迹(${total})`, `Product footprints (${total})`)}
      backgroundMode="mallOrder"
      actions={canManage && managing.action}
      body={
        <ForSignedIn
          picture={AppSvgIcon.noFootprintsYet}
          invitation={pick('登录后，看过的商品都记在这里', 'Sign in to see what you have looked at')}
        >
          <MvListView
            items={rows}
            itemBuilder={(row) => <div inert={isManaging && isDeleting}>{draw(row)}</div>}
            itemKey={keyOf}
            expectedHeight={170}
            hasMore={hasMore}
            loading={status === 'loading'}
            // What is selected stays in sight meanwhile.
            onLoadMore={isManaging ? undefined : () => list.loadMore()}
            onRefresh={() => list.load(true)}
            emptyView={
              status === 'failed' ? (
                <MvStateView
                  state="error"
                  message={pick('足迹加载失败，请稍后重试', 'Failed to load your footprints')}
                  onAction={() => void list.load(true)}
                />
              ) : (
                <EmptyView
                  picture={AppSvgIcon.noFootprintsYet}
                  message={pick('去逛逛，发现更多好物', 'Browse around and discover more great items')}
                />
              )
            }
          />
        </ForSignedIn>
      }
      bottomBar={
        isManaging &&
        canManage && (
          <ManageBar
            isAllSelected={managing.isAllChosen}
            isBusy={isDeleting || isCollecting}
            onToggleAll={managing.toggleAll}
          >
            <MvButton
              variant="outline"
              size="small"
              height={36}
              label={pick('收藏', 'Favorite')}
              disabled={chosen.length === 0}
              loading={isCollecting}
              onPressed={collect}
            />
            <MvButton
              variant="outline"
              size="small"
              height={36}
              label={pick('删除', 'Delete')}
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

interface DayProps {
  /**
   * Picks the head of a day out of the two kinds of row.
   */
  readonly row: Extract<Row, { readonly day: string }>;
  readonly managing: ReturnType<typeof useManaging<Footprint>>;
}

/**
 * Outside managing a plain label, otherwise a checkbox for the whole day. With 2 of 5 chosen it is
 * unchecked and a tap selects all 5; only a tap on a full day clears it. isChosen is handed to
 * every as it is, so it must work without its object and ignore the index that comes second.
 */
function Day({ row: { day, all }, managing }: DayProps) {
  const isWhole = all.every(managing.isChosen);
  const label = dayLabel(day);
  if (!managing.isManaging) return <div className={styles.day}>{label}</div>;
  return (
    <MvTapSurface
      className={styles.day}
      role="checkbox"
      aria-checked={isWhole}
      onTap={() => managing.choose(all, !isWhole)}
    >
      <SelectMark isSelected={isWhole} />
      {label}
    </MvTapSurface>
  );
}

/**
 * Each day gives its head and then its products by threes. Seven products make Math.ceil(7 / 3) =
 * 3 rows, cut at 0, 3 and 6, with 3, 3 and 1 in them; slice stops at the end by itself.
 */
function rowsOf(items: readonly Footprint[]): readonly Row[] {
  return footprintDays(items).flatMap(({ day, items: all }) => [
    { day, all },
    ...Array.from({ length: Math.ceil(all.length / IN_A_ROW) }, (_, at) => ({
      cells: all.slice(at * IN_A_ROW, (at + 1) * IN_A_ROW),
    })),
  ]);
}

/**
 * A row goes by its first footprint, so a last row that fills up from the next page keeps its key.
 * The empty text is there for the type: rowsOf makes no row without cells.
 */
const keyOf = (row: Row) => ('day' in row ? row.day : (row.cells[0]?.prodBrowseLogId ?? ''));
