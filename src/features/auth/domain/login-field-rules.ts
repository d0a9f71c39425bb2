import { pick } from '@/core/l10n/pick';

/**
 * What is wrong with what somebody has typed, in words for them; null when nothing is. An empty field is wrong only once
 * the user wants to go on.
 */
export type FieldRule = (typed: string, isSubmitted: boolean) => string | null;

/** Only mainland numbers are served, which all have this length. */
const PHONE_LENGTH = 11;
const CODE_LENGTH = 6;
const SHORTEST_PASSWORD = 6;

export const phoneRule = rule(
  ({ length }) => length === PHONE_LENGTH,
  () => pick('请输入正确的手机号', 'Please enter a valid phone number'),
);

export const codeRule = rule(
  ({ length }) => length === CODE_LENGTH,
  () => pick('请输入6位验证码', 'Please enter a 6-digit verification code'),
  () => pick('请输入验证码', 'Please enter the verification code'),
);

export const passwordRule = rule(
  ({ length }) => length >= SHORTEST_PASSWORD,
  () => pick('密码长度不能少于6位', 'Password must be at least 6 characters'),
  () => pick('请输入密码', 'Please enter the password'),
);

function rule(isRight: (typed: string) => boolean, wrong: () => string, empty = wrong): FieldRule {
  return (typed, isSubmitted) => {
    if (typed === '') return isSubmitted ? empty() : null;
    return isRight(typed) ? null : wrong();
  };
}
