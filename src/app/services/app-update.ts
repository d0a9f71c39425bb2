import { pick } from '@/core/l10n/pick';
import type { PageStack } from '@/router/page-stack';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';
import {
  appUpdateChecksProvider,
  type OptionalUpdate,
  optionalUpdateProvider,
} from '@/shared/start-up/start-up-answers';
import { startupInitializationProvider } from '@/shared/start-up/startup-initialization';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { onReturn } from '../run-services';

/** Looks for an update once the splash has been left and at each return, and offers it. */
export function start(stack: PageStack): void {
  const { container, screen } = stack;
  const checks = () => container.read(appUpdateChecksProvider);
  const lookAfterSplash = () => {
    if (!stack.isAtStart) void container.read(startupInitializationProvider).checkUpdateAfterSplash();
  };
  stack.subscribe(lookAfterSplash);
  lookAfterSplash();
  onReturn(container, () => {
    // What is offered over the splash would go with it; right after it the app looks anyway.
    if (!stack.isAtStart) void checks().checkOnResume();
  });

  let isOffering = false;
  const offer = async ({ title, content }: OptionalUpdate) => {
    isOffering = true;
    const message = content || pick('发现新版本，可立即更新', 'A new version is available');
    const isAccepted = await MvModal.showConfirm(screen, message, {
      title: title || pick('版本更新', 'Version Update'),
      cancelText: pick('稍后再说', 'Later'),
      confirmText: pick('立即更新', 'Update Now'),
      barrierDismissible: false,
    }).finally(() => {
      isOffering = false;
    });
    if (isAccepted) await screen.push(AppUpdateRoute.to({}));
  };
  container.listen(
    optionalUpdateProvider,
    (update) => {
      if (update && !isOffering && checks().consumeOptionalPromptIfNeeded()) void offer(update);
    },
    { immediate: true },
  );
}
