/*
 * Asks for a short remark in a dialog and hands the text back through a promise. The panel edits a
 * draft of its own, seeded from the remark it is given, and saves nothing itself. Confirm closes
 * the dialog with the draft and cancel closes it with no value, which is what the promise then
 * ends with. An empty draft can be confirmed too, so a caller has to tell '' from undefined.
 */
import { useLayoutEffect, useState } from 'react';
import { firstCharacters } from '@/core/format/first-characters';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { openDialog } from '@/uikit/feedback/dialog/open-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import type { InputFormatter } from '@/uikit/form/input/input-formatters';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController, withCaret } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './private-chat-remark-dialog.module.css';

/**
 * Caps both the text the field starts with and what an edit may leave in it. The hint below the
 * title spells out 12 by itself, so the two have to change together.
 */
const LONGEST = 12;

/** Ends with what was written, as it was written; with nothing when the user leaves it as it is. */
export function showPrivateChatRemarkDialog(
  screen: ScreenContext,
  remark: string,
): Promise<string | undefined> {
  return openDialog<string>(screen, {
    label: pick('添加备注', 'Add remark'),
    entrance: 'grow',
    children: <RemarkPanel remark={remark} />,
  });
}

function RemarkPanel({ remark }: { readonly remark: string }) {
  const dialog = useScreen();
  // The initialiser runs once per mount, so a later change of `remark` doesn't overwrite what is
  // being typed. Trimming comes before cutting, so that leading spaces don't use up the limit.
  const [controller] = useState(() => new TextEditingController(firstCharacters(remark.trim(), LONGEST)));
  const [focusNode] = useState(() => new FocusNode());
  const isEmpty = useTextEditing(controller, ({ text }) => text === '');
  useLayoutEffect(() => focusNode.requestFocus(), [focusNode]);
  const limit: InputFormatter = (_, after) => {
    const text = firstCharacters(after.text, LONGEST);
    // An edit within the limit passes through untouched, with its own caret.
    if (text === after.text) return after;
    MvToast.show(dialog, pick('已超出字数限制', 'Character limit exceeded'));
    // The old caret could lie past the end of the shortened text. When 15 letters are pasted into
    // an empty field, 12 stay and the caret stands at 12.
    return withCaret(text, text.length);
  };
  return (
    <div className={styles.panel}>
      <h2 className={styles.title}>{pick('添加备注', 'Add remark')}</h2>
      <p className={styles.note}>{pick('最多不超过12个字', 'Up to 12 characters')}</p>
      <div className={styles.field}>
        <MvInput
          controller={controller}
          focusNode={focusNode}
          placeholder={pick('请输入备注名', 'Enter a remark')}
          inputFormatters={[limit]}
          showBorder={false}
          fillColor="#f7f7f7"
          contentPadding="10px 12px"
          suffixConstraints={{ minWidth: 20, minHeight: 20 }}
          suffix={
            !isEmpty && (
              <MvTapSurface
                aria-label={pick('清除', 'Clear')}
                onTap={() => {
                  // Empties the draft only; the stored remark changes after a confirm, when the
                  // caller saves it.
                  controller.text = '';
                }}
              >
                <MvSvg icon={MvSvgIcon.close} size={16} color="#a6a6a6" />
              </MvTapSurface>
            )
          }
        />
      </div>
      <div className={styles.actions}>
        <MvTapSurface className={styles.action} onTap={() => dialog.close()}>
          {pick('取消', 'Cancel')}
        </MvTapSurface>
        <MvTapSurface
          className={`${styles.action} ${styles.confirm}`}
          onTap={() => dialog.close(controller.text)}
        >
          {pick('确认', 'Confirm')}
        </MvTapSurface>
      </div>
    </div>
  );
}
