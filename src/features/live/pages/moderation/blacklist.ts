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

  /** Answers whether it is so; the user has been told of a failure. */
  async lift({ id }: LivePunishRecordVo): Promise<boolean> {
    const isDone = await this.live.relievePunish({ punishId: id }).then(
      () => true,
      () => false,
    );
    if (isDone) {
      this.changeItems((people) => people.filter((person) => person.id !== id));
      void this.load();
    }
    return isDone;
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
