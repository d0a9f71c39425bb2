import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { PreferencesStore } from '@/core/storage/preferences-store';
import { preferencesChannel } from './channels/preferences';
import type { HostBridge } from './host-bridge';

/** The first screen waits for the reading, and the splash for a writing. */
const MOST_MS = 3000;

/**
 * The device's preferences, read whole. A device that is slow to read them starts the app with none, and they come when
 * they come. Until then nothing is written either: a list that seems empty would be written back over the one that is
 * there.
 */
export async function openPreferences(bridge: HostBridge): Promise<PreferencesStore> {
  const write = (key: string, value: string | null) =>
    value === null
      ? bridge.invoke(preferencesChannel, 'remove', { key })
      : bridge.invoke(preferencesChannel, 'write', { key, value });
  const reading = bridge
    .invoke(preferencesChannel, 'readAll')
    .then((stored) => store.adoptAll(Object.entries(stored)));
  const store = new PreferencesStore([], (key, value) =>
    withTimeOut(
      reading.then(() => write(key, value)),
      MOST_MS,
    ),
  );
  bridge.listen(preferencesChannel, 'changed', ({ key, value }) => store.adopt(key, value));
  await withTimeOut(reading, MOST_MS).catch((error) =>
    Log.e('[Preferences] unreadable, nothing is stored until they are read', error),
  );
  return store;
}
