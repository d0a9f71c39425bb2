/*
 * Ties the two address routes to their pages, each loaded by its own import. Only the editor turns
 * guests away by a redirect; the list opens for them and invites them to sign in.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import { MallAddressesRoute, MallEditAddressRoute } from '@/shared/routes/mall-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MallAddressesRoute, () =>
    import('./presentation/list/mall-addresses-page').then((file) => file.MallAddressesPage),
  ),
  pageRoute(
    MallEditAddressRoute,
    () => import('./presentation/editor/mall-edit-address-page').then((file) => file.MallEditAddressPage),
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
];
