import { Deadline } from '@/core/async/deadline';
import type { PageStack } from '@/router/page-stack';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  displaySignature,
  type InAppNotificationEvent,
  inAppNotificationCenterProvider,
} from '@/shared/notifications/in-app-notification-center';
import { inAppNotificationSourceProvider } from '@/shared/notifications/in-app-notification-source';
import { openNotificationTarget } from '@/shared/notifications/open-notification-target';
import { inAppNotificationBannerSuppressedProvider } from '@/shared/notifications/quiet-banners';
import { MvOverlayQueue } from '@/uikit/core/overlay/mv-overlay-queue';
import { InAppNotificationCard } from './in-app-notification-card';

/** The same notification within this time is a repeat. */
const REPEAT_MS = 4000;
const SHOWN_MS = 4000;
/** Who is liked by a hundred people at once finds the rest in the lists. */
const MOST_WAITING = 3;

/** Shows notifications as cards, one after another, in the order in which they came. */
export function showNotifications({ container, screen }: PageStack): void {
  const cards = new MvOverlayQueue(MOST_WAITING);
  let last = '';
  let repeat = Deadline.at(0);

  const show = (event: InAppNotificationEvent) => {
    const signature = displaySignature(event);
    if (signature === last && !repeat.isOver) return;
    last = signature;
    repeat = Deadline.in(REPEAT_MS);
    const open = () => {
      if (!event.action) return;
      void openNotificationTarget(screen, event.action);
      // Whoever follows a card has read it.
      void container.read(inAppNotificationSourceProvider).markRead(event.action.notificationId);
    };
    cards.show(
      null,
      (entry) => <InAppNotificationCard entry={entry} title={event.title} body={event.body} onOpen={open} />,
      signature,
      { duration: SHOWN_MS, renew: true },
    );
  };

  const showAll = () => container.handle(inAppNotificationCenterProvider).takeAll().forEach(show);
  container.listen(inAppNotificationCenterProvider, showAll, { immediate: true });
  container.read(inAppNotificationBannerSuppressedProvider).listen(() => cards.dismissAll());
  // They are the last user's.
  container.listen(currentUserIdProvider, () => cards.dismissAll());
}
