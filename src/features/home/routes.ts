import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { HomeRoute, SplashRoute } from '@/shared/routes/home-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SplashRoute, () => import('./presentation/splash/splash-page').then((m) => m.SplashPage), {
    alone: true,
    motion: 'fade',
  }),
  pageRoute(HomeRoute, placeholder('首页', 'Home'), { tab: 0 }),
];
