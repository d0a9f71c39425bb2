/*
 * Shows a short and a long tooltip on two icon buttons that differ in nothing else.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvTooltip',
  sections: () => {
    // `as const` keeps `variant` as the literal 'gray'; widened to `string`, it would no longer
    // fit the button's prop when spread.
    const button = { icon: MvSvgIcon.setup, variant: 'gray', onPressed: () => {} } as const;
    return [
      {
        title: 'a long press shows it',
        cases: {
          short: <MvIconButton {...button} tooltip={pick('设置', 'Settings')} />,
          long: (
            <MvIconButton
              {...button}
              tooltip={pick('在这里调整声音、画面和通知', 'Sound, picture and notices are set here')}
            />
          ),
        },
      },
    ];
  },
};
