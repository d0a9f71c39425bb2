/*
 * Ties the settings and profile route definitions to the pages that show them. The definitions
 * come from the shared route modules, and each page is reached through a loader, so reading this
 * list pulls in no page code.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { EditNicknameRoute, EditProfileRoute } from '@/shared/routes/profile-routes';
import {
  AboutUsRoute,
  AccountAndSecurityRoute,
  AccountCancellationRoute,
  MineAccountSwitchingRoute,
  SetPasswordRoute,
  SetPasswordVerifyCodeRoute,
  SettingsRoute,
} from '@/shared/routes/settings-routes';

/**
 * Each import stands inside a function, so a page's module is requested only when its loader is
 * called; a static import at the top would load it along with this list. The `then` picks the
 * named export, which has to match what the page module exports.
 */
export const routes: readonly PageRoute[] = [
  pageRoute(SettingsRoute, () => import('./presentation/main/settings-page').then((m) => m.SettingsPage)),
  pageRoute(AboutUsRoute, () => import('./presentation/main/about-us-page').then((m) => m.AboutUsPage)),
  pageRoute(AccountAndSecurityRoute, () =>
    import('./presentation/security/account-and-security-page').then((m) => m.AccountAndSecurityPage),
  ),
  pageRoute(AccountCancellationRoute, () =>
    import('./presentation/deletion/account-cancellation-page').then((m) => m.AccountCancellationPage),
  ),
  pageRoute(MineAccountSwitchingRoute, () =>
    import('./presentation/accounts/account-switching-page').then((m) => m.AccountSwitchingPage),
  ),
  pageRoute(SetPasswordRoute, () =>
    import('./presentation/login-password/set-password-page').then((m) => m.SetPasswordPage),
  ),
  pageRoute(SetPasswordVerifyCodeRoute, () =>
    import('./presentation/login-password/set-password-verify-code-page').then(
      (m) => m.SetPasswordVerifyCodePage,
    ),
  ),
  pageRoute(EditProfileRoute, () =>
    import('./presentation/edit-profile/edit-profile-page').then((m) => m.EditProfilePage),
  ),
  pageRoute(EditNicknameRoute, () =>
    import('./presentation/edit-profile/edit-nickname-page').then((m) => m.EditNicknamePage),
  ),
];
