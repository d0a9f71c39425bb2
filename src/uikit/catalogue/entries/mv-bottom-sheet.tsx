import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import {
  MvBottomSheet,
  type MvBottomSheetOptions,
  type MvBottomSheetProps,
} from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvBottomSheet',
  sections: () => {
    const title = pick('请选择举报原因', 'Select a reason');
    const sheet = (options: MvBottomSheetOptions, rows = 4) => (
      <Opener open={(screen) => MvBottomSheet.show(screen, <Rows count={rows} />, options)} />
    );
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
        cases: {
          'with a title': sheet({ title }),
          'a title too long': sheet({ title: title.repeat(5) }),
          'only content': sheet({}),
          'more than fits': sheet({ title }, 60),
          expand: sheet({ title, expand: true }),
          'half the screen': sheet({ title, minHeightFactor: 0.5, maxHeightFactor: 0.5 }, 60),
          'a text field': (
            <Opener
              open={(screen) => MvBottomSheet.show(screen, <input style={{ margin: 16 }} />, { title })}
            />
          ),
        },
      },
      {
        title: 'buttons',
        cases: { showBack: surface({ showBack: true }), showClose: surface({ showClose: true }) },
      },
    ];
  },
};

function Rows({ count }: { count: number }) {
  const screen = useScreen();
  return Array.from({ length: count }, (_, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change.
    <MvTapSurface key={at} style={{ flex: 'none', padding: 16 }} onTap={() => screen.close(at + 1)}>
      {pick(`选项 ${at + 1}`, `Choice ${at + 1}`)}
    </MvTapSurface>
  ));
}
