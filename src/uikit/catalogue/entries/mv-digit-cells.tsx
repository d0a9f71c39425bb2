/*
 * Shows MvDigitCells as boxes, lines and a grid, and also secret, busy and open to typing over.
 */
import { useState } from 'react';
import { MvDigitCells, type MvDigitCellsProps } from '@/uikit/form/digit-cells/mv-digit-cells';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvDigitCells',
  sections: () => [
    {
      title: 'look',
      cases: {
        boxes: <Cells digits="12" length={4} />,
        'boxes, each digit can be typed over': <Cells digits="1234" length={4} canTypeOver />,
        lines: <Cells digits="123" look="lines" />,
        'grid, secret': <Cells digits="123" look="grid" isSecret />,
        busy: <Cells digits="1234" length={4} busy />,
      },
    },
  ],
};

/**
 * The length of 6 and the label come before the spread and can be replaced; value and onChanged
 * come after it and cannot. Digits only seed the state, so '123' in six cells starts with three
 * empty.
 */
function Cells({ digits, ...props }: Partial<MvDigitCellsProps> & { digits: string }) {
  const [value, setValue] = useState(digits);
  return <MvDigitCells length={6} label="Code" {...props} value={value} onChanged={setValue} />;
}
