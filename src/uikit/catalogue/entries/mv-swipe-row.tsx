/*
 * Shows three swipe rows in each of two catalogue cases. The rows of one case share a single
 * `OpenRow`, and a tap or an action in one of them writes its text into all three.
 */
import { useState } from 'react';
import { MvSwipeRow } from '@/uikit/data-display/swipe-row/mv-swipe-row';
import { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvSwipeRow',
  sections: () => [
    {
      title: 'MvSwipeRow',
      cases: {
        'one open at a time': <Rows leadingGap={16} />,
        'cards, the first of which stays closed': <Rows borderRadius={12} />,
      },
    },
  ],
};

/**
 * `borderRadius` also chooses the card look: it sets the gap to 8 and turns row '1' off. For key
 * '1' with a radius of 12, `enabled` is `false || false`; with `leadingGap` alone it is `false ||
 * true`.
 */
function Rows(look: { leadingGap?: number; borderRadius?: number }) {
  // Made once per mount, so the rows keep the same object when `setLast` draws them again.
  const [openRow] = useState(() => new OpenRow());
  const [last, setLast] = useState('');
  return (
    <div style={{ display: 'grid', gap: look.borderRadius ? 8 : 0 }}>
      {['1', '2', '3'].map((key) => (
        <MvSwipeRow
          key={key}
          rowKey={key}
          openRow={openRow}
          enabled={key !== '1' || !look.borderRadius}
          actions={[
            { label: '隐藏', color: '#ff8000', onTap: () => setLast(`隐藏 ${key}`) },
            { label: '删除', color: '#f92c4e', onTap: () => setLast(`删除 ${key}`) },
          ]}
          {...look}
        >
          <MvTapSurface style={{ padding: 16, background: '#fff' }} onTap={() => setLast(`打开 ${key}`)}>
            {key} {last}
          </MvTapSurface>
        </MvSwipeRow>
      ))}
    </div>
  );
}
