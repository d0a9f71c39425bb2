/*
 * Declares the youth mode's password steps and its education pages. The chosen password goes from
 * setup to confirmation beside the location, and a video is named by a part of the path.
 */
import { segment } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';

export const YouthModeRoute = typedRoute('/mine/youth-mode');
export const YouthModePasswordSetupRoute = typedRoute('/mine/youth-mode/password');
/** The extra is the password that was just chosen. */
export const YouthModePasswordConfirmRoute = typedRoute(
  '/mine/youth-mode/password/confirm',
  {},
  { extra: beside<string>() },
);
export const YouthModePasswordUnlockRoute = typedRoute('/mine/youth-mode/password/unlock');
export const YouthEducationRoute = typedRoute('/youth-mode/education');
export const YouthEducationPlayerRoute = typedRoute('/youth-mode/education/player/:videoId', {
  videoId: segment(),
});
