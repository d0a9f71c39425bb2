import { pick } from '@/core/l10n/pick';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvDialog, type MvDialogOptions } from '@/uikit/feedback/dialog/mv-dialog';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvDialog',
  sections: () => {
    const title = pick('删除收货地址', 'Delete this address');
    const message = pick('删除后将无法恢复，是否确认删除？', 'This cannot be undone. Delete it?');
    const dialog = (options: MvDialogOptions) => (
      <Opener open={(screen) => MvDialog.show(screen, title, { message, ...options })} />
    );
    const content = <MvTypography text={pick('自定义内容', 'Anything at all')} textAlign="center" />;
    return [
      {
        title: 'standard',
        cases: {
          'two buttons': dialog({}),
          'one button': dialog({ showCancel: false }),
          'no buttons': dialog({ showActions: false }),
          'only a title': dialog({ message: undefined }),
          'content above the message': dialog({ content }),
          'more than fits': dialog({ message: `${message}\n`.repeat(60) }),
          'a tap beside it does nothing': dialog({ barrierDismissible: false }),
        },
      },
      {
        title: 'styled',
        cases: {
          gradient: dialog({ variant: 'gradient' }),
          'gradient, a plain fill': dialog({
            variant: 'gradient',
            confirmBackgroundColor: 'var(--mv-accent)',
          }),
          'gradient, buttons 100 wide': dialog({ variant: 'gradient', actionWidth: 100 }),
          mallGradient: dialog({ variant: 'mallGradient' }),
          hint: dialog({ variant: 'hint' }),
          'hint, a plain fill': dialog({ variant: 'hint', confirmColor: 'var(--mv-accent)' }),
        },
      },
    ];
  },
};
