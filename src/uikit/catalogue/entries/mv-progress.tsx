/*
 * Shows the progress at four generated percentages and once in another colour.
 */
import { MvProgress } from '@/uikit/common/progress/mv-progress';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvProgress',
  // The percent sign keeps the keys from being integer keys, so 0%, 25%, 42.5% and 100% stay in
  // the order written.
  sections: () => [
    {
      title: 'percent',
      inRow: true,
      cases: {
        ...Object.fromEntries(
          [0, 25, 42.5, 100].map((percent) => [
            `${percent}%`,
            <MvProgress key={percent} percent={percent} />,
          ]),
        ),
        'in another colour': <MvProgress percent={70} strokeColor="var(--mv-color-info)" />,
      },
    },
  ],
};
