import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { CustomerServiceRoute } from '@/shared/routes/customer-service-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(CustomerServiceRoute, placeholder('客服', 'Customer service')),
];
