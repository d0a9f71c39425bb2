/*
 * Binds each certification route to its page, which is loaded by a dynamic import when the route
 * asks for it. The pages fall into two groups: the certification center is open to guests, and the
 * others get a redirect for those who are not signed in. That redirect is added in one place, by
 * copying each entry of the guarded list into the exported one.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import {
  AnchorQualificationVerificationRoute,
  MineCertificationCenterRoute,
  PersonalRealNameVerificationRoute,
  RealNameVerificationStatusRoute,
  SettlementAuthAddBankCardRoute,
  SettlementAuthAddEnterpriseRoute,
  SettlementAuthRoute,
} from '@/shared/routes/certification-routes';

/**
 * A page that needs an account belongs in this list. Put straight into `routes`, it would open
 * without the redirect.
 */
const papers: readonly PageRoute[] = [
  pageRoute(PersonalRealNameVerificationRoute, () =>
    import('./presentation/real-name/personal-real-name-verification-page').then(
      (m) => m.PersonalRealNameVerificationPage,
    ),
  ),
  pageRoute(RealNameVerificationStatusRoute, () =>
    import('./presentation/status/real-name-verification-status-page').then(
      (m) => m.RealNameVerificationStatusPage,
    ),
  ),
  pageRoute(AnchorQualificationVerificationRoute, () =>
    import('./presentation/anchor/anchor-qualification-verification-page').then(
      (m) => m.AnchorQualificationVerificationPage,
    ),
  ),
  pageRoute(SettlementAuthRoute, () =>
    import('./presentation/settlement/settlement-auth-page').then((m) => m.SettlementAuthPage),
  ),
  pageRoute(SettlementAuthAddBankCardRoute, () =>
    import('./presentation/settlement/settlement-auth-add-bank-card-page').then(
      (m) => m.SettlementAuthAddBankCardPage,
    ),
  ),
  pageRoute(SettlementAuthAddEnterpriseRoute, () =>
    import('./presentation/settlement/settlement-auth-add-enterprise-page').then(
      (m) => m.SettlementAuthAddEnterprisePage,
    ),
  ),
];

/** Guests may read what there is, but have nobody to show papers for. */
export const routes: readonly PageRoute[] = [
  pageRoute(MineCertificationCenterRoute, () =>
    import('./presentation/center/mine-certification-center-page').then((m) => m.MineCertificationCenterPage),
  ),
  ...papers.map((page) => ({ ...page, redirect: AuthRequiredMixin.defaultRedirect })),
];
