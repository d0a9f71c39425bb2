/*
 * Opens MvDatePicker over different ranges, each behind an Opener that receives the chosen day as
 * text in the current language.
 */
import { pick } from '@/core/l10n/pick';
import { MvDatePicker, type MvDatePickerOptions } from '@/uikit/form/date-picker/mv-date-picker';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvDatePicker',
  sections: () => {
    // Months count from zero, so this starts on 1 January 1900, and month 4 below is May. The last
    // date is taken when sections runs.
    const birthday = { firstDate: new Date(1900, 0), lastDate: new Date(), title: pick('生日', 'Birthday') };
    // The optional call lets a picker that yields no date end in undefined instead of throwing.
    const pickDay = (options: MvDatePickerOptions) => (
      <Opener
        open={async (screen) =>
          (await MvDatePicker.show(screen, options))?.toLocaleDateString(pick('zh', 'en'))
        }
      />
    );
    return [
      {
        title: 'range',
        inRow: true,
        cases: {
          'from 1900 to today': pickDay({ ...birthday, initialDate: new Date(1998, 4, 20) }),
          'beyond the last day': pickDay({ ...birthday, initialDate: new Date(2100, 0) }),
          'a few days, with the built-in texts': pickDay({
            firstDate: new Date(2025, 2, 10),
            lastDate: new Date(2025, 3, 9),
            initialDate: new Date(2025, 2, 31),
            title: '  ',
          }),
        },
      },
    ];
  },
};
