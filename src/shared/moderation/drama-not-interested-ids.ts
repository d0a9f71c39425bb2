/*
 * Keeps the set of dramas the user has turned down, in memory as the provider's state and in
 * storage as a list of strings. The state is built from storage, and each new id goes into the
 * state first and is then written out with the whole list.
 */
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';

const KEY = 'drama_not_interested_ids';

/** The dramas that the user doesn't want to be recommended again. */
export class DramaNotInterestedIds extends Controller<ReadonlySet<string>> {
  protected override build(): ReadonlySet<string> {
    const ids = this.storage.getStringList(KEY) ?? [];
    return new Set(ids.map((id) => id.trim()).filter(Boolean));
  }

  /** Ends when the list is stored. */
  async markNotInterested(dramaId: string): Promise<void> {
    const id = dramaId.trim();
    if (!id) return Log.w('[DramaNotInterested] mark 忽略空 dramaId');
    // A known id causes neither an update nor a write.
    if (this.state.has(id)) return;
    // Makes a new set instead of adding to the old one, since the state is read-only to those who
    // hold it.
    this.update((ids) => new Set([...ids, id]));
    await this.storage.setStringList(KEY, [...this.state]);
    Log.i(`[DramaNotInterested] 已标记不感兴趣 dramaId=${id}`);
  }

  private get storage() {
    return this.ref.container.read(storageServiceProvider);
  }
}

export const dramaNotInterestedIdsProvider = provideController(
  'dramaNotInterestedIdsProvider',
  () => new DramaNotInterestedIds(),
  { keep: 'app' },
);
