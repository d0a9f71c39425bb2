/*
 * Binds the customer service route to its page, whose code is imported only on demand, and leaves
 * the redirect decision to AuthRequiredMixin.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import { CustomerServiceRoute } from '@/shared/routes/customer-service-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(
    CustomerServiceRoute,
    async () => (await import('./presentation/chat/customer-service-page')).CustomerServicePage,
    { redirect: AuthRequiredMixin.defaultRedirect },
  ),
];
