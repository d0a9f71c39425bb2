import { storageServiceProvider } from '@/core/storage/storage-service';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '../account/current-user-id';
import { showOutdoorStatementDialog } from './agreement-dialogs';

/** The service's code for rooms that are outdoors. */
const OUTDOOR = 0;

export const OutdoorStatementGate = {
  /** Whether the user may see live rooms of this type: those outdoors only after agreeing to a statement, once. */
  async ensureAccepted(
    screen: ScreenContext,
    liveType: number | null,
    { requireLogin = true } = {},
  ): Promise<boolean> {
    if (liveType !== OUTDOOR) return true;
    const userId = screen.container.read(currentUserIdProvider)?.trim();
    if (!userId && requireLogin) return false;
    const storage = screen.container.handle(storageServiceProvider);
    const key = userId ? `outdoor_statement_accepted_${userId}` : null;
    if (key && storage.getBool(key)) return true;
    if (!screen.isShown || !(await showOutdoorStatementDialog(screen))) return false;
    if (key) await storage.setBool(key, true);
    return true;
  },
};
