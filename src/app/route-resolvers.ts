/*
 * Gathers the features' route resolvers into one list as soon as it is loaded.
 */
import type { RouteResolverRegistrar } from '@/shared/navigation/feature-answers';

/** Every feature's `route-resolvers.ts`, found by its name. */
const files = import.meta.glob<Record<string, { readonly register: RouteResolverRegistrar }>>(
  '../features/*/route-resolvers.ts',
  { eager: true },
);

/**
 * Takes every export of those files, so each of them has to carry a `register`.
 */
export const registrars: readonly RouteResolverRegistrar[] = Object.values(files)
  .flatMap((file) => Object.values(file))
  .map(({ register }) => register);
