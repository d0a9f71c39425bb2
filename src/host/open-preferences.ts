import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { PreferencesStore } from '@/core/storage/preferences-store';
import { preferencesChannel } from './channels/preferences';
import type { HostBridge } from './host-bridge';

/** The first screen waits for the reading, and the splash for a writing. */
const MOST_MS = 3000;

/**
 * The device's preferences, read whole. Where they can't be read the app starts with none, and then writes none
 * either: a list that seems empty would be written back over the one that is there.
 */
export async function openPreferences(bridge: HostBridge): Promise<PreferencesStore> {
  try {
    const stored = await withTimeOut(bridge.invoke(preferencesChannel, 'readAll'), MOST_MS);
    const store = new PreferencesStore(Object.entries(stored), (key, value) =>
      withTimeOut(
        value === null
          ? bridge.invoke(preferencesChannel, 'remove', { key })
          : bridge.invoke(preferencesChannel, 'write', { key, value }),
        MOST_MS,
      ),
    );
    bridge.listen(preferencesChannel, 'changed', ({ key, value }) => store.adopt(key, value));
    return store;
  } catch (error) {
    Log.e('[Preferences] unreadable, nothing will be stored in this run', error);
    return new PreferencesStore([], () => Promise.reject(error));
  }
}
