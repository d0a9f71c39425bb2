/*
 * Shows the switch by state, with a label and in other looks. Cases that can be turned go through
 * the local `Switch`, which keeps the value in state, while the two bare `MvSwitch` cases get a
 * fixed value and no `onChanged`.
 */
import { type ComponentProps, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvSwitch',
  sections: () => {
    // Picked inside the function, so each call of `sections` picks the text anew.
    const label = pick('消息免打扰', 'Mute notifications');
    return [
      {
        title: 'state',
        inRow: true,
        cases: {
          'tap or drag it': <Switch semanticLabel={label} value={false} />,
          on: <Switch semanticLabel={label} value />,
          'on, disabled': <MvSwitch semanticLabel={label} value />,
          'off, disabled': <MvSwitch semanticLabel={label} value={false} />,
        },
      },
      {
        title: 'with a label',
        cases: {
          short: <Switch label={label} value />,
          'too long': <Switch label={label.repeat(6)} value={false} />,
          disabled: <Switch label={label} value disabled />,
        },
      },
      {
        title: 'look',
        inRow: true,
        cases: {
          colours: (
            <Switch
              semanticLabel={label}
              value
              activeColor="var(--mv-accent)"
              inactiveColor="var(--mv-color-fill)"
            />
          ),
          'a border of 2': <Switch semanticLabel={label} value borderWidth={2} />,
          'size 36 × 20': <Switch semanticLabel={label} value width={36} height={20} thumbSize={16} />,
        },
      },
    ];
  },
};

/**
 * `value` is just the starting state: a later render with another `value` changes nothing until a
 * remount. `value` and `onChanged` stand after the spread, so they override what the caller
 * passes, while `disabled`, colours and sizes go through.
 */
function Switch({ value, ...props }: ComponentProps<typeof MvSwitch>) {
  const [isOn, turn] = useState(value);
  return <MvSwitch {...props} value={isOn} onChanged={turn} />;
}
