/*
 * Declares the settings pages. Apart from the code step of setting a password, they are fixed
 * paths that take nothing along.
 */
import { beside, typedRoute } from '@/router/typed-route';

export const SettingsRoute = typedRoute('/mine/settings');
export const AboutUsRoute = typedRoute('/mine/about-us');
export const AccountAndSecurityRoute = typedRoute('/mine/account-and-security');
export const AccountCancellationRoute = typedRoute('/mine/account-cancellation');
export const MineAccountSwitchingRoute = typedRoute('/mine/account-switching');
export const SetPasswordRoute = typedRoute('/mine/account-management/set-password');
/**
 * Travels as `extra`, apart from path and query, so opening the bare path supplies none of it.
 */
export interface SetPasswordVerifyCodeArgs {
  /** Where the verification code was sent. */
  readonly mobile: string;
  /** The new password. */
  readonly password: string;
  /**
   * Required, with no range set by the type.
   */
  readonly countdownSeconds: number;
}
export const SetPasswordVerifyCodeRoute = typedRoute(
  '/mine/account-management/set-password/verify-code',
  {},
  { extra: beside<SetPasswordVerifyCodeArgs>() },
);
