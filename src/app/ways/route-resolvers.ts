import type { RouteResolverRegistrar } from '@/shared/ports/app';

/** Every `route-resolvers.ts` of a feature or one of its areas, found by its name. */
const files = import.meta.glob<Record<string, { readonly register: RouteResolverRegistrar }>>(
  ['../../features/*/route-resolvers.ts', '../../features/*/*/route-resolvers.ts'],
  { eager: true },
);

export const registrars: readonly RouteResolverRegistrar[] = Object.values(files)
  .flatMap((file) => Object.values(file))
  .map(({ register }) => register);
