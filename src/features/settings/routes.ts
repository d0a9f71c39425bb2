import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  AboutUsRoute,
  AccountAndSecurityRoute,
  AccountCancellationRoute,
  MineAccountSwitchingRoute,
  SetPasswordRoute,
  SetPasswordVerifyCodeRoute,
  SettingsRoute,
} from '@/shared/routes/settings-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SettingsRoute, placeholder('设置', 'Settings')),
  pageRoute(AboutUsRoute, placeholder('关于我们', 'About us')),
  pageRoute(AccountAndSecurityRoute, placeholder('账号与安全', 'Account and security')),
  pageRoute(AccountCancellationRoute, placeholder('注销账号', 'Delete the account')),
  pageRoute(MineAccountSwitchingRoute, placeholder('切换账号', 'Switch accounts')),
  pageRoute(SetPasswordRoute, placeholder('设置密码', 'Set a password')),
  pageRoute(SetPasswordVerifyCodeRoute, placeholder('输入验证码', 'Enter the code')),
];
