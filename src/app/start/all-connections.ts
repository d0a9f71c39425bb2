import type { Connection } from '@/shared/ports/port';

/** Every `connections.ts` of the app, a feature or one of its areas, found by its name. */
export const allConnections = Object.values(
  import.meta.glob<readonly Connection[]>(
    ['../connections.ts', '../../features/*/connections.ts', '../../features/*/*/connections.ts'],
    { eager: true, import: 'connections' },
  ),
).flat();
