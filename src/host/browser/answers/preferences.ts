import { nameOnDevice } from '@/core/storage/device-id';
import { preferencesChannel } from '../../channels/preferences';
import { answering } from '../stand-in';

const PREFIX = `${nameOnDevice('preferences')}.`;

/**
 * Kept in `localStorage`, one entry for each key. It is written before the call returns, so a reload right after loses
 * nothing and the answer is true; a write that doesn't fit leaves the old value; and two pages of one device write
 * past each other only where they write the same key. A database would promise the first two only after a wait.
 */
export const standIn = answering(preferencesChannel, ({ tell }) => {
  addEventListener('storage', ({ key, newValue }) => {
    if (key?.startsWith(PREFIX)) {
      tell(preferencesChannel, 'changed', { key: key.slice(PREFIX.length), value: newValue });
    }
  });
  return {
    readAll: () =>
      Object.fromEntries(
        Object.entries<string>(localStorage)
          .filter(([key]) => key.startsWith(PREFIX))
          .map(([key, value]) => [key.slice(PREFIX.length), value]),
      ),
    write: ({ key, value }) => localStorage.setItem(PREFIX + key, value),
    remove: ({ key }) => localStorage.removeItem(PREFIX + key),
  };
});
