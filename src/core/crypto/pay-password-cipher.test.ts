/*
 * Decrypts an encrypted password to see the time in front of it, and checks that a refusal never
 * shows what was given.
 */
import { createDecipheriv } from 'node:crypto';
import { expect, it } from 'vitest';
import { FakeClock } from '../async/fake-clock';
import { Env } from '../config/env';
import { PayPasswordCipher } from './pay-password-cipher';

it.each([Date.now(), 0])('encrypts six digits behind the thirteen of the time %i', (now) => {
  // The time is read during `encrypt`, so the fake clock must be in place before it.
  const clock = FakeClock.install(now);
  const encrypted = PayPasswordCipher.encrypt('012345');
  const decipher = createDecipheriv('aes-128-ecb', Env.instance.payAesKey, null);
  clock.restore();
  // Thirteen digits and six make 19 bytes, padded to 32, which are 44 characters in Base64.
  expect(encrypted).toHaveLength(44);
  expect(decipher.update(encrypted, 'base64', 'utf8') + decipher.final('utf8')).toBe(
    `${String(now).padStart(13, '0')}012345`,
  );
});

// The fourth ends in a full-width digit, which `\d` doesn't match. The patterns are anchored at
// both ends, so a message with the password added would fail.
it.each(['12345', '1234567', '123456 ', '12345６', ''])('refuses %j without repeating it', (password) => {
  const encrypt = () => PayPasswordCipher.encrypt(password);
  expect(encrypt).toThrow(/^password: must be 6 digits$/);
  expect(() => PayPasswordCipher.encryptTeenPassword('123456')).toThrow(/^password: must be 4 digits$/);
});
