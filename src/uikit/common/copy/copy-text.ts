import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';

/** Puts a text on the clipboard and says so, if the clipboard took it and the screen is still there. */
export async function copyText(screen: ScreenContext, text: string, confirmation: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    Log.w('[copyText] The clipboard refused a text', error);
    return;
  }
  const { MvToast } = await import('@/uikit/feedback/toast/mv-toast');
  if (screen.isShown) MvToast.show(screen, confirmation);
}
