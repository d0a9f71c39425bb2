import { Log } from '@/core/log/log';
import { MUTED_PROFILE_IDS_KEY, reportUserApiProvider } from '@/core/network/api/user/report-user-api';
import { Controller, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';

/**
 * The users whom nobody on this device wants to hear in live chats, in the order in which they were muted. Whom the
 * service doesn't take is muted here all the same.
 */
export class MutedProfileIds extends Controller<ReadonlySet<string>> {
  protected override build(): ReadonlySet<string> {
    return this.stored();
  }

  /** The stored list has changed. */
  hydrateFromStorage(): void {
    this.state = this.stored();
  }

  /** Ends when the list is stored. */
  async mute(profileId: string): Promise<void> {
    const id = profileId.trim();
    if (!id) return Log.w('[MutedProfileIds] mute 忽略空 profileId');
    if (this.state.has(id)) return;
    const isSynced = await this.report(id);
    this.update((ids) => new Set([...ids, id]));
    await this.storage.setStringList(MUTED_PROFILE_IDS_KEY, [...this.state]);
    Log.i(`[MutedProfileIds] 已屏蔽用户 profileId=${id} cloudSynced=${isSynced}`);
  }

  private async report(userId: string): Promise<boolean> {
    try {
      await this.ref.container.read(reportUserApiProvider).addReportUser({ userId });
      return true;
    } catch (error) {
      Log.w(`[MutedProfileIds] 云端屏蔽失败，降级本地 profileId=${userId}`, error);
      return false;
    }
  }

  private get storage() {
    return this.ref.container.read(storageServiceProvider);
  }

  private stored(): ReadonlySet<string> {
    const ids = this.storage.getStringList(MUTED_PROFILE_IDS_KEY) ?? [];
    return new Set(ids.map((id) => id.trim()).filter(Boolean));
  }
}

export const mutedProfileIdsProvider = provideController(
  'mutedProfileIdsProvider',
  () => new MutedProfileIds(),
  { keep: 'app' },
);
