/*
 * Checks the form of a guardian's password and puts the result of an attempt into words, in
 * Chinese or English.
 */
import { pick } from '@/core/l10n/pick';

/** What came of a guardian's attempt to turn youth mode on or off. */
export type YouthModePasswordResult =
  'success' | 'invalidFormat' | 'confirmationMismatch' | 'incorrectPassword';

/**
 * Exactly four digits from 0 to 9: '0420' passes, '420' and ' 0420' don't.
 */
export const isGuardianPassword = (text: string): boolean => /^\d{4}$/.test(text);

export function youthModePasswordResultMessage(result: YouthModePasswordResult): string {
  switch (result) {
    case 'success':
      // The switch hook calls done on success and never shows these words.
      return pick('青少年模式已开启', 'Youth Mode is on');
    case 'invalidFormat':
      return pick('请输入四位数字密码', 'Enter a four-digit numeric password');
    case 'confirmationMismatch':
      return pick('两次输入的密码不一致', 'The two passwords do not match');
    case 'incorrectPassword':
      return pick('监护密码错误，请重试', 'Incorrect guardian password. Please try again.');
  }
}
