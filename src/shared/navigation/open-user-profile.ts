import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { authRepositoryProvider } from '../ports/auth';
import {
  MineFollowersRoute,
  MineFollowingRoute,
  MineRoute,
  UserProfileRoute,
} from '../routes/profile-routes';
import { PATIENCE_MS, redirectToYouthEducationIfNeeded } from './open-destination';

const DEACTIVATED = 3;
const profileHomes = [MineRoute.pattern, UserProfileRoute.pattern];
const followLists = [MineFollowersRoute.pattern, MineFollowingRoute.pattern];

/**
 * Opens a user's profile, unless the account is no more. A profile opens no further one, and from a follow list it
 * takes the list's place, so that going from user to user piles up fewer pages. What lies beneath stays: it may be a
 * live room, which would end with its page.
 */
export async function openUserProfile(screen: ScreenContext, userId?: string): Promise<void> {
  if (redirectToYouthEducationIfNeeded(screen)) return;
  const { navigator } = screen;
  if (profileHomes.includes(navigator.location.path)) return;
  const { top } = navigator.view;
  const id = userId?.trim();
  if (id && (await isDestroyedUserProfile(screen, id))) {
    if (screen.isShown)
      MvFeedback.toast(screen, pick('该用户已注销', 'This user has deactivated their account!'), {
        type: 'error',
        duration: mvMotion.toastLong,
      });
    return;
  }
  if (navigator.view.top !== top) return;
  const profile = UserProfileRoute.to({ userId });
  if (followLists.includes(navigator.location.path)) navigator.replace(profile);
  else await screen.push(profile);
}

/** When it can't be found out, or not at once, the profile opens and shows what it can. */
async function isDestroyedUserProfile({ container }: ScreenContext, userId: string): Promise<boolean> {
  try {
    const home = await withTimeOut(
      container.read(authRepositoryProvider).getUserHomePage(userId),
      PATIENCE_MS,
    );
    return home === null || home.status === DEACTIVATED;
  } catch (error) {
    if (!(error instanceof TimeOutError)) Log.e('跳转用户主页前检查注销状态失败', error);
    return false;
  }
}
