import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import type { Connection, Hub } from './hub';

/** What the messaging cloud calls a person. */
export const cloudIdOf = (personId: string): string => `u_${personId}`;

/** Where the hub has what the cloud carries to a room's group, or to a person by their id there. */
export const cloudChannel = (id: string): string => `cloud:${id}`;

const SIGNATURE_LIFE_SECONDS = 7 * 86_400;
const secret = randomBytes(32);

const seconds = () => Math.floor(clock.now() / 1000);
const sealed = (userId: string, until: number) =>
  `${until}.${createHmac('sha256', secret).update(`${userId}/${until}`).digest('base64url')}`;

/** What a person signs in to the cloud with, and until when: the service makes it for nobody but themselves. */
export function signatureOf(personId: string): { userSig: string; userSigExpireAt: number } {
  const userSigExpireAt = seconds() + SIGNATURE_LIFE_SECONDS;
  return { userSig: sealed(cloudIdOf(personId), userSigExpireAt), userSigExpireAt };
}

/** From then on the line hears what is sent to that user. Answers false, and does nothing, for a signature that isn't theirs. */
export function signInToCloud(hub: Hub, line: Connection, userId: string, userSig: string): boolean {
  const until = Number.parseInt(userSig, 10);
  if (userSig !== sealed(userId, until) || until <= seconds()) return false;
  hub.join(cloudChannel(userId), line);
  return true;
}

export interface CloudMessage {
  id: string;
  /** In seconds since the epoch. */
  timestamp: number;
  from: string;
  /** A group's id or a person's. */
  to: string;
  /** What the app takes the text for: news of a live room, a message of a chat, or a command. */
  kind: 'mv_live' | 'mv_protocol' | 'mv_command';
  data: string;
}

/** The service itself, where nobody has written. */
const SERVICE = 'administrator';

/** Answers how many connections heard it. */
export function sendOverCloud(
  hub: Hub,
  message: Pick<CloudMessage, 'to' | 'kind' | 'data'> & { from?: string },
): number {
  const sent: CloudMessage = {
    from: SERVICE,
    ...message,
    id: randomUUID(),
    timestamp: seconds(),
  };
  return hub.publish(cloudChannel(message.to), { message: sent });
}
