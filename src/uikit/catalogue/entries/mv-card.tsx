/*
 * Shows MvCard with its defaults, with a chosen elevation and radius, with its own colour and
 * padding, and as something to tap. The first three cases share one text element, while the last
 * keeps a count in its own state so that a tap has a visible result.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvCard } from '@/uikit/layout/card/mv-card';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Lies behind the cards that set no colour. The third case puts the same fill on the card itself
 * and so goes without it.
 */
const ground = { background: 'var(--mv-color-fill)', padding: 12 };

export const entry: CatalogueEntry = {
  title: 'MvCard',
  sections: () => {
    const text = <MvTypography text={pick('夏夜海边的小剧场', 'A little theatre by the sea')} />;
    return [
      {
        title: 'look',
        cases: {
          plain: (
            <div style={ground}>
              <MvCard>{text}</MvCard>
            </div>
          ),
          'elevation 4, radius 16': (
            <div style={ground}>
              <MvCard elevation={4} radius={16}>
                {text}
              </MvCard>
            </div>
          ),
          'a colour, padding 8': (
            <MvCard backgroundColor="var(--mv-color-fill)" padding={8}>
              {text}
            </MvCard>
          ),
          'tap it': <Counting />,
        },
      },
    ];
  },
};

function Counting() {
  const [taps, setTaps] = useState(0);
  return (
    <MvCard backgroundColor="var(--mv-color-fill)" onTap={() => setTaps(taps + 1)}>
      <MvTypography text={String(taps)} />
    </MvCard>
  );
}
