import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';

/** Looks for a new version for a user who has asked, and tells them what has come of it. */
export const manualAppUpdateCheckProvider = provide<(screen: ScreenContext) => Promise<void>>(
  'manualAppUpdateCheckProvider',
  () => async () => {},
  { keep: 'app' },
);
