/*
 * Shows MvCornerLinePainter with rounded and with square corners, everything else being equal.
 */
import { MvCornerLinePainter } from '@/uikit/paint/mv-corner-line-painter';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The painter is given no width or height, so this box provides the area, and its margin keeps the
 * two samples apart.
 */
const box = { width: 100, height: 60, margin: 8 };

export const entry: CatalogueEntry = {
  title: 'MvCornerLinePainter',
  sections: () => [
    {
      title: 'radius',
      inRow: true,
      cases: {
        '12': (
          <div style={box}>
            <MvCornerLinePainter color="#ff4fdb" strokeWidth={4} lineLength={24} radius={12} />
          </div>
        ),
        'none: as wide as the stroke': (
          <div style={box}>
            <MvCornerLinePainter color="#ff4fdb" strokeWidth={4} lineLength={24} radius={0} />
          </div>
        ),
      },
    },
  ],
};
