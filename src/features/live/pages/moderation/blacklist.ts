import type { LivePunishRecordVo } from '@/core/network/api/live/live-audience-dto';
import { listPage, PagedList } from '@/core/state/paged-list';
import { provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../../room/data/live-repository';

/** Whom the user has shut out of the own room, as far as it has been read. */
export class LiveRoomBlacklist extends PagedList<LivePunishRecordVo> {
  protected override readonly failure = '黑名单加载失败';
  protected override keyOf = ({ id }: LivePunishRecordVo) => id;

  protected override async readPage(current: number) {
    return listPage(await this.live.getPunishPage({ current }));
  }

  async lift({ id }: LivePunishRecordVo): Promise<void> {
    try {
      await this.live.relievePunish({ punishId: id });
      this.changeItems((people) => people.filter((person) => person.id !== id));
    } finally {
      // After a failure, too: it may have been the answer alone that got lost.
      void this.load();
    }
  }

  private get live() {
    return this.ref.handle(liveRepositoryProvider);
  }
}

export const liveRoomBlacklistProvider = provideController(
  'liveRoomBlacklist',
  () => new LiveRoomBlacklist(),
  { of: 'account' },
);
