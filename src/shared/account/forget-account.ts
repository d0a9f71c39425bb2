import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { appDatabaseProvider } from '@/core/storage/app-database';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { picturesOfUnsent } from '../chat/outgoing/unsent-messages';

/**
 * Takes away all that the phone keeps for an account that is no more: whatever is kept for somebody has their id in its
 * key. What belongs to the phone, like its searches and youth mode, stays.
 */
export async function forgetAccount(container: Container, userId: string): Promise<void> {
  const isTheirs = (key: string) => key.split(/[^0-9A-Za-z-]+/).includes(userId);
  const preferences = container.handle(preferencesStoreProvider);
  const database = container.handle(appDatabaseProvider);
  const keys = preferences.keys.filter(isTheirs);
  const pictures = keys.flatMap((key) => picturesOfUnsent(preferences.get(key)));
  const steps = await Promise.allSettled([
    ...pictures.map((path) => container.read(deviceFilesProvider).delete(path)),
    ...keys.map((key) => preferences.remove(key)),
    database
      .keys()
      .then((rows) => Promise.all(rows.filter(isTheirs).map((key) => database.deleteCache(key)))),
  ]);
  for (const step of steps) if (step.status === 'rejected') Log.w('注销账号的本机数据清理失败', step.reason);
}
