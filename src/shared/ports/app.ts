/** Answered by `app/connections.ts`. */
import type { ScreenContext } from '@/router/screen-context';
import type { RouteRegistry } from '../navigation/protocol/route-registry';
import { callsPort, valuePort } from './port';

/** What is wrong with the network now, able to tell the user about itself; null while nothing is. */
export interface NetworkFeedback {
  present(screen: ScreenContext): void;
}
export const pendingNetworkFeedbackProvider = valuePort<NetworkFeedback | null>(
  'pendingNetworkFeedbackProvider',
  null,
);

/** Adds a feature's resolvers to the registry of links into the app. All are fetched with the first such link. */
export type RouteResolverRegistrar = (registry: RouteRegistry) => void;
export const routeResolverRegistrarsProvider = callsPort<() => Promise<readonly RouteResolverRegistrar[]>>(
  'routeResolverRegistrarsProvider',
  async () => [],
);
