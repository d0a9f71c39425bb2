import { ecb } from '@noble/ciphers/aes.js';
import { sha256 } from '@noble/hashes/sha2.js';

const KEY_SIZES = [16, 24, 32];

/**
 * Encrypts what the service wants to be unreadable on its way, whatever else protects the line. Whoever has the key can
 * read it, and equal texts come out equal: callers put something new into each.
 */
export const AesEncryption = {
  /** AES in ECB mode with PKCS7 padding, as Base64. A key of another size than AES knows stands for its SHA-256. */
  encrypt(text: string, key: string): string {
    const given = new TextEncoder().encode(key);
    const bytes = KEY_SIZES.includes(given.length) ? given : sha256(given);
    return btoa(String.fromCharCode(...ecb(bytes).encrypt(new TextEncoder().encode(text))));
  },
};
