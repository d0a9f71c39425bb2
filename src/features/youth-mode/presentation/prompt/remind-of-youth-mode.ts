import { afterFrame } from '@/core/async/after-frame';
import { type Cancel, clock } from '@/core/async/clock';
import type { PageStack } from '@/router/page-stack';
import { currentUserProfileStateProvider } from '@/shared/account/current-user';
import { YouthModeRoute } from '@/shared/routes/youth-mode-routes';
import { youthModeRealNameRepositoryProvider } from '../../data/youth-mode-real-name-repository';
import { youthModeControllerProvider } from '../youth-mode-controller';
import { showYouthModePromptSheet } from './youth-mode-prompt-sheet';

/**
 * Once a day a user whose name nobody knows hears of youth mode, when they are on one of the main pages: after each news
 * of their profile it is seen whether that is due.
 */
export function remindOfYouthMode(stack: PageStack): void {
  const { container } = stack;
  const controller = container.handle(youthModeControllerProvider);
  let isToCheck = false;
  let cancel: Cancel = () => {};

  const isOnShell = () => {
    const { top } = stack.view;
    return top?.kind === 'page' && top.tab !== null;
  };
  const isDue = () => isOnShell() && controller.shouldShowDailyPrompt(new Date(clock.now()));

  const check = async () => {
    const { status, data: user } = container.read(currentUserProfileStateProvider);
    if (!isToCheck || !isOnShell() || status === 'loading') return;
    isToCheck = false;
    if (!user || !isDue()) return;
    const realName = await container.handle(youthModeRealNameRepositoryProvider).readStatus();
    const isSameUser = container.read(currentUserProfileStateProvider).data?.userId === user.userId;
    if (realName !== 'notVerified' || !isSameUser || !isDue()) return;
    // It counts as shown even if the app is closed over it.
    await controller.markDailyPromptShown(new Date(clock.now()));
    if (isOnShell() && (await showYouthModePromptSheet(stack.screen)))
      await stack.screen.push(YouthModeRoute.to({}));
  };
  const checkSoon = () => {
    if (!isToCheck) return;
    cancel();
    cancel = afterFrame(() => void check());
  };
  container.listen(
    currentUserProfileStateProvider,
    () => {
      isToCheck = true;
      checkSoon();
    },
    { immediate: true },
  );
  // Whoever was on another page just then hears of it when they come back.
  stack.subscribe(checkSoon);
}
