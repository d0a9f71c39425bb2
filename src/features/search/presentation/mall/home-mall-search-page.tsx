/*
 * Runs the mall search screen: a text field, and below it either help before a search or the
 * results. The text controller holds what is being typed, while the search state holds the
 * question last submitted, and results stay as long as their keywords agree. The keyboard, the
 * button, a history tag and a suggestion all end in submit, which records the word, sets the
 * search and opens the results. Sorting and filtering then replace the search without touching its
 * keyword.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { sp, w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type MallSearch, noFilter, suggestionsFor } from '../../domain/mall-search';
import { mallSearchKeywordsProvider } from '../history/keyword-history';
import { HomeMallSearchHistorySection } from './home-mall-search-history-section';
import styles from './home-mall-search-page.module.css';
import { homeMallSearchProductsProvider, mallHotSearchProvider } from './home-mall-search-products';
import { HomeMallSearchResults } from './home-mall-search-results';
import { HomeMallSearchSuggestionsList } from './home-mall-search-suggestions-list';

/** Finds products, and sorts and narrows what was found. */
export function HomeMallSearchPage() {
  const screen = useScreen();
  // Made once for the life of the page; the field, the hook that watches it and submit share this
  // object.
  const [text] = useState(() => new TextEditingController());
  const [focus] = useState(() => new FocusNode());
  /** The last one. Its order and bounds stay for the next words. */
  const [search, setSearch] = useState<MallSearch>({ keyword: '', sort: 'all', ...noFilter });
  const [isGrid, setGrid] = useState(false);
  // Turned off during render when the typed words differ, so React renders again before stale
  // results are seen. Whoever turns it on must also make the search's keyword match the field, or
  // that check turns it off at once.
  const [showsResults, setShowsResults] = useState(false);
  // Trimmed like the submitted keyword, so a space at the end keeps the results open: 'tea ' still
  // counts as 'tea'.
  const typed = useTextEditing(text, (now) => now.text.trim());
  const history = useHandle(mallSearchKeywordsProvider);
  // They stay while results are shown: the next letter asks nobody.
  useHandle(mallHotSearchProvider);
  // Whatever afterFrame returns serves as the effect's cleanup.
  useEffect(() => afterFrame(() => focus.requestFocus()), [focus]);
  // Other words are another search, and the old one's answer is gone with them.
  if (showsResults && search.keyword !== typed) setShowsResults(false);

  // Reads the controller and not typed, because searchFor sets the text and calls this at once,
  // before a render has brought typed up to date.
  const submit = () => {
    const keyword = text.text.trim();
    if (!keyword) return;
    history.add(keyword);
    // The same words again ask again.
    if (showsResults && search.keyword === keyword)
      void screen.container.handle(homeMallSearchProductsProvider(search)).load(true);
    // The same keyword gives the same list key and so the same list, which is why the load above
    // is forced. Another keyword gets a list of its own, with the old order and bounds.
    setSearch({ ...search, keyword });
    setShowsResults(true);
    focus.unfocus();
  };
  // The field must get the word first: submit reads it from there, and results close when the
  // field says something else.
  const searchFor = (keyword: string) => {
    text.text = keyword;
    submit();
  };

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="mallCart"
      backgroundColor="#f1f2f6"
      body={
        <div className={styles.page}>
          <search className={styles.bar}>
            <MvBackButton onPressed={() => screen.close()} />
            <div className={styles.field}>
              <MvSvg icon={MvSvgIcon.search} size={w(18)} color="#757575" />
              <AppEditableTextField
                controller={text}
                focusNode={focus}
                hintText={pick('请输入您想要的商品名称', 'Shirt')}
                hintStyle={{ fontSize: sp(13), color: '#a6a6a6' }}
                style={{ fontSize: sp(14), color: '#272727' }}
                textInputAction="search"
                onSubmitted={submit}
              />
              {typed !== '' && (
                <MvTapSurface
                  className={styles.clear}
                  aria-label={pick('清空', 'Clear')}
                  onTap={() => {
                    // The empty text no longer matches the search's keyword, so this also closes
                    // the results.
                    text.text = '';
                    focus.requestFocus();
                  }}
                >
                  <MvSvg icon={MvSvgIcon.close} size={w(14)} color="#a6a6a6" />
                </MvTapSurface>
              )}
            </div>
            <MvTapSurface className={styles.submit} onTap={submit}>
              {pick('搜索', 'Search')}
            </MvTapSurface>
          </search>
          <div className={styles.panel}>
            {showsResults ? (
              <HomeMallSearchResults
                search={search}
                onSearch={setSearch}
                isGrid={isGrid}
                onToggleLayout={() => setGrid(!isGrid)}
              />
            ) : (
              <BeforeSearch typed={typed} onChosen={searchFor} />
            )}
          </div>
        </div>
      }
    />
  );
}

interface BeforeSearchProps {
  readonly typed: string;
  readonly onChosen: (keyword: string) => void;
}

/**
 * Suggestions come first, then the history if nothing is typed, then the hint. With text typed,
 * the hint waits until the hot words have stopped loading and turned out empty; if there are some
 * but none fits, the panel stays blank.
 */
function BeforeSearch({ typed, onChosen }: BeforeSearchProps) {
  const keywords = useWatch(mallSearchKeywordsProvider);
  // While there is no data, words is an empty list, so the suggestions can be worked out in every
  // status.
  const { status, data: words = [] } = useWatch(mallHotSearchProvider);
  const suggestions = suggestionsFor(typed, words);
  if (suggestions.length > 0)
    return <HomeMallSearchSuggestionsList query={typed} suggestions={suggestions} onTap={onChosen} />;
  const showsHistory = typed === '' && keywords.length > 0;
  return (
    <MvScrollView className={styles.landing}>
      {showsHistory && <HomeMallSearchHistorySection onTap={onChosen} />}
      {!showsHistory && (typed === '' || (status !== 'loading' && words.length === 0)) && (
        <p className={styles.hint}>
          {pick(
            '试试搜索特产、零食或心仪好物',
            'Try searching for specialties, snacks, or products you like',
          )}
        </p>
      )}
    </MvScrollView>
  );
}
