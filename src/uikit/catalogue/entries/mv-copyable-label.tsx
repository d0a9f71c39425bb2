/*
 * Shows MvCopyableLabel with and without a label, aligned right, restyled and with a value too
 * long for its line.
 */
import { pick } from '@/core/l10n/pick';
import { MvCopyableLabel } from '@/uikit/common/label/mv-copyable-label';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvCopyableLabel',
  sections: () => {
    // The value is a string because its 19 digits exceed what a number holds exactly. The last
    // case overrides it after the spread with six copies, 114 characters.
    const order = { label: pick('订单编号', 'Order number'), value: '2026030518274410923' };
    return [
      {
        title: 'tap it to copy',
        cases: {
          'with a label': <MvCopyableLabel {...order} />,
          'without one': <MvCopyableLabel value={order.value} />,
          right: <MvCopyableLabel {...order} textAlign="right" />,
          'large, in another colour': (
            <MvCopyableLabel {...order} fontSize={16} color="var(--mv-color-text-primary)" />
          ),
          'too long': <MvCopyableLabel {...order} value={order.value.repeat(6)} />,
        },
      },
    ];
  },
};
