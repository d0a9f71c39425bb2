/*
 * Draws the two histories of the search, each as a section with a header whose action empties it.
 * The lists are watched and belong to their providers, so the panel keeps no state. A tapped
 * keyword is handed up to the page, while deleting and clearing go straight to the history. Hosts
 * are only shown and have no tap of their own.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { browsedAnchorsProvider } from '../history/browsed-anchors';
import { searchKeywordsProvider } from '../history/keyword-history';
import styles from './search-history-panel.module.css';
import { SearchHistoryTag } from './search-history-tag';

/** What was searched for here, and whose rooms were opened. */
export function SearchHistoryPanel({ onKeywordTap }: { readonly onKeywordTap: (keyword: string) => void }) {
  const keywords = useWatch(searchKeywordsProvider);
  const anchors = useWatch(browsedAnchorsProvider);
  // The handles are for changing the lists; what is drawn comes from the two watched values above.
  const history = useHandle(searchKeywordsProvider);
  const browsed = useHandle(browsedAnchorsProvider);
  // An empty list takes its header with it, so with both empty nothing is drawn. Keywords and user
  // ids are the React keys, so each may stand only once in its list, or two entries would clash.
  return (
    <>
      {keywords.length > 0 && (
        <section className={styles.keywords}>
          <SearchSectionHeader
            title={pick('历史搜索', 'Search History')}
            action={pick('清空', 'Clear')}
            onAction={() => history.clear()}
          />
          <div className={styles.tags}>
            {keywords.map((keyword) => (
              <SearchHistoryTag
                key={keyword}
                keyword={keyword}
                onTap={() => onKeywordTap(keyword)}
                onDelete={() => history.remove(keyword)}
              />
            ))}
          </div>
        </section>
      )}
      {anchors.length > 0 && (
        <section className={styles.anchors}>
          <SearchSectionHeader
            title={pick('浏览历史', 'Browse History')}
            action={pick('清空', 'Clear')}
            onAction={() => browsed.clear()}
          />
          <div className={styles.people}>
            {anchors.map(({ anchorUserId, nickname, avatarUrl }) => (
              <div key={anchorUserId} className={styles.person}>
                <MvAvatar url={avatarUrl} size={w(44)} />
                <span>{nickname}</span>
              </div>
            ))}
          </div>
        </section>
      )}
    </>
  );
}

interface SearchSectionHeaderProps {
  readonly title: string;
  readonly action: string;
  /**
   * Runs straight from the tap, with no question asked in between.
   */
  readonly onAction: () => void;
}

function SearchSectionHeader({ title, action, onAction }: SearchSectionHeaderProps) {
  return (
    <header className={styles.header}>
      <h2>{title}</h2>
      <MvTapSurface className={styles.action} onTap={onAction}>
        {action}
      </MvTapSurface>
    </header>
  );
}
