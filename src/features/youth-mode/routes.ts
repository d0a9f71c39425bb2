/*
 * Binds the youth mode routes to their pages and says which conditions apply on the way in. Each
 * page is imported only when its route needs it, which keeps its code out of the first load. The
 * import picks the component out of its module by name, so renaming an export means changing it
 * here too.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import { youthEducationHome } from '@/shared/navigation/youth-mode-lock';
import {
  YouthEducationPlayerRoute,
  YouthEducationRoute,
  YouthModePasswordConfirmRoute,
  YouthModePasswordSetupRoute,
  YouthModePasswordUnlockRoute,
  YouthModeRoute,
} from '@/shared/routes/youth-mode-routes';
import { DarkPageFrame } from '@/shared/scaffold/dark-page-frame';

const player = () =>
  import('./presentation/player/youth-education-player-page').then((m) => m.YouthEducationPlayerPage);

/**
 * Password setup carries a login redirect of its own, which also covers those who reach its
 * address without the button on the youth mode page. The education route has no content: its
 * component renders null, because its redirect leads on to the address in youthEducationHome.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(YouthModeRoute, () => import('./presentation/youth-mode-page').then((m) => m.YouthModePage)),
  pageRoute(
    YouthModePasswordSetupRoute,
    () =>
      import('./presentation/passwords/youth-mode-password-setup-page').then(
        (m) => m.YouthModePasswordSetupPage,
      ),
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
  pageRoute(YouthModePasswordConfirmRoute, () =>
    import('./presentation/passwords/youth-mode-password-confirm-page').then(
      (m) => m.YouthModePasswordConfirmPage,
    ),
  ),
  pageRoute(
    YouthModePasswordUnlockRoute,
    () =>
      import('./presentation/passwords/youth-mode-password-unlock-page').then(
        (m) => m.YouthModePasswordUnlockPage,
      ),
    { alone: true },
  ),
  pageRoute(YouthEducationRoute, async () => () => null, { redirect: () => youthEducationHome }),
  pageRoute(YouthEducationPlayerRoute, player, {
    alone: true,
    ground: 'clear',
    frame: DarkPageFrame,
  }),
];
