/*
 * Shows the list of one keyword in one of four ways: loading, failed, empty, or found. What was
 * found is split into people and the rest, and each result gets the card of its kind, whose tap
 * leads through openResult to the fitting page. Nothing is loaded by scrolling here: the page
 * around it asks for more, and this view only shows the indicator while that goes on.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { episodeCountText } from '@/shared/content-cards/episode-count-text';
import { SearchDramaResultCard } from '@/shared/content-cards/search-drama-result-card';
import { SearchLiveRoomResultCard } from '@/shared/content-cards/search-live-room-result-card';
import { SearchMatchedUserItem } from '@/shared/content-cards/search-matched-user-item';
import { SearchProductResultCard } from '@/shared/content-cards/search-product-result-card';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import type { SearchMixedResult } from '../../domain/found';
import { resultsIn, searchPageControllerProvider, usersIn } from './search-page-controller';
import styles from './search-results.module.css';

/** Who and what a keyword has found: people in a row, the rest in two columns. */
export function SearchResults({ keyword }: { readonly keyword: string }) {
  const screen = useScreen();
  const { status, items, isLoadingMore } = useWatch(searchPageControllerProvider(keyword));
  // The same list as the one watched above, taken as a handle so that the error view can load it
  // again.
  const controller = useHandle(searchPageControllerProvider(keyword));
  if (status === 'loading')
    return (
      <div className={styles.loading}>
        <MvLoadingIndicator />
      </div>
    );
  if (status === 'failed')
    return (
      <div className={styles.nothing}>
        <MvStateView
          state="error"
          size="compact"
          message={pick('搜索失败，请稍后重试', 'The search failed. Please try again.')}
          onAction={() => void controller.load(true)}
        />
      </div>
    );
  // Only after loading and failure are ruled out does an empty list mean that nothing was found.
  if (items.length === 0)
    return (
      <div className={styles.nothing}>
        <EmptyView
          size="compact"
          message={pick('没有搜索到，试试搜索其它。', 'No results found. Try another search.')}
        />
      </div>
    );
  // Both split the same loaded items, so a later page may add to either part, and a person on page
  // 3 still joins the row at the top.
  const users = usersIn(items);
  const results = resultsIn(items);
  // Results go left and right in turn: of five, numbers 0, 2 and 4 stand left, 1 and 3 right. The
  // side depends on the position alone, so results added at the end move no earlier card. The key
  // joins the id with the place in the column, since an id may come twice, also from two different
  // kinds.
  return (
    <>
      {users.length > 0 && (
        <div className={styles.users}>
          {users.map(({ userId, nickname, avatarUrl }) => (
            <SearchMatchedUserItem
              key={userId}
              nickname={nickname}
              avatarUrl={avatarUrl}
              onTap={() => AppRouteFacade.pushUserProfile(screen, userId)}
            />
          ))}
        </div>
      )}
      {results.length > 0 && (
        <div className={styles.columns}>
          {[0, 1].map((side) => (
            <div key={side} className={styles.column}>
              {results
                .filter((_, at) => at % 2 === side)
                .map((result, at) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: One page may name a result twice.
                  <SearchMixedResultCard key={`${result.id}-${at}`} result={result} />
                ))}
            </div>
          ))}
        </div>
      )}
      {isLoadingMore && (
        <div className={styles.more}>
          <MvLoadingIndicator />
        </div>
      )}
      <div className={styles.end} />
    </>
  );
}

function SearchMixedResultCard({ result }: { readonly result: SearchMixedResult }) {
  const screen = useScreen();
  const onTap = () => openResult(screen, result);
  // There is no default: the three cases cover SearchMixedResult, and a kind added there needs a
  // card here, or nothing is returned for it.
  switch (result.kind) {
    case 'product':
      return (
        <SearchProductResultCard
          imageUrl={result.imageUrl}
          name={result.title}
          price={result.price}
          secondaryText={pick(`已售${result.salesCount}`, `Sold ${result.salesCount}`)}
          onTap={onTap}
        />
      );
    // A room is named by its host and not by a title. The heat is a number in the result and is
    // turned into text for the card.
    case 'room':
      return (
        <SearchLiveRoomResultCard
          coverUrl={result.imageUrl}
          avatarUrl={result.anchorAvatarUrl}
          name={result.anchorName}
          heatText={String(result.hotCount)}
          liveStatusText={pick('直播中', 'Live')}
          onTap={onTap}
        />
      );
    case 'drama':
      return (
        <SearchDramaResultCard
          coverUrl={result.imageUrl}
          title={result.title}
          subtitle={episodeCountText(result.episodeCount, result.isCompleted)}
          onTap={onTap}
        />
      );
  }
}

/**
 * Navigation isn't waited for. A room takes its cover along. A drama goes to the player only when
 * its first episode is known; with a null firstEpisodeId it opens the detail page. The last branch
 * relies on the first two having ruled out rooms and products, so another kind would need its own
 * branch before it.
 */
function openResult(screen: ScreenContext, result: SearchMixedResult): void {
  if (result.kind === 'room') void enterLiveRoom(screen, { roomId: result.id, coverImg: result.imageUrl });
  else if (result.kind === 'product') void AppRouteFacade.pushMallProductDetail(screen, result.id);
  else if (result.firstEpisodeId)
    void AppRouteFacade.pushDramaPlayer(screen, result.id, result.firstEpisodeId, '1');
  else void AppRouteFacade.pushDramaDetail(screen, result.id);
}
