/*
 * Puts the search page together from the top bar, the results, the histories and the hot live
 * rooms. Typing changes only the text controller; search, reached by submitting or by tapping an
 * old keyword, sets the keyword state, and that decides which list is shown, refreshed and
 * extended. As long as the keyword is empty there are no results, and pulling down refreshes the
 * hot rooms instead. Histories and hot rooms stay below the results after a search.
 */
import { useEffect, useRef, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { HotLiveRoomGrid } from '@/shared/content-cards/hot-live-room-grid';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import type { HotLiveRoom } from '@/shared/ports/home';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { loadAhead } from '@/uikit/gestures/load-ahead';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { browsedAnchorsProvider } from '../history/browsed-anchors';
import { searchKeywordsProvider } from '../history/keyword-history';
import { SearchHistoryPanel } from './search-history-panel';
import styles from './search-page.module.css';
import { hotLivesProvider, searchPageControllerProvider } from './search-page-controller';
import { SearchResults } from './search-results';
import { SearchTopBar } from './search-top-bar';

const AHEAD_PX = 240;

/** One field that finds live rooms, dramas, products and people. */
export function SearchPage() {
  const screen = useScreen();
  const { container } = screen;
  // Made inside useState so that one controller and one focus node last as long as the page; made
  // anew on each render, they would lose the text and the focus.
  const [text] = useState(() => new TextEditingController());
  const [focus] = useState(() => new FocusNode());
  /** Of what is shown; typing alone asks nobody anything. */
  const [keyword, setKeyword] = useState('');
  const history = useHandle(searchKeywordsProvider);
  const hotLives = useHandle(hotLivesProvider);
  const list = useRef<HTMLDivElement>(null);
  // The field gets the focus only after a frame. What afterFrame returns serves as the cleanup of
  // the effect.
  useEffect(() => afterFrame(() => focus.requestFocus()), [focus]);

  const search = (words: string) => {
    // Trimmed here for both ways in, so ' tea ' and 'tea' share one list. Only blanks give an
    // empty keyword, which takes the results away.
    const wanted = words.trim();
    history.add(wanted);
    // The same words again ask again.
    if (wanted && wanted === keyword) void container.handle(searchPageControllerProvider(wanted)).load(true);
    // This must come after the comparison above, which needs the former keyword. A new one needs
    // no load call here: the results are mounted anew by their key and watch the list of that
    // keyword.
    setKeyword(wanted);
    // A word of the history may have been tapped far below.
    list.current?.scrollTo({ top: 0 });
    focus.unfocus();
  };
  const results = () => container.handle(searchPageControllerProvider(keyword));
  // Without a keyword there is nothing to extend, and the check keeps a list for the empty keyword
  // from being made by scrolling.
  const follow = loadAhead(AHEAD_PX, () => keyword && results().loadMore());

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="twoColors"
      backgroundColor="#f1f2f6"
      body={
        <div className={styles.page}>
          <SearchTopBar
            controller={text}
            focusNode={focus}
            onClear={() => {
              // Only the field is emptied. The keyword stays, and so do its results, until
              // something is submitted.
              text.text = '';
              focus.requestFocus();
            }}
            onCancel={() => screen.close()}
            onSubmitted={search}
          />
          <MvPullToRefreshHost style="arc" onRefresh={() => (keyword ? results() : hotLives).load(true)}>
            <MvScrollView ref={list} className={styles.list} onScroll={follow}>
              {keyword !== '' && <SearchResults key={keyword} keyword={keyword} />}
              <div className={styles.below}>
                <SearchHistoryPanel
                  onKeywordTap={(word) => {
                    // search doesn't write into the field, so the word is put there first to let
                    // field and results agree.
                    text.text = word;
                    search(word);
                  }}
                />
                <SearchHotLiveGrid text={text} hasSearched={keyword !== ''} />
              </div>
            </MvScrollView>
          </MvPullToRefreshHost>
        </div>
      }
    />
  );
}

function SearchHotLiveGrid({
  text,
  hasSearched,
}: {
  readonly text: TextEditingController;
  readonly hasSearched: boolean;
}) {
  const screen = useScreen();
  const { status, items: rooms } = useWatch(hotLivesProvider);
  const browsed = useHandle(browsedAnchorsProvider);
  // Blanks count as no text, so the view asks for input and doesn't claim that nothing was found.
  const hasText = useTextEditing(text, (now) => now.text.trim() !== '');
  const open = (room: HotLiveRoom) => {
    // A room without an id can't be entered, so it must not get into the browse history either.
    if (!room.roomId) return;
    browsed.addByRoom(room);
    void enterLiveRoom(screen, room);
  };
  // Comes before the look at the rooms, so the empty view doesn't flash up while they are still
  // being fetched.
  if (status === 'loading')
    return (
      <div className={styles.loading}>
        <MvLoadingIndicator />
      </div>
    );
  if (rooms.length > 0)
    return (
      <>
        <h2 className={styles.title}>{pick('热门直播', 'Hot Live')}</h2>
        <div className={styles.rooms}>
          <HotLiveRoomGrid rooms={rooms} onRoomTap={open} />
        </div>
      </>
    );
  // What was searched for has its own words when nothing was found.
  if (hasSearched) return null;
  return (
    <EmptyView
      message={
        hasText
          ? pick('没有搜索到，试试搜索其它。', 'No results found. Try another search.')
          : pick('输入你想找的内容', 'Enter what you want to find')
      }
    />
  );
}
