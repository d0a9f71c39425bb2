import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import {
  type YouthModePasswordResult,
  youthModePasswordResultMessage,
} from '../../domain/youth-mode-password-result';

/**
 * Turns youth mode on or off, and says what keeps it from that. `done` is told also when the page has gone meanwhile: the
 * way on leads from a page that the new state no longer allows, or no longer needs.
 */
export function useYouthModeSwitch(
  screen: ScreenContext,
  turn: () => Promise<YouthModePasswordResult>,
  done: () => void,
): readonly [isBusy: boolean, submit: () => void] {
  const [isBusy, submit] = useOneAtATime(async () => {
    const fail = (words: string) => screen.isShown && MvToast.show(screen, words, { type: 'error' });
    try {
      const result = await turn();
      if (result === 'success') done();
      else fail(youthModePasswordResultMessage(result));
    } catch (error) {
      Log.w('青少年模式切换失败', error);
      fail(userWordsOf(error) ?? pick('操作失败，请稍后重试', 'Operation failed, please try again later'));
    }
  });
  return [isBusy, () => void submit()];
}
