import type { Cancel } from '@/core/async/clock';
import { fetchSurely } from '@/core/async/fetch-surely';
import { currentVisitProvider } from '@/features/live/room/visit/current-visit';
import type { PageStack } from '@/router/page-stack';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { inAppNotificationBannerSuppressedProvider } from '@/shared/notifications/quiet-banners';

/** What runs beside the pages stops when youth mode begins, wherever on the phone that was. The lock itself is the way's. */
export function start(stack: PageStack): void {
  const { container } = stack;
  let letBannersCome: Cancel = () => {};
  const follow = (isOn: boolean) => {
    letBannersCome();
    letBannersCome = () => {};
    if (!isOn) return;
    letBannersCome = container.handle(inAppNotificationBannerSuppressedProvider).hold();
    // A room may play on without a page.
    container.handle(currentVisitProvider).end();
  };
  container.listen(youthModeEnabledProvider, follow, { immediate: true });

  const stop = container.listen(currentUserIdProvider, () => void remind());
  const remind = async () => {
    if (container.read(currentUserIdProvider) === null) return;
    stop();
    const code = await fetchSurely(
      () => import('@/features/youth-mode/presentation/prompt/remind-of-youth-mode'),
    );
    code.remindOfYouthMode(stack);
  };
  void remind();
}
