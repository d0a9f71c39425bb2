/*
 * Opens a draggable sheet twice, once with 60 rows and once with 3, to compare content that is
 * long with content that is short.
 */
import { pick } from '@/core/l10n/pick';
import { showDraggable } from '@/uikit/feedback/draggable-sheet/show-draggable';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'showDraggable',
  sections: () => [
    {
      title: 'showDraggable',
      inRow: true,
      cases: {
        'long content': <Opener open={(screen) => showDraggable(screen, <Rows count={60} />)} />,
        'short content': <Opener open={(screen) => showDraggable(screen, <Rows count={3} />)} />,
      },
    },
  ],
};

function Rows({ count }: { count: number }) {
  // Returns the rows without a wrapper, so they become direct children of whatever holds them. In
  // a flex column, flex none stops them from shrinking to fit.
  return Array.from({ length: count }, (_, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change.
    <div key={at} style={{ flex: 'none', padding: 16 }}>
      {pick(`第 ${at + 1} 行`, `Row ${at + 1}`)}
    </div>
  ));
}
