import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Puts a text on the clipboard and says so, or that the clipboard refused it, if the screen is still there. */
export async function copyText(screen: ScreenContext, text: string, confirmation: string): Promise<void> {
  let isCopied = true;
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    Log.w('[copyText] The clipboard refused a text', error);
    isCopied = false;
  }
  if (!screen.isShown) return;
  if (isCopied) MvToast.show(screen, confirmation);
  else MvToast.show(screen, pick('复制失败，请重试', 'Could not copy. Please try again'), { type: 'error' });
}
