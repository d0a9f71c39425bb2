/*
 * Supplies the catalogue with buttons that open bottom sheets, since a sheet is seen only once it
 * is shown. Each case is an `Opener`, whose callback receives a screen and hands it to
 * `MvBottomSheet.show` with the content. The helpers `sheet` and `surface` cover the two ways of
 * describing a sheet: by options to `show`, or by an `MvBottomSheet` element as the content.
 * `Rows` fills them and closes the screen on a tap.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import {
  MvBottomSheet,
  type MvBottomSheetOptions,
  type MvBottomSheetProps,
} from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvInput } from '@/uikit/form/input/mv-input';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvBottomSheet',
  sections: () => {
    const title = pick('请选择举报原因', 'Select a reason');
    const longTitle = pick(
      '请选择举报原因，我们会在二十四小时内处理并通知您',
      'Select a reason; you will hear from us within a day',
    );
    // The content is bare rows and the look comes from `options` alone. Four rows are the default;
    // 60 are asked for where the content has to be higher than the sheet.
    const sheet = (options: MvBottomSheetOptions, rows = 4) => (
      <Opener open={(screen) => MvBottomSheet.show(screen, <Rows count={rows} />, options)} />
    );
    // Here `show` gets no options, and title and buttons are props of the element. `props` follows
    // `title`, so a case can replace it, as the one with the long title does.
    const surface = (props: Partial<MvBottomSheetProps>) => (
      <Opener
        open={(screen) =>
          MvBottomSheet.show(
            screen,
            <MvBottomSheet title={title} {...props}>
              <Rows count={4} />
            </MvBottomSheet>,
          )
        }
      />
    );
    return [
      {
        title: 'show',
        inRow: true,
        cases: {
          'with a title': sheet({ title }),
          'a title too long': sheet({ title: longTitle }),
          'only content': sheet({}),
          'more than fits': sheet({ title }, 60),
          'its own title, and no divider': sheet({
            titleView: <MvPrice price={128} />,
            headerPadding: '16px 0 0',
            showDivider: false,
          }),
          expand: sheet({ title, expand: true }),
          'half the screen': sheet({ title, minHeightFactor: 0.5, maxHeightFactor: 0.5 }, 60),
          'a text field': (
            <Opener
              open={(screen) =>
                MvBottomSheet.show(
                  screen,
                  <div style={{ padding: 16 }}>
                    <MvInput placeholder={pick('补充说明', 'Tell us more')} maxLines={4} maxLength={200} />
                  </div>,
                  { title },
                )
              }
            />
          ),
        },
      },
      {
        title: 'buttons',
        inRow: true,
        cases: {
          showBack: surface({ showBack: true }),
          showClose: surface({ showClose: true }),
          'showClose, a title too long': surface({ showClose: true, title: longTitle }),
        },
      },
    ];
  },
};

/**
 * Closes with the number of the tapped row, counted from 1: of four rows the first gives 1 and the
 * last 4.
 */
function Rows({ count }: { count: number }) {
  // Read where the rows are rendered, not taken from the `screen` that `open` receives.
  const screen = useScreen();
  return Array.from({ length: count }, (_, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change.
    <MvTapSurface key={at} style={{ flex: 'none', padding: 16 }} onTap={() => screen.close(at + 1)}>
      {pick(`选项 ${at + 1}`, `Choice ${at + 1}`)}
    </MvTapSurface>
  ));
}
