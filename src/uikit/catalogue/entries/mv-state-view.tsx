/*
 * Shows the full state views, their bare glyphs, and the two ready-made empty views. Fixed props
 * and boxes of set height show how a view copes with its size and room. No case holds state, and
 * the action handlers do nothing, so pressing an action changes nothing here.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvEmpty } from '@/uikit/feedback/state-view/mv-empty';
import { MvStateGlyph, type MvStateKind } from '@/uikit/feedback/state-view/mv-state-glyph';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The type checks each kind but not that the list is complete; a new kind gets its case only when
 * it is added here.
 */
const glyphs: MvStateKind[] = ['loading', 'empty', 'error', 'noNetwork', 'lock', 'search', 'content'];

export const entry: CatalogueEntry = {
  title: 'MvStateView',
  sections: () => {
    // The object serves directly as the cases of the first section, so its keys are the titles
    // shown.
    const states = {
      loading: <MvStateView state="loading" message={pick('加载中...', 'Loading...')} />,
      empty: <MvStateView state="empty" message={pick('暂无明细', 'No records yet')} />,
      error: <MvStateView state="error" onAction={() => {}} />,
      content: <MvStateView state="content" message={pick('已全部读完', 'All caught up')} />,
    };
    // Gives no message and no label, so the view falls back on its own, except where a case adds
    // actionLabel. As const keeps 'error' a literal that the state prop accepts.
    const retry = { state: 'error', onAction: () => {} } as const;
    return [
      { title: 'state', cases: states },
      {
        title: 'size and room',
        cases: {
          compact: <MvStateView {...retry} size="compact" />,
          'its own label': <MvStateView {...retry} size="compact" actionLabel={pick('刷新', 'Refresh')} />,
          'in a high box': box(240, <MvStateView {...retry} />),
          'in a low box': box(100, <MvStateView {...retry} />),
        },
      },
      {
        title: 'glyph',
        inRow: true,
        cases: Object.fromEntries(
          glyphs.map((kind) => [
            kind,
            <div key={kind} style={{ fontSize: 48 }}>
              <MvStateGlyph kind={kind} />
            </div>,
          ]),
        ),
      },
      {
        title: 'EmptyView',
        cases: {
          'nothing yet': (
            <EmptyView message={pick('暂无订单', 'No orders yet')} picture={AppSvgIcon.noOrder} />
          ),
          'a way on, compact': (
            <EmptyView
              size="compact"
              message={pick('登录后查看订单', 'Sign in to see your orders')}
              actionLabel={pick('登录', 'Login')}
              onAction={() => {}}
            />
          ),
        },
      },
      {
        title: 'MvEmpty',
        cases: {
          'as it is': <MvEmpty />,
          'at most 80 wide': <MvEmpty maxWidth={80} />,
          'in a box 100 high': box(100, <MvEmpty />),
          'in a box 20 high': box(20, <MvEmpty />),
        },
      },
    ];
  },
};

/**
 * A grid stretches its single child to the full height, so the view has 240 or 100 to fill. The
 * box clips nothing: content higher than its 20 or 100 runs out over the edge, and the background
 * shows where the box ends.
 */
function box(height: number, content: ReactNode) {
  return <div style={{ display: 'grid', height, background: mvColor.fill }}>{content}</div>;
}
