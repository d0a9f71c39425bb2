/*
 * Shows the radio group in its default look and as outlined or solid buttons, in several sizes and
 * disabled. Group keeps the chosen value in its own state, so each case can be operated without
 * touching the others. The options and the button props are built once per call of sections and
 * spread into the cases.
 */
import { type ComponentProps, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvRadioGroup } from '@/uikit/common/radio/mv-radio-group';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Value and onChanged are left out because Group owns both; a case sets its start with chosen
 * instead.
 */
type GroupProps = Omit<ComponentProps<typeof MvRadioGroup<number>>, 'value' | 'onChanged'>;

export const entry: CatalogueEntry = {
  title: 'MvRadioGroup',
  sections: () => {
    const options = [
      { value: 1, label: pick('标准', 'Standard') },
      { value: 2, label: pick('高清', 'High') },
      { value: 3, label: pick('原画', 'Original'), disabled: true },
    ];
    // Eight options, such as 0.5 labelled 0.5x, make the row that should outgrow the page.
    const speeds = [0.5, 0.75, 1, 1.25, 1.5, 1.75, 2, 3].map((value) => ({ value, label: `${value}x` }));
    // As const keeps 'button' a literal type; as a plain string it wouldn't fit a prop that takes
    // fixed words.
    const pills = { options, optionType: 'button' } as const;
    // Builds on pills, options included. The speeds case names its options after the spread and so
    // replaces them.
    const solid = { ...pills, buttonStyle: 'solid' } as const;
    return [
      {
        title: 'defaultType',
        cases: {
          'the last option disabled': <Group options={options} />,
          disabled: <Group options={options} disabled />,
          'in another colour': <Group options={options} activeColor="var(--mv-accent)" />,
          'with icons': (
            <Group
              options={options}
              checkedIcon={MvSvgIcon.agreedTrueRed}
              uncheckedIcon={MvSvgIcon.agreedFalse}
            />
          ),
          'nothing chosen, nobody told': <MvRadioGroup options={options} value={null} />,
        },
      },
      {
        title: 'button, outline',
        cases: {
          large: <Group {...pills} size="large" />,
          defaultSize: <Group {...pills} />,
          small: <Group {...pills} size="small" />,
          disabled: <Group {...pills} disabled />,
        },
      },
      {
        title: 'button, solid',
        cases: {
          large: <Group {...solid} size="large" />,
          defaultSize: <Group {...solid} />,
          small: <Group {...solid} size="small" />,
          disabled: <Group {...solid} disabled />,
          'wider than the page': <Group {...solid} size="large" options={speeds} chosen={1.75} />,
        },
      },
    ];
  },
};

/**
 * Chosen is read at the first render only; later changes come from onChanged. The default 1 exists
 * in both option lists.
 */
function Group({ chosen = 1, ...props }: GroupProps & { chosen?: number }) {
  const [value, setValue] = useState(chosen);
  return <MvRadioGroup {...props} value={value} onChanged={(event) => setValue(event.value)} />;
}
