/*
 * Shows a message in a dialog with a single button and waits for its answer; when the screen is no
 * longer shown, it returns at once without a dialog.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';

/** What must be read before the user goes on. */
export async function sayInDialog(screen: ScreenContext, message: string): Promise<void> {
  if (!screen.isShown) return;
  await MvModal.showConfirm(screen, message, {
    preset: 'singleAction',
    title: pick('温馨提示', 'Warm Prompt'),
    confirmText: pick('确定', 'OK'),
    barrierDismissible: false,
  });
}
