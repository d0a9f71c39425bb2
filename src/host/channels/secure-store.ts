import { channel, method } from '../channel';
import { nothing, orNull, text } from '../shapes';

/**
 * Secrets by key, encrypted at rest, readable while the device is unlocked and never copied to another device. `read`
 * answers null for an absent key. A value that can't be decrypted any more counts as absent, too, and is deleted.
 * `write` and `delete` answer when it is done.
 */
export const secureStoreChannel = channel('morvane/secure_store', {
  read: method<{ key: string }, string | null>(orNull(text)),
  write: method<{ key: string; value: string }, void>(nothing),
  delete: method<{ key: string }, void>(nothing),
});
