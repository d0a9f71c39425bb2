/*
 * Shows MvInputNumber inside and at the ends of its range, disabled, and in a larger size. Each
 * sample is a Stepper, which keeps the quantity in state so that the buttons really work.
 */
import { type ComponentProps, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvInputNumber } from '@/uikit/common/stepper/mv-input-number';
import { h, sp, w } from '@/uikit/foundation/design-units';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvInputNumber',
  sections: () => [
    {
      title: 'range',
      inRow: true,
      cases: {
        '1 to 999': <Stepper value={2} />,
        'at the minimum': <Stepper value={1} />,
        'at the maximum': <Stepper value={5} max={5} />,
        disabled: <Stepper value={2} disabled />,
      },
    },
    {
      title: 'size',
      cases: {
        large: (
          <Stepper
            value={12}
            height={h(32)}
            cellWidth={w(48)}
            glyphSize={sp(16)}
            textStyle={{ fontSize: sp(16) }}
          />
        ),
      },
    },
  ],
};

/**
 * Value is only the starting quantity. The defaults stand before the spread and can be replaced,
 * as max is by 5, but the live quantity and its setter stand after it.
 */
function Stepper({ value, ...props }: Partial<ComponentProps<typeof MvInputNumber>> & { value: number }) {
  const [quantity, setQuantity] = useState(value);
  // The cell is three digits wide plus padding, enough for 999. A textStyle from a case replaces
  // the whole object, so the large sample also loses the line height of 1.
  return (
    <MvInputNumber
      min={1}
      max={999}
      height={h(20)}
      cellWidth={`calc(3ch + ${w(8)})`}
      radius={4}
      backgroundColor="#f4f5f9"
      dividerColor="#fff"
      glyphSize={sp(12)}
      textStyle={{ fontSize: sp(11), lineHeight: 1 }}
      semanticLabel={pick('数量', 'Quantity')}
      {...props}
      value={quantity}
      onChanged={setQuantity}
    />
  );
}
