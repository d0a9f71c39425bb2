import type { ScreenContext } from '@/router/screen-context';
import { hasCurrentUserProvider } from '@/shared/account/current-user';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';

/** Leads to what is only for members, and a guest to the login first. */
export async function openSignedIn(
  screen: ScreenContext,
  open: (screen: ScreenContext) => unknown,
): Promise<void> {
  // When the app has just started, nobody knows yet.
  await screen.container.future(hasCurrentUserProvider).catch(() => {});
  if (screen.isShown && (await ensureCommunityLogin(screen))) await open(screen);
}
