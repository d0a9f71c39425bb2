import { randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import type { Hub } from './hub';

/** What the messaging cloud calls a person. */
export const cloudIdOf = (personId: string): string => `u_${personId}`;

/** Where the hub has what the cloud carries to a room's group, or to a person by their id there. */
export const cloudChannel = (id: string): string => `cloud:${id}`;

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
    timestamp: Math.floor(clock.now() / 1000),
  };
  return hub.publish(cloudChannel(message.to), { message: sent });
}
