/*
 * Keeps the doubts of `TakenOnce` in the phone's storage, so that they outlive the app. Writing
 * null removes the entry.
 */
import { commaList, each, real, record, text } from '@/core/json/record';
import type { StorageService } from '@/core/storage/storage-service';
import type { DoubtsKept } from './taken-once';

const Kept = record({ callNumber: text, attempts: each(record({ amount: real, before: commaList })) });

/** On the phone, for one account of one user. */
export function doubtsKept(storage: StorageService, account: string): DoubtsKept {
  const key = `income_doubts/${account}`;
  return {
    read: () => storage.getObject(key, Kept.fromJson),
    write: (doubts) => {
      if (!doubts) return void storage.remove(key);
      // `commaList` reads the ids from one string, so they are joined here: `['7', '8']` is kept
      // as `7,8`.
      const attempts = doubts.attempts.map(({ amount, before }) => ({ amount, before: before.join() }));
      void storage.setObject(key, doubts, ({ callNumber }) => ({ callNumber, attempts }));
    },
  };
}
