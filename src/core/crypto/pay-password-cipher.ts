import { clock } from '../async/clock';
import { Env } from '../config/env';
import { AesEncryption } from './aes-encryption';

/** The passwords that are only digits. They leave the device encrypted, each time in another form. */
export const PayPasswordCipher = {
  /** For payments, of six digits. */
  encrypt: (password: string) => encryptDigits(password, 6),
  /** For youth mode, of four. */
  encryptTeenPassword: (password: string) => encryptDigits(password, 4),
};

/**
 * The service takes the digits from behind the thirteen of the time, which has fewer on a device whose clock was never
 * set. The error doesn't say what was given: errors are logged and reported.
 */
function encryptDigits(password: string, count: number): string {
  if (!new RegExp(`^\\d{${count}}$`).test(password))
    throw new RangeError(`password: must be ${count} digits`);
  return AesEncryption.encrypt(String(clock.now()).padStart(13, '0') + password, Env.instance.payAesKey);
}
