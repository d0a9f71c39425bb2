import type { ScreenContext } from '@/router/screen-context';

const choosing = new WeakSet<ScreenContext>();

/**
 * Lets the user choose something for a screen. What opens for it takes a moment to come, and a second tap until then
 * would open it twice; that tap gets null.
 */
export async function chooseOnce<T>(screen: ScreenContext, choose: () => Promise<T>): Promise<T | null> {
  if (choosing.has(screen)) return null;
  choosing.add(screen);
  try {
    return await choose();
  } finally {
    choosing.delete(screen);
  }
}
