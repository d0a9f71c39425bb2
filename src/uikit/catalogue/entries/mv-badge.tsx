/*
 * Supplies the catalogue with badges standing alone and badges pinned to an icon. Repeated cases
 * are built from lists by `Object.fromEntries`, with the value serving as caption, and spread
 * among those written out by hand.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTag } from '@/uikit/common/tag/mv-tag';
import { MvBadge, type MvBadgePlacement } from '@/uikit/data-display/badge/mv-badge';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Each name is used twice, as the `placement` prop and as the caption of its case.
 */
const placements: MvBadgePlacement[] = ['topStart', 'topEnd', 'bottomStart', 'bottomEnd'];

export const entry: CatalogueEntry = {
  title: 'MvBadge',
  sections: () => {
    // One element serves as the child of every pinned badge; React makes a separate instance
    // wherever it is placed.
    const cart = <MvSvg icon={MvSvgIcon.cart} size={40} />;
    // Keys that look like integers come first and in ascending order in a JavaScript object, so 7,
    // 42, 99 and 100 lead their section wherever they are spread. The case of 1000 lies one above
    // its `maxCount` of 999.
    return [
      {
        title: 'alone',
        inRow: true,
        cases: {
          ...Object.fromEntries(
            [7, 42, 99, 100].map((count) => [count, <MvBadge key={count} count={count} />]),
          ),
          'at most 999': <MvBadge count={1000} maxCount={999} />,
          'content of its own': (
            <MvBadge content={<MvTag label={pick('主播', 'Host')} variant="primary" padding="0 6px" />} />
          ),
        },
      },
      {
        title: 'pinned',
        inRow: true,
        cases: {
          'none at 0': <MvBadge count={0}>{cart}</MvBadge>,
          ...Object.fromEntries(
            placements.map((placement) => [
              placement,
              <MvBadge key={placement} count={7} placement={placement}>
                {cart}
              </MvBadge>,
            ]),
          ),
          'outside, in another look': (
            <MvBadge
              count={7}
              offset={{ x: -6, y: 0 }}
              backgroundColor="var(--mv-color-info)"
              style={{ minSize: 20, borderRadius: 6, textStyle: { fontWeight: 700 } }}
            >
              {cart}
            </MvBadge>
          ),
        },
      },
    ];
  },
};
