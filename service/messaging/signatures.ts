import { createHmac, randomBytes } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { cloudIdOf } from './cloud-ids';

const LIFE_SECONDS = 7 * 86_400;
const secret = randomBytes(32);

const sealed = (userId: string, until: string, nonce: string) =>
  [until, nonce, createHmac('sha256', secret).update(`${userId}/${until}/${nonce}`).digest('base64url')].join(
    '.',
  );

/** What a person signs in to the cloud with, and until when: the service makes it for nobody but themselves. */
export function signatureOf(personId: string): { userSig: string; userSigExpireAt: number } {
  const userSigExpireAt = Math.floor(clock.now() / 1000) + LIFE_SECONDS;
  const nonce = randomBytes(6).toString('base64url');
  return { userSig: sealed(cloudIdOf(personId), String(userSigExpireAt), nonce), userSigExpireAt };
}

/** When a user's signature ends, in milliseconds since the epoch, which may be over; null when it isn't theirs. */
export function endOfSignature(userId: string, userSig: string): number | null {
  const [until = '', nonce = ''] = userSig.split('.');
  return userSig === sealed(userId, until, nonce) ? Number(until) * 1000 : null;
}
