import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import { MUTED_PROFILE_IDS_KEY, reportUserApiProvider } from '@/core/network/api/user/report-user-api';
import { Controller, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from './current-user-id';

/** Whom the service hasn't heard of yet, by whoever muted them. */
const unreportedKeyOf = (userId: string) => `live_chat_muted_unreported_v1:${userId}`;

/**
 * The users whom nobody on this device wants to hear in live chats, in the order in which they were muted. Whom the
 * service couldn't be told of is muted here all the same, and reported again with the next reading of its list.
 */
export class MutedProfileIds extends Controller<ReadonlySet<string>> {
  private readonly reports = new SingleFlight();

  protected override build(): ReadonlySet<string> {
    return this.stored();
  }

  /** The stored list has changed. */
  hydrateFromStorage(): void {
    this.state = this.stored();
    void this.reports.run('again', () => this.reportAgain());
  }

  /** Ends when the list is stored. */
  async mute(profileId: string): Promise<void> {
    const id = profileId.trim();
    if (!id) return Log.w('[MutedProfileIds] mute 忽略空 profileId');
    if (this.state.has(id)) return;
    const { userId } = this;
    const isSynced = await this.report(id);
    if (!isSynced) await this.keepUnreported(userId, [...this.unreportedBy(userId), id]);
    // It comes back with their own list.
    if (this.userId !== userId) return;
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

  private async reportAgain(): Promise<void> {
    const { userId } = this;
    for (const id of this.unreportedBy(userId)) {
      if (this.userId !== userId || !(await this.report(id))) return;
      await this.keepUnreported(
        userId,
        this.unreportedBy(userId).filter((other) => other !== id),
      );
    }
  }

  private get userId(): string {
    return this.ref.container.read(currentUserIdProvider) ?? 'guest';
  }

  private unreportedBy(userId: string): readonly string[] {
    return this.storage.getStringList(unreportedKeyOf(userId)) ?? [];
  }

  private async keepUnreported(userId: string, ids: readonly string[]): Promise<void> {
    await this.storage.setStringList(unreportedKeyOf(userId), [...ids]);
  }

  private get storage() {
    return this.ref.container.read(storageServiceProvider);
  }

  private stored(): ReadonlySet<string> {
    const ids = [
      ...(this.storage.getStringList(MUTED_PROFILE_IDS_KEY) ?? []),
      ...this.unreportedBy(this.userId),
    ];
    return new Set(ids.map((id) => id.trim()).filter(Boolean));
  }
}

export const mutedProfileIdsProvider = provideController(
  'mutedProfileIdsProvider',
  () => new MutedProfileIds(),
  { keep: 'app' },
);
