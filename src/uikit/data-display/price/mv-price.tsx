import type { CSSProperties } from 'react';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';
import { splitPrice } from './split-price';

export const PriceSymbol = { rmb: '¥', rmbFullwidth: '￥' } as const;

export interface MvPriceProps {
  readonly price: number;
  readonly symbol?: keyof typeof PriceSymbol;
  /** From 0 to 2. */
  readonly decimals?: number;
  /** Of the whole number; the sign and the decimals follow its colour and size. */
  readonly style?: CSSProperties;
  readonly symbolStyle?: CSSProperties;
  readonly decimalStyle?: CSSProperties;
  /** Leaves the three styles their own sizes and weights. */
  readonly exactStyles?: boolean;
  /** Between the sign and the number. */
  readonly symbolGap?: number;
}

/** An amount of money: a small sign, a large number and small decimals. */
export function MvPrice({
  price,
  symbol = 'rmb',
  decimals = 2,
  style = DEFAULT_STYLE,
  symbolStyle,
  decimalStyle,
  exactStyles = false,
  symbolGap = 1,
}: MvPriceProps) {
  const [whole, rest] = splitPrice(price, decimals);
  // Whatever a part doesn't say comes from the whole: long lists have hundreds, and each word costs.
  const part = (own: CSSProperties | undefined, fontSize: string): CSSProperties => ({
    ...(own && { ...own, ...FAMILY, color: 'inherit', ...(!exactStyles && { fontWeight: 'inherit' }) }),
    ...(!exactStyles && { fontSize }),
  });
  return (
    <span style={{ fontSize: 16, ...style, ...FAMILY, ...(!exactStyles && { fontWeight: 700 }) }}>
      <span style={{ ...part(symbolStyle, '0.7em'), marginRight: Math.max(0, symbolGap) }}>
        {PriceSymbol[symbol]}
      </span>
      {whole}
      {rest && <span style={part(decimalStyle, '0.75em')}>{rest}</span>}
    </span>
  );
}

const DEFAULT_STYLE = { ...mvText.h4, color: mvColor.error };
const FAMILY = { fontFamily: 'Roboto, var(--mv-font-family)' };
