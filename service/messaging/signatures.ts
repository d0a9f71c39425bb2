import { createHmac, randomBytes } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { cloudIdOf } from './cloud-ids';

const LIFE_SECONDS = 7 * 86_400;
const secret = randomBytes(32);
/** How often a user's signatures were withdrawn. Only those that were made since then are good. */
const withdrawals = new Map<string, number>();

const sealed = (userId: string, until: string, nonce: string) =>
  [until, nonce, createHmac('sha256', secret).update(`${userId}/${until}/${nonce}`).digest('base64url')].join(
    '.',
  );

/** What a person signs in to the cloud with, and until when: the service makes it for nobody but themselves. */
export function signatureOf(personId: string): { userSig: string; userSigExpireAt: number } {
  const userSigExpireAt = Math.floor(clock.now() / 1000) + LIFE_SECONDS;
  const userId = cloudIdOf(personId);
  const nonce = `${withdrawals.get(userId) ?? 0}-${randomBytes(6).toString('base64url')}`;
  return { userSig: sealed(userId, String(userSigExpireAt), nonce), userSigExpireAt };
}

/** Whatever somebody signs in to the cloud with now is good for nothing any more. */
export function withdrawSignatures(personId: string): void {
  const userId = cloudIdOf(personId);
  withdrawals.set(userId, (withdrawals.get(userId) ?? 0) + 1);
}

/** When a user's signature ends, in milliseconds since the epoch, which may be over; null when it isn't theirs. */
export function endOfSignature(userId: string, userSig: string): number | null {
  const [until = '', nonce = ''] = userSig.split('.');
  if (userSig !== sealed(userId, until, nonce)) return null;
  return Number.parseInt(nonce, 10) < (withdrawals.get(userId) ?? 0) ? 0 : Number(until) * 1000;
}
