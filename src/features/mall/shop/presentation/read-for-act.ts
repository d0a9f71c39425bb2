import { pick } from '@/core/l10n/pick';
import { NetworkException } from '@/core/network/network-exception';
import type { AsyncValue } from '@/core/state/async-value';
import type { Provider } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/**
 * What a pressed button needs before it can go on. Of a lost line the app by itself only says that there is no network:
 * where there is one, nobody else tells whoever has pressed that nothing came of it.
 */
export async function readForAct<T>(
  screen: ScreenContext,
  provider: Provider<AsyncValue<T>, unknown>,
): Promise<T> {
  try {
    return await screen.container.ask(provider);
  } catch (error) {
    const isLost =
      error instanceof NetworkException && error.statusCode !== 401 && !NetworkException.isCancelled(error);
    if (isLost && screen.isShown)
      MvToast.show(screen, pick('加载失败，请稍后重试', 'Failed to load. Please try again.'), {
        type: 'error',
      });
    throw error;
  }
}
