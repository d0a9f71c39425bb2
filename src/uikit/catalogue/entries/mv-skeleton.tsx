/*
 * Shows skeletons as bars, a rounded block and a circle, and joined into a list row.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvSkeleton',
  // In the row the circle takes 48 and the gap 12, and flex 1 gives the rest to the lines: of 360
  // that leaves 300, against which 60% is 180 and 90% is 270.
  sections: () => [
    {
      title: 'shape',
      cases: {
        'as wide as its place': <MvSkeleton width={Number.POSITIVE_INFINITY} height={16} />,
        'radius 12': <MvSkeleton width={120} height={80} borderRadius={12} />,
        circle: <MvSkeleton width={40} height={40} shape="circle" />,
        'a row of a list': (
          <div style={{ display: 'flex', gap: 12, alignItems: 'center' }}>
            <MvSkeleton width={48} height={48} shape="circle" />
            <div style={{ display: 'grid', flex: 1, gap: 8 }}>
              <MvSkeleton width="60%" height={14} />
              <MvSkeleton width="90%" height={12} />
            </div>
          </div>
        ),
      },
    },
  ],
};
