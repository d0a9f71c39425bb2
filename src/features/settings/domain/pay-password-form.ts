import { pick } from '@/core/l10n/pick';

export interface PayPasswordForm {
  readonly phone: string;
  readonly code: string;
  readonly password: string;
  readonly again: string;
}

/** The first thing that is missing or wrong, in words; null when the form can be sent. */
export function faultOfPayPassword({ phone, code, password, again }: PayPasswordForm): string | null {
  if (!phone) return pick('请输入手机号', 'Enter phone number');
  if (!code) return pick('请输入验证码', 'Please enter the verification code');
  if (!password) return pick('请输入支付密码', 'Enter payment password');
  if (!/^\d{6}$/.test(password)) return pick('请输入6位数字支付密码', 'Enter a 6-digit payment password');
  if (!again) return pick('请再次输入新密码', 'Enter the new password again');
  if (again !== password) return pick('两次输入的支付密码不一致', 'The payment passwords do not match');
  return null;
}
