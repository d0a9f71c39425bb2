import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import type { Container } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Says what has come of a share. What was shared lies in another app, over ours: the user reads it once they are back. */
export async function tellShare(screen: ScreenContext, outcome: string, words: string): Promise<void> {
  await untilInFront(screen.container);
  if (screen.isShown) MvToast.show(screen, words, { type: outcome === 'shared' ? 'success' : 'error' });
}

const untilInFront = (container: Container): Promise<void> =>
  new Promise((resolve) => {
    if (container.read(inForegroundProvider)) return resolve();
    const stop = container.listen(inForegroundProvider, (isInFront) => {
      if (!isInFront) return;
      stop();
      resolve();
    });
  });
