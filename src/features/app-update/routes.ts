import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(AppUpdateRoute, placeholder('版本更新', 'Version update'), { alone: true }),
];
