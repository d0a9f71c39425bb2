/*
 * Keeps a short list of emoji ids in memory and in the device's storage, read once when the
 * controller is built and written after each change.
 */
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';

const STORED_AS = 'chat_recent_emojis_v1';
const MOST = 24;

/** The emojis that the user has used last, the newest first. */
class ChatEmojiRecentIds extends Controller<readonly string[]> {
  protected build(): readonly string[] {
    return this.ref.handle(storageServiceProvider).getStringList(STORED_AS) ?? [];
  }

  async recordUsage(id: string): Promise<void> {
    // Already the newest, so there is nothing to reorder or store.
    if (this.state[0] === id) return;
    // With a, b, c in the list, using c gives c, a, b. A 25th id pushes out the oldest.
    this.state = [id, ...this.state.filter((other) => other !== id)].slice(0, MOST);
    // The new order shows at once. A failed write is logged and leaves it standing in memory.
    const isStored = await this.ref.handle(storageServiceProvider).setStringList(STORED_AS, this.state);
    if (!isStored) Log.e('保存最近使用表情失败');
  }
}

export const chatEmojiRecentIdsProvider = provideController(
  'chatEmojiRecentIdsProvider',
  () => new ChatEmojiRecentIds(),
  { keep: 'app' },
);
