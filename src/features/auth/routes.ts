import { type PageRoute, pageRoute } from '@/router/page-route';
import { LoginRoute, SmsLoginRoute } from '@/shared/routes/auth-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(LoginRoute, () => import('./presentation/login/login-page').then((file) => file.LoginPage), {
    alone: true,
  }),
  pageRoute(
    SmsLoginRoute,
    () => import('./presentation/login/sms-login-page').then((file) => file.SmsLoginPage),
    { alone: true },
  ),
];
