/** What the app itself answers, as features do in files of this name. */
import { pendingNetworkFeedbackProvider, routeResolverRegistrarsProvider } from '@/shared/ports/app';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    routeResolverRegistrarsProvider,
    () => import('./ways/route-resolvers'),
    ({ registrars }) =>
      async () =>
        registrars,
  ),
  answer(
    pendingNetworkFeedbackProvider,
    () => import('./services/network-reachability/pending-network-feedback'),
    ({ pendingNetworkFeedback }, ref) => pendingNetworkFeedback(ref),
  ),
];
