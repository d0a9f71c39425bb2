/*
 * Shows the pictures of an AlbumVisit in a grid, with a list of albums that can be laid over it
 * and a foot to preview or confirm the choice. The visit holds the albums, loaded pictures and
 * selection; the components read parts of it through useAlbumVisit and change it through its
 * methods. Only whether the album list is open is kept here. The page does not call begin()
 * itself, so whoever makes the visit has to. Confirming closes the screen with the chosen
 * pictures, the close button with nothing.
 */
import { useCallback, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { AlbumAsset } from '@/host/channels/album';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvEmpty } from '@/uikit/feedback/state-view/mv-empty';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { AlbumView, AlbumVisit } from './album-visit';
import styles from './asset-picker-page.module.css';
import { AssetTile } from './asset-tile';
import { PathEntityWidget, pathName } from './path-entity-widget';
import { useAlbumVisit } from './use-album-visit';

/**
 * Used for cutting the cells into rows; the layout of a row has to agree with it.
 */
const COLUMNS = 4;

/** The first place of the grid may hold the way to further pictures. */
type Cell = AlbumAsset | 'add';

/** The device's pictures to choose from. Closes with those that the user has confirmed. */
export function AssetPickerPage({ visit }: { visit: AlbumVisit }) {
  const screen = useScreen();
  const [showsAlbums, setShowsAlbums] = useState(false);
  const album = useAlbumVisit(visit, ({ album }) => album);
  // With the album list open, back closes the list and the guard answers false; otherwise it
  // answers true.
  useBackGuard(() => {
    setShowsAlbums(false);
    return !showsAlbums;
  });
  // Closes the album list at once, without waiting for the change. A failure is only logged, and
  // the page stays usable with what the visit then holds.
  const choose = (change: () => Promise<void>) => {
    setShowsAlbums(false);
    change().catch((error) => Log.e('MvAssetPicker: the album could not be read', error));
  };

  return (
    <MvScaffold
      appBar={
        <MvAppBar
          height={48}
          leading={
            <MvIconButton
              icon={MvSvgIcon.close}
              tooltip={pick('取消', 'Cancel')}
              onPressed={() => screen.close()}
            />
          }
          titleView={
            album && (
              <MvTapSurface
                className={styles.switcher}
                aria-expanded={showsAlbums}
                onTap={() => setShowsAlbums(!showsAlbums)}
              >
                <span>{pathName(album, visit.access)}</span>
                <MvSvg icon={MvSvgIcon.back} size={14} color="currentColor" />
              </MvTapSurface>
            )
          }
        />
      }
      body={
        <div className={styles.body}>
          <Grid key={album?.id} visit={visit} onAdd={() => choose(() => visit.add())} />
          {showsAlbums && (
            <Albums
              visit={visit}
              close={() => setShowsAlbums(false)}
              open={(next) => choose(() => visit.open(next))}
            />
          )}
        </div>
      }
      bottomNavigationBar={<Foot visit={visit} />}
    />
  );
}

/**
 * The page keys it by the album's id, so another album gets a fresh grid instead of the scroll
 * position of the last one.
 */
function Grid({ visit, onAdd }: { visit: AlbumVisit; onAdd: () => void }) {
  const screen = useScreen();
  const assets = useAlbumVisit(visit, ({ assets }) => assets);
  const hasMore = useAlbumVisit(visit, ({ hasMore }) => hasMore);
  // True also while no album is open yet, since undefined is not false. Only an album known not to
  // hold all pictures hides the tile.
  const hasAdding = useAlbumVisit(visit, ({ album }) => visit.canAdd && album?.isAll !== false);
  // Keeps its identity when Grid alone renders again, as after more pictures have come. A render
  // of the page makes a new onAdd, and with it a new row.
  const row = useCallback(
    (cells: readonly Cell[]) => (
      <div className={styles.row}>
        {cells.map((cell) =>
          cell === 'add' ? (
            <AddTile key={cell} onTap={onAdd} />
          ) : (
            <AssetTile
              key={cell.id}
              visit={visit}
              asset={cell}
              onView={() => {
                // Read at the moment of the tap, so the preview has all pictures loaded by then
                // and row need not depend on the list.
                const { assets } = visit.state;
                // Finds the picture by identity, which holds because loadMore appends to the
                // pictures already there without replacing them.
                const initialIndex = assets.indexOf(cell);
                void MvImagePreview.show(screen, assets.map(previewOf), { initialIndex });
              }}
            />
          ),
        )}
      </div>
    ),
    [screen, visit, onAdd],
  );
  const cells: Cell[] = hasAdding ? ['add', ...assets] : [...assets];
  // Nine pictures and the tile for adding make ten cells, and so three rows of 4, 4 and 2.
  const rows = Array.from({ length: Math.ceil(cells.length / COLUMNS) }, (_, at) =>
    cells.slice(at * COLUMNS, (at + 1) * COLUMNS),
  );
  // Without pictures there are three cases: a spinner while more may come, the empty view when
  // none will and none can be added, and otherwise the grid with nothing but the tile for adding.
  if (assets.length === 0 && (hasMore || !hasAdding)) return <LoadingIndicator isEmpty={!hasMore} />;
  return (
    <MvListView
      items={rows}
      itemBuilder={row}
      expectedHeight={96}
      hasMore={hasMore}
      loading={false}
      onLoadMore={() => visit.loadMore()}
      emptyView={null}
    />
  );
}

function LoadingIndicator({ isEmpty }: { isEmpty: boolean }) {
  return (
    <div className={styles.empty}>
      {isEmpty ? <MvEmpty /> : <MvSpinner size={36} strokeWidth={2} color={mvAccent} />}
    </div>
  );
}

function AddTile({ onTap }: { onTap: () => void }) {
  return (
    <MvTapSurface className={styles.add} onTap={onTap}>
      <LineGlyph path="M50 14V86M14 50H86" strokeWidth={7} />
      <span>{pick('添加照片', 'Add photos')}</span>
    </MvTapSurface>
  );
}

interface AlbumsProps {
  readonly visit: AlbumVisit;
  readonly close: () => void;
  readonly open: (album: AlbumView['albums'][number]) => void;
}

function Albums({ visit, close, open }: AlbumsProps) {
  const albums = useAlbumVisit(visit, ({ albums }) => albums);
  // Compared by id below, because begin() puts in a newly read list before it opens an album from
  // it; until then the open album may not be one of the list's own objects.
  const current = useAlbumVisit(visit, ({ album }) => album);
  return (
    <MvTapSurface className={styles.scrim} aria-label={pick('关闭', 'Close')} onTap={close}>
      <div className={styles.albums}>
        {albums.map((album) => (
          <PathEntityWidget
            key={album.id}
            album={album}
            access={visit.access}
            isCurrent={album.id === current?.id}
            onTap={() => open(album)}
          />
        ))}
      </div>
    </MvTapSurface>
  );
}

function Foot({ visit }: { visit: AlbumVisit }) {
  const screen = useScreen();
  // In the order of choosing, which is also the order of the preview and of the result.
  const selected = useAlbumVisit(visit, ({ selected }) => selected);
  const isEmpty = selected.length === 0;
  // Three chosen out of at most nine give " (3/9)". With a limit of one the count would tell
  // nothing, so it is left out, as it is when nothing is chosen.
  const count = isEmpty || visit.maxAssets === 1 ? '' : ` (${selected.length}/${visit.maxAssets})`;
  return (
    <div className={styles.foot}>
      <MvTapSurface
        className={styles.preview}
        disabled={isEmpty}
        onTap={() => MvImagePreview.show(screen, selected.map(previewOf))}
      >
        {pick('预览', 'Preview')}
      </MvTapSurface>
      <MvTapSurface className={styles.confirm} disabled={isEmpty} onTap={() => screen.close(selected)}>
        {pick('确认', 'Confirm')}
        {count}
      </MvTapSurface>
    </div>
  );
}

/**
 * The const assertion keeps 'local' as a literal type; without it sourceType would widen to
 * string.
 */
const previewOf = ({ picture }: AlbumAsset) => ({ sourceType: 'local', localImage: picture }) as const;
