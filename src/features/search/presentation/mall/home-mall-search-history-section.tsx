/*
 * Draws the mall's search history as tags that start a search or, in delete mode, remove their
 * word. The words come from the shared keyword controller, so a removal made through the handle
 * comes back through the watch and redraws the list. Delete mode and folding are local and begin
 * anew with each mount.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import { sp, w } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { mallSearchKeywordsProvider } from '../history/keyword-history';
import styles from './home-mall-search-history-section.module.css';

/** A longer list can be folded to so many. */
const FOLDED = 6;

/**
 * Needs a parent that does the searching: a tapped word is just handed up.
 */
export function HomeMallSearchHistorySection({ onTap }: { readonly onTap: (keyword: string) => void }) {
  const keywords = useWatch(mallSearchKeywordsProvider);
  const history = useHandle(mallSearchKeywordsProvider);
  // Removing the last word doesn't reset this here. The search page takes the section away once
  // the history is empty, and that ends delete mode.
  const [isDeleting, setDeleting] = useState(false);
  // Stays as chosen when deleting makes the list short, so it holds again if the list grows while
  // this is mounted.
  const [isExpanded, setExpanded] = useState(false);
  // Six words are shown in full without a fold button; with seven, the first six and the button
  // appear.
  const isLong = keywords.length > FOLDED;
  return (
    <section className={styles.section}>
      <header className={styles.header}>
        <h2>{pick('历史搜索', 'Search history')}</h2>
        {isDeleting ? (
          <>
            <MvTapSurface className={styles.action} onTap={() => history.clear()}>
              {pick('全部删除', 'Delete all')}
            </MvTapSurface>
            <i />
            <MvTapSurface className={styles.action} onTap={() => setDeleting(false)}>
              {pick('完成', 'Done')}
            </MvTapSurface>
          </>
        ) : (
          <MvTapSurface
            className={styles.action}
            aria-label={pick('删除历史', 'Delete history')}
            onTap={() => setDeleting(true)}
          >
            <MvSvg icon={MvSvgIcon.delete} size={w(16)} color="#757575" />
          </MvTapSurface>
        )}
      </header>
      <div className={styles.tags}>
        {(isLong && !isExpanded ? keywords.slice(0, FOLDED) : keywords).map((keyword) => (
          <MvTag
            key={keyword}
            label={keyword}
            maxLines={1}
            maxWidth={`calc(100vw - ${w(104)})`}
            backgroundColor="#f0f0f0"
            foregroundColor="#272727"
            textStyle={{ fontSize: sp(13) }}
            {...(isDeleting
              ? { action: 'close', onAction: () => history.remove(keyword) }
              : { onTap: () => onTap(keyword) })}
          />
        ))}
        {isLong && (
          <MvTapSurface
            className={isExpanded ? `${styles.fold} ${styles.open}` : styles.fold}
            aria-label={isExpanded ? pick('收起', 'Show fewer') : pick('展开', 'Show all')}
            onTap={() => setExpanded(!isExpanded)}
          >
            <LineGlyph path="M20 36 50 66 80 36" strokeWidth={9} />
          </MvTapSurface>
        )}
      </div>
    </section>
  );
}
