import type { ScreenContext } from '@/router/screen-context';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { MvDialog, type MvDialogVariant } from '../dialog/mv-dialog';
import type { MvDialogMessageBuilder } from '../dialog/mv-styled-dialog';
import { openDialog } from '../dialog/open-dialog';
import { SingleActionConfirmPanel, SplitActionConfirmPanel } from './confirm-panel';
import { showAlert } from './show-alert';
import { showContent } from './show-content';
import { showInput } from './show-input';
import { showSelection } from './show-selection';

/** One or two text buttons in place of the dialog's filled ones. */
export type MvModalConfirmPreset = 'standard' | 'singleAction' | 'splitAction';

export interface MvModalConfirmOptions {
  /** Without one, the standard preset says "Notice" and the others show none. */
  readonly title?: string;
  readonly cancelText?: string;
  readonly confirmText?: string;
  readonly preset?: MvModalConfirmPreset;
  /** Whether a tap beside the panel closes it, with no value. */
  readonly barrierDismissible?: boolean;
  /** The standard preset in one of the dialog's variants. */
  readonly useDialogVariant?: boolean;
  readonly dialogVariant?: MvDialogVariant;
  /** Stands in the message's place, in a variant of the dialog. It should close it with no text. */
  readonly messageBuilder?: MvDialogMessageBuilder;
  /** Of the label; in a variant of the dialog, the button's fill. */
  readonly confirmColor?: string;
  readonly cancelColor?: string;
  readonly messageColor?: string;
}

export const MvModal = {
  /**
   * Asks the user to confirm. True is a yes; whatever else comes is none: false when cancelled, nothing when
   * dismissed, or when cancelled in a variant of the dialog.
   */
  showConfirm(
    screen: ScreenContext,
    message: string,
    {
      title,
      cancelText = MvUikitTexts.cancel,
      confirmText = MvUikitTexts.confirm,
      preset = 'standard',
      barrierDismissible = true,
      useDialogVariant = false,
      dialogVariant = 'gradient',
      messageBuilder,
      confirmColor,
      cancelColor,
      messageColor,
    }: MvModalConfirmOptions = {},
  ): Promise<boolean | undefined> {
    const heading = title ?? MvUikitTexts.prompt;
    if (preset === 'standard' && (useDialogVariant || messageBuilder))
      return MvDialog.show(screen, heading, {
        message,
        messageBuilder,
        cancelText,
        confirmText,
        barrierDismissible,
        variant: dialogVariant,
        confirmBackgroundColor: confirmColor,
      });

    const notice = { title, message, messageColor, confirmText, confirmColor };
    const panels = {
      standard: () => (
        <MvDialog
          title={heading}
          message={message}
          cancelText={cancelText}
          confirmText={confirmText}
          onCancel={(dialog) => dialog.close(false)}
        />
      ),
      singleAction: () => <SingleActionConfirmPanel {...notice} />,
      splitAction: () => (
        <SplitActionConfirmPanel {...notice} cancelText={cancelText} cancelColor={cancelColor} />
      ),
    };
    return openDialog(screen, {
      label: preset === 'standard' ? heading : (title ?? message),
      barrierDismissible,
      children: panels[preset](),
    });
  },

  showAlert,
  showContent,
  showInput,
  showSelection,
};
