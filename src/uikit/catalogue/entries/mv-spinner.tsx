/*
 * Shows the spinner in its default size and in a smaller, grey one.
 */
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { mvAccent, mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvSpinner',
  // As an integer key, 24 is enumerated before the text key, even if written after it.
  sections: () => [
    {
      title: 'size',
      inRow: true,
      cases: {
        24: <MvSpinner color={mvAccent} />,
        '16, in grey': <MvSpinner size={16} color={mvSemanticColors.textDisabled} />,
      },
    },
  ],
};
