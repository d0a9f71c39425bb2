/**
 * Whether youth mode locks this phone, whoever is signed in. The phone itself remembers it, so that the lock holds from
 * the first page on and without a network, and other pages of the phone follow.
 */
import { provide } from '@/core/state/provider';
import { type PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';

export const youthModeKeys = {
  isOn: 'youth_mode_enabled',
  /** Of the guardian's password, which alone opens the lock. */
  digest: 'youth_mode_guardian_password_digest',
} as const;

export const youthModeEnabledProvider = provide<boolean>(
  'youthModeEnabledProvider',
  (ref) => {
    const store = ref.handle(preferencesStoreProvider);
    const follow = (key: string) => {
      if (Object.values<string>(youthModeKeys).includes(key)) ref.set(readLock(store));
    };
    ref.onDispose(store.changes.listen(follow));
    return readLock(store);
  },
  { keep: 'app' },
);

function readLock(store: PreferencesStore): boolean {
  if (store.get(youthModeKeys.isOn) !== true) return false;
  const digest = store.get(youthModeKeys.digest);
  if (typeof digest === 'string' && digest.trim()) return true;
  // Nobody could open such a lock any more.
  void store.remove(youthModeKeys.isOn);
  void store.remove(youthModeKeys.digest);
  return false;
}
