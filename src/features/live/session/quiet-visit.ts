/*
 * Takes a hold on the suppression of in-app banners when a visit starts, and gives it back on
 * disposal.
 */
import { provide } from '@/core/state/provider';
import { inAppNotificationBannerSuppressedProvider } from '@/shared/notifications/quiet-banners';

/** Whoever is live or watches isn't interrupted. */
export const quietVisitProvider = provide(
  'quietVisit',
  (ref) => {
    ref.onDispose(ref.handle(inAppNotificationBannerSuppressedProvider).hold());
    return null;
  },
  { keep: 'visit' },
);
