/*
 * Lays out buttons that open the modal's dialogs: confirmation, alert, content, input and
 * selection. Every case is an Opener whose callback receives the screen and passes it to a static
 * MvModal method, so no dialog is shown until its opener is used. The texts are picked once per
 * call of sections and shared by the cases; two local helpers, confirm and select, build the
 * openers that differ only in options or in length.
 */
import { pick } from '@/core/l10n/pick';
import { MvModal, type MvModalConfirmOptions } from '@/uikit/feedback/modal/mv-modal';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvModal',
  // The texts are picked inside the function, so each call of sections picks them afresh instead
  // of keeping what was picked at import.
  sections: () => {
    const message = pick('确定不再关注该用户吗？', 'Stop following this user?');
    const title = pick('取消关注', 'Unfollow');
    // Sixty copies, each ending in a line break, make at least sixty lines, for the cases whose
    // text should not fit.
    const long = `${message}\n`.repeat(60);
    // The text falls back to message, so a case names it only to test length: long for
    // singleAction, three copies for splitAction. A title is shown by passing it in options, which
    // is why the cases without a title just leave it out.
    const confirm = (options: MvModalConfirmOptions, text = message) => (
      <Opener open={(screen) => MvModal.showConfirm(screen, text, options)} />
    );
    // Labels and values both count from 1: select(8) gives Reason 1 with value 1 up to Reason 8
    // with value 8. A count of 0 would give an empty list of options.
    const select = (count: number) => {
      // The array is built when the case is made, not on opening, so repeated openings share the
      // same options.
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
        inRow: true,
        cases: {
          standard: confirm({}),
          'standard, as a variant of the dialog': confirm({ useDialogVariant: true }),
          singleAction: confirm({ preset: 'singleAction', title }),
          'singleAction without a title': confirm({ preset: 'singleAction' }),
          'singleAction, more than fits': confirm({ preset: 'singleAction', title }, long),
          splitAction: confirm({ preset: 'splitAction', title }),
          'splitAction without a title': confirm({ preset: 'splitAction' }),
          'splitAction, its own colours and long labels': confirm(
            {
              preset: 'splitAction',
              title: pick('关闭后将不再收到该用户的开播提醒', 'You will no longer hear of their live rooms'),
              cancelText: pick('不同意并退出', 'Disagree and leave'),
              confirmText: pick('同意并继续', 'Agree and continue'),
              cancelColor: mvColor.textTertiary,
              confirmColor: mvColor.error,
              messageColor: mvColor.info,
            },
            message.repeat(3),
          ),
        },
      },
      {
        title: 'showAlert',
        inRow: true,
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
        inRow: true,
        cases: {
          'as it is': <Opener open={(screen) => MvModal.showContent(screen, title, message)} />,
          'its own measures, and more than fits': (
            <Opener
              open={(screen) =>
                MvModal.showContent(screen, title, long, {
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
        inRow: true,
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
        inRow: true,
        cases: { 8: select(8), '40, more than fit': select(40) },
      },
    ];
  },
};
