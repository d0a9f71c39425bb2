import { pick } from '@/core/l10n/pick';
import { MvModal, type MvModalConfirmOptions } from '@/uikit/feedback/modal/mv-modal';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvModal',
  sections: () => {
    const message = pick('确定不再关注该用户吗？', 'Stop following this user?');
    const title = pick('取消关注', 'Unfollow');
    const confirm = (options: MvModalConfirmOptions) => (
      <Opener open={(screen) => MvModal.showConfirm(screen, message, options)} />
    );
    const select = (count: number) => {
      const options = Array.from({ length: count }, (_, at) => ({
        label: pick(`原因 ${at + 1}`, `Reason ${at + 1}`),
        value: at + 1,
      }));
      return (
        <Opener
          open={(screen) => MvModal.showSelection(screen, pick('请选择举报原因', 'Select a reason'), options)}
        />
      );
    };
    return [
      {
        title: 'showConfirm',
        cases: {
          standard: confirm({}),
          'standard, as a variant of the dialog': confirm({ useDialogVariant: true }),
          singleAction: confirm({ preset: 'singleAction', title }),
          'singleAction without a title': confirm({ preset: 'singleAction' }),
          splitAction: confirm({ preset: 'splitAction', title }),
          'splitAction without a title': confirm({ preset: 'splitAction' }),
        },
      },
      {
        title: 'showAlert',
        cases: {
          'closed by its button alone': (
            <Opener
              open={(screen) => MvModal.showAlert(screen, title, message, { barrierDismissible: false })}
            />
          ),
        },
      },
      {
        title: 'showContent',
        cases: {
          'as it is': <Opener open={(screen) => MvModal.showContent(screen, title, message)} />,
          'its own measures, and more than fits': (
            <Opener
              open={(screen) =>
                MvModal.showContent(screen, title, message.repeat(120), {
                  width: 320,
                  padding: 32,
                  borderRadius: 24,
                  titleFontSize: 24,
                  titleHeight: 1.2,
                  titleFontWeight: 700,
                })
              }
            />
          ),
        },
      },
      {
        title: 'showInput',
        cases: {
          'an amount': (
            <Opener
              open={(screen) =>
                MvModal.showInput(screen, pick('修改退款金额', 'Edit refund amount'), {
                  hintText: pick('请输入退款金额', 'Enter refund amount'),
                  inputFormatters: [allowCharacters(/[0-9.]/)],
                  noteText: pick('最高可退 ¥128.00', 'Maximum refund ¥128.00'),
                  cancelText: pick('取消', 'Cancel'),
                  confirmText: pick('提交', 'Submit'),
                })
              }
            />
          ),
        },
      },
      {
        title: 'showSelection',
        cases: { 8: select(8), '40, more than fit': select(40) },
      },
    ];
  },
};
