import { randomHex } from '@/core/crypto/random-hex';

/** Names one join or renewal, so that the service takes the money once. The engine's own such ids need a secure page. */
export function newFanClubRequestNo(digits = randomHex(16)): string {
  const variant = ((Number.parseInt(digits.charAt(16), 16) & 3) | 8).toString(16);
  const text = `${digits.slice(0, 12)}4${digits.slice(13, 16)}${variant}${digits.slice(17)}`;
  return text.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
