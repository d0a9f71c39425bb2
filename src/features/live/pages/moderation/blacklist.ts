import type { LivePunishRecordVo } from '@/core/network/api/live/live-audience-dto';
import { Page } from '@/core/network/page';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../../room/data/live-repository';

type Blacklisted = Page<LivePunishRecordVo>;

export const hasMore = ({ total, size, current }: Blacklisted): boolean =>
  size > 0 && current < Math.ceil(total / size);

/** Whom the user has shut out of the own room, as far as it has been read. */
export class LiveRoomBlacklist extends AsyncController<Blacklisted> {
  protected override load(): Promise<Blacklisted> {
    return this.live.getPunishPage({ current: 1 });
  }

  async loadMore(): Promise<void> {
    const before = this.state.data;
    if (!before || !hasMore(before)) return;
    const next = await this.live.getPunishPage({ current: before.current + 1 }).catch(() => null);
    // Read anew meanwhile.
    if (!next || this.state.data !== before) return;
    this.state = AsyncValue.data(Page.of([...before.records, ...next.records], next));
  }

  /** Answers whether it is so; the user has been told of a failure. */
  async lift({ id }: LivePunishRecordVo): Promise<boolean> {
    const isDone = await this.live.relievePunish({ punishId: id }).then(
      () => true,
      () => false,
    );
    if (isDone) this.ref.container.invalidate(liveRoomBlacklistProvider);
    return isDone;
  }

  private get live() {
    return this.ref.handle(liveRepositoryProvider);
  }
}

export const liveRoomBlacklistProvider = provideController(
  'liveRoomBlacklist',
  () => new LiveRoomBlacklist(),
);
