import { Log } from '@/core/log/log';
import type { LiveClubOnlineUserVo } from '@/core/network/api/live/live-audience-dto';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { currentVisitProvider } from '../../room/visit/current-visit';

type Users = readonly LiveClubOnlineUserVo[];

/** Those of the last time stay until there are new ones. */
export class LiveClubOnlineUsers extends AsyncController<Users> {
  protected override load(): Promise<Users> {
    return this.fetch(true);
  }

  /** The user has pulled the list, and hears of a failure. */
  async forceRefresh(): Promise<void> {
    try {
      this.state = AsyncValue.data(await this.fetch(false));
    } catch (error) {
      this.state = AsyncValue.error(error);
    }
  }

  async refreshSilentlyOnSheetOpen(): Promise<void> {
    if (this.state.status === 'loading') return;
    try {
      this.state = AsyncValue.data(await this.fetch(true));
    } catch (error) {
      Log.w('[LiveClubOnlineUsers] 后台刷新在线真爱团失败', error);
    }
  }

  private async fetch(silent: boolean): Promise<Users> {
    const { container } = this.ref;
    const roomId = container.read(currentVisitProvider)?.roomId ?? '';
    return container
      .handle(liveRepositoryProvider)
      .getClubOnlineUsers(roomId, { forceRefresh: true, silent });
  }
}

/** The members of the host's fan club who are in the visited room. */
export const liveClubOnlineUsersProvider = provideController(
  'liveClubOnlineUsersProvider',
  () => new LiveClubOnlineUsers(),
  { keep: 'visit' },
);
