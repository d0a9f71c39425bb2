import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { AppUpdateInfo } from '@/core/network/api/app-update/app-update-info';
import { currentVisitProvider } from '@/features/live/room/visit/current-visit';
import type { PageStack } from '@/router/page-stack';
import { appUpdateControllerProvider } from '@/shared/ports/app-update';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';
import { startupInitializationProvider } from '@/shared/start-up/startup-initialization';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { onReturn } from '../start/run-services';
import { isGated } from '../ways/redirects';

/**
 * Looks for an update once the splash has been left and at each return, and offers it. One that must be installed has its
 * own way (`redirects.ts`); here it only ends what runs beside the pages.
 */
export function start(stack: PageStack): void {
  const { container, screen } = stack;
  const checks = () => container.handle(appUpdateControllerProvider);
  const lookAfterSplash = () => {
    if (!stack.isAtStart) void container.read(startupInitializationProvider).checkUpdateAfterSplash();
  };
  stack.subscribe(lookAfterSplash);
  lookAfterSplash();
  onReturn(container, () => {
    // What is offered over the splash would go with it; right after it the app looks anyway.
    if (!stack.isAtStart)
      checks()
        .checkOnResume()
        .catch((error) => Log.w('回到前台后更新检查失败', error));
  });

  const askToUpdate = async ({ title, content }: AppUpdateInfo) =>
    (await checks().consumeOptionalPromptIfNeeded()) &&
    MvModal.showConfirm(screen, content || pick('发现新版本，可立即更新', 'A new version is available'), {
      title: title || pick('版本更新', 'Version Update'),
      cancelText: pick('稍后再说', 'Later'),
      confirmText: pick('立即更新', 'Update Now'),
      barrierDismissible: false,
    });
  let isAsking = false;
  const offer = async (update: AppUpdateInfo | null) => {
    if (!update || isAsking) return;
    isAsking = true;
    const isAccepted = await askToUpdate(update).finally(() => {
      isAsking = false;
    });
    if (isAccepted) await screen.push(AppUpdateRoute.to({}));
  };
  container.listen(
    appUpdateControllerProvider,
    ({ data }) => (data?.status === 'optionalUpdate' ? data.info : null),
    (update) => void offer(update),
    { immediate: true },
  );
  const closeTheRest = (isClosed: boolean) => {
    // A room may play on without a page.
    if (isClosed) container.handle(currentVisitProvider).end();
  };
  container.listen(appUpdateControllerProvider, isGated, closeTheRest, { immediate: true });
}
