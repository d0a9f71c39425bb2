import { asJsonObject } from '@/core/json/json-object';
import { int, many, type RecordOf, real, record, text } from '@/core/json/record';
import type { StorageService } from '@/core/storage/storage-service';

/** What the device keeps of the user's footprints, so that they are there before the service has answered. */
const FootprintSnapshot = record({
  total: int,
  items: many(
    record({ prodBrowseLogId: text, browseTime: text, prodId: text, pic: text, prodName: text, price: real }),
  ),
  offShelfProdIds: (value): readonly string[] =>
    Array.isArray(value) ? value.map((id) => text(id)).filter(Boolean) : [],
});
export type FootprintSnapshot = RecordOf<typeof FootprintSnapshot>;

const keyOf = (userId: string) => `mall_footprint_snapshot_v1_${userId}`;

/** Null when there is nothing to show. */
export function readFootprintSnapshot(storage: StorageService, userId: string): FootprintSnapshot | null {
  const snapshot = storage.getObject(keyOf(userId), FootprintSnapshot.fromJson);
  return snapshot && snapshot.items.length > 0 ? snapshot : null;
}

export function writeFootprintSnapshot(
  storage: StorageService,
  userId: string,
  snapshot: FootprintSnapshot,
): void {
  void storage.setObject(keyOf(userId), snapshot, (whole) => asJsonObject(whole));
}
