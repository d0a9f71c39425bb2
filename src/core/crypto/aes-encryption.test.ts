/*
 * Reads with Node's own AES what `AesEncryption` wrote, so that both must agree on mode, padding
 * and key.
 */
import { createDecipheriv, createHash } from 'node:crypto';
import { expect, it } from 'vitest';
import { AesEncryption } from './aes-encryption';

it.each([
  ['sixteen letters!', 'aes-128-ecb'],
  ['twenty-four letters here', 'aes-192-ecb'],
  ['thirty-two letters are here, too', 'aes-256-ecb'],
  ['ten words.', 'aes-256-ecb'],
])('what is encrypted with %j can be read with that key alone', (key, cipher) => {
  const text = '1700000000000密码 secret';
  // From 'aes-128-ecb' this takes '128', which makes 16 bytes. The ten characters of 'ten words.'
  // fit no key size, so their SHA-256 serves as the key of 32.
  const size = Number(cipher.slice(4, 7)) / 8;
  const bytes = key.length === size ? key : createHash('sha256').update(key).digest();
  // ECB takes no initialization vector, hence the null.
  const decipher = createDecipheriv(cipher, bytes, null);
  const read = decipher.update(AesEncryption.encrypt(text, key), 'base64', 'utf8') + decipher.final('utf8');
  expect(read).toBe(text);
});
