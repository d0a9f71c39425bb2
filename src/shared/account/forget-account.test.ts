/*
 * Fills preferences, a database and a file store in memory with keys of several accounts, runs
 * forgetAccount for 101 and compares what is left.
 */
import { expect, it } from 'vitest';
import { Container, override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { forgetAccount } from './forget-account';

it('takes what is kept for the account, and nothing of anybody else’s or of the phone’s', async () => {
  // The quotes in the file name get escaped when this is encoded, so the path matches below only
  // if it is decoded in full.
  const unsent = { ben: [{ localImagePath: 'private-chat/1-"cat".png' }] };
  // The first two contain 101 only within a longer id, 1012 and 2101. Keys are split at their
  // separators and the parts compared whole, so neither matches; the last two carry no id.
  const others = [
    'login_password_configured_1012',
    'footprints:v1:2101',
    'youth_mode_enabled',
    'search_history',
  ];
  const preferences = new PreferencesStore([
    ['login_password_configured_101', 'true'],
    ['unsent_v1_101', JSON.stringify(JSON.stringify(unsent))],
    ...others.map((key) => [key, 'true'] as const),
  ]);
  const rows = new Map<string, CacheTableData | null>();
  for (const key of ['bills:v2:101:DIAMOND', 'bills:v2:1012:DIAMOND']) rows.set(key, null);
  const deleted: string[] = [];
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => preferences),
      override(
        deviceFilesProvider,
        () => ({ delete: async (path: string) => void deleted.push(path) }) as never,
      ),
      override(
        appDatabaseProvider,
        () =>
          new AppDatabase(async (call) => {
            if ('read' in call) return call.read === '' ? [...rows.keys()] : null;
            // Takes each write for a deletion, which is enough because forgetAccount asks the
            // database for nothing but its keys and deletions.
            for (const [key] of call.write) rows.delete(key);
          }),
      ),
    ],
  });
  // Ends only when every removal has settled, so the results can be checked at once.
  await forgetAccount(container, '101');
  expect(preferences.keys).toEqual(others);
  expect([...rows.keys()]).toEqual(['bills:v2:1012:DIAMOND']);
  expect(deleted).toEqual(['private-chat/1-"cat".png']);
});
