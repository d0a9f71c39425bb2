import type { PageRoute } from '@/router/page-route';

/**
 * Every `routes.ts` of a feature or one of its areas, found by its name. They belong to the start code: their pages
 * load when they first open.
 */
const files = import.meta.glob<{ routes: readonly PageRoute[] }>(
  ['../../features/*/routes.ts', '../../features/*/*/routes.ts', '../../shared/*/routes.ts'],
  { eager: true },
);

export const routeList: readonly PageRoute[] = Object.values(files).flatMap((file) => file.routes);
