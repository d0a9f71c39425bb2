/*
 * Connects the income routes with their pages and puts the same redirect on all of them. Each page
 * is loaded by a dynamic import when its loader is called, so listing the routes here does not
 * load the pages. The list is first built without the redirect, and the exported routes are copies
 * that carry it.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  MineAnchorCenterRoute,
  MineAnchorWithdrawRecordsRoute,
  MineAnchorWithdrawRoute,
  MineClanChiefCenterRoute,
  MinePartnerCenterRoute,
  PartnerCenterTransactionDetailRoute,
} from '@/shared/routes/income-routes';
import { DarkPageFrame } from '@/shared/scaffold/dark-page-frame';

/**
 * A page added here gets the redirect below by itself; one set on the entry would be overwritten,
 * because it is spread first. The loaders pick the named export, so renaming a page component
 * means changing it here too.
 */
const pages: readonly PageRoute[] = [
  pageRoute(MineAnchorCenterRoute, () =>
    import('./presentation/anchor-center/mine-anchor-center-page').then((file) => file.MineAnchorCenterPage),
  ),
  pageRoute(MineAnchorWithdrawRoute, () =>
    import('./presentation/withdrawal/mine-anchor-withdraw-page').then((file) => file.MineAnchorWithdrawPage),
  ),
  pageRoute(MineAnchorWithdrawRecordsRoute, () =>
    import('./presentation/records/mine-withdraw-records-page').then(
      (file) => file.MineAnchorWithdrawRecordsPage,
    ),
  ),
  pageRoute(
    MinePartnerCenterRoute,
    () => import('./presentation/partner-center/partner-center-page').then((file) => file.PartnerCenterPage),
    { frame: DarkPageFrame },
  ),
  pageRoute(
    PartnerCenterTransactionDetailRoute,
    () =>
      import('./presentation/transactions/partner-center-transaction-detail-page').then(
        (file) => file.PartnerCenterTransactionDetailPage,
      ),
    { frame: DarkPageFrame },
  ),
  pageRoute(MineClanChiefCenterRoute, () =>
    import('./presentation/clan-chief-center/clan-chief-center-page').then(
      (file) => file.ClanChiefCenterPage,
    ),
  ),
];

/** Guests have no income. */
export const routes = pages.map((page) => ({ ...page, redirect: AuthRequiredMixin.defaultRedirect }));
