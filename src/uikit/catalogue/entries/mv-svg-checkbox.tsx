/*
 * Shows the checkbox checked, unchecked and disabled, then with another icon and size. Box adds
 * the state that makes a checkbox react; the disabled cases use MvSvgCheckbox directly and pass no
 * onChanged.
 */
import { type ComponentProps, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvSvgCheckbox',
  sections: () => {
    // Shared by all cases; the one with another icon names checkedIcon after the spread and so
    // overrides it.
    const box = { checkedIcon: MvSvgIcon.agreedTrueRed, semanticLabel: pick('我同意', 'I agree') };
    return [
      {
        title: 'state',
        inRow: true,
        cases: {
          'tap it': <Box {...box} value={false} />,
          checked: <Box {...box} value />,
          'checked, disabled': <MvSvgCheckbox {...box} value />,
          'unchecked, disabled': <MvSvgCheckbox {...box} value={false} />,
        },
      },
      {
        title: 'look',
        inRow: true,
        cases: {
          'another icon': <Box {...box} value checkedIcon={MvSvgIcon.agreedTrue} />,
          'size 24, no padding': <Box {...box} value size={24} padding={0} />,
        },
      },
    ];
  },
};

/**
 * Value only seeds the state. The setter itself is onChanged, so what the checkbox reports becomes
 * the next value.
 */
function Box({ value, ...props }: ComponentProps<typeof MvSvgCheckbox>) {
  const [isChecked, check] = useState(value);
  return <MvSvgCheckbox {...props} value={isChecked} onChanged={check} />;
}
