/*
 * Opens a dialog with one amount field and a note beneath it, and hands back the text on confirm.
 * A text controller made for each call links the two: the field edits it, and the confirm button
 * reads it. The currency sign is drawn as a prefix and is no part of the result.
 */
import type { ScreenContext } from '@/router/screen-context';
import type { InputFormatter } from '@/uikit/form/input/input-formatters';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvSpace } from '@/uikit/foundation/theme/mv-theme';
import { MvDialog } from '../dialog/mv-dialog';
import styles from './show-input.module.css';

export interface MvModalInputOptions {
  readonly hintText: string;
  readonly initialText?: string | undefined;
  readonly inputFormatters?: readonly InputFormatter[] | undefined;
  /** Stands under the field. */
  readonly noteText: string;
  readonly cancelText: string;
  readonly confirmText: string;
}

/** Asks for an amount in yuan. Ends with what stands in the field, unread; with nothing when it isn't confirmed. */
export function showInput(
  screen: ScreenContext,
  title: string,
  { hintText, initialText, inputFormatters, noteText, cancelText, confirmText }: MvModalInputOptions,
): Promise<string | undefined> {
  // Made outside the rendered content, so the field and the confirm handler hold the same one, and
  // a new rendering can't reset what was typed.
  const controller = new TextEditingController(initialText);
  return MvDialog.show<string>(screen, title, {
    cancelText,
    confirmText,
    // The text is read at the press, not when the dialog opens. Nothing is checked or parsed: an
    // emptied field ends with an empty string, which a caller must tell from the undefined of a
    // cancel.
    onConfirm: (dialog) => dialog.close(controller.text),
    content: (
      <div className={styles.content}>
        <MvInput
          controller={controller}
          placeholder={hintText}
          keyboardType="decimal"
          inputFormatters={inputFormatters}
          prefix={<span className={styles.currency}>¥</span>}
          prefixConstraints={{ minWidth: mvSpace.space16, minHeight: mvSpace.space20 }}
        />
        <div className={styles.note}>{noteText}</div>
      </div>
    ),
  });
}
