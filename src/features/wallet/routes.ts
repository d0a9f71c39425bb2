/*
 * Ties the two wallet routes to their pages, each behind a dynamic import so that its code loads
 * apart from this table. Only the transactions redirect by AuthRequiredMixin; the wallet page
 * itself shows a guest the login prompt.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import { MineWalletRoute, MineWalletTransactionsRoute } from '@/shared/routes/wallet-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineWalletRoute, () =>
    import('./presentation/wallet/mine-wallet-page').then((file) => file.MineWalletPage),
  ),
  pageRoute(
    MineWalletTransactionsRoute,
    () =>
      import('./presentation/transactions/mine-wallet-transactions-page').then(
        (file) => file.MineWalletTransactionsPage,
      ),
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
];
