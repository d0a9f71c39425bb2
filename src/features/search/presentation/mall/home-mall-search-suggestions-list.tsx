/*
 * Lists suggestions as rows that hand their full label, not the typed part, to onTap, with the
 * first match of the query in bold.
 */
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-mall-search-suggestions-list.module.css';

export interface HomeMallSearchSuggestionsListProps {
  readonly query: string;
  /**
   * Must hold no label twice, since the label is its row's key.
   */
  readonly suggestions: readonly string[];
  readonly onTap: (suggestion: string) => void;
}

export function HomeMallSearchSuggestionsList({
  query,
  suggestions,
  onTap,
}: HomeMallSearchSuggestionsListProps) {
  return (
    <MvScrollView className={styles.list}>
      {suggestions.map((label) => (
        <MvTapSurface key={label} className={styles.row} onTap={() => onTap(label)}>
          <MvSvg icon={MvSvgIcon.search} size={w(16)} color="#a6a6a6" />
          <SuggestionRichText query={query} label={label} />
        </MvTapSurface>
      ))}
    </MvScrollView>
  );
}

/** What is being typed stands out where it first comes. */
function SuggestionRichText({ query, label }: { readonly query: string; readonly label: string }) {
  // Ignores case: 'tea' is found in 'Green Tea' at 6, so the bold part runs from 6 to 9 and keeps
  // its capital. An empty query is kept out because indexOf would find it at 0.
  const at = query ? label.toLowerCase().indexOf(query.toLowerCase()) : -1;
  if (at < 0) return <span>{label}</span>;
  const end = at + query.length;
  return (
    <span>
      {label.slice(0, at)}
      <b>{label.slice(at, end)}</b>
      {label.slice(end)}
    </span>
  );
}
