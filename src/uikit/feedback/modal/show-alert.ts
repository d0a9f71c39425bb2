import type { ScreenContext } from '@/router/screen-context';
import { MvDialog } from '../dialog/mv-dialog';

export interface MvModalAlertOptions {
  readonly confirmText?: string | undefined;
  /** Whether a tap beside it closes it too. */
  readonly barrierDismissible?: boolean | undefined;
}

/** Tells something that the user must have seen. Ends when it has closed. */
export async function showAlert(
  screen: ScreenContext,
  title: string,
  message: string,
  options: MvModalAlertOptions = {},
): Promise<void> {
  await MvDialog.show(screen, title, { ...options, message, showCancel: false });
}
