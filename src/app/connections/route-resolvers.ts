/*
 * Fetches the list of the features' registrars when it is called for, which keeps the resolvers
 * out of the start.
 */
import { fetchSurely } from '@/core/async/fetch-surely';
import { type Override, override } from '@/core/state/container';
import { routeResolverRegistrarsProvider } from '@/shared/navigation/feature-answers';

export const connections: readonly Override[] = [
  override(
    routeResolverRegistrarsProvider,
    () => async () => (await fetchSurely(() => import('../route-resolvers'))).registrars,
  ),
];
