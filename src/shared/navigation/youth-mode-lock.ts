import { AppUpdateRoute } from '../routes/app-update-routes';
import { SplashRoute } from '../routes/home-routes';
import { YouthEducationPlayerRoute, YouthModePasswordUnlockRoute } from '../routes/youth-mode-routes';

/** Where youth mode keeps its user. */
export const youthEducationHome = YouthEducationPlayerRoute.at({ videoId: 'default' });

const allowed = [SplashRoute.pattern, AppUpdateRoute.pattern, YouthModePasswordUnlockRoute.pattern];

export function isYouthModeAllowedPath(path: string): boolean {
  return allowed.includes(path) || /^\/youth-mode\/education\/player\/[^/]+$/.test(path);
}

/** Where youth mode sends somebody who wants to go to `path`; null when the way is free. */
export function youthModeRedirectPath(path: string, isEnabled: boolean): string | null {
  return isEnabled && !isYouthModeAllowedPath(path) ? youthEducationHome : null;
}
