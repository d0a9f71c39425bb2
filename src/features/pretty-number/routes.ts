import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { MinePrettyNumberStoreRoute } from '@/shared/routes/pretty-number-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MinePrettyNumberStoreRoute, placeholder('靓号商城', 'Premium numbers')),
];
