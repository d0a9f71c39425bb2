/*
 * Opens a bottom sheet with a search field and, beneath it, whatever the caller draws for the
 * keyword. The keyword lives in the sheet's own state, so each opening starts empty.
 */
import { type ReactNode, useState } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { SearchField } from '@/shared/text-field/search-field';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import styles from './mall-order-search-sheet.module.css';

export const MallOrderSearchSheet = {
  /** `found` draws what there is under a keyword. */
  show: (screen: ScreenContext, title: string, found: (keyword: string) => ReactNode): Promise<unknown> =>
    MvBottomSheet.show(screen, <Search hint={title} found={found} />, {
      title,
      expand: true,
      maxHeightFactor: 0.88,
      contentPulls: true,
    }),
};

interface SearchProps {
  readonly hint: string;
  readonly found: (keyword: string) => ReactNode;
}

function Search({ hint, found }: SearchProps) {
  // While this is empty `found` is not called, so no list is built before the first search.
  const [keyword, setKeyword] = useState('');
  return (
    <div className={styles.search}>
      <SearchField autoFocus hint={hint} onSearch={setKeyword} />
      <div className={styles.found}>{keyword && found(keyword)}</div>
    </div>
  );
}
