import { type ConnectionKind, connectionKinds } from '@/core/network/device-connectivity';
import { channel, method } from '../channel';
import { listOf, oneOf } from '../shapes';

/**
 * - `read` answers the kinds of all connections that the device has now, and "none" alone when it has none. It tries
 *   none of them out, and answers at once.
 * - `changed` tells the same with each change.
 */
const kinds = listOf(oneOf(...connectionKinds));

export const connectivityChannel = channel(
  'morvane/connectivity',
  { read: method<void, ConnectionKind[]>(kinds) },
  { changed: kinds },
);
