import { Log } from '@/core/log/log';
import { nameOnDevice } from '@/core/storage/device-id';
import { MemorySecureStore } from '@/core/storage/secure-store';
import { secureStoreChannel } from '../../channels/secure-store';
import { EncryptedStore } from '../encrypted-store';
import { answering } from '../stand-in';

/**
 * A page that came over plain HTTP from another machine may not encrypt. Its secrets then live in memory and end with
 * it, since nothing is stored in the clear: the user signs in again after a reload.
 */
export const standIn = answering(secureStoreChannel, () => {
  const canEncrypt = globalThis.isSecureContext;
  if (!canEncrypt) Log.w('[SecureStore] page is not in a secure context, secrets end with the page');
  const store = canEncrypt ? new EncryptedStore(nameOnDevice('secrets')) : new MemorySecureStore();
  return {
    read: ({ key }) => store.read(key),
    write: ({ key, value }) => store.write(key, value),
    delete: ({ key }) => store.delete(key),
  };
});
