import type { ScreenContext } from '@/router/screen-context';

/**
 * Closes an overlay as a press on back does: its guards are asked. Answers whether it went; one that is already
 * leaving, or lies beneath another, stays as it is.
 */
export async function askToClose(screen: ScreenContext): Promise<boolean> {
  const { navigator } = screen;
  return navigator.view.top?.screen === screen && navigator.back();
}
