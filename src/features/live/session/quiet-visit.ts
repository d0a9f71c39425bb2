import { provide } from '@/core/state/provider';
import { quietBannersProvider } from '@/shared/notifications/quiet-banners';

/** Whoever is live or watches isn't interrupted. */
export const quietVisitProvider = provide(
  'quietVisit',
  (ref) => {
    ref.onDispose(ref.handle(quietBannersProvider).hold());
    return null;
  },
  { keep: 'visit' },
);
