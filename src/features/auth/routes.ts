import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { LoginRoute, SmsLoginRoute } from '@/shared/routes/auth-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(LoginRoute, placeholder('登录', 'Log in'), { alone: true }),
  pageRoute(SmsLoginRoute, placeholder('验证码登录', 'Log in by SMS'), { alone: true }),
];
