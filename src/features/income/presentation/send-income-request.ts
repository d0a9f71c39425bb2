import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { type IncomeAccountType, incomeAccount, refreshOwnBalance } from '@/shared/asset/own-balance';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { Taken } from '../data/taken-once';

export interface IncomeRequest {
  readonly from: IncomeAccountType;
  readonly send: () => Promise<Taken>;
  /** Said when it went through, or when it didn't and nobody has better words. */
  readonly done: string;
  readonly failed: string;
}

/** Takes income out of an account. The page or sheet that asks for it closes when it is done, and else says what is wrong. */
export async function sendIncomeRequest(
  screen: ScreenContext,
  { from, send, done, failed }: IncomeRequest,
): Promise<void> {
  try {
    const taken = await send();
    void refreshOwnBalance(screen.container, incomeAccount(from));
    if (!screen.isShown) return;
    const earlier = pick(
      '上一次的申请已经成功，没有重复提交',
      'Your earlier request went through. Nothing was sent twice',
    );
    MvToast.show(screen, taken === 'now' ? done : earlier, { type: 'success' });
    screen.close();
  } catch (error) {
    if (screen.isShown) MvToast.show(screen, userWordsOf(error) ?? failed, { type: 'error' });
  }
}
