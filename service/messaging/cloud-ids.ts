import { CUSTOMER_SERVICE } from '../world/messaging/conversations';

/** The service itself, where nobody has written. */
export const ADMINISTRATOR = 'administrator';

/** What the messaging cloud calls a person, or customer service. */
export const cloudIdOf = (personId: string): string =>
  personId === CUSTOMER_SERVICE ? personId : `u_${personId}`;

/** Null for a group, and for who is no side of a conversation. */
export function personIdOf(cloudId: string): string | null {
  return cloudId === CUSTOMER_SERVICE ? cloudId : (/^u_(\d+)$/.exec(cloudId)?.[1] ?? null);
}
