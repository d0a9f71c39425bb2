/*
 * Shows prices with varying decimals and sign, then with varying size, symbol and part styles.
 * Each case is a single stateless element that names only the props it is about.
 */
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvPrice',
  // 19.9 and -3 leave decimals to the component's default, while 1280 asks for 0; the last case
  // styles symbol and decimals separately from the whole.
  sections: () => [
    {
      title: 'amount',
      inRow: true,
      cases: {
        'two decimals': <MvPrice price={19.9} />,
        none: <MvPrice price={1280} decimals={0} />,
        'below zero': <MvPrice price={-3} />,
      },
    },
    {
      title: 'look',
      inRow: true,
      cases: {
        'size 28': <MvPrice price={1234.5} style={{ fontSize: 28, color: 'var(--mv-accent)' }} />,
        'rmbFullwidth, no gap': <MvPrice price={88} symbol="rmbFullwidth" symbolGap={0} />,
        exactStyles: (
          <MvPrice
            price={19.9}
            exactStyles
            style={{ fontSize: 20, fontWeight: 400, color: 'var(--mv-color-text-primary)' }}
            symbolStyle={{ fontSize: 12 }}
            decimalStyle={{ fontSize: 12, fontWeight: 700 }}
          />
        ),
      },
    },
  ],
};
