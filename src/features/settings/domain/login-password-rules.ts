import { pick } from '@/core/l10n/pick';

const kinds = [/[A-Za-z]/, /[0-9]/, /[^\sA-Za-z0-9]/];

export const LoginPasswordRules = {
  /** From 8 to 20 characters, without the blanks around them, and of all three kinds. */
  isValid(password: string): boolean {
    const text = password.trim();
    return text.length >= 8 && text.length <= 20 && kinds.every((kind) => kind.test(text));
  },

  inWords: (): string =>
    pick(
      '8-20位密码，至少包括英文字母、数字、特殊符号中的3种',
      '8-20 character password including letters, numbers, and special symbols',
    ),
};
