import { pageRoute } from '@/router/page-route';
import { SplashRoute } from '@/shared/routes/home-routes';

/** Where every run begins. It stands alone, since the start knows no other page yet. */
export const splashPageRoute = pageRoute(
  SplashRoute,
  () => import('./presentation/splash/splash-page').then((file) => file.SplashPage),
  { alone: true, motion: 'fade' },
);
